using BalloonSystem;
using Harbinet.Engine;
using Harbinet.Events;
using Harbinet.Robots;
using Harbinet.Server.Clubs;
using Harbinet.Server.Home;
using Harbinet.Sorvel.Clubs;
using Harbinet.Tools;
using Zivazo;
using ZivazoV2;
using static Harbinet.Events.HeaderData;

namespace Harbinet.Tests.Events;

/// <summary>The race's screen in the whole game, for a club of one among computers.</summary>
public sealed class HorseRacePanelTests : IDisposable
{
    const string Food = "ingredient.eggs";

    readonly GameRig rig = new(new()
    {
        Size = (540, 960),
        Player = static player =>
        {
            player.Data.Set("tableUnlockPoints", 80);
            player.Wallet.Add("tokens", 40, because: "test");
            player.Stock(60, "eggs");
            player.Server.Feature<FeatureSwitches>().Set(player, "horseRace", true);
        },
    });

    public void Dispose()
    {
        Assert.Empty(rig.Errors);
        rig.Dispose();
    }

    static RacePanelControllerV2 Panel => SceneManager.FindComponent<RacePanelControllerV2>()!;

    long Eggs => rig.OnServer(static player => player.Wallet.Balance(Food));

    IEnumerable<(string Name, int Rank, int Score)> Shown =>
        Panel.Rows.OfType<OpponentData>().Select(static row => (row.Entry.name, row.Rank, row.Score));

    static PlayerData Own => Panel.Rows.OfType<PlayerData>().Single();

    static IReadOnlyList<PersonalGoalsSlider> Goals => SceneManager.FindComponent<PersonalGoalsController>()!.Sliders;

    /// <summary>With a new club; the first visit and its lesson are over, and the eggs are chosen.</summary>
    void Enter(int league = 0)
    {
        var player = rig.UserId;
        rig.Relaunch(() =>
        {
            rig.NewTwin().FoundClub("The Lanterns");
            rig.Server.Run(core =>
            {
                var club = core.Feature<ClubRegister>().Of(player)!;
                club.Logo = club.Logo with { league = league };
                core.Feature<ClubRegister>().Save(club);
            });
        });
        rig.Open(RacePanelControllerV2.SceneName);
        rig.WaitFor(RaceInfoPopupController.SceneName);
        rig.Tap("understood");
        rig.WaitFor(RacePanelControllerV2.SceneName);
        rig.Tap("ingredient");
        rig.WaitFor(HorseRaceIngredientsPopupController.SceneName);
        rig.Tap("currency." + Food);
        rig.WaitFor(RacePanelControllerV2.SceneName);
        rig.Run(3);
    }

    void StartNextWeek()
    {
        rig.Skip(TimeSpan.FromDays(7));
        rig.Relaunch();
        rig.Open(RacePanelControllerV2.SceneName);
        rig.Run(3);
    }

    /// <summary>Before its time, as by an operator.</summary>
    void EndRace(DateTime next)
    {
        rig.Server.Catalogue.Edit(Server.Calendar.File, calendar => calendar["race"]!["first"] = next);
        rig.Server.Restart();
    }

    void Feed(double seconds) => rig.Hold(rig.Find("feed"), seconds);

    /// <summary>On another device.</summary>
    void ChangeClubs()
    {
        var (twin, next) = (rig.NewTwin(), rig.Server.NewRacer("Ines").FoundClub("The Larks").id);
        twin.Call(ClubsCalls.Leave, new { clubId = twin.Data["club.id"] });
        twin.JoinClub(next);
    }

    [Fact]
    public void SeveralClubsArePassedInOneHoldAndTheListMatchesTheServerAfterwards()
    {
        Enter();
        Assert.Empty(Panel.standings.ActiveCells.OfType<PlayerViewCell>());
        var before = Own.Rank;
        Feed(3);
        Assert.True(Own.Rank <= before - 3, $"From place {before} it came to {Own.Rank}.");
        Assert.Single(Panel.standings.ActiveCells.OfType<PlayerViewCell>());
        rig.Run(6);

        var given = 60 - (int)Eggs;
        Assert.Equal((given, 0), (Own.Score, Panel.header.CompulsiveDonation));
        var live = Shown.ToArray();
        rig.Open("HomePanel");
        rig.Open(RacePanelControllerV2.SceneName);
        rig.Run(2);
        Assert.Equal(live, Shown);
        Assert.Equal(Shown.OrderBy(static row => row.Rank), Shown);
        Panel.standings.ScrollRect.VerticalNormalizedPosition = 0;
        rig.Run(0.5);
        Assert.Contains(Panel.standings.ActiveCells.OfType<OpponentViewCell>(), static row => row.Data!.Rank == 10);
    }

    [Fact]
    public void OneHandfulOfAClubThatIsOutOfSightPassesOthersToo()
    {
        Enter();
        rig.Click("step-10");
        var before = Own.Rank;
        Feed(0);
        rig.Run(2);
        Assert.Equal((10, true), (Own.Score, Own.Rank < before));
        Assert.Equal(Shown.OrderByDescending(static row => row.Score), Shown);
    }

    [Fact]
    public void TheHomesTileFollowsAClubThatLetsThePlayerInAndPutsThemOut()
    {
        var founder = rig.Server.NewRacer("Ines");
        var clubId = founder.FoundClub("The Larks", open: false).id;
        ServiceLocator.ClubManager.CreateJoinRequest(clubId, static _ => { });
        rig.Run(1);
        Assert.Equal("Join a club", Tile());
        founder.Call(ClubsCalls.JoinResponse, new { userId = rig.UserId, accepted = true, clubId });
        rig.Run(1);
        Assert.Equal("Feed your horse", Tile());
        founder.Call(ClubsCalls.Kick, new { userId = rig.UserId, clubId });
        rig.Run(1);
        Assert.Equal("Join a club", Tile());

        string Tile() => rig.Find("race").Find("Subtitle")!.GetComponent<Engine.TextLabel>()!.Text;
    }

    [Fact]
    public void ClubsThatArePassedKeepTheirOrder()
    {
        var other = rig.Server.NewRacer("Ines");
        other.FoundClub("The Larks", logo: new(2, 1, 5, league: 0));
        other.EnterRace();
        Enter();
        // One less than the computer's club at the top, so that both are passed by the same score.
        other.FeedHorse(Shown.First().Score - 1);
        rig.Open("HomePanel");
        rig.Open(RacePanelControllerV2.SceneName);
        rig.Run(2);
        Feed(4);
        Assert.Equal(1, Own.Rank);
        Assert.Equal(Shown.OrderByDescending(static row => row.Score), Shown);
    }

    [Fact]
    public void ANewRaceIsJoinedInTheBackgroundWithoutDimmingTheScreen()
    {
        rig.Relaunch(() => rig.NewTwin().FoundClub("The Lanterns"));
        rig.Server.Advance(TimeSpan.FromDays(7));
        var club = ServiceLocator.ClubManager.clubData!;
        club.logo = club.logo! with { league = 3 };
        var isDim = false;

        ServiceLocator.RaceManager.Refresh().Forget();
        rig.RunUntil(() => ServiceLocator.ClubManager.clubData!.logo!.league == 0, within: 10, () =>
            isDim |= BlackOverlayLoadingComponent.IsHeld);

        Assert.False(isDim);
    }

    [Fact]
    public void AGiftTappedRightAfterTheHoldWaitsForTheServerAndIsPaidOnce()
    {
        Enter();
        var coins = rig.OnServer(static player => player.Wallet.Balance("coins"));
        Feed(1.5);
        rig.Run(0.5);
        Goals[0].OnPrizeClicked();
        rig.WaitFor("ChestV3Panel");
        Assert.Equal(coins + rig.Server.Amount("race", "goals", "0"), rig.OnServer(static player => player.Wallet.Balance("coins")));
    }

    [Fact]
    public void AGiftIsThereAsSoonAsItsGoalIsReached()
    {
        Enter();
        rig.Click("step-10");
        Feed(0);
        rig.Run(4);
        Assert.Equal(1, new HorseRaceButtonController().NotificationCount);
        rig.Click("gift-10");
        rig.WaitFor("ChestV3Panel");
    }

    [Fact]
    public void WhoHasChangedClubsStillTakesTheirGifts()
    {
        Enter();
        rig.Click("step-10");
        Feed(0);
        rig.Run(4);
        rig.Relaunch(ChangeClubs);
        rig.Open(RacePanelControllerV2.SceneName);
        rig.Tap("gift-10");
        rig.WaitFor("ChestV3Panel");
    }

    [Fact]
    public void AGiftThatWasTakenOnAnotherDeviceSaysSoAndIsMarked()
    {
        Enter();
        rig.Click("step-10");
        Feed(0);
        rig.Run(4);
        rig.NewTwin().Call("XR_RedeemPersonalGoal", new { scoreThreshold = 10 });
        rig.Click("gift-10");
        rig.Run(2);
        Assert.Equal(
            ("prize_not_waiting".GetLocalization(), PersonalGoalsSliderStatus.Redeemed), (rig.TextOf("Toast text"), Goals[0].Status));
    }

    [Fact]
    public void WhatAHandfulHoldsBeyondAGoalShowsInTheNextBar()
    {
        Enter();
        rig.Click("step-10");
        Give(3);
        Assert.Equal(30, Goals[2].slider.Value);
        // When nothing is left over for the next bar, the strip stays with the gift.
        var strip = SceneManager.FindComponent<PersonalGoalsController>()!.content;
        var place = strip.AnchoredPosition;
        Give(2);
        Assert.Equal((true, place), (Goals[2].Completed, strip.AnchoredPosition));

        void Give(int handfuls)
        {
            for (; handfuls > 0; handfuls--)
            {
                Feed(0);
                rig.Run(1);
            }
        }
    }

    [Fact]
    public void TheLastHandfulIsFedThoughItIsSmallerThanTheStepAndOnlyANewPressLeadsToTheMarket()
    {
        rig.OnServer(static player => player.Wallet.Take(Food, 56, because: "test"));
        Enter();
        Assert.EndsWith(" 4", Panel.header.feedButtonText.Text);
        for (var click = 0; click < 6; click++)
        {
            Feed(0);
            rig.Run(0.3);
        }

        rig.Run(4);
        Assert.Equal((0, 4, RacePanelControllerV2.SceneName), (Eggs, Own.Score, rig.Scene));
        Feed(0);
        rig.WaitFor("MarketPopup");
    }

    [Fact]
    public void AFeedCutByALostLineCountsOnceAndNothingStaysStuck()
    {
        Enter();
        Feed(0.2);
        rig.RunUntil(static () => Panel.Donating, within: 5, frame: 1 / 60.0);
        rig.Line.Cut();
        rig.RunUntil(static () => !Panel.Donating, within: 40);
        rig.Run(2);
        Assert.Equal(55, Eggs);
        Assert.Equal(5, Own.Score);
    }

    [Fact]
    public void ATroughThatIsFilledAnewDoesNotOfferWhatHasJustBeenGiven()
    {
        Enter();
        Feed(0);
        Panel.UpdateData(isRedeeming: false).Forget();
        rig.Run(3);
        Assert.Equal((55, "55"), (Eggs, Panel.header.ownedText.Text));
    }

    /// <summary>Late in the evening the standings come twice: as they were known, and as the server has them.</summary>
    [Fact]
    public void TheGiftsDoNotForgetWhatIsGivenWhileTheStandingsAreReadAnew()
    {
        rig.Skip(rig.Server.Now.Date.AddHours(22.5) - rig.Server.Now);
        Enter();
        Feed(1);
        var given = (true, Panel.header.CompulsiveDonation, Panel.header.CompulsiveDonation);
        Assert.Equal(given, Counted());
        Panel.UpdateData(isRedeeming: false).Forget();
        for (var frame = 0; frame < 30; frame++)
        {
            rig.Run(1 / 60.0);
            Assert.Equal(given, Counted());
        }

        static (bool ForTheClub, int Own, int Row) Counted() =>
            (Panel.header.HasDonatedEnoughIngredients, Panel.goalsData.CurrentScore, Own.Score);
    }

    [Fact]
    public void WhatWasGivenJustBeforeTheWindowClosesCounts()
    {
        Enter();
        Feed(0);
        rig.Run(0.5);
        rig.Relaunch();
        Assert.Equal(55, Eggs);
    }

    [Fact]
    public void TheMembersShowWhatWasJustGiven()
    {
        Enter();
        Feed(0);
        rig.Click("members");
        rig.WaitFor("RaceMembersPopup");
        rig.Run(1);
        Assert.Equal("5", SceneManager.FindComponent<ChristmasReindeerMemberViewCell>()!.dishesDoneText.Text);
    }

    [Fact]
    public void AHoldAcrossMondaysMidnightLosesNothingAndShowsTheResult()
    {
        Enter();
        rig.Skip(ServiceLocator.RaceManager.RaceEndDate!.Value - rig.Server.Now - TimeSpan.FromSeconds(6));
        Feed(10);
        rig.RunUntil(static () => ServiceLocator.RaceManager.GetPreviousRace() is { CanRedeem: true }, within: 20);
        rig.Run(1);
        Assert.False(BlackOverlayLoadingComponent.IsHeld);
        Assert.Equal(60 - Eggs, ServiceLocator.RaceManager.GetPreviousPlayerLeaderboard().Single().clubScore);
        Assert.InRange(Eggs, 0, 59);
    }

    /// <summary>The club wins by its other member, so that there is something to miss. The new race is fed in the same screen.</summary>
    [Fact]
    public void WhoGaveTooLittleClosesAWonRaceWithoutAPartInThePrize()
    {
        Enter(league: 1);
        var mate = rig.Server.NewRacer("Milo");
        mate.JoinClub(ServiceLocator.ClubManager.clubData!.id);
        Assert.Null(mate.FeedHorse(400).Refusal);
        rig.Click("step-10");
        Feed(0);
        rig.Run(4);
        rig.NewTwin().Call("XR_RedeemPersonalGoal", new { scoreThreshold = 10 });
        var coins = rig.OnServer(static player => player.Wallet.Balance("coins"));
        StartNextWeek();

        rig.Click("state");
        rig.WaitFor(RaceLostPopup.SceneName);
        rig.Run(7);
        rig.Click("continue");
        rig.WaitFor(RacePanelControllerV2.SceneName);
        rig.Run(3);
        Assert.Equal((coins, 2), (rig.OnServer(static player => player.Wallet.Balance("coins")), ServiceLocator.RaceManager.currentLeague));
        Assert.False(Goals[0].Completed);
    }

    [Fact]
    public void WhoPressesTheHorseReadsOnceMoreWhatItEats()
    {
        Enter();
        rig.Run(5);
        Assert.False(BalloonManager.IsOpen);
        rig.Click("ask the horse");
        rig.Run(0.5);
        Assert.Contains(rig.Active<TextLabel>(), static label => label.Text == "horse_race_any_ingredients_ftue".GetLocalization());
        rig.Click("feed");
        rig.Run(1);
        Assert.False(BalloonManager.IsOpen);
    }

    [Fact]
    public void AResultThatIsClosedWithEscapeHasBeenSeen()
    {
        Enter();
        StartNextWeek();
        rig.WaitFor(RaceLostPopup.SceneName);
        rig.Run(8);
        rig.Back();
        rig.Run(3);
        Assert.Equal((RacePanelControllerV2.SceneName, false), (rig.Scene, ServiceLocator.RaceManager.GetPreviousRace()!.CanRedeem));
    }

    [Fact]
    public void AGiftIsCollectedThoughTheNextRaceIsFarAway()
    {
        Enter();
        rig.Click("step-10");
        Feed(0);
        rig.Run(4);
        rig.Relaunch(() => EndRace(next: rig.Server.Now.AddDays(14)));
        rig.Open(RacePanelControllerV2.SceneName);
        rig.Tap("gift-10");
        rig.WaitFor("ChestV3Panel");
    }

    [Fact]
    public void TheNextRaceIsJoinedOnAScreenThatWaitsForIt()
    {
        Enter();
        rig.Relaunch(() =>
        {
            EndRace(next: rig.Server.Now.AddMinutes(1));
            rig.NewTwin().CloseRace();
        });
        rig.Open(RacePanelControllerV2.SceneName);
        rig.Run(60);
        Feed(0);
        rig.Run(4);
        Assert.InRange(Eggs, 0, 59);
    }

    /// <summary>Their pass would have donated after the match. Whoever hasn't changed clubs only waits for the next race.</summary>
    [Theory]
    [InlineData(true, "race_must_wait", "end_match_cant_donate_club_changed")]
    [InlineData(false, "horse_race_no_race_available")]
    public void OnlyWhoHasFedAnotherClubsHorseIsToldSo(bool hasFed, string atTheRace, params string[] afterTheMatch)
    {
        Enter();
        Feed(0);
        rig.Run(4);
        rig.OnServer(static player => player.Data.Set("ingredientsAutoDonationEndDate", player.Now.AddDays(1)));
        rig.Relaunch(() =>
        {
            if (hasFed)
            {
                ChangeClubs();
                return;
            }

            EndRace(next: rig.Server.Now.AddDays(14));
            rig.NewTwin().CloseRace();
        });
        var table = ServiceLocator.GameTableCollection.Tables.First(static table => table.DivisionMaterial == DivisionMaterial.MonthlyPass);
        var panel = EndMatchOtherCurrencyPanel.Build(new() { win = true, table = table })(SceneManager.ActiveScene.Roots[0].Transform);
        panel.GetComponent<EndMatchOtherCurrencyPanel>()!.Fill();
        Assert.Equal(afterTheMatch.Select(static key => key.GetLocalization()),
            panel.GetComponentsInChildren<TextLabel>().Select(static label => label.Text));
        rig.Open(RacePanelControllerV2.SceneName);
        rig.Run(3);
        Assert.Equal(atTheRace.GetLocalization(), Panel.header.arriveFirstText.Text);
    }

    [Fact]
    public void WhoIsPutOutOfTheClubOnMondayHasNothingLeftToCollectAlsoInTheNextOne()
    {
        Enter();
        Feed(3);
        rig.Run(4);
        var (club, mate) = (ServiceLocator.ClubManager.clubData!.id, rig.Server.NewRacer("Milo"));
        mate.JoinClub(club);
        rig.NewTwin().Call(ClubsCalls.ChangeOwner, new { clubId = club, newOwnerId = mate.Id });
        rig.Skip(TimeSpan.FromDays(7));
        rig.Relaunch();
        Assert.True(Waiting() > 0);
        mate.Call(ClubsCalls.Kick, new { clubId = club, userId = rig.UserId });
        rig.Run(1);
        Assert.Equal(0, Waiting());

        var next = rig.Server.NewRacer("Ines").FoundClub("The Larks").id;
        rig.Open("ClubPanel");
        ServiceLocator.ClubManager.Join(next, static answer => ServiceLocator.ClubManager.ClubCreated(answer.Club!));
        rig.RunUntil(static () => ServiceLocator.RuzuraDeze!.IsInClub, within: 5);
        rig.Open("HomePanel");
        rig.Run(1);
        Assert.Equal(0, Waiting());

        static long Waiting() => new HorseRaceButtonController().NotificationCount;
    }

    [Fact]
    public void AWinInTheHighestLeagueBringsStars()
    {
        rig.OnServer(static player => player.Stock(900, "eggs"));
        Enter(league: 4);
        rig.Click("step-10");
        Feed(6);
        rig.Run(4);
        var twin = rig.NewTwin();
        foreach (var goal in ServiceLocator.HorseRaceGoalsDataGetter.PersonalGoalsSteps)
            twin.Call("XR_RedeemPersonalGoal", new { scoreThreshold = goal.ScoreThreshold });
        StartNextWeek();

        // All gifts are collected, and the panel says so first.
        rig.WaitFor("RacePersonalGoalsPopup");
        rig.Tap("continue");
        rig.WaitFor(RacePanelControllerV2.SceneName);
        rig.Tap("state");
        rig.WaitFor("ChestV3Panel");
        rig.RunUntil(() => rig.Scene == HorseRaceFirstPopup.SceneName, within: 60, eachFrame: () =>
        {
            foreach (var button in (string[])["Continue", "Skip all"])
                if (rig.Shows(button) && rig.CanClick(rig.Find(button)))
                    rig.Click(button);
        });
        rig.WaitFor(RacePanelControllerV2.SceneName);
        Assert.Equal(3, ServiceLocator.ClubManager.clubData!.xr_stars);
    }

    /// <summary>A league of ten clubs, of which three win a prize. The highest league is 4.</summary>
    [Theory]
    [InlineData(0, 3, 0, "UUU-------")]
    [InlineData(2, 3, 3, "UUU----DDD")]
    [InlineData(4, 0, 3, "UUU----DDD")]
    public void APlaceLeadsUpDownOrNowhere(int league, int promotions, int relegations, string places) =>
        Assert.Equal(places, string.Concat(
            Enumerable.Range(0, 10)
                .Select(place => RacePanelControllerV2.GetIndicatorForPosition(place, promotions, 9 - relegations, 3, league, 4) switch
                {
                    ArrowIndicatorType.Up => 'U',
                    ArrowIndicatorType.Down => 'D',
                    _ => '-',
                })));
}
