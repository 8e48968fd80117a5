using Harbinet.ClubWarTower;
using Harbinet.Engine;
using Harbinet.Events;
using Harbinet.Foundation;
using Harbinet.MiniGames;
using Harbinet.NewHome;
using Harbinet.Robots;
using Harbinet.Server.Home;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Competition;

public sealed class ClubWarTests
{
    const string Valley = ClubWarPanelControllerV2.SceneName, AttackPopup = AttackTowerSceneController.SceneName;

    /// <summary>A war begins at midnight, its battles an hour later.</summary>
    static readonly DateTime Thursday = new(2027, 3, 11, 0, 0, 0, DateTimeKind.Utc);

    static ClubWarPanelControllerV2 Panel => SceneManager.FindComponent<ClubWarPanelControllerV2>()!;

    static ClubWarTower.ClubWarTower Tower(int index) => Panel.clubWarTowerController.GetTowerByIndex(index);

    /// <param name="hasMet">The own club has met its rivals already.</param>
    static GameRig Enter(double hours, long swords = 9, bool hasMet = true) => Enter(out _, hours, swords, hasMet);

    static GameRig Enter(out Robot founder, double hours, long swords = 9, bool hasMet = true)
    {
        var rig = new GameRig(new()
        {
            Size = (540, 960), Now = Thursday.AddHours(hours), Coins = 5000,
            Player = static player => player.Data.Set("tableUnlockPoints", 140),
        });
        founder = rig.Server.NewClubRobot("Ines", "bun");
        var club = founder.FoundClub("Lantern Aces").id;
        ServiceLocator.ClubManager.Join(club, static _ => ServiceLocator.ClubManager.ReloadClub(userDetails: true).Forget());
        rig.RunUntil(static () => ServiceLocator.RuzuraDeze!.IsInClub);
        rig.Server.Give(rig.UserId, "clubWarSword", swords);
        ServiceLocator.ClubWarDataModel.SetTutorialDoneRPC().Forget();
        if (hasMet)
            ServiceLocator.ClubWarDataModel.SetMatchmakingSeenRpc().Forget();
        rig.Run(1);
        rig.Open(Valley);
        rig.Run(3);
        return rig;
    }

    /// <returns>The seconds of the show, which comes after what the goals pay.</returns>
    static double Throw(GameRig rig, int tower, int swords)
    {
        rig.Click($"tower {tower}");
        rig.WaitFor(AttackPopup);
        SceneManager.FindComponent<AttackTowerSceneController>()!.slider.Value = swords;
        rig.Click("throw");
        rig.WaitFor(Valley);
        // Whoever wants to leave has to see it first.
        rig.RunUntil(() => Shows(rig, "Start"), eachFrame: () => rig.Press(Key.Escape));
        var start = Time.Now;
        rig.RunUntil(() => Shows(rig, "End"));
        var seconds = Time.Now - start;
        rig.Run(3);
        return seconds;
    }

    static bool Shows(GameRig rig, string moment) => Count(rig, $"[TCW] {moment} Show Attack Result Animation") > 0;

    static int Count(GameRig rig, string line) => rig.Logged.Count(logged => logged.Contains(line, StringComparison.Ordinal));

    [Fact]
    public void AnAttackIsShownOnceAndLeavesWhatWasNotThrown()
    {
        using var rig = Enter(hours: 3);
        Throw(rig, 0, 5);
        Assert.Equal((4, 5), (Panel.swords.CurrentAmount, Tower(0).YourScore));
        Assert.False(ServiceLocator.CgaController.Wait);

        // News from the others, and another visit.
        var friend = rig.Server.NewClubRobot("Milo", "curls");
        friend.JoinClub(ServiceLocator.RuzuraDeze!.MyClub.id!);
        rig.Run(2);
        rig.Open("HomePanel");
        rig.Open(Valley);
        rig.Run(4);
        Assert.Equal(1, Count(rig, "[TCW] Start Show Attack Result Animation"));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void WhatOthersHaveThrownWhileTheLineWasDownIsSeen()
    {
        using var rig = Enter(out var friend, hours: 3);
        rig.Server.Run(core => core.Player(friend.Id).Data.Set("tableUnlockPoints", 140));
        rig.Server.Give(friend.Id, "clubWarSword", 7);
        friend.Call(ClubWarTower.V2.ClubWarData.SetTutorialDoneCall);
        rig.Run(2);
        rig.Line.IsDown = true;
        rig.Line.Cut();
        friend.Call(ClubWarTower.V2.ClubWarData.AttackTowerCall, new ClubWarTower.V2.ClubWarAttack(0, 7));
        rig.Run(3);
        rig.Line.IsDown = false;
        rig.Run(5);
        Assert.Equal(7, Tower(0).YourScore);
    }

    /// <summary>News of the war come while the notice is read.</summary>
    [Fact]
    public void WhoeverFindsTheNorthOpenForTheFirstTimeIsToldSoOnceTheClubsHaveMet()
    {
        using var rig = Enter(hours: 7, hasMet: false);
        Assert.False(IsTold());
        rig.RunUntil(() => Count(rig, "End Matchmaking SUCCESS") > 0);
        rig.Run(2);
        Assert.True(IsTold());

        static bool IsTold() => SceneManager.FindComponent<ClubWarTowerSpecial>()!.balloonTransform.SceneObject.ActiveSelf;
    }

    [Fact]
    public void NobodyIsToldThatTheNorthIsOpenBeforeTheBattles()
    {
        using var rig = Enter(hours: 0.5);
        Assert.False(SceneManager.FindComponent<ClubWarTowerSpecial>()!.balloonTransform.SceneObject.ActiveSelf);
    }

    /// <summary>Behind a slow line, the server answers when the valley has gone.</summary>
    [Theory]
    [InlineData("Timer Ended")]
    [InlineData("End Matchmaking SUCCESS")]
    public void WhoeverLeavesBeforeTheEnemyIsKnownCanUseTheBarElsewhere(string moment)
    {
        using var rig = Enter(hours: 0.5, hasMet: false);
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(1);
        rig.Skip(TimeSpan.FromHours(0.51));
        rig.RunUntil(() => Count(rig, moment) > 0);
        rig.Open("StoreV3Panel");
        rig.Run(5);
        Assert.True(UserInfoBarComponent.Instance!.enableNavigation);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void HundredsOfSwordsTakeHardlyLongerThanAFew()
    {
        using var rig = Enter(hours: 3, swords: 305);
        var few = Throw(rig, 0, 5);
        rig.ForgetLog();
        var many = Throw(rig, 1, 300);
        Assert.InRange(many, few, few + 3);
        Assert.Equal((300, 0), (Tower(1).YourScore, Panel.swords.CurrentAmount));
    }

    [Fact]
    public void WhatTheClubsHorseCantBeFedIsShownAsThePantryGotIt()
    {
        using var rig = Enter(hours: 3, swords: 50);
        Throw(rig, 0, 50);
        Assert.Contains(rig.Logged, static line =>
            line.Contains("[TCW] Obtained", StringComparison.Ordinal) && line.Contains("ingredient.", StringComparison.Ordinal));
    }

    [Fact]
    public void TheHomeTellsOfTheRacesGiftThatAGoalOfTheWarHasEarned()
    {
        using var rig = Enter(hours: 3, swords: 50);
        rig.OnServer(static player => player.Server.Feature<FeatureSwitches>().Set(player, "horseRace", true));
        ServiceLocator.RaceManager.Refresh().Forget();
        rig.Run(2);
        Throw(rig, 0, 50);
        Assert.Equal(1, new HorseRaceButtonController().NotificationCount);
    }

    [Fact]
    public void AnAttackThatFailsSaysSoAndCanBeTriedAgain()
    {
        using var rig = Enter(hours: 3);
        rig.Click("tower 2");
        rig.WaitFor(AttackPopup);
        rig.OnServer(static player => player.Wallet.Take("clubWarSword", 9, because: "test"));
        rig.Click("throw");
        rig.RunUntil(() => Count(rig, "Toast exception") > 0);
        rig.Run(1);
        Assert.Equal(AttackPopup, rig.Scene);
        Assert.True(SceneManager.FindComponent<AttackTowerSceneController>()!.attackButton.Interactable);
        Assert.False(ServiceLocator.CgaController.Wait);

        rig.Server.Give(rig.UserId, "clubWarSword", 9);
        rig.Click("throw");
        rig.WaitFor(Valley);
        rig.RunUntil(() => Shows(rig, "End"));
        Assert.Equal(5, Tower(2).YourScore);
    }

    [Fact]
    public void ALookAtThePriceOfSwordsKeepsTheChosenNumberForThisAttackOnly()
    {
        using var rig = Enter(hours: 3);
        rig.Click("tower 2");
        rig.WaitFor(AttackPopup);
        var atFirst = Chosen();
        rig.Click("more");
        rig.Click("buy swords");
        rig.WaitFor(NewPlinkoCurrencyPopupViewController.SceneName);
        rig.Back();
        Assert.Equal((AttackPopup, atFirst + 1), (rig.Scene, Chosen()));
        rig.Back();
        rig.Tap("tower 1");
        rig.WaitFor(AttackPopup);
        Assert.Equal(atFirst, Chosen());

        // The slider was let go between two numbers, and shows 8.
        SceneManager.FindComponent<AttackTowerSceneController>()!.slider.Value = 8.3f;
        rig.Click("more");
        Assert.Equal(9, Chosen());

        static float Chosen() => SceneManager.FindComponent<AttackTowerSceneController>()!.slider.Value;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverAimsAtTheNorthTowerIsLedAwayWhenItCloses(bool isCoveredThen)
    {
        using var rig = Enter(hours: 7.9);
        rig.Click("tower 3");
        rig.WaitFor(AttackPopup);
        rig.Run(1);
        Assert.StartsWith(
            "Open for", SceneManager.FindComponent<AttackTowerSceneController>()!.timerContainer.GetComponentInChildren<TextLabel>()!.Text);
        if (isCoveredThen)
            rig.Open("NewsPopup");
        rig.Skip(Thursday.AddHours(8) - rig.Server.Now);
        if (isCoveredThen)
            rig.Back();
        rig.WaitFor(Valley, within: 5);
    }

    [Fact]
    public void NoTowerIsAttackedAfterBattlesThatEndedWhileSwordsWereBought()
    {
        using var rig = Enter(hours: 3);
        rig.Click("tower 2");
        rig.WaitFor(AttackPopup);
        rig.Click("buy swords");
        rig.WaitFor(NewPlinkoCurrencyPopupViewController.SceneName);
        rig.Skip(TimeSpan.FromHours(92));
        rig.Run(4);
        Assert.Equal(Valley, rig.Scene);
    }

    /// <summary>The club comes to the war on its last evening.</summary>
    [Fact]
    public void AClubWithoutAnEnemySeesItsTowersAndCanNeitherAttackNorBuySwords()
    {
        using var rig = Enter(hours: 91);
        Assert.Equal(TowerClubWar.Server.ClubWarCampaignState.MatchmakingUnavailable, Panel.CampaignStatus);
        rig.RunUntil(() => Count(rig, "End Matchmaking FAILED") > 0);
        Assert.Equal(Panel.clubWarTowerController.finalPosition, Panel.clubWarTowerController.containerTransform.AnchoredPosition.Y);
        Assert.Equal((false, false), (Tower(0).towerButton.Interactable, Panel.purchaseSwordButton.Interactable));
    }

    /// <summary>The game's clock runs ahead of the server's, which goes on answering that the battles last.</summary>
    [Fact]
    public void AClockThatIsAheadAsksTheServerAFewTimes()
    {
        using var rig = Enter(hours: 3);
        rig.Skip(Thursday.AddHours(94.99) - rig.Server.Now);
        ServiceLocator.NowProvider = new ClockAhead(2);
        rig.Open("HomePanel");
        rig.Open(Valley);
        rig.Run(20);
        rig.ForgetLog();
        rig.RunUntil(static () => ServiceLocator.ClubWarDataModel.WarState == TowerClubWar.Server.ClubWarState.WaitingForConclusion);
        rig.Run(10);
        Assert.InRange(Count(rig, "SEND: id:ClubWar_GetData"), 1, 8);
        Assert.Equal(Valley, rig.Scene);
    }

    [Fact]
    public void AClockThatIsBehindDoesntKeepAFighterFromTheChest()
    {
        using var rig = Enter(hours: 3, swords: 15);
        Throw(rig, 0, 15);
        rig.Open("HomePanel");
        rig.Skip(Thursday.AddDays(4) - rig.Server.Now);
        ServiceLocator.NowProvider = new ClockAhead(-1);
        rig.Open(Valley);
        rig.WaitFor(ClubWarTowerEndedController.SceneName);
        rig.Run(8);
        Assert.False(SceneManager.FindComponent<ClubWarTowerEndedController>()!.notEnoughContributionTitleText.SceneObject.ActiveSelf);
    }

    [Fact]
    public void WhoeverCollectsTheWarsChestTooLateIsLedAway()
    {
        using var rig = Enter(hours: 3, swords: 15);
        Throw(rig, 0, 15);
        rig.Skip(Thursday.AddDays(4).AddMinutes(1) - rig.Server.Now);
        rig.WaitFor(ClubWarTowerEndedController.SceneName);
        rig.Run(8);
        rig.Skip(TimeSpan.FromDays(3));
        rig.Tap("take the chest");
        rig.WaitFor("EventsPanel", within: 10);
    }

    sealed class ClockAhead(double seconds) : INowProvider
    {
        public DateTime UtcNow => Time.UtcNow.AddSeconds(seconds);

        public DateTime LocalNow => UtcNow.ToLocalTime();
    }
}
