using Harbinet.Players;
using Harbinet.Protocol;
using Harbinet.Protocol.Matches;
using Harbinet.Robots;
using Harbinet.Social;
using Harbinet.Sorvel.Friends;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.InsufficientFunds;
using Zivazo;

namespace Harbinet.Tests.Social;

/// <summary>The game and a friend's robot on the same server.</summary>
public sealed class DuelGameTests : IDisposable
{
    const long Purse = 5000;

    readonly GameRig rig = new(new()
    {
        Coins = Purse, Now = new(2027, 3, 10, 17, 0, 0, DateTimeKind.Utc), Player = static player =>
        {
            player.Data.Set("tableUnlockPoints", 30);
            player.Wallet.Add("tokens", 10, because: "test");
        },
    });

    readonly MatchRobot friend;
    readonly List<string> toasts = [];

    public DuelGameTests()
    {
        friend = NewFriend("Milo", "DUEL_ZIVAZO_2");
        ToastManager.OnShow += Note;
    }

    public void Dispose()
    {
        ToastManager.OnShow -= Note;
        Assert.Empty(rig.Errors);
        rig.Dispose();
    }

    MatchRobot NewFriend(string name, string table)
    {
        var robot = rig.Server.NewMatchRobot(table, coins: Purse);
        robot.ThinkTime = TimeSpan.FromSeconds(0.3);
        rig.Server.Run(core =>
        {
            var player = core.Player(robot.Robot.Id);
            (player.Name, var coins) = (name, player.Wallet.Balance("coins"));
            player.Wallet.Take("coins", coins - Purse, because: "test");
            player.Data.Set("tableUnlockPoints", 30);
        });
        robot.Robot.Call(PresenceOps.Publish, new StatusUpdate("Ready"));
        rig.Server.Befriend(rig.UserId, robot.Robot.Id);
        return robot;
    }

    void Note(string text, ToastType type, float seconds, Engine.Transform? anchor) => toasts.Add(text);

    void OpenInvitationTo(MatchRobot robot)
    {
        rig.Open(DuelsInviteToPlaySceneController.SceneName,
            new DuelsInviteToPlaySceneContext(new() { UserId = robot.Robot.Id, Username = "Milo" }, 0));
        rig.Run(1);
    }

    void OpenDuels()
    {
        rig.Open(DuelsSceneController.SceneName);
        rig.WaitFor(DuelsInfoPopupSceneController.SceneName);
        rig.Back();
        rig.WaitFor(DuelsSceneController.SceneName);
        rig.Run(1);
    }

    void PlayAndCompare(long stake, long prize, string friendsTable)
    {
        rig.WaitForCards();
        rig.PlayToTheEnd();
        rig.RunUntil(() => friend.EndReport is { IsDone: true }, frame: 0.1);
        var hasWon = friend.Robot.Coins > Purse;
        rig.PressAtTheTable("continue");
        // The first visit explains the rules.
        rig.RunUntil(() => rig.Scene is DuelsSceneController.SceneName or DuelsInfoPopupSceneController.SceneName);
        Assert.Equal(hasWon ? prize - stake : -stake, rig.OnServer(player => player.Wallet.Balance("coins")) - Purse);
        var (cost, jackpot) = (friend.Table.Costs[0].amount, friend.Table.Jackpot[0].amount);
        Assert.Equal((friendsTable, hasWon ? jackpot - cost : -cost), (friend.Table.shortCode, friend.Robot.Coins - Purse));
    }

    [Fact]
    public void AnInvitationFindsThePlayerInTheStoreAndItsMatchLeadsToTheDuels()
    {
        rig.Open("StoreV3Panel");
        friend.Challenge(rig.UserId);
        rig.WaitFor(DuelsInviteReceivedSceneController.SceneName);
        rig.Tap("accept");
        PlayAndCompare(stake: 500, prize: 950, "DUEL_ZIVAZO_2");
    }

    /// <summary>An invitation would take the video's prize or the seat away, and open unseen below the others.</summary>
    [Theory]
    [InlineData("watches a video")]
    [InlineData("signs in")]
    [InlineData("is offered express tickets")]
    [InlineData("is asked back to a match")]
    public void WhoeverCannotAnswerIsRefusedForAtOnce(string who)
    {
        rig.Open("StoreV3Panel");
        if (who == "watches a video")
            global::Harbinet.Ads.ClipPlayer.Play(global::Harbinet.Ads.HouseClips.All[0], 10, isRewarded: true);
        else if (who == "signs in")
            global::Harbinet.Account.LoginSheet.Ask(isCreating: false);
        else if (who == "is asked back to a match")
            rig.Open(MatchRejoinPopupSceneController.SceneName);
        else
            global::Harbinet.Store.OfferContainerController.ShowOver(
                Services.Get<Sorvel.Purchasing.ISorvelPurchasing>().GetContainerCached("welcomeOffer")!);
        rig.Run(1);
        var scene = rig.Scene;
        friend.Challenge(rig.UserId);
        rig.Run(1);
        Assert.Equal(scene, rig.Scene);
        Assert.Equal(
            nameof(ChallengeState.Refused), friend.Robot.Pushes<ChallengeDataObject>(PushCode.ChallengeEnded).Single().challengeStatus);
    }

    /// <summary>An altered game could keep all others from inviting the player by what no game can read, and so never shows.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("ZVZ_001_GroupV3_2021_Rules_Zivazo_Range_duels")]
    public void NobodyIsKeptFromInvitationsUnseen(string matchCode)
    {
        var altered = NewFriend("Ines", "DUEL_ZIVAZO_2");
        altered.Claims[MatchProperty.MatchCode] = matchCode;
        altered.Challenge(rig.UserId, data: new() { ["tableShortCode"] = 5 });
        friend.Challenge(rig.UserId);
        rig.WaitFor(DuelsInviteReceivedSceneController.SceneName, within: 3);
    }

    [Fact]
    public void AnInvitationThatIsWithdrawnLeavesThePlayersOwnSearchAlone()
    {
        rig.Open("SuperTableV2Panel");
        Assert.True(friend.Challenge(rig.UserId).Succeeded);
        rig.Run(0.5);
        rig.Open("WaitingRoomPanel", new WaitingRoomSceneContext(isChooseTableMatch: false)
        {
            GameTable = ServiceLocator.GameTableCollection.Get("ZIVAZO_1")!,
        });
        toasts.Clear();
        friend.Robot.Call(ChallengeCalls.Withdraw, friend.Party);
        rig.WaitForCards();
        Assert.Empty(toasts);
    }

    [Fact]
    public void TheStakesOfWhoeverAsksAndWhoeverIsAskedAreTheirOwn()
    {
        OpenDuels();
        friend.AcceptsChallenges = true;
        rig.Click("lower");
        rig.Tap("lower");
        rig.Tap("invite");
        rig.WaitFor(DuelsInviteToPlaySceneController.SceneName);
        rig.Tap("send");
        PlayAndCompare(stake: 100, prize: 200, "DUEL_ZIVAZO_2");
    }

    [Fact]
    public void TheStakeStaysChosenUnderAnotherPopup()
    {
        OpenInvitationTo(friend);
        rig.Click("higher");
        rig.Open("NewsPopup");
        rig.Back();
        rig.WaitFor(DuelsInviteToPlaySceneController.SceneName);
        Assert.Equal(1, SceneManager.FindComponent<DuelsInviteToPlaySceneController>()!.duelsTableInfoController.CurrentTableIndex);
    }

    [Fact]
    public void ADuelThatWasLeftIsPlayedToItsEndAndLeadsToTheDuelsToo()
    {
        friend.Challenge(rig.UserId);
        rig.WaitFor(DuelsInviteReceivedSceneController.SceneName);
        rig.Tap("lower");
        rig.Tap("accept");
        rig.WaitForCards();
        rig.Run(5);
        rig.Kill();
        rig.Server.RunFor(TimeSpan.FromSeconds(5));
        rig.Launch();
        rig.WaitFor(MatchRejoinPopupSceneController.SceneName);
        rig.Tap("accept");
        PlayAndCompare(stake: 250, prize: 480, "DUEL_ZIVAZO_2");
    }

    [Theory]
    [InlineData("refuses", "challengeRefused", false)]
    [InlineData("doesn't answer", "challengRequestTimedout", true)]
    [InlineData("isn't waited for", "you_cancelled_challenge", true)]
    [InlineData("is asked on a line that is cut", "challengRequestTimedout", true, 5)]
    public void AfterAnInvitationThatCameToNothingAnotherCanBeSent(string friendWho, string told, bool staysOpen, int within = 35)
    {
        OpenDuels();
        rig.Click("invite");
        rig.WaitFor(DuelsInviteToPlaySceneController.SceneName);
        rig.Run(1);
        toasts.Clear();
        rig.Click("send");
        rig.RunUntil(() => rig.Shows("cancel-invitation"));
        rig.Run(1);
        // What comes over it doesn't end the wait.
        rig.Open("NewsPopup");
        rig.Back();
        rig.Run(1);
        if (friendWho == "refuses")
            friend.Robot.Call(ChallengeCalls.Decline, friend.Robot.Pushes<ChallengeDataObject>(PushCode.ChallengeCreated)[^1]);
        else if (friendWho == "isn't waited for")
            rig.Click("cancel-invitation");
        else if (friendWho == "is asked on a line that is cut")
            rig.Line.Cut();
        rig.RunUntil(() => toasts.Count > 0, within);
        rig.Run(3);

        Assert.Equal([told.GetLocalization()], toasts);
        Assert.Equal(staysOpen ? DuelsInviteToPlaySceneController.SceneName : DuelsSceneController.SceneName, rig.Scene);
        if (!staysOpen)
            return;
        friend.AcceptsChallenges = true;
        rig.Click("send");
        rig.WaitForCards();
    }

    [Fact]
    public void AClubMateIsListedAndInvitedByANewNameFromTheNextVisitOn()
    {
        var mate = rig.Server.NewClubRobot("Ines");
        mate.Call(PresenceOps.Publish, new StatusUpdate("Ready"));
        rig.OnServer(static player => player.Server.Feature<Server.Home.FeatureSwitches>().Set(player, "clubs", true));
        ServiceLocator.ClubManager.Join(
            mate.FoundClub("Company").id, static answer => ServiceLocator.ClubManager.ReloadAfterClubOperation(answer));
        rig.RunUntil(static () => ServiceLocator.ClubManager.IsMyClubExistent, within: 5);
        OpenDuels();
        Assert.Equal(("INES", "Company"), (Line("name"), Line("club")));
        Assert.Equal("INES", NameOfInvited());

        mate.Call("UserName_ChangeUserName", new { name = "Otto" });
        rig.Open("HomePanel");
        rig.Open(DuelsSceneController.SceneName);
        rig.Run(1);
        Assert.Equal(("OTTO", "Company"), (Line("name"), Line("club")));
        Assert.Equal("OTTO", NameOfInvited());

        string Line(string part) => TextOf(rig.Find(mate.Id).Find(part)!);

        string NameOfInvited()
        {
            rig.Click(rig.Find(mate.Id).Find("invite")!);
            rig.WaitFor(DuelsInviteToPlaySceneController.SceneName);
            rig.Run(1);
            return TextOf(rig.Find("friend"));
        }

        static string TextOf(Engine.SceneObject label) => label.GetComponent<Engine.TextLabel>()!.Text;
    }

    /// <summary>
    /// Which of the two is asked depends on their ids. On a slow line the own invitation is still on its way out, or not even allowed yet.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(0.5, true)]
    [InlineData(0.5, false)]
    public void AFriendWhoAsksBackToAnotherGameIsAnsweredInPlaceOfBeingWaitedFor(double delay, bool isAllowed)
    {
        var friends = Enumerable.Range(0, 20).Select(_ => NewFriend("Ines", "DUEL_COINCHE_2"));
        var other = friends.First(robot => string.CompareOrdinal(robot.Robot.Id, rig.UserId) < 0);
        OpenInvitationTo(other);
        rig.Line.Delay = _ => TimeSpan.FromSeconds(delay);
        rig.Click("send");
        if (isAllowed)
            rig.RunUntil(() => rig.Shows("cancel-invitation"));
        rig.Run(isAllowed ? 1 : 0.4);
        toasts.Clear();
        other.Challenge(rig.UserId);
        rig.WaitFor(DuelsInviteReceivedSceneController.SceneName, within: 2);
        Assert.Empty(toasts);
        rig.Tap("accept");
        rig.WaitForCards();
        Assert.Equal(GameMode.Coinche, ServiceLocator.GameTableProvider.Table!.GameMode);
    }

    /// <summary>The answer closes the club's popup, and would refuse an invitation that lies over it.</summary>
    [Fact]
    public void AnInvitationWaitsForTheAnswerForWhichThePlayerWaits()
    {
        rig.OnServer(static player => player.Data.Set("tableUnlockPoints", 300));
        rig.Server.NewClubRobot("Ann").FoundClub("Others");
        rig.Open("ClubPanel");
        rig.Tap("Others");
        rig.WaitFor("ClubInfoPopup");
        rig.Run(0.5);
        rig.Line.Delay = static message => TimeSpan.FromSeconds(message.Name.StartsWith("Club", StringComparison.Ordinal) ? 1 : 0);
        rig.Click("join club");
        friend.Challenge(rig.UserId);
        rig.WaitFor(DuelsInviteReceivedSceneController.SceneName);
        Assert.True(ServiceLocator.ClubManager.IsMyClubExistent);
        rig.Tap("refuse");
        rig.WaitFor("ClubPanel", within: 5);
    }

    [Fact]
    public void FriendsWhoAskEachOtherAtOnceMeetInTheWaitingRoom()
    {
        OpenInvitationTo(friend);
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(0.1);
        rig.Click("send");
        friend.Challenge(rig.UserId);
        rig.WaitFor(WaitingRoomPanelSceneController.SceneName, within: 5);
        rig.WaitForCards();
    }

    /// <summary>The friend's own invitation comes in that moment, and the popup is just going.</summary>
    [Fact]
    public void AnInvitationThatHasGivenWayIsNotSentAnyMore()
    {
        OpenInvitationTo(friend);
        var asking = Engine.SceneManager.FindComponent<DuelsInviteToPlaySceneController>()!;
        asking.GiveWay();
        asking.SendInvite();
        rig.Run(2);
        Assert.Equal("HomePanel", rig.Scene);
        Assert.Null(HomeServiceLocator.MatchmakingController.ActiveOperation);
    }

    /// <summary>The first one's end is heard of when the second is allowed already.</summary>
    [Fact]
    public void AnInvitationOutlivesTheCancelledOneBeforeIt()
    {
        OpenInvitationTo(friend);
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(0.7);
        rig.Click("send");
        rig.RunUntil(() => rig.Shows("cancel-invitation"));
        friend.Challenge(rig.UserId);
        rig.Run(1);
        rig.Click("cancel-invitation");
        rig.Line.Delay = null;
        toasts.Clear();
        rig.Click("send");
        rig.Run(3);
        Assert.Empty(toasts);
        Assert.True(rig.Shows("cancel-invitation"));
    }

    /// <summary>It takes the place of the own one, and "Accept" lies where "Send" was.</summary>
    [Fact]
    public void AClickOnSendDoesntAcceptTheInvitationThatComesInThatMoment()
    {
        OpenInvitationTo(friend);
        friend.Challenge(rig.UserId);
        rig.WaitFor(DuelsInviteReceivedSceneController.SceneName, within: 3);
        rig.Click("accept");
        rig.Run(1);
        Assert.Equal(DuelsInviteReceivedSceneController.SceneName, rig.Scene);
        rig.Click("accept");
        rig.WaitForCards();
    }

    /// <summary>On a slow line the own search is still ending when the friend's invitation comes, and takes it along.</summary>
    [Fact]
    public void AnInvitationThatCannotBeAcceptedAnyMoreDoesntOpen()
    {
        OpenInvitationTo(friend);
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(0.5);
        rig.Click("send");
        rig.RunUntil(() => rig.Shows("cancel-invitation"));
        rig.Run(0.3);
        friend.Challenge(rig.UserId);
        rig.Run(0.3);
        rig.Press(Engine.Key.Escape);
        rig.RunUntil(() => friend.Robot.Pushes<ChallengeDataObject>(PushCode.ChallengeEnded).Count > 0, within: 2);
        Assert.Equal("HomePanel", rig.Scene);
    }

    /// <summary>Not even one that had to wait behind a darkened screen before it opened.</summary>
    [Fact]
    public void AnInvitationWhoseTimeRunsOutIsntSaidToBeWithdrawn()
    {
        using (BlackOverlayLoadingComponent.Show())
        {
            friend.Challenge(rig.UserId);
            rig.Run(5);
        }

        rig.WaitFor(DuelsInviteReceivedSceneController.SceneName);
        rig.RunUntil(() => rig.Scene != DuelsInviteReceivedSceneController.SceneName, frame: 0.1);
        Assert.Empty(toasts);
    }

    /// <summary>Another popup goes first.</summary>
    [Fact]
    public void AnInvitationThatIsWithdrawnAsItOpensSaysSoAndCloses()
    {
        rig.Open("NewsPopup");
        friend.Challenge(rig.UserId);
        rig.RunUntil(static () => !ServiceLocator.NavigationSystem.IsUserNavigationOpen);
        friend.Robot.Call(ChallengeCalls.Withdraw, friend.Party);
        rig.Run(2);
        Assert.NotEqual(DuelsInviteReceivedSceneController.SceneName, rig.Scene);
        Assert.Equal("other_player_cancelled_challenge".GetLocalization(), Assert.Single(toasts));
    }

    /// <summary>The first one's popup is still going, or even coming.</summary>
    [Theory]
    [InlineData(DuelsInviteReceivedSceneController.SceneName)]
    [InlineData("NewsPopup")]
    public void AFriendWhoWithdrawsAnInvitationCanAskAgainAtOnce(string shown)
    {
        rig.Open("NewsPopup");
        friend.Challenge(rig.UserId);
        rig.RunUntil(() => rig.Scene == shown && !ServiceLocator.NavigationSystem.IsUserNavigationOpen);
        friend.Robot.Call(ChallengeCalls.Withdraw, friend.Party);
        friend.Challenge(rig.UserId);
        rig.Run(3);
        rig.Click("refuse");
        rig.Run(1);
        var end = friend.Robot.Pushes<ChallengeDataObject>(PushCode.ChallengeEnded).Single();
        Assert.Equal((nameof(ChallengeState.Refused), "NewsPopup"), (end.challengeStatus, rig.Scene));
    }

    [Theory]
    [InlineData("profile")]
    [InlineData("club")]
    public void APopupThatComesLateDoesNotRefuseAnInvitation(string popup)
    {
        var club = rig.Server.NewClubRobot().FoundClub("Night Owls").id;
        rig.Open("FriendsPanel");
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(1);
        if (popup == "profile")
            PlayerProfiles.Open(friend.Robot.Id);
        else
            ServiceLocator.ClubManager.Show(club, static _ => { });
        friend.Challenge(rig.UserId);
        rig.Run(4);
        Assert.Equal(DuelsInviteReceivedSceneController.SceneName, rig.Scene);
    }

    [Theory]
    [InlineData("Escape")]
    [InlineData("Escape, over a half-written message")]
    [InlineData("a click beside it")]
    [InlineData("another popup")]
    public void AnInvitationThatGoesWithoutAnAnswerIsRefused(string goesBy)
    {
        if (goesBy.Contains("message"))
        {
            rig.Open("FriendChatPanel", new FriendChatSceneContext(friend.Robot.Id));
            rig.Type("message", "Hello ");
        }

        friend.Challenge(rig.UserId);
        rig.WaitFor(DuelsInviteReceivedSceneController.SceneName);
        rig.Run(1);
        if (goesBy.StartsWith("Escape", StringComparison.Ordinal))
            rig.Press(Engine.Key.Escape);
        else if (goesBy == "another popup")
            rig.Open("NewsPopup");
        else
        {
            Engine.PointerInput.Move(5, 5);
            Engine.PointerInput.Press();
            rig.Step();
            Engine.PointerInput.Release();
        }

        rig.RunUntil(() => friend.Robot.Pushes<ChallengeDataObject>(PushCode.ChallengeEnded).Count > 0, within: 1);
        Assert.Equal(nameof(ChallengeState.Refused), friend.Robot.Pushes<ChallengeDataObject>(PushCode.ChallengeEnded)[^1].challengeStatus);
    }

    /// <summary>Somebody else is online, so that the match waits a while for other players.</summary>
    [Theory]
    [InlineData("the friend's game ends")]
    [InlineData("the friend leaves the waiting room")]
    [InlineData("the own line breaks")]
    [InlineData("the call to the match is lost on it")]
    [InlineData("the friend thinks better of it")]
    public void WhoeverHasAcceptedIsLedBackWhenTheDuelComesToNothing(string what)
    {
        rig.Server.NewRobot();
        friend.Challenge(rig.UserId);
        rig.WaitFor(DuelsInviteReceivedSceneController.SceneName);
        rig.Run(1);
        toasts.Clear();
        if (what == "the call to the match is lost on it")
            rig.Line.Copies = static message => message.Payload.Contains($"\"code\":{PushCode.ChallengeMatched}") ? 0 : 1;
        if (what == "the friend thinks better of it")
        {
            // The refusal comes while the waiting room is on its way.
            rig.Line.Delay = static _ => TimeSpan.FromSeconds(0.1);
            rig.Click("accept");
            friend.Robot.Start(ChallengeCalls.Withdraw, friend.Party);
        }
        else
            rig.Click("accept");
        rig.RunUntil(() => rig.Scene == WaitingRoomPanelSceneController.SceneName);
        rig.Run(1);
        if (what == "the friend's game ends")
            friend.Robot.Leave();
        else if (what == "the friend leaves the waiting room")
            friend.Leave();
        else if (what != "the friend thinks better of it")
        {
            (rig.Line.IsDown, var back) = (true, Engine.Time.RealtimeSinceStartup + 8);
            rig.Line.Cut();
            rig.RunUntil(() => Engine.Time.RealtimeSinceStartup > back);
            rig.Line.IsDown = false;
        }

        rig.RunUntil(() => rig.Scene == "HomePanel", within: what == "the friend leaves the waiting room" ? 2 : 30);
        rig.Run(2);
        Assert.Single(toasts);
        // What went wrong is logged.
        rig.ForgetErrors();
    }

    /// <summary>Without a line for a moment, the player counts as gone, and the friend has been refused.</summary>
    [Fact]
    public void AnInvitationThatHasEndedUnheardIsNotToldAsTheServersSilence()
    {
        friend.Challenge(rig.UserId);
        rig.WaitFor(DuelsInviteReceivedSceneController.SceneName);
        rig.Line.Cut();
        rig.Run(3);
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(0.1);
        toasts.Clear();
        rig.Click("accept");
        rig.RunUntil(() => toasts.Count > 0);
        rig.WaitFor("HomePanel");
        Assert.Equal("error_in_challenge".GetLocalization(), Assert.Single(toasts));
        // What went wrong is logged.
        rig.ForgetErrors();
    }

    [Fact]
    public void WhoeverHasInvitedHearsThatNothingCameOfItWhenTheFriendLeavesTheWaitingRoom()
    {
        rig.Server.NewRobot();
        friend.AcceptsChallenges = true;
        OpenInvitationTo(friend);
        rig.Click("send");
        rig.WaitFor(WaitingRoomPanelSceneController.SceneName);
        rig.Run(1);
        friend.Leave();
        rig.WaitFor("HomePanel");
        Assert.Equal("error_in_challenge".GetLocalization(), toasts[^1]);
        // What went wrong is logged.
        rig.ForgetErrors();
    }

    [Fact]
    public void WhoeverIsGoneOrBusyIsRefusedForAtOnce()
    {
        friend.Challenge(rig.UserId);
        rig.WaitFor(DuelsInviteReceivedSceneController.SceneName);
        rig.Kill();
        rig.Server.RunFor(TimeSpan.FromSeconds(1));
        Assert.Equal(nameof(ChallengeState.Refused), friend.Robot.Pushes<ChallengeDataObject>(PushCode.ChallengeEnded)[^1].challengeStatus);

        rig.Launch();
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitFor(WaitingRoomPanelSceneController.SceneName);
        friend.Challenge(rig.UserId);
        rig.RunUntil(() => friend.Robot.Pushes<ChallengeDataObject>(PushCode.ChallengeEnded).Count > 1, within: 3);
    }

    [Fact]
    public void WhoeverCannotPayIsHelpedAndTheFriendHearsOfItAtOnce()
    {
        rig.OnServer(static player => player.Wallet.Take("coins", player.Wallet.Balance("coins"), because: "test"));
        friend.Challenge(rig.UserId);
        rig.WaitFor(DuelsInviteReceivedSceneController.SceneName);
        rig.Tap("accept");
        rig.RunUntil(() => rig.Scene != DuelsInviteReceivedSceneController.SceneName);
        Assert.Contains(rig.Scene, (string[])["HomeOfferPopup", ActionDeniedCurrency.SceneName]);
        Assert.Equal(nameof(ChallengeState.Refused), friend.Robot.Pushes<ChallengeDataObject>(PushCode.ChallengeEnded)[^1].challengeStatus);
        rig.Back();
        rig.WaitFor("HomePanel");
    }

    [Fact]
    public void WhoeverInvitesAFriendToWhomDuelsAreStillClosedReadsWhatToDo()
    {
        rig.Server.Run(core => core.Player(friend.Robot.Id).Data.Set("tableUnlockPoints", 2));
        OpenDuels();
        toasts.Clear();
        rig.Click("invite");
        rig.Run(1);
        Assert.Equal((DuelsSceneController.SceneName, "friend_events_locked".GetLocalization()), (rig.Scene, Assert.Single(toasts)));
    }

    [Fact]
    public void WhoeverInvitesSomebodyWhoHasEndedTheFriendshipReadsThatNothingComesOfIt()
    {
        OpenInvitationTo(friend);
        friend.Robot.Call(FriendOps.Delete, new { userIds = new[] { rig.UserId } });
        toasts.Clear();
        rig.Click("send");
        rig.Run(1);
        Assert.Equal("challengeRefused".GetLocalization(), Assert.Single(toasts));
        rig.ForgetErrors();
    }

    [Fact]
    public void AFriendWhoComesToTheDuelsWhileTheListIsOpenCanBeInvited()
    {
        rig.Server.Run(core => core.Player(friend.Robot.Id).Data.Set("tableUnlockPoints", 2));
        OpenDuels();
        rig.Server.Run(core => core.Player(friend.Robot.Id).Data.Set("tableUnlockPoints", 3));
        rig.Click("invite");
        rig.WaitFor(DuelsInviteToPlaySceneController.SceneName);
    }

    [Fact]
    public void TheOpenListFollowsAFriendWhomAMatchHasBroughtToTheDuels()
    {
        rig.Server.Run(core => core.Player(friend.Robot.Id).Data.Set("tableUnlockPoints", 2));
        friend.Robot.Call(PresenceOps.Publish, new StatusUpdate("Playing"));
        OpenDuels();
        Assert.Equal("duel_status_locked".GetLocalization(), Status());
        rig.Server.Run(core => core.Player(friend.Robot.Id).Data.Set("tableUnlockPoints", 3));
        friend.Robot.Call(PresenceOps.Publish, new StatusUpdate("Ready"));
        rig.Run(1);
        Assert.Equal("duel_status_ready".GetLocalization(), Status());

        static string Status() => SceneManager.FindComponent<DuelsFriendCellView>()!.playerClub.Text;
    }

    [Fact]
    public void WhoeverHasNoFriendsIsLedToThem()
    {
        friend.Robot.Call(FriendOps.Delete, new { userIds = new[] { rig.UserId } });
        OpenDuels();
        rig.Click("find-friends");
        rig.WaitFor("FriendsPanel");
    }

    [Fact]
    public void TheHappyHourComesAndGoesOnTheOpenPanel()
    {
        OpenDuels();
        Assert.False(rig.Shows("happy-hour-progress"));
        rig.Skip(TimeSpan.FromMinutes(59));
        rig.Run(90, frame: 0.2);
        Assert.True(rig.Shows("happy-hour-progress"));
        rig.Skip(TimeSpan.FromMinutes(239));
        rig.Run(90, frame: 0.2);
        Assert.False(rig.Shows("happy-hour-progress"));
    }

    [Fact]
    public void YesterdaysVictoriesTakeNothingFromTodaysHappyHour()
    {
        rig.Skip(TimeSpan.FromHours(1.5));
        for (var i = 0; i < 3; i++)
            rig.OnServer(player => player.Server.Raise(new Server.Tables.MatchEnded(
                player, friend.Table, new() { started = player.Now }, new() { result = Zivazo.Core.Rules.MatchResult.Won }, [])));
        OpenDuels();
        Assert.False(ServiceLocator.DuelsDataGetter.DoesVictoryCount);
        rig.Open("HomePanel");
        rig.Skip(TimeSpan.FromDays(1));
        Assert.True(ServiceLocator.DuelsDataGetter.DoesVictoryCount);
    }
}
