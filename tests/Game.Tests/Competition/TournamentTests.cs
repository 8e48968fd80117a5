using Harbinet.Competition;
using Harbinet.Engine;
using Harbinet.Players;
using Harbinet.Protocol;
using Harbinet.Robots;
using Harbinet.Server.Competition;
using Harbinet.Server.Matches;
using Harbinet.Tools;
using Harbinet.Tournament;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Competition;

public sealed class TournamentTests
{
    const string List = "MultiTournamentPanel", Bracket = "TournamentGraphPanel";

    static readonly DateTime Friday = new(2027, 3, 12, 10, 0, 0, DateTimeKind.Utc);

    static TournamentManager Silver => ServiceLocator.MultiTournamentManager.GetTournaments(Harbinet.Home.SettingsController.Mode)
        .Find(static it => it.Config.Stars == 1)!;

    static GameRig Enter(DateTime? now = null, int coupons = 9, (int, int)? size = null) => new(new()
    {
        Size = size ?? (540, 960), Now = now ?? Friday,
        Player = player =>
        {
            player.Data.Set("tableUnlockPoints", 30);
            player.Wallet.Add("seasonCoupons", coupons, "test");
            player.Wallet.Add("tokens", 20, "test");
        },
    });

    static void Subscribe(GameRig rig)
    {
        rig.Open(List);
        rig.Run(1);
        rig.Tap("play silver");
        rig.WaitFor(Bracket);
        rig.RunUntil(static () => SceneManager.FindComponent<TournamentPanelController>()!.playButton.Interactable);
        rig.Run(4);
    }

    static GameRig PlayTheFinal()
    {
        var rig = Enter();
        Subscribe(rig);
        for (var round = 0; round < 2; round++)
            rig.OnServer(static player => player.Server.Feature<Tournaments>().DecideRound(player, Silver.TournamentID, isWon: true));
        Silver.GetTournament();
        rig.Run(1);
        rig.Open(Bracket, Silver.SceneContext);
        rig.Run(8);
        rig.Tap("play");
        rig.WaitForCards();
        return rig;
    }

    /// <summary>The prize waits.</summary>
    static void Win(GameRig rig, TournamentManager cup)
    {
        cup.Subscribe(null);
        rig.Run(1);
        for (var round = 0; round < cup.MaxNumOfMatches; round++)
            rig.OnServer(player => player.Server.Feature<Tournaments>().DecideRound(player, cup.TournamentID, isWon: true));
        cup.GetTournament();
        rig.Run(1);
    }

    /// <summary>The list hands the cup over as soon as it is opened.</summary>
    static GameRig WinTheTimeMachine()
    {
        var rig = Enter(now: Friday.AddDays(7));
        var machine = ServiceLocator.MultiTournamentManager.GetTournaments(Harbinet.Home.SettingsController.Mode)[0];
        Win(rig, machine);
        rig.Open(List);
        rig.WaitFor("TournamentWonPopup");
        return rig;
    }

    [Theory]
    [InlineData(false, "L", false, TournamentStatus.NOT_SUBSCRIBED)]
    [InlineData(true, "", false, TournamentStatus.SUBSCRIBED)]
    [InlineData(true, "W", false, TournamentStatus.PLAYING)]
    [InlineData(true, "WL", false, TournamentStatus.LOST)]
    [InlineData(true, "WW-", false, TournamentStatus.WON)]
    [InlineData(true, "WWW", true, TournamentStatus.REDEEMED)]
    public void TheResultsTellWhereThePlayerStands(bool isSubscribed, string results, bool isRedeemed, TournamentStatus status)
    {
        using var stage = new HeadlessStage();
        var tournament = new TournamentManager(new()
        {
            teams = 8, playerTournament = new() { subscribed = isSubscribed, results = results, redeemed = isRedeemed },
        });
        Assert.Equal((status, results.EndsWith('-')), (tournament.Status, tournament.IsLastMatchIncomplete));
    }

    /// <summary>The current cup stands last, and the season leads up to it.</summary>
    [Fact]
    public void TheCabinetTurnsWithTheSeasonAndMergesWhatWasWon()
    {
        using var rig = Enter();
        var cabinet = new TrophiesWon(
            new() { trophies = [new() { id = "trophy_aces_cup", times = 2, stars = 1 }, new() { id = "trophy_spade_cup", times = 1 }] });
        Assert.Equal((Silver.Config.TrophyId, 8), (cabinet.FullMergedTournaments[^1].id, cabinet.FullMergedTournaments.Count));
        Assert.Equal(["trophy_aces_cup 2", "trophy_spade_cup 1"],
            cabinet.MergedTournaments.Select(static cup => $"{cup.id} {cup.times}").Order());
        Assert.Equal(9, cabinet.FullMergedTournamentsWithStars.Count);
    }

    [Theory]
    [InlineData(540, 960, false)]
    [InlineData(960, 1010, true)]
    public void SixteenTeamsAreSeenWholeOrTheOwnMatchIs(int width, int height, bool isWhole)
    {
        using var rig = Enter(size: (width, height));
        rig.Open(List);
        rig.Run(1);
        rig.Tap("play gold");
        rig.WaitFor(SixteenTeamsScene.SceneName);
        rig.RunUntil(static () => SceneManager.FindComponent<TournamentPanelController>()!.playButton.Interactable);
        rig.Run(1);

        var panel = SceneManager.FindComponent<TournamentPanelController>()!;
        Assert.True(IsInSight(panel.tournamentGraphController.phases[0].Single(static match => match.HasUser).RectTransform));
        rig.Drag("match 0-3", new(-150, 0));
        Assert.Equal(isWhole, panel.columnHeaders.TrueForAll(static header => IsInSight(header.Pill.RectTransform!)));

        static bool IsInSight(RectTransform what) =>
            what.TransformPoint(what.Rect.Min).X >= 0 && what.TransformPoint(what.Rect.Max).X <= Screen.Width;
    }

    [Fact]
    public void AMatchDecidesItsRoundAndLeadsBackToTheBracket()
    {
        using var rig = Enter();
        Subscribe(rig);
        var coupons = ServiceLocator.RuzuraDeze!.SeasonalCoupons;
        rig.Tap("play");
        rig.PlayToTheEnd();
        rig.PressAtTheTable("continue");
        rig.RunUntil(static () => SceneManager.ActiveScene.Name is Bracket or "TournamentLosePopup");
        rig.Run(8);
        Assert.Equal((1, false, coupons - 1), (Silver.CurrentTurn, Silver.HasToReload, ServiceLocator.RuzuraDeze!.SeasonalCoupons));
        Assert.Equal(Silver.Status == TournamentStatus.LOST, SceneManager.ActiveScene.Name == "TournamentLosePopup");
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ARoundWhoseVictoryTheServerHasNotHeardOfIsStillWon()
    {
        using var rig = Enter();
        Subscribe(rig);
        rig.Tap("play");
        rig.WaitForCards();
        MatchRoad.LeadBy(310);
        rig.Line.Copies = static message => message.Name == "Match_End" ? 0 : 1;
        rig.PlayToTheEnd();

        rig.Relaunch(() => rig.Line.Copies = null);

        Assert.Equal((TournamentStatus.PLAYING, 1), (Silver.Status, Silver.CurrentTurn));
    }

    /// <summary>Otherwise the player would be refused at the table, and read no reason.</summary>
    [Fact]
    public void ARoundThatBeganOnAnotherDeviceIsOfferedOnceItsResultIsThere()
    {
        using var rig = Enter();
        Subscribe(rig);
        var (id, table) = (Silver.TournamentID, Silver.GameTable!.ShortCode);
        var laptop = rig.NewTwin();
        rig.Relaunch(() =>
        {
            laptop.Call("MultiDeviceBlocker_SetDeviceAuthenticated", new { device = new { id = "laptop" } });
            laptop.Call("Match_Start", new { matchId = "there", matchConfigKey = table, tournamentId = id });
        });
        rig.Open(List);
        rig.Run(1);
        rig.Tap("play silver");
        rig.RunUntil(static () => SceneManager.ActiveScene.Name == Bracket);
        rig.WaitFor(List, within: 5);

        rig.Skip(TimeSpan.FromMinutes(5));
        laptop.Call("Match_End", new { matchId = "there", matchResult = new { result = MatchResult.Won, totalPoints = 310 } });
        Subscribe(rig);
        Assert.Equal((TournamentStatus.PLAYING, 1), (Silver.Status, Silver.CurrentTurn));
        Assert.Empty(rig.Errors);
    }

    /// <summary>The second time, the player joins by the card in the list.</summary>
    [Fact]
    public void EachDefeatIsTold()
    {
        using var rig = Enter();
        for (var defeat = 0; defeat < 2; defeat++)
        {
            Subscribe(rig);
            var id = Silver.TournamentID;
            rig.OnServer(player => player.Server.Feature<Tournaments>().DecideRound(player, id, isWon: false));
            Silver.GetTournament();
            rig.Run(1);
            rig.Open(List);
            rig.Open(Bracket, Silver.SceneContext);
            rig.WaitFor("TournamentLosePopup", within: 15);
            rig.Back();
        }
    }

    [Fact]
    public void WhoeverIsStillInATournamentReadsThatItIsOver()
    {
        using var rig = Enter();
        Subscribe(rig);
        rig.Skip(Silver.Config.CanPlay.To - rig.Server.Now);
        rig.Run(1);
        Assert.Equal("It is over", rig.TextOf("subtitle"));
    }

    [Fact]
    public void AGameThatIsKilledInTheFinalHasLostIt()
    {
        using var rig = PlayTheFinal();
        Assert.True(Silver.IsLastMatchIncomplete);
        rig.Kill();
        rig.Launch();
        Assert.Equal((TournamentStatus.LOST, 1), (Silver.Status, Silver.CumulativeMultiplier));
        rig.Open(List);
        rig.Run(2);
        Assert.Equal(0, rig.OnServer(static player => player.Record<PlayerTrophies>().trophies.Length));
    }

    /// <summary>The bracket gives up waiting for the server, and leads back to the list.</summary>
    [Fact]
    public void ALostFinalThatTheServerHasNotHeardOfOffersNoPrize()
    {
        using var rig = PlayTheFinal();
        SceneManager.FindComponent<MatchSceneController>()!.MatchState.scores.Add(new() { cardsScore = [0, 310] });
        rig.Line.Copies = static message => message.Name == "Match_End" ? 0 : 1;
        rig.PlayToTheEnd();
        rig.PressAtTheTable("continue");
        rig.WaitFor(List);
        rig.Run(1);
        Assert.Equal("Continue", rig.TextOf("play silver"));
    }

    [Fact]
    public void AWonFinalThatIsHeardOfInTheListIsCollectedThere()
    {
        using var rig = PlayTheFinal();
        SceneManager.FindComponent<MatchSceneController>()!.MatchState.scores.Add(new() { cardsScore = [310, 0] });
        rig.Line.Delay = static message => TimeSpan.FromSeconds(message.Name == "Match_End" ? 15 : 0);
        rig.PlayToTheEnd();
        rig.PressAtTheTable("continue");
        rig.WaitFor(List);
        rig.WaitFor("TournamentWonPopup");
    }

    [Fact]
    public void AWonFinalThatIsHeardOfUnderAnotherCupWaitsForItsOwnPopup()
    {
        using var rig = PlayTheFinal();
        var other = ServiceLocator.MultiTournamentManager.GetTournaments(GameMode.Coinche)[0];
        Win(rig, other);
        SceneManager.FindComponent<MatchSceneController>()!.MatchState.scores.Add(new() { cardsScore = [310, 0] });
        rig.Line.Copies = static message => message.Name == "Match_End" ? 0 : 1;
        rig.PlayToTheEnd();
        rig.PressAtTheTable("continue");
        rig.WaitFor("TournamentWonPopup");
        rig.Line.Copies = null;
        rig.Line.Cut();
        rig.RunUntil(static () => !Silver.HasToReload);
        rig.Run(2);
        Assert.Equal(TournamentStatus.WON, Silver.Status);
    }

    /// <summary>The bracket has given up waiting, and the card in the list still says that the player is in it.</summary>
    [Fact]
    public void ADefeatThatIsHeardOfLateIsToldBeforeANewEntry()
    {
        using var rig = Enter();
        Subscribe(rig);
        Silver.StartMatch();
        rig.OnServer(static player => player.Server.Feature<Tournaments>().DecideRound(player, Silver.TournamentID, isWon: false));
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(6);
        rig.Open(Bracket, Silver.SceneContext);
        rig.WaitFor(List);
        rig.Line.Delay = null;
        rig.RunUntil(() => Silver.Status == TournamentStatus.LOST && rig.CanClick(rig.Find("play silver")));
        rig.Tap("play silver");
        rig.WaitFor("TournamentLosePopup");
    }

    /// <summary>Somebody else goes on with their own cup at that table.</summary>
    [Fact]
    public void ALiveRoundThatWasGivenUpIsNotOfferedAgain()
    {
        using var rig = Enter();
        Subscribe(rig);
        var other = rig.Server.NewMatchRobot("TOURNAMENT_ZIVAZO");
        other.ThinkTime = null;
        other.Find();
        rig.Tap("play");
        rig.WaitForCards();
        Assert.True(GameLoop.Instance!.IsLive);
        rig.PressAtTheTable("menu");
        rig.PressAtTheTable("leave");
        Assert.Contains("leave_text".GetLocalization(""),
            rig.Find("leave-question").GetComponentsInChildren<TextLabel>().Select(static label => label.Text));
        rig.PressAtTheTable("leave-yes");
        rig.Run(8);
        rig.Open("HomePanel");
        rig.Run(3);
        Assert.Equal("HomePanel", rig.Scene);
    }

    [Fact]
    public void ALiveRoundWhoseStartIsNotAnsweredIsStillOffered()
    {
        using var rig = Enter();
        Subscribe(rig);
        rig.Server.NewMatchRobot("TOURNAMENT_ZIVAZO").Find();
        rig.Line.Copies = static message => message is { Kind: EnvelopeKind.Answer, Name: "Match_Start" } ? 0 : 1;
        rig.Tap("play");
        rig.WaitFor(MatchRejoinPopupSceneController.SceneName);
    }

    [Fact]
    public void ALiveRoundWhoseSeatIsRefusedIsLostAtOnce()
    {
        using var rig = Enter();
        Subscribe(rig);
        rig.Server.NewMatchRobot("TOURNAMENT_ZIVAZO").Find();
        rig.Tap("play");
        rig.WaitForCards();
        rig.Relaunch();
        rig.WaitFor(MatchRejoinPopupSceneController.SceneName);
        Assert.NotEqual(TournamentStatus.LOST, Silver.Status);
        rig.Back();
        rig.Run(1);
        rig.Back();
        rig.WaitFor("HomePanel");
        rig.RunUntil(static () => Silver.Status == TournamentStatus.LOST);
        // Else the match could still be won.
        Assert.False(rig.Server.Run(static core => core.Feature<LiveMatches>().IsPlaying(ServiceLocator.RuzuraDeze!.UserId)));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void WhoeverSleepsFromOneWeekendsMatchIntoTheNextFindsItsCups()
    {
        using var rig = Enter(now: Friday.AddDays(-5));
        Subscribe(rig);
        rig.Tap("play");
        rig.WaitForCards();
        rig.Skip(TimeSpan.FromDays(5));
        MatchRoad.LeadBy(310);
        rig.PlayToTheEnd();
        rig.PressAtTheTable("continue");
        rig.WaitFor(List, within: 5);
        rig.RunUntil(() => rig.Shows("play silver"), within: 5);
    }

    [Fact]
    public void AWindowThatStaysOpenFromMondayOnMeetsTheWeekend()
    {
        using var rig = Enter(now: Friday.AddDays(-4));
        rig.Run(1);
        for (var day = 0; day < 4; day++)
        {
            rig.Skip(TimeSpan.FromDays(1));
            rig.Run(3);
        }

        Assert.True(SceneManager.FindComponent<TournamentSpecialEvent>()!.IsPlayable);
        Assert.True(ServiceLocator.MultiTournamentManager.IsServerBundle);
        Subscribe(rig);
        Assert.Equal(TournamentStatus.SUBSCRIBED, Silver.Status);
        Assert.Empty(rig.Errors);
    }

    /// <summary>
    /// The server goes while the time machine draws: the popup ends all the same, and the cup is there at the next start.
    /// </summary>
    [Fact]
    public void ADrawThatFailsOwesTheCup()
    {
        using var rig = WinTheTimeMachine();
        rig.Server.Stop();
        rig.Run(40, frame: 0.2);
        rig.Server.Start();
        rig.Run(10);
        rig.Relaunch();
        Assert.Equal(1, rig.OnServer(static player => player.Record<PlayerTrophies>().trophies.Sum(static cup => cup.times)));
    }

    /// <summary>Starting the game anew for it would leave no choice: the cup is in the cabinet by then.</summary>
    [Fact]
    public void AnotherCupIsOfferedForItsNewPriceWhenTheServerWasStartedWithThat()
    {
        using var rig = WinTheTimeMachine();
        rig.OnServer(static player => player.Wallet.Add("tokens", 100, because: "test"));
        rig.Tap("stop");
        rig.Tap("draw again");
        rig.RunUntil(() => rig.Shows("stop"));
        rig.Server.Catalogue.Edit("prizes", static file => file["tournamentNewDraw"]!["always"]![0]!["amount"] = 30);
        rig.Server.Restart();
        rig.Run(10);
        var tokens = Tokens();
        rig.Tap("stop");
        rig.RunUntil(() => rig.Shows("draw again"));
        Assert.Contains("30", rig.TextOf("draw again"));
        rig.Tap("draw again");
        rig.RunUntil(() => rig.Shows("stop"));
        Assert.Equal(30, tokens - Tokens());

        long Tokens() => rig.OnServer(static player => player.Wallet.Balance("tokens"));
    }

    [Fact]
    public void AnInvitationOverTheCupThatIsBeingHandedOverLeavesNoErrorBehind()
    {
        using var rig = WinTheTimeMachine();
        rig.Tap("stop");
        rig.Tap("keep");
        // As the list behind does when the weekend ends.
        ServiceLocator.MultiTournamentManager.LoadData(null);
        rig.Open("GenericPopup", new GenericPopupDataContext { titleKey = "lobby" });
        rig.Run(1);
        rig.Back();
        rig.Tap("continue");
        rig.WaitFor(List);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AVictoryThatIsHeardOfAfterADoubleClickIsCollectedOnce()
    {
        using var rig = Enter(now: Friday.AddDays(7));
        var machine = ServiceLocator.MultiTournamentManager.GetTournaments(Harbinet.Home.SettingsController.Mode)[0];
        machine.Subscribe(null);
        rig.Run(1);
        machine.StartMatch();
        for (var round = 0; round < 3; round++)
            rig.OnServer(player => player.Server.Feature<Tournaments>().DecideRound(player, machine.TournamentID, isWon: true));
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(0.2);
        var tile = SceneManager.FindComponent<TournamentSpecialEvent>()!;
        tile.OnClick();
        rig.Run(0.3);
        tile.OnClick();
        foreach (var button in new[] { "stop", "keep", "continue" })
            rig.Tap(button);
        rig.WaitFor(List);
        rig.Run(1);
        Assert.Empty(rig.Errors);
    }

    /// <summary>Collected after the weekend's last match, when the list leaves it to the player.</summary>
    [Fact]
    public void AWonTournamentPaysOnceWhatItsCardShows()
    {
        using var rig = Enter();
        foreach (var rounds in new[] { "L", "WWW" })
        {
            Silver.Subscribe(null);
            rig.Run(1);
            foreach (var round in rounds)
                rig.OnServer(player => player.Server.Feature<Tournaments>().DecideRound(player, Silver.TournamentID, isWon: round == 'W'));
            Silver.GetTournament();
            rig.Run(1);
        }

        rig.Skip(Silver.Config.CanPlay.To.AddHours(1) - rig.Server.Now);
        rig.Open(List);
        rig.Run(1);
        var user = ServiceLocator.RuzuraDeze!;
        var due = (user.Coins + Silver.PrizeCoins, user.Tokens + Silver.PrizeTokens);
        rig.Tap("play silver");
        rig.Tap("play");
        rig.Tap("continue");
        rig.WaitFor("ChestV3Panel");
        Assert.Equal((due, TournamentStatus.REDEEMED), ((user.Coins, user.Tokens), Silver.Status));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ACupThatIsPaidUnaskedStandsInTheCabinetAtOnce()
    {
        using var rig = Enter();
        Win(rig, Silver);
        rig.Skip(Silver.Config.Visibility.To - rig.Server.Now);
        rig.Run(3);
        Assert.Equal(1, ServiceLocator.RuzuraDeze!.AllTournaments.Sum(static cup => cup.times));
    }

    [Fact]
    public void ThePrizeThatTheListHasHandedOverIsOfferedNoMore()
    {
        using var rig = WinTheTimeMachine();
        foreach (var button in new[] { "stop", "keep", "continue" })
            rig.Tap(button);
        rig.WaitFor(List);
        Assert.Equal("Join", rig.TextOf("play"));
    }

    /// <summary>The player has turned to the other game mode since, so the list has no card to ask for it.</summary>
    [Fact]
    public void WhatTheHomeOffersToCollectIsCollectedWhateverModeItWasWonIn()
    {
        using var rig = Enter();
        var cup = ServiceLocator.MultiTournamentManager.GetTournaments(GameMode.Coinche)[0];
        Win(rig, cup);
        rig.Skip(cup.Config.CanPlay.To.AddHours(2) - rig.Server.Now);
        rig.Run(1);
        var tile = SceneManager.FindComponent<TournamentSpecialEvent>()!;
        Assert.Equal((SpecialEventStatus.ConcludedButRedeemable, 1), (tile.SpecialEventStatus, tile.Notifications));
        tile.OnClick();
        rig.WaitFor("TournamentWonPopup", within: 10);
    }
}
