using Harbinet.Club;
using Harbinet.Engine;
using Harbinet.Players;
using Harbinet.Robots;
using Harbinet.Server.Home;
using Harbinet.Sorvel.Clubs;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Clubs;

/// <summary>Clubs in the whole game, with robots as the other members.</summary>
public sealed class ClubScreenTests : IDisposable
{
    readonly GameRig rig = new(new()
    {
        Size = (540, 960),
        Player = static player =>
        {
            player.Data.Set("tableUnlockPoints", 60);
            player.Wallet.Add("tokens", 40, because: "test");
            player.Server.Feature<FeatureSwitches>().Set(player, "clubs", true);
        },
    });

    public void Dispose()
    {
        Assert.Empty(rig.Errors);
        rig.Dispose();
    }

    static ZivazoClubData? Mine => ServiceLocator.ClubManager.clubData;

    long Tokens => rig.OnServer(static player => player.Wallet.Balance("tokens"));

    /// <summary>No message tells the player of the refusal. Another club may still think about its answer.</summary>
    [Fact]
    public void AClubThatHasRefusedThePlayerCanBeAskedAgain()
    {
        var ann = rig.Server.NewClubRobot("Ann");
        var refusing = ann.FoundClub("Company", open: false).id;
        rig.Server.NewClubRobot("Ben").FoundClub("Lanterns", open: false);
        foreach (var club in (string[])["Company", "Lanterns"])
        {
            Assert.True(CanAsk(club));
            rig.Click("ask club");
            rig.Run(1);
            Assert.False(CanAsk(club));
        }

        ann.Call(ClubsCalls.JoinResponse, new { userId = rig.UserId, accepted = false, clubId = refusing });
        Assert.True(CanAsk("Company"));
        Assert.False(CanAsk("Lanterns"));

        bool CanAsk(string club)
        {
            rig.Open("HomePanel");
            rig.Open("ClubPanel");
            rig.Run(1);
            rig.Click(club);
            rig.WaitFor("ClubInfoPopup");
            rig.Run(1);
            return SceneManager.FindComponent<ClubPopupController>()!.request.Interactable;
        }
    }

    [Fact]
    public void WhoeverWaitsForAClubsAnswerSeesThatItIsYes()
    {
        var ann = rig.Server.NewClubRobot("Ann");
        var clubId = ann.FoundClub("Company", open: false).id;
        rig.Open("ClubPanel");
        rig.Tap("Company");
        rig.WaitFor("ClubInfoPopup");
        rig.Tap("ask club");
        rig.Run(1);
        ann.Call(ClubsCalls.JoinResponse, new { userId = rig.UserId, accepted = true, clubId });
        rig.Run(1);
        Assert.Equal((false, true), (rig.Shows("ask club"), rig.Shows("leave club")));

        rig.Click("leave club");
        rig.WaitFor("GenericPopup");
        rig.Back();
        rig.WaitFor("ClubInfoPopup");
        Assert.Equal((false, true), (rig.Shows("ask club"), rig.Shows("leave club")));
    }

    [Theory]
    [InlineData("HorseRacePanel", "RaceInfoPopup")]
    [InlineData("TowerClubWarNotInClubPanel", "DefaultInfoPopup")]
    public void WhoeverWaitsForItWhereAClubIsNeededGoesOnWithIt(string place, string next)
    {
        var ann = rig.Server.NewClubRobot("Ann");
        var clubId = ann.FoundClub("Company", open: false).id;
        ServiceLocator.ClubManager.CreateJoinRequest(clubId, static _ => { });
        rig.Open(place);
        rig.Run(2);
        ann.Call(ClubsCalls.JoinResponse, new { userId = rig.UserId, accepted = true, clubId });
        rig.WaitFor(next);
    }

    [Fact]
    public void AClubIsFoundedOnceThoughItsAnswerIsLostAndShowsItsWordsAsTyped()
    {
        const string name = "<b>{0}</b> Aces", description = "<size=900%>We</size> {1} <sprite=0>";
        var before = Tokens;
        rig.Open("ClubPanel");
        rig.Tap("found a club");
        rig.WaitFor("CreateClubPopup");
        rig.Type("club name", name);
        rig.Type("club description", description);
        rig.Click("save club");
        rig.Line.Cut();
        rig.RunUntil(static () => Mine is not null, within: 20);
        rig.WaitFor("ClubPanel");
        rig.Run(4);

        Assert.Equal((name, description, rig.UserId), (Mine!.name, Mine.description, Mine.owner));
        Assert.Equal(before - rig.Server.Amount("clubs", "creationCost"), Tokens);
        rig.Click("my club");
        rig.WaitFor("ClubInfoPopup");
        rig.Run(1);
        Assert.Equal(name, rig.TextOf("club name"));
        var label = SceneManager.FindComponent<ClubPopupController>()!.descriptionText;
        Assert.Equal((description, false), (label.Text, label.RichText));

        rig.Open("MyProfile2Panel");
        rig.Tap("my club");
        rig.WaitFor("ClubInfoPopup");
    }

    [Theory]
    [InlineData(true, "sorvel_clubs_error_dead_club")]
    [InlineData(false, "video_reward_button_internet_not_reachable")]
    public void WhoeverOpensAClubInVainReadsWhy(bool hasEnded, string reason)
    {
        using var toasts = new Store.Shopping.Toasts();
        var ann = rig.Server.NewClubRobot("Ann");
        ann.FoundClub("Company");
        rig.Open("ClubPanel");
        rig.Run(1);
        if (hasEnded)
            ann.Call(ClubsCalls.Leave, new { clubId = "" });
        else
        {
            rig.Line.IsDown = true;
            rig.Line.Cut();
        }

        rig.Click("Company");
        // The game goes back to its loading screen after twenty seconds.
        rig.RunUntil(() => toasts.Shown.Count > 0, within: 18);
        rig.ForgetErrors();
        Assert.Equal(reason.GetLocalization(), Assert.Single(toasts.Shown));
    }

    [Fact]
    public void AFriendsClubCallsOnlyWhoCanOpenIt()
    {
        rig.OnServer(static player => player.Server.Feature<FeatureSwitches>().Set(player, "clubs", false));
        var ann = rig.Server.NewClubRobot("Ann");
        ann.FoundClub("Others");
        rig.Server.Befriend(ann.Id, rig.UserId);
        Assert.Equal(0, ann.Call<ClubsOperationResponse>(ClubsCalls.Share, new { friendId = rig.UserId }).ErrorCode);
        rig.Run(1);
        Assert.False(HasBadge());

        rig.OnServer(static player => player.Server.Feature<FeatureSwitches>().Set(player, "clubs", true));
        rig.Run(1);
        Assert.True(HasBadge());
    }

    [Fact]
    public void ARequestThatAnotherLeaderHasRefusedWaitsForNobody()
    {
        var (ann, ben) = (rig.Server.NewClubRobot("Ann"), rig.Server.NewClubRobot("Ben"));
        var club = ann.FoundClub("Company", open: false).id;
        ServiceLocator.ClubManager.CreateJoinRequest(club, static _ => { });
        rig.Run(1);
        Answer(rig.UserId, accepted: true);
        ann.Call(ClubsCalls.Promote, new { userId = rig.UserId });
        rig.Relaunch();
        ben.JoinClub(club);
        rig.Run(1);
        Assert.True(HasBadge());

        Answer(ben.Id, accepted: false);
        rig.Run(1);
        Assert.False(HasBadge());

        void Answer(string userId, bool accepted) => ann.Call(ClubsCalls.JoinResponse, new { userId, accepted, clubId = club });
    }

    [Fact]
    public void TheClubIsRecommendedOnlyToFriendsWhoArentInIt()
    {
        var (ann, ben, cleo) = (rig.Server.NewClubRobot("Ann"), rig.Server.NewClubRobot("Ben"), rig.Server.NewClubRobot("Cleo"));
        rig.Server.Befriend(ben.Id, rig.UserId);
        rig.Server.Befriend(cleo.Id, rig.UserId);
        JoinClubOf(ann);
        rig.Open("FriendsPanel");
        rig.Run(1);
        ben.JoinClub(Mine!.id);
        rig.Run(1);
        rig.Open("ShareClubPopup", new ShareClubContext(Mine.id));
        rig.Run(1);
        Assert.Equal("CLEO", Assert.Single(
            SceneManager.FindComponent<ShareClubPopupController>()!.GetComponentsInChildren<ShareClubViewCell>()).nameText.Text);
    }

    [Fact]
    public void WhatWasDoneForTheClubIsntSaidToHaveFailedWhenItsPopupHasGone()
    {
        var (ann, cleo) = (rig.Server.NewClubRobot("Ann"), rig.Server.NewClubRobot("Cleo"));
        rig.Server.Befriend(cleo.Id, rig.UserId);
        FoundClubWith(ann);
        rig.Open("FriendsPanel");
        rig.Run(1);
        using var toasts = new Store.Shopping.Toasts();
        Leave("ClubInfoPopup", new ClubInfoPopupContext(Mine!, isMyClub: true),
            () => SceneManager.FindComponent<ClubPopupController>()!.OnPromoteClicked(ann.Id));
        Leave("ShareClubPopup", new ShareClubContext(Mine!.id), () => rig.Click("share"));
        Assert.Equal(["generic_operation_success".GetLocalization(), "club_shared".GetLocalization("CLEO")], toasts.Shown);

        void Leave(string popup, ISceneContext context, Action meanwhile)
        {
            rig.Open(popup, context);
            rig.Run(1);
            rig.Line.Delay = static _ => TimeSpan.FromSeconds(1);
            meanwhile();
            rig.Open("HomePanel");
            rig.Run(3);
            rig.Line.Delay = null;
        }
    }

    [Fact]
    public void TheClubsToJoinComeBackOnceTheNameThatWasLookedForIsDeleted()
    {
        rig.Server.NewClubRobot("Ann").FoundClub("Company", open: true);
        rig.Open("ClubPanel");
        rig.Run(1);
        rig.Type("club search", "Lanterns");
        rig.Click("search clubs");
        rig.Run(1);
        Assert.False(rig.Shows("Company"));
        // The game does this whenever the line comes back.
        ServiceLocator.ClubManager.RenewAndTell().Forget();
        rig.Run(1);
        Assert.False(rig.Shows("Company"));
        rig.Type("club search", "");
        rig.Run(1);
        Assert.True(rig.Shows("Company"));
    }

    [Fact]
    public void WhatWasTypedForAClubIsThereAgainAfterALookAtTheCrest()
    {
        rig.Open("ClubPanel");
        rig.Tap("found a club");
        rig.WaitFor("CreateClubPopup");
        rig.Type("club name", "Aces");
        rig.Type("club description", "We play");
        rig.PauseToSecondClick = static () => 0.2;
        rig.Click(rig.Find("who may join").Find("right")!);
        rig.PauseToSecondClick = null;
        var crest = Crest();
        rig.Click("edit crest");
        rig.WaitFor("CreateClubIconPopup");
        rig.Click(rig.Find("club_crest_symbol").Find("right")!);
        rig.Run(1);
        var begun = Crest();
        // What is begun there outlasts another popup, but counts only once it is saved.
        rig.Open("NewsPopup");
        rig.Back();
        Assert.Equal(("CreateClubIconPopup", begun), (rig.Scene, Crest()));
        rig.Back();
        rig.WaitFor("CreateClubPopup");

        var form = SceneManager.FindComponent<CreateClubPopupController>()!;
        Assert.Equal(
            ("Aces", "We play", false, crest), (form.nameField.Text, form.descriptionField.Text, form.typeChooser.IsPublic, Crest()));
        Assert.NotEqual(begun, crest);

        static string Crest() => string.Join(' ', SceneManager.ActiveScene.FindComponent<ClubIconFiller>()!
            .GetComponentsInChildren<Engine.Image>().Select(static image => image.Sprite?.Name));
    }

    [Fact]
    public void ADescriptionThatWasClearedStaysSoAfterALookAtTheCrest()
    {
        var club = new ZivazoClubData { description = "We play" };
        rig.Open("CreateClubPopup", new CreateClubIconContext { clubData = club, cachedDescription = club.description, isEditing = true });
        rig.Type("club description", "");
        rig.Click("edit crest");
        rig.WaitFor("CreateClubIconPopup");
        rig.Back();
        rig.WaitFor("CreateClubPopup");
        Assert.Equal("", SceneManager.FindComponent<CreateClubPopupController>()!.descriptionField.Text);
    }

    [Fact]
    public void WhatOthersDoToAMemberShowsWithoutARestart()
    {
        var ann = rig.Server.NewClubRobot("Ann");
        rig.Server.Run(core => core.Player(ann.Id).Data.Set(Harbinet.Players.PlayerKeys.League, 4));
        var club = ann.FoundClub("Others");
        rig.Open("ClubPanel");
        rig.Tap("Others");
        rig.WaitFor("ClubInfoPopup");
        rig.Tap("join club");
        rig.RunUntil(static () => Mine is not null, within: 5);
        Assert.Equal(4, Mine!.Find(ann.Id)!.GetUser().Grade);
        rig.Settle();
        rig.Open("HomePanel");

        Assert.Equal(0, ann.Call<ClubsOperationResponse>(ClubsCalls.Promote, new { userId = rig.UserId }).ErrorCode);
        rig.RunUntil(() => Mine!.GetMemberRole(rig.UserId) == ClubTitle.coleader, within: 5);
        // The race explains itself first.
        rig.Open("HorseRacePanel");
        rig.Run(1);
        rig.Back();
        rig.Run(3);
        using var toasts = new Store.Shopping.Toasts();
        Assert.Equal(0, ann.Call<ClubsOperationResponse>(ClubsCalls.Kick, new { userId = rig.UserId, clubId = club.id }).ErrorCode);
        rig.RunUntil(static () => Mine is null, within: 5);
        rig.Run(1);
        Assert.Contains("club_removed_you".GetLocalization(club.name), toasts.Shown);
        Assert.True(SceneManager.FindComponent<global::Harbinet.Events.RacePanelControllerV2>()!.clubSection.ActiveSelf);
        Assert.False(ServiceLocator.RuzuraDeze!.IsInClub);
    }

    [Fact]
    public void WhoeverLooksAtAnHeirComesBackToTheChoice()
    {
        var ann = rig.Server.NewClubRobot("Ann");
        FoundClubWith(ann);
        rig.Open("ClubInfoPopup", new ClubInfoPopupContext(Mine!, isMyClub: true));
        rig.Tap("leave club");
        rig.WaitFor("ChangeClubOwnershipPopup");
        rig.Run(1);
        rig.Click(rig.Find("Ann").GetComponentInChildren<ProfileFillerV2>()!.SceneObject);
        rig.WaitFor("OtherProfilePopup");
        rig.Tap("close");
        rig.WaitFor("ChangeClubOwnershipPopup", within: 3);
    }

    [Fact]
    public void EscapeClosesAMembersMenuBeforeTheClub()
    {
        FoundClubWith(rig.Server.NewClubRobot("Ann"));
        rig.Open("ClubInfoPopup", new ClubInfoPopupContext(Mine!, isMyClub: true));
        rig.Tap("Ann");
        rig.Run(0.5);
        Assert.True(rig.Shows("to_profile"));
        rig.Press(Key.Escape);
        rig.Run(0.5);
        Assert.Equal(("ClubInfoPopup", false), (rig.Scene, rig.Shows("to_profile")));
    }

    /// <summary>The answer would take away whatever has come in front meanwhile.</summary>
    [Fact]
    public void TheQuestionAboutAMemberIsGoneBeforeTheAnswer()
    {
        var ann = rig.Server.NewClubRobot("Ann");
        FoundClubWith(ann);
        rig.Open("ClubInfoPopup", new ClubInfoPopupContext(Mine!, isMyClub: true));
        SceneManager.FindComponent<ClubPopupController>()!.OnRemoveClicked(ann.Id, "Ann");
        rig.RunUntil(() => rig.Scene == "GenericPopup");
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(1);
        rig.Press(Key.Enter);
        rig.RunUntil(() => rig.Scene == "ClubInfoPopup", within: 1);
        Assert.Equal("2/50", Members());
        rig.Run(2);
        Assert.Equal(("ClubInfoPopup", "1/50"), (rig.Scene, Members()));

        static string Members() => SceneManager.FindComponent<ClubPopupController>()!.membersText.Text;
    }

    [Fact]
    public void AWeekOfTheChestRunsAndEndsBehindTheNewsToo()
    {
        rig.Open("ClubPanel");
        rig.Tap("news");
        rig.Run(1);
        JoinClubOf(rig.Server.NewClubRobot("Ann"));
        rig.Run(1);
        var chest = SceneManager.FindComponent<ChestClubController>()!;
        Assert.Equal((true, false), (chest.timer.SceneObject.ActiveInHierarchy, chest.pauseBetweenChests.ActiveSelf));
        rig.Skip(Mine!.ClubChestEndDate.ToUniversalTime() - rig.Server.Now);
        rig.RunUntil(() => chest.pauseBetweenChests.ActiveSelf, within: 5);
    }

    [Fact]
    public void WhoeverIsPutOutDuringAMatchPlaysOn()
    {
        var ann = rig.Server.NewClubRobot("Ann");
        JoinClubOf(ann);
        rig.ChooseTable("TIMED_BOT_ZIVAZO");
        rig.WaitForCards();
        var match = SceneManager.FindComponent<MatchSceneController>()!.MatchConfig;
        Assert.Equal(0, ann.Call<ClubsOperationResponse>(ClubsCalls.Kick, new { userId = rig.UserId }).ErrorCode);
        rig.RunUntil(static () => Mine is null, within: 5);
        var moves = match.movesCounter;
        rig.PlayUntil(() => match.movesCounter > moves + 4);
        Assert.Equal("MatchScene", rig.Scene);
    }

    [Theory]
    [InlineData(ClubsError.NOT_HAVE_PERMISSIONS, true)]
    [InlineData(ClubsError.DESCRIPTION_INVALID, true)]
    [InlineData(ClubsError.NOT_HAVE_CLUB, false)]
    [InlineData(ClubsError.CLUB_IS_DEAD, false)]
    public void ARefusalTakesTheClubAwayOnlyIfThereIsNone(int error, bool stays)
    {
        ServiceLocator.ClubManager.ClubCreated(new() { id = "c", displayName = "Kept" });
        ServiceLocator.ClubManager.ReloadAfterClubOperation(ClubsOperationResponse.Refused(error));
        Assert.Equal(stays, ServiceLocator.ClubManager.IsMyClubExistent);
    }

    [Fact]
    public void TheNumberedTablesCountAndTheVideoTableDoesnt()
    {
        rig.OnServer(static player => player.Data.Set("tableUnlockPoints", 30));
        rig.Run(0.5);
        Assert.Equal(3, ServiceLocator.GameTableCollection.GetUnlockedNumberedTables());
    }

    [Fact]
    public void MembersKeepWhatWasKnownOfThem()
    {
        var ann = rig.Server.NewClubRobot("Ann");
        var id = ann.FoundClub("Known").id;
        var clubs = ServiceLocator.Clubs;
        var full = clubs.GetClubById(id, userDetails: true);
        rig.RunUntil(() => full.IsCompleted, within: 5);
        var seen = clubs.GetClubsByIds([id], useCache: false);
        rig.RunUntil(() => seen.IsCompleted, within: 5);
        Assert.Contains("Ann", seen.Result.Single().members.Single().userdata);
    }

    static bool HasBadge() =>
        SceneManager.FindComponent<ClubHomeButtonController>()!
            .GetComponent<Notifications.NotificationController>()!.notificationGobj.ActiveInHierarchy;

    void FoundClubWith(Robot member)
    {
        ServiceLocator.ClubManager
            .Create(static answer => ServiceLocator.ClubManager.ReloadAfterClubOperation(answer), "Aces", "", new(), true, 1).Forget();
        rig.RunUntil(static () => Mine is not null, within: 5);
        member.Call(ClubsCalls.JoinRequest, new { clubId = Mine!.id });
        rig.RunUntil(static () => Mine!.members.Length == 2, within: 5);
    }

    void JoinClubOf(Robot founder)
    {
        ServiceLocator.ClubManager.Join(
            founder.FoundClub("Strict").id, static answer => ServiceLocator.ClubManager.ReloadAfterClubOperation(answer));
        rig.RunUntil(static () => Mine is not null, within: 5);
    }
}
