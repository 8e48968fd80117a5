using System.Runtime.CompilerServices;
using AIContract.Bots;
using AIDecisionTree.Core;
using Harbinet.Engine;
using Harbinet.Foundation;
using Harbinet.Players;
using Harbinet.Protocol.Matches;
using Harbinet.Robots;
using Harbinet.Tests.Home;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Match;

/// <summary>The whole game against the real server: from a table's card to a match against computer players, and back.</summary>
public sealed class MatchRoadTests
{
    const string Chooser = "ChooseTableBundlePanel";

    /// <param name="chestsOpened">A full chest takes the place of the next match.</param>
    static GameRig NewRig(long coins = 1000, int unlockPoints = 0, int chestsOpened = 1) => new(new()
    {
        Size = (540, 960), Coins = coins, Player = player =>
        {
            player.Data.Set("tableUnlockPoints", unlockPoints);
            HomeRig.OpenTableChests(player, chestsOpened);
        },
    });

    static MatchSceneController Match => SceneManager.FindComponent<MatchSceneController>()!;

    static MatchStatistics Statistics => Match.MatchConfig.matchStatistics;

    static long Coins => ServiceLocator.RuzuraDeze!.Coins;

    /// <summary>Where a full chest waits, the panel leads to it, and shows no count-down.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(0, false)]
    public void TheNextMatchBeginsByItselfOnlyWhereThePanelSaysSo(int chestsOpened, bool isSaid)
    {
        using var rig = new GameRig(new()
        {
            Player = player =>
            {
                player.Data.Set("tableUnlockPoints", 2);
                HomeRig.OpenTableChests(player, chestsOpened);
            },
            Server = static server =>
                server.Catalogue.Edit("configuration/matches", static file => file["gameTimeouts.zivazo"]!["autoRematchEnabled"] = true),
        });
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        var first = Match.MatchConfig.matchId;
        rig.PlayToTheEnd();
        rig.Run(30, frame: 0.1);
        Assert.Equal(isSaid, first != Match.MatchConfig.matchId);
    }

    [Theory]
    [InlineData("ZIVAZO_1")]
    [InlineData("COINCHE_1")]
    public void ALonePlayerPaysPlaysIsPaidAndPlaysAgain(string table)
    {
        using var rig = NewRig();
        rig.ChooseTable(table);
        var tapped = Time.Now;
        rig.WaitForCards();
        Assert.InRange(Time.Now - tapped, 2.5, 7);
        Assert.Equal(900, Coins);
        Assert.False(rig.Shows("match-loading"));
        Assert.Equal(table == "ZIVAZO_1", GameLoop.Instance!.bot is CompositeBot { ContractBot: OwnHandContractBot });

        rig.PlayToTheEnd();
        var (firstId, outcome) = (Match.MatchConfig.matchId, Match.MatchState.GetMatchResult(0));
        var afterMatch = outcome switch { MatchResult.Won => 1100, MatchResult.Draw => 1000, _ => 900 };
        Assert.Equal((afterMatch, outcome == MatchResult.Won ? 3 : 1), (Coins, ServiceLocator.RuzuraDeze!.TableUnlockPoints));

        Assert.Contains(rig.Find("rematch").GetComponentsInChildren<TextLabel>(), static label => label.Text!.Contains("100"));
        rig.Click("rematch");
        rig.WaitFor("WaitingRoomPanel");
        rig.WaitForCards();
        Assert.NotEqual(firstId, Match.MatchConfig.matchId);
        rig.LeaveTheTable();
        rig.WaitFor(Chooser);
        Assert.Equal(afterMatch - 100, Coins);
        Assert.Empty(rig.Errors);
    }

    /// <summary>Two friends want the next match together.</summary>
    [Fact]
    public void WhoeverReadsTheResultOfAMatchWithComputersIsWaitedFor()
    {
        using var rig = NewRig();
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        MatchRoad.LeadBy(290);
        rig.PlayToTheEnd();
        var friend = rig.Server.NewMatchRobot("ZIVAZO_1");
        friend.ThinkTime = null;
        friend.Search();
        rig.Run(9);
        rig.PressAtTheTable("rematch");
        rig.RunUntil(() => friend.Course is not null, 20);
        Assert.Equal(2, friend.Seats.Count(static seat => seat != ""));
    }

    /// <summary>Friends who have pressed "Play again" wait for as long as others hear that the player is playing.</summary>
    [Theory]
    [InlineData("opens it", "Playing")]
    [InlineData("goes home", "Ready")]
    [InlineData("opens it and goes home", "Ready")]
    [InlineData("stays in the chooser", "Ready")]
    public void WhoeverIsAboutToOpenTheTablesChestStillSeemsToPlay(string deed, string status)
    {
        using var rig = NewRig(coins: 5000, unlockPoints: 2, chestsOpened: 0);
        // After the third match the chooser would offer a video.
        rig.OnServer(static player => player.Data.Set("stat.total.matchesPlayed", 2));
        var friend = rig.Server.NewMatchRobot("ZIVAZO_1", coins: 1000);
        friend.Search();
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        rig.PlayToTheEnd();
        var heard = new List<string>();
        friend.Robot.Call(PresenceOps.Follow, new FollowRequest([rig.UserId]));
        friend.Robot.Received += message =>
        {
            if (message.Name == PresenceOps.Changed)
                heard.AddRange(RecordJson.Read<StatusPresenceEvent>(message.Payload).joins.Select(static presence => presence.Status));
        };
        rig.PressAtTheTable("continue");
        rig.WaitFor(Chooser);
        rig.Run(3);
        Assert.Empty(heard);

        if (deed.StartsWith("opens it", StringComparison.Ordinal))
        {
            rig.Click("table-chest");
            rig.OpenTheChest();
            Assert.Equal("ZIVAZO_1", rig.Centred());
        }

        if (deed.EndsWith("goes home", StringComparison.Ordinal))
            rig.Back();
        rig.Run(deed == "stays in the chooser" ? 23 : 1);
        Assert.Equal(status, heard.LastOrDefault("Playing"));
    }

    [Fact]
    public void TheTableShowsTheEntryGoTheRankAndAPassOwnersNameInGold()
    {
        using var rig = new GameRig(
            new() { Coins = 1000, Player = static player => player.Data.Set("monthlyPassEndDate", "2099-01-01T00:00:00Z") });
        rig.ChooseTable("ZIVAZO_1");
        rig.RunUntil(() => rig.Shows("purse"));
        Assert.Equal("1,000", Label("purse").Text);
        rig.Run(1.8);
        Assert.Equal("900", Label("purse").Text);

        var (me, partner) = (SceneManager.FindObject("seat-Bottom")!, SceneManager.FindObject("seat-Top")!);
        Assert.Equal(ServiceLocator.References.GoldenNameColorGradient, me.Find("Name")!.GetComponentInChildren<TextLabel>()!.Gradient);
        Assert.Null(partner.Find("Name")!.GetComponentInChildren<TextLabel>()!.Gradient);
        // A computer has no rank of its own.
        Assert.Equal((true, false), (me.Find("rank")!.ActiveSelf, partner.Find("rank")!.ActiveSelf));
        rig.RunUntil(() => !rig.Shows("purse"));
        Assert.Empty(rig.Errors);

        static TextLabel Label(string name) => SceneManager.FindObject(name)!.GetComponentInChildren<TextLabel>()!;
    }

    [Fact]
    public void ARaisedStakeIsPaidAndTheTableShowsItsOwnCloth()
    {
        using var rig = NewRig(unlockPoints: 10);
        rig.ChooseTable("ZIVAZO_2");
        rig.WaitFor("ChooseMultiplierPopup");

        rig.Click("stake-High");
        rig.WaitForCards();

        Assert.Equal(250, Coins);
        Assert.Same(Sprites.Get("table/cloth-portrait-rust"), SceneManager.FindObject("cloth-portrait")!.GetComponent<Image>()!.Sprite);
        Assert.Empty(rig.Errors);
    }

    /// <summary>On a slow line the search that was given up ends while the next one's room is open.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void WhoeverLeavesTheWaitingRoomPaysNothingAndCanComeBackAtOnce(double delay)
    {
        using var rig = NewRig();
        // With somebody else about, the search takes its time.
        rig.Server.NewRobot();
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitFor("WaitingRoomPanel");
        rig.Run(1);

        rig.Line.Delay = _ => TimeSpan.FromSeconds(delay);
        rig.Back();
        rig.WaitFor(Chooser);
        Assert.Equal(1000, Coins);

        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        Assert.Equal(900, Coins);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AStartThatTheServerDoesNotConfirmLeadsHome()
    {
        using var rig = NewRig();
        rig.ChooseTable("ZIVAZO_1");
        rig.RunUntil(() => rig.Shows("match-found"));
        rig.OnServer(player => player.Wallet.Take("coins", 950, "test"));

        rig.WaitFor("HomePanel");

        Assert.Equal(50, Coins);
        Assert.Null(SceneManager.FindComponent<Marshall>());
        Assert.Null(ServiceLocator.GameTableProvider.Table);
    }

    [Fact]
    public void WhoeverIsTurnedAwayFromTheWaitingRoomLearnsWhatIsMissing()
    {
        using var rig = NewRig(coins: 200, unlockPoints: 10);

        rig.Open("WaitingRoomPanel", new WaitingRoomSceneContext(true) { GameTable = ServiceLocator.GameTableCollection.Get("ZIVAZO_2")! });

        rig.RunUntil(() => rig.Scene.EndsWith("Popup"), within: 5);
    }

    /// <summary>The game hasn't heard yet that the coins are gone.</summary>
    [Fact]
    public void ASeatThatTheServerRefusesIsNotToldAsItsSilence()
    {
        using var rig = NewRig();
        using var toasts = new Store.Shopping.Toasts();
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(3);
        rig.OnServer(static player => player.Wallet.Take("coins", 950, "test"));
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitFor(Chooser);
        Assert.Equal(["match_start_refused".GetLocalization()], toasts.Shown);
    }

    [Fact]
    public void WhoeverGivesUpALiveMatchIsOfferedItAtHomeAndNotAtOnce()
    {
        using var rig = NewRig();
        rig.Server.NewMatchRobot("ZIVAZO_1", coins: 1000).Find();
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();

        rig.LeaveTheTable();
        rig.Run(3);
        Assert.Equal(Chooser, rig.Scene);

        rig.Back();
        rig.WaitFor("RecoverMatchPopup");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AMatchThatWasGivenUpForAnotherIsNotOfferedAfterThatNorAfterANewStart(bool isOtherLive)
    {
        using var rig = NewRig();
        SitDown(isLive: true);
        rig.LeaveTheTable();
        rig.Run(3);

        SitDown(isOtherLive);
        rig.PlayToTheEnd();
        rig.PressAtTheTable("lobby");
        rig.Run(3);
        Assert.NotEqual("RecoverMatchPopup", rig.Scene);
        rig.Relaunch();
        rig.Run(5);
        Assert.NotEqual("RecoverMatchPopup", rig.Scene);

        void SitDown(bool isLive)
        {
            var other = rig.Server.NewMatchRobot("ZIVAZO_1", coins: 1000);
            other.ThinkTime = null;
            if (isLive)
                other.Find();
            rig.ChooseTable("ZIVAZO_1");
            rig.WaitForCards();
            Assert.Equal(isLive, GameLoop.Instance!.IsLive);
        }
    }

    /// <summary>Missions count by the statistics of finished deals. The second deal is played again from its start.</summary>
    /// <param name="later">Turns since the first deal; the pause after it is the first of them.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(17)]
    public void WhoeverReturnsAfterACrashKeepsWhatTheFinishedDealsHaveBrought(int later)
    {
        using var rig = NewRig();
        rig.Server.NewMatchRobot("ZIVAZO_1", coins: 1000).Find();
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        rig.PlayUntil(static () => Statistics.playManches > 0);
        var (tricks, turn) = (Statistics.wonTricks, Match.MatchConfig.movesCounter);
        rig.PlayUntil(() => Match.MatchConfig.movesCounter >= turn + later);
        var tricksAtCrash = Statistics.wonTricks;
        rig.Kill();
        rig.Launch();
        rig.WaitFor(MatchRejoinPopupSceneController.SceneName);
        rig.Click("accept");
        rig.WaitForCards();
        Assert.Equal(1, Statistics.playManches);
        Assert.InRange(Statistics.wonTricks, tricks, tricksAtCrash);
    }

    [Fact]
    public void TheOfferToReturnSpoilsNoOtherSearch()
    {
        using var rig = NewRig();
        rig.Server.NewMatchRobot("ZIVAZO_1", coins: 1000).Find();
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        rig.Line.Delay = static message => TimeSpan.FromSeconds(message.Name == MatchOps.Join ? 2 : 0);
        rig.Relaunch();

        rig.ChooseTable("ZIVAZO_1");
        rig.Run(4);
        Assert.Equal("WaitingRoomPanel", rig.Scene);
        rig.Back();
        rig.WaitFor("RecoverMatchPopup");
    }

    [Fact]
    public void WhoeverPlaysAtHomeWhileTheFriendsServerIsOffCanReturnToTheMatchThere()
    {
        using var rig = NewRig();
        rig.Relaunch(() =>
        {
            rig.Line.Key = "cards.example";
            Preferences.SetInt("UsageStatistics@cards.example", 0);
        });
        rig.Server.NewMatchRobot("ZIVAZO_1", coins: 1000).Find();
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        var match = PersistentMatchSceneContext.GetContext().MatchId;
        // Between two starts the game has no server but the home one, where a match against computers does this.
        rig.Relaunch(() => PersistentMatchSceneContext.GiveUp(match));
        rig.WaitFor("RecoverMatchPopup");
    }

    [Fact]
    public void ADamagedNoteOfTheLastMatchKeepsNobodyFromTheNext()
    {
        using var rig = NewRig();
        Preferences.SetString("[PersistentMatchSceneContext]Context", "{\"matchId\":\"abc");
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
    }

    [Fact]
    public void ALiveSeatThatCouldNotBePaidIsNotOfferedAgain()
    {
        using var rig = NewRig();
        rig.Server.NewMatchRobot("ZIVAZO_1", coins: 1000).Find();
        rig.ChooseTable("ZIVAZO_1");
        rig.RunUntil(() => rig.Shows("match-found"));
        rig.OnServer(player => player.Wallet.Take("coins", 950, "test"));

        rig.RunUntil(() => rig.Scene == "HomePanel");
        rig.Run(3);

        Assert.NotEqual("RecoverMatchPopup", rig.Scene);
    }

    [Fact]
    public void AMatchAgainstComputersSaysWhyItWaitsWhileTheLineIsDownAndGoesOnAfterwards()
    {
        using var rig = NewRig();
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();

        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.Run(60);
        Assert.True(rig.Shows("connection-sign"));
        rig.Minimise();
        rig.Minimise(false);
        rig.Run(1);
        Assert.False(BlackOverlayLoadingComponent.IsHeld);

        rig.Line.IsDown = false;
        rig.PlayUntil(static () => Match.MatchState.scores.Count > 0);
        Assert.False(rig.Shows("connection-sign"));
    }

    /// <param name="isTold">Not every desktop says more than that another window has the keyboard.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AMatchAgainstComputersWaitsForAMinimisedWindow(bool isTold)
    {
        using var rig = NewRig();
        Action<bool> minimise = isTold ? rig.Minimise : static minimised => Reminders.ChangeFront(!minimised);
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        minimise(true);
        rig.Run(60, MatchRoad.LongFrame);
        var (match, turn) = (Match, Match.MatchConfig.movesCounter);

        rig.Run(300, MatchRoad.LongFrame);
        minimise(false);
        rig.Run(1);

        Assert.Equal((match, turn, 0), (Match, match.MatchConfig.movesCounter, GameLoop.InactivityCounter));
    }

    [Fact]
    public void WhoeverHasSeenTheEndIsNotAskedToReturnThoughTheLineFails()
    {
        using var rig = NewRig();
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        var notice = new MatchRejoinData(Match.MatchConfig.matchId!) { table = "ZIVAZO_1" };
        rig.OnServer(player => player.Push(NotificationCodeId.MatchRejoin, notice));
        MatchRoad.LeadBy(2000);
        rig.PlayToTheEnd();
        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.PressAtTheTable("lobby");
        rig.Run(3);
        Assert.Equal("ChooseTableBundlePanel", rig.Scene);
    }

    [Fact]
    public void WordsOfFormerMatchesWaitForTheEndOfTheNextAndForEachOther()
    {
        using var rig = NewRig();
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        for (var match = 0; match < 2; match++)
            new MissedMatchContext(new()).Show().Forget();
        rig.Run(3);
        Assert.Equal("MatchScene", rig.Scene);

        rig.LeaveTheTable();
        for (var match = 0; match < 2; match++)
        {
            rig.WaitFor("MissedMatchPopup");
            rig.Tap("ok");
            rig.Run(0.5);
        }
    }

    [Fact]
    public void TheLessonIsFreeAndEndsAtHome()
    {
        using var rig = new GameRig(new() { Size = (540, 960), IsNewPlayer = true });
        rig.WaitFor("TutorialChooser");

        rig.Click("learn-Coinche");
        rig.WaitForCards();
        Assert.Equal(("Coinche", 0), ($"{Match.MatchConfig.gameMode}", Coins));
        rig.LeaveTheTable();

        rig.RunUntil(() => rig.Scene == "HomePanel");
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ATableThatWasLeftIsLetGo()
    {
        using var rig = NewRig();
        Array.ForEach(ServiceLocator.MainConfig.gameTimeoutsV2, times => times.missedTurnsForKick = 2);

        var first = PlayAndGoAway(rig);
        // The last game loop can be asked for until there is another one.
        PlayAndGoAway(rig);
        GC.Collect();

        Assert.All(first, static part => Assert.False(part.IsAlive, $"Something still holds the {part.Target?.GetType().Name}."));
    }

    [Fact]
    public void MusicPlaysAtTheTablesAndDuringAMatch()
    {
        using var rig = NewRig();
        rig.ChooseTable("ZIVAZO_1");
        Assert.Equal("terrace", Playing());
        rig.WaitForCards();
        Assert.Equal("match", Playing());

        rig.LeaveTheTable();
        rig.Run(1);
        Assert.Equal("terrace", Playing());

        static string? Playing() =>
            MusicController.Instance.audioSource is { IsPlaying: true, Volume: > 0 } music ? music.Clip!.Name : null;
    }

    [Fact]
    public void AgainstComputersTheClockStandsStillWhileTheMenuIsOpen()
    {
        using var rig = NewRig();
        rig.ChooseTable("ZIVAZO_1");
        rig.PlayUntil(IsAskedForACard);
        var hand = SceneManager.FindComponent<CardsOwner>()!.Hand;
        var before = hand.Count;

        rig.PressAtTheTable("menu");
        rig.Run(100);
        Assert.Equal(before, hand.Count);

        rig.PressAtTheTable("close");
        rig.Run(35);
        Assert.InRange(hand.Count, 0, before - 1);
    }

    static bool IsAskedForACard() => SceneManager.FindComponent<HandView>() is { IsAsking: true };

    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference[] PlayAndGoAway(GameRig rig)
    {
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        WeakReference[] parts = [new(SceneManager.FindComponent<Marshall>()), new(SceneManager.FindComponent<GameLoop>())];
        rig.PlayUntil(IsAskedForACard);
        rig.PressAtTheTable("chat");
        rig.RunUntil(() => rig.Scene == "HomePanel", within: 600, frame: MatchRoad.LongFrame);
        rig.Run(2);
        return parts;
    }
}
