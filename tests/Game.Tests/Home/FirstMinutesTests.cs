using Harbinet.App;
using Harbinet.Engine;
using Harbinet.FTUE;
using Harbinet.Home;
using Harbinet.Server.Home;
using Harbinet.Tools;
using Zivazo;
using static Harbinet.Tests.Home.HomeRig;

namespace Harbinet.Tests.Home;

public sealed class FirstMinutesTests
{
    static readonly string[] Steps = ["ShowHome", "PlayMatch", "ShowStore", "FinalPrize"];

    static GameRig PastTheLesson(int width = 1080, int height = 1920) =>
        new(new() { IsNewPlayer = true, Size = (width, height), Player = player => player.Data.Set("matchTutorialDone", true) });

    static long StarterCoins(GameRig rig) => rig.Server.Amount("store", "starterPack", "coins");

    static long FirstStepCoins(GameRig rig) => rig.Server.Amount("prizes", "firstStepHome");

    static void TakeTheTour(GameRig rig)
    {
        for (var phase = 0; phase < 3; phase++)
            rig.Tap("tour-next");
    }

    [Theory]
    [InlineData(1080, 1920, "ZIVAZO_1")]
    [InlineData(1920, 1080, "COINCHE_1")]
    public void ANewPlayerIsLedFromTheStarterPackToTheLastPrize(int width, int height, string table)
    {
        using var rig = PastTheLesson(width, height);
        rig.Tap("open");
        rig.OpenTheChest();
        TakeTheTour(rig);
        rig.RunUntil(() => rig.TextOf("next-step") == "Play a match");
        Assert.Equal((Hub, StarterCoins(rig) + FirstStepCoins(rig)), (rig.Scene, rig.ServerCoins()));

        if (table.StartsWith("COINCHE"))
            rig.Tap("switch-mode");
        rig.Tap("play");
        Assert.Equal(table, rig.Centred());
        rig.Find(table).GetComponent<ChooseTableButtonController>()!.OnButtonClicked();
        rig.WaitForCards();
        rig.PlayToTheEnd();
        rig.Open("FTUEPanel");
        rig.Tap("go");
        rig.WaitFor("StoreV3Panel");
        rig.RunUntil(() =>
            ServiceLocator.ftueManager!.currentType == "ShowMetagame" && ServiceLocator.FeatureBlockModel.IsFeatureEnabled("superFun"));
        rig.Open("FunPanel");
        rig.RunUntil(() => ServiceLocator.ftueManager!.currentType == "PlayMetagame");
        rig.Tap("tickets");
        rig.WaitFor("TicketsPanel");
        rig.ScratchATicket();
        rig.RunUntil(() => ServiceLocator.ftueManager!.currentType == "FinalPrize");
        rig.Run(6);

        var before = rig.ServerCoins();
        rig.Open("FTUEPanel");
        rig.Tap("open");
        rig.OpenTheChest();
        rig.WaitFor(Hub);
        Assert.Equal(before + rig.Server.Amount("prizes", "firstStepsDone", "coins"), rig.ServerCoins());
        Assert.False(rig.Find("first-steps").GetComponent<HomeSlot>()!.IsShown);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheFirstPlayerOnAChosenServerHasTheWayToFriendsAtOnce()
    {
        using var rig = new GameRig(new() { IsNewPlayer = true });
        rig.Line.Key = "friends.example";
        ChosenServer.Line = rig.Line;
        rig.Open(Hub);
        Assert.True(rig.Find("friends").GetComponent<HomeSlot>()!.IsShown);
    }

    [Fact]
    public void ADoubleClickSkipsNothingOfTheTour()
    {
        using var rig = PastTheLesson(540, 960);
        rig.GoOnAsANewPlayer(until: "tour-next");
        rig.Tap("tour-next");
        rig.Run(0.15);
        rig.Click("tour-next");
        rig.Run(0.5);
        Assert.Contains("home_tour_currencies".GetLocalization(),
            rig.Find("home-tour").GetComponentsInChildren<TextLabel>().Select(static label => label.Text));
    }

    [Fact]
    public void ClosingTheGameAtAnyStepGoesOnFromThereAndPaysNothingTwice()
    {
        using var rig = PastTheLesson();
        rig.WaitFor("FtueRedeemPrizePanel");
        rig.Relaunch();
        rig.Tap("tour-next");
        rig.Relaunch();
        TakeTheTour(rig);
        rig.Run(1);

        // What the player hasn't asked for waits until the third time at home, and the news until the next day.
        RelaunchInPeace();
        rig.WaitFor("WelcomeGiftPopup");
        RelaunchInPeace();
        rig.Tap("unwrap");
        rig.WaitFor("GiftOpeningPanel");
        rig.Relaunch(meanwhile: Preferences.DeleteAll);
        rig.Run(3);
        Assert.NotEqual("WelcomeGiftPopup", rig.Scene);
        Assert.Equal(StarterCoins(rig) + FirstStepCoins(rig) + rig.Server.Amount("prizes", "welcomeGift"), rig.ServerCoins());
        rig.Relaunch(meanwhile: () => rig.Server.Advance(TimeSpan.FromDays(1)));
        rig.WaitFor("NewsPopup");
        Assert.Empty(rig.Errors);

        void RelaunchInPeace()
        {
            for (var start = 0; start < 3; start++)
            {
                rig.Relaunch();
                rig.Run(2);
            }
        }
    }

    [Theory]
    [InlineData("learn-Zivazo", "TutorialChooser", false)]
    [InlineData("tapping-hand", "TutorialChooser", false)]
    [InlineData("deal-end", "FtueRedeemPrizePanel", true)]
    [InlineData("match-end", "FtueRedeemPrizePanel", true)]
    [InlineData("open", Hub, true)]
    [InlineData("Tap to continue", Hub, true)]
    [InlineData("tour-next", Hub, true)]
    public void ClosedOnTheWayFromTheLessonToTheTourTheGameGoesOnAndPaysEachPrizeOnce(string closedAt, string goesOnAt, bool isPaid)
    {
        using var rig = new GameRig(new() { IsNewPlayer = true, Size = (540, 960) });
        rig.GoOnAsANewPlayer(until: closedAt);

        rig.Relaunch();
        rig.Run(2, MatchRoad.LongFrame);
        var coins = StarterCoins(rig) + 200;
        Assert.Equal((goesOnAt, isPaid ? coins : 0), (rig.Scene, rig.ServerCoins()));

        rig.GoOnAsANewPlayer(until: "tour-next");
        TakeTheTour(rig);
        rig.RunUntil(() => rig.TextOf("next-step") == "Play a match");
        Assert.Equal(coins + FirstStepCoins(rig), rig.ServerCoins());
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ClosedInTheFirstMatchOrAtTheLastPrizeTheGameChargesAndPaysOnce()
    {
        using var rig = new GameRig(new() { Size = (540, 960), Coins = 1000, Player = player => SetFirstSteps(player, done: 1, Steps) });
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        rig.Relaunch();
        rig.Run(3, MatchRoad.LongFrame);
        Assert.Equal((Hub, "Play a match", 900), (rig.Scene, rig.TextOf("next-step"), rig.ServerCoins()));

        rig.OnServer(player => SetFirstSteps(player, done: 3, Steps));
        rig.Relaunch();
        rig.Open("FTUEPanel");
        rig.WaitFor("FtueRedeemPrizePanel");
        rig.Relaunch();
        rig.Run(3, MatchRoad.LongFrame);
        Assert.Equal((Hub, 900 + rig.Server.Amount("prizes", "firstStepsDone", "coins"), true),
            (rig.Scene, rig.ServerCoins(), ServiceLocator.ftueManager!.completed));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheBarAndTheMenuStayAwayFromTheLessonsChooserAndComeWithTheHome()
    {
        using var rig = new GameRig(new() { IsNewPlayer = true });
        rig.Back();
        Assert.Equal("TutorialChooser", rig.Scene);
        Assert.False(rig.Shows("profile"));
        Assert.False(MenuController.Instance!.hideableCanvas.IsActive);

        rig.Open(Hub);
        Assert.True(rig.Shows("profile"));
        Assert.True(MenuController.Instance!.hideableCanvas.IsActive);
        Assert.Equal(Hub, MenuController.Instance!.SelectedButton!.SceneName);
    }

    [Fact]
    public void TheLastPrizeIsAskedForOnceAndItsChestHoldsWhatWasPaid()
    {
        using var rig = new GameRig(new() { Player = player => SetFirstSteps(player, done: 3, Steps) });
        rig.Open("FTUEPanel");
        var missions = SceneManager.FindComponent<FtueUIManager>()!;
        missions.LastPrizeRedeem();
        missions.LastPrizeRedeem();
        rig.WaitFor("FtueRedeemPrizePanel");
        rig.Run(1);

        // A second answer would have brought an empty chest in its place.
        var chest = ((TutorialRedeemPrizeData)ScenesOmnibus.GetSceneContext("FtueRedeemPrizePanel")!).redeemChestData;
        Assert.Equal(
            [rig.Server.Amount("prizes", "firstStepsDone", "coins"), rig.Server.Amount("prizes", "firstStepsDone", "tokens")],
            chest.Prize!.Prizes.Select(prize => prize.Amount));
        rig.Back();
        rig.OpenTheChest();
        rig.WaitFor(Hub);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheBackKeyOutOfTheLastChestLeadsHomeAndTheGainsFly()
    {
        using var rig = new GameRig(new() { Player = player => SetFirstSteps(player, done: 3, Steps) });
        rig.Open("FTUEPanel");
        rig.WaitFor("FtueRedeemPrizePanel");
        rig.Back();
        rig.WaitFor("ChestV3Panel");
        rig.RunUntil(() => rig.Shows("Continue"), eachFrame: () => rig.Click("Tap to continue"));
        rig.Back();
        rig.WaitFor(Hub, within: 3);
        rig.Run(1);
        Assert.False(ServiceLocator.CgaController.Wait);
    }

    [Fact]
    public void ALastPrizeThatIsRefusedLetsTheGainsFlyAgain()
    {
        using var rig = new GameRig(new()
        {
            Player = player =>
                player.Data.Set(FirstSteps.Key, new FTUEProgression[] { new() { id = "FinalPrize", target = 1, type = "match" } }),
        });
        rig.Open("FTUEPanel");
        rig.RunUntil(() => rig.Errors.Count > 0);
        rig.Run(1);
        Assert.False(ServiceLocator.CgaController.Wait);
        Assert.Equal("FTUEPanel", rig.Scene);
    }

    [Fact]
    public void TheRoadmapHasCardsOnlyForTheStepsThatThePlayerHas()
    {
        using var rig = new GameRig(new() { Player = player => SetFirstSteps(player, done: 1, "ShowHome", "PlayMatch", "FinalPrize") });
        rig.Open("FTUEPanel");
        rig.Run(4);
        Assert.Equal(["PlayMatch", "ShowHome"],
            SceneManager.ActiveScene.Roots[0].GetComponentsInChildren<FTUEMissionTemplate>().Select(card => card.Name));
        Assert.False(rig.Shows("collect"));
    }

    [Theory]
    [InlineData("yynn", "CCIW", "2", 0.5f)]
    [InlineData("nyn", "ICI", "2", 0)]
    [InlineData("yy", "CC", "", -0.5f)]
    public void AStepIsInProgressWhenTheOneBeforeItIsDone(string done, string states, string current, float share)
    {
        var user =
            new RuzuraDeze { Progression = [.. done.Select((mark, i) => new FTUEProgression { id = $"{i}", completed = mark == 'y' })] };
        var manager = new FTUEManager(user, new ProgressionElementConfig(), null);
        Assert.Equal(states, string.Concat(done.Select((_, i) => manager.GetProgressElementState($"{i}").ToString()[0])));
        Assert.Equal((current, current == "", share), (manager.currentType, manager.completed, manager.GetCompletionPercentage()));
    }
}
