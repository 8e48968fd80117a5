using Harbinet.Ads;
using Harbinet.Economy;
using Harbinet.Home;
using Harbinet.Players;
using Harbinet.Robots;
using Harbinet.Server.Tables;
using Harbinet.Tests.Home;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;

namespace Harbinet.Tests.Match;

/// <summary>The super table and the time tables, in the real game.</summary>
public sealed class SpecialTableTests
{
    static long Coins => ServiceLocator.RuzuraDeze!.Coins;

    [Fact]
    public void AMatchAtTheSuperTableLeadsBackToItsLadder()
    {
        using var rig = new GameRig(new() { Size = (540, 960), Coins = 1000, Player = player => player.Wallet.Add("tokens", 1, "test") });
        OpenLadder(rig);

        rig.Click("super-main");
        rig.PlayToTheEnd();
        var wins = SceneManager.FindComponent<MatchSceneController>()!.MatchState.GetMatchResult(0) == MatchResult.Won ? 1 : 0;
        Assert.False(rig.Shows("rematch"));
        rig.PressAtTheTable("continue");
        rig.WaitFor("SuperTableV2Panel");
        rig.Run(4);
        rig.RunUntil(static () => SceneManager.FindComponent<ClipPlayer>() is not { Enabled: true });

        Assert.Equal($"Zivazo · {wins} of 12 wins", rig.TextOf("ladder-progress"));
        Assert.Equal(0, ServiceLocator.RuzuraDeze!.Tokens);
        rig.Back();
        rig.WaitFor("HomePanel");
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void APlayerWithoutACoinCollectsEveryStepAndTheLadderBeginsAnew()
    {
        using var rig = new GameRig(new() { Size = (540, 960), Coins = 0 });
        WinAtTheSuperTable(rig, 12);

        for (var step = 0; step < 4; step++)
            CollectStep(rig);

        Assert.Equal((3300, 0), (Coins, ServiceLocator.SuperTableDataGetter.Points));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheLastGemBringsTheChestWhichPaysOnceAndLeavesANewLadder()
    {
        using var rig = AtTheGrandPrize();
        rig.Back();
        var (chest, place) = (rig.Find("gem-chest").Transform, rig.Find("gem-chest").Transform.LocalPosition);
        rig.Resize(960, 540);
        rig.Run(1);
        Assert.Equal((place, 1.5f), (chest.LocalPosition, chest.LocalScale.X));
        rig.Click("gem-chest");
        rig.Tap("continue");
        rig.WaitFor("SuperTableV2Panel");
        rig.Run(2);

        Assert.Equal((3300, "Zivazo · 0 of 12 wins"), (Coins, rig.TextOf("ladder-progress")));
        Assert.True(rig.Shows("gem-chest"));
        Assert.False(ServiceLocator.CgaController.Wait);
        Assert.Empty(rig.Errors);
    }

    /// <summary>The popup can't be left before its chest is open, and the chest goes with the popup that is covered.</summary>
    [Fact]
    public void NobodyIsCaughtWithTheGrandPrizeWhenAnotherPopupComesOverIt()
    {
        using var rig = AtTheGrandPrize();
        rig.Open("RedOrBlackInfoPopup");
        rig.Run(1);
        rig.Back();
        rig.WaitFor("SuperTableWonPopup");
        rig.Tap("continue");
        rig.WaitFor("SuperTableV2Panel");
        Assert.False(ServiceLocator.CgaController.Wait);
        Assert.Empty(rig.Errors);
    }

    /// <summary>A friend's invitation leads away, when nothing comes of it.</summary>
    [Fact]
    public void TheCountersGoOnWhenAnotherPopupLeadsAwayFromTheGrandPrize()
    {
        using var rig = AtTheGrandPrize();
        rig.Open("RedOrBlackInfoPopup");
        rig.Run(1);
        rig.Open("HomePanel");
        rig.Run(6);
        rig.AssertCounterShowsTheServersCoins();
    }

    /// <summary>The end of the former ladder must not lead the player home.</summary>
    [Fact]
    public void TheNextLadderShowsThoughItBeganWhileThePlayerWasElsewhere()
    {
        using var rig = new GameRig(new() { Size = (540, 960) });
        rig.Open("SettingsPanel");
        rig.Skip(TimeSpan.FromDays(7));
        rig.Open("SuperTableV2Panel");
        rig.Run(3);
        Assert.Equal("SuperTableV2Panel", rig.Scene);
        Assert.True(ServiceLocator.SuperTableDataGetter.IsActive);
    }

    [Fact]
    public void APrizeThatTheServerHasPaidUnheardIsNotOfferedAgain()
    {
        using var rig = new GameRig(new() { Size = (540, 960) });
        WinAtTheSuperTable(rig, 2);
        rig.Open("SuperTableV2Panel");
        rig.Run(6);
        ServerEventHandler.GetEvent<SuperTable_RedeemEventDataInput, SuperTable_RedeemEventDataOutput>()
            .Send(new() { index = 0, mode = "Zivazo" });
        rig.Run(1);

        rig.Click("super-main");
        rig.Run(2);

        Assert.Equal("Play", rig.TextOf("super-main"));
        Assert.False(ServiceLocator.CgaController.Wait);
    }

    [Fact]
    public void APrizeThatGoesWithItsWeekIsSaidToBePaid()
    {
        using var rig = new GameRig(new() { Size = (540, 960), Now = new(2027, 3, 14, 23, 59, 50, DateTimeKind.Utc) });
        using var toasts = new Store.Shopping.Toasts();
        WinAtTheSuperTable(rig, 2);
        rig.Open("SuperTableV2Panel");
        rig.Run(20);
        Assert.Equal(["prize_not_waiting".GetLocalization()], toasts.Shown);
        Assert.Equal("Play", rig.TextOf("super-main"));
    }

    [Fact]
    public void ThePracticeTableSkipsTheWaitingRoomAndLocksAfterItsMatches()
    {
        const string code = "TIMED_BOT_COINCHE";
        using var rig = new GameRig(new() { Size = (540, 960), Coins = 1000 });

        for (var match = 0; match < 3; match++)
        {
            rig.ChooseTable(code);
            rig.WaitFor("MatchScene", within: 2);
            rig.WaitForCards();
            rig.LeaveTheTable();
            // After the third a video would double the next prize.
            rig.RunUntil(() => rig.Scene is "ChooseTableBundlePanel" or DoublePrizeSceneController.SceneName);
        }

        Assert.True(ServiceLocator.GameTableCollection.Get(code)!.HasStateFeature(TableStateFeature.MatchLimitLocked));
        Assert.Equal(1000, Coins);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AChooserThatIsOpenOverMidnightShowsTheNewDaysPracticeTable()
    {
        using var rig = new GameRig(new() { Size = (540, 960) });
        var now = ServiceLocator.NowProvider.UtcNow;
        rig.Skip(now.Date.AddDays(1).AddSeconds(-8) - now);
        rig.Open("ChooseTablePanel");

        rig.Run(12);

        Assert.NotNull(SceneManager.ActiveScene.Find("TIMED_BOT_ZIVAZO"));
        Assert.Empty(rig.Errors);
    }

    /// <summary>A table for matches on the device, to which an operator has given raised stakes.</summary>
    [Fact]
    public void WhatIsPaidAgainstComputersAloneIsTheStakeThatWasChosen()
    {
        using var rig = new GameRig(new()
        {
            Coins = 1000,
            Server = static server => server.Catalogue.Edit("tables", static file =>
            {
                var tables = file["tables"]!.AsArray();
                var table = tables.Single(static table => (string?)table!["shortCode"] == "ZIVAZO_1")!;
                table["tags"]!.AsArray().Add("Bot");
                table["multipliers"] = tables.First(static table => table!["multipliers"] is not null)!["multipliers"]!.DeepClone();
            }),
        });
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitFor("ChooseMultiplierPopup");
        rig.Click("stake-High");
        rig.WaitForCards();
        Assert.Equal(700, Coins);
    }

    /// <summary>As at other tables, friends may come one after the other.</summary>
    [Fact]
    public void FriendsMeetAtTheEveningFair()
    {
        using var rig = new GameRig(new() { Coins = 5000, Now = new(2027, 3, 10, 19, 0, 0, DateTimeKind.Utc) });
        var friend = new MatchRobot(rig.Server.NewRobot(coins: 5000),
            rig.OnServer(static player => player.Server.Feature<TableCatalogue>().Find("TIMED_ELITE_ZIVAZO")!), () => rig.Server.Now);
        rig.Server.Pumped += friend.Step;
        friend.Robot.Call(PresenceOps.Publish, new StatusUpdate("Ready"));
        rig.ChooseTable("TIMED_ELITE_ZIVAZO");
        rig.WaitFor("WaitingRoomPanel");
        rig.Run(10);
        friend.Find();
        rig.RunUntil(() => friend.Course is not null, 20);
        Assert.Equal(2, friend.Seats.Count(static seat => seat != ""));
    }

    /// <param name="isTaken">Another device has opened it, while this one's chooser shows it full.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheChestOfTheEveningFairOpensOnce(bool isTaken)
    {
        const string code = "TIMED_ELITE_ZIVAZO";
        using var rig = new GameRig(new()
        {
            Size = (540, 960), Coins = 1000, Now = new(2027, 3, 10, 19, 0, 0, DateTimeKind.Utc),
            Server = static server => server.Catalogue.Edit("tables", static file => file["timeTables"]!.AsArray()
                .Single(static entry => (string?)entry!["table"]!["shortCode"] == code)!["table"]!["prizes"]![0]!["playTarget"] = 1),
        });
        using var toasts = new Store.Shopping.Toasts();
        var twin = rig.NewTwin();
        twin.Call("Match_Start", new StartMatchEventDataInput { matchConfigKey = code, matchId = "first", tableMultiplier = 1 });
        rig.Run(1);
        MatchRoad.ShowModeOf(code);
        rig.Open("ChooseTablePanel", new ChooseTableSceneContext(code));
        rig.Run(1);
        if (isTaken)
            twin.Call("TimeTable_Redeem", new { shortCode = code });
        rig.Click(SceneManager.ActiveScene.Find(code)!.Find("table-chest")!);
        rig.Run(2);
        Assert.Equal((!isTaken, 1100), (rig.Scene == "ChestV3Panel", Coins));
        Assert.Equal(isTaken ? ["prize_not_waiting".GetLocalization()] : [], toasts.Shown);
    }

    [Fact]
    public void AnEveningFairThatGoesToOtherPointsIsShownBeforeItIsPlayedAt()
    {
        const string code = "TIMED_ELITE_ZIVAZO";
        using var rig = new GameRig(new() { Size = (540, 960), Coins = 1000, Now = new(2027, 3, 10, 19, 0, 0, DateTimeKind.Utc) });
        MatchRoad.ShowModeOf(code);
        rig.Open("ChooseTablePanel", new ChooseTableSceneContext(code));
        rig.Server.Catalogue.Edit("tables", static file => file["timeTables"]!.AsArray()
            .Single(static entry => (string?)entry!["table"]!["shortCode"] == code)!["table"]!["targetScore"] = 901);
        rig.Server.Restart();
        rig.Run(5);
        MatchRoad.PressCardOf(code);

        rig.WaitFor("WarningPopup");
        rig.Tap("confirm");
        rig.WaitFor("HomePanel");
        Assert.Equal(1000, Coins);
        rig.ChooseTable(code);
        rig.WaitForCards();
        Assert.Equal(901, SceneManager.FindComponent<MatchSceneController>()!.MatchState.MatchTargetScore);
    }

    /// <summary>In the first version players are found by ticket.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void ALonePlayerGetsComputersAndTheExpertLook(int matchmaking)
    {
        using var rig = new GameRig(new()
        {
            Size = (540, 960), Coins = 60_000, Player = player => player.Data.Set("tableUnlockPoints", 1000),
            Server = server => server.Catalogue.Edit("tables", file =>
                file["tables"]!.AsArray()
                    .Single(static table => (string?)table!["shortCode"] == "EXPERT_ZIVAZO")!["matchmaking"]!["version"] = matchmaking),
        });
        rig.OnServer(static player => player.Wallet.Add("tokens", 1, because: "test"));
        rig.ChooseTable("EXPERT_ZIVAZO");
        rig.WaitFor("ChooseMultiplierPopup");
        rig.Click("stake-NoMultiplier");
        rig.WaitFor("WaitingRoomPanel");
        rig.Run(1);
        Assert.Equal(1, ServiceLocator.ExpertTablesDataModel.ExpertShare);

        rig.WaitForCards();

        Assert.Equal(10_000, Coins);
        Assert.Empty(rig.Errors);
    }

    static void WinAtTheSuperTable(GameRig rig, int times)
    {
        rig.OnServer(player =>
        {
            var table = player.Server.Feature<TableCatalogue>().Find("SUPER_ZIVAZO_1")!;
            for (var i = 0; i < times; i++)
                player.Server.Raise(new MatchEnded(player, table, new(), new() { result = MatchResult.Won }, []));
        });
        ServiceLocator.SuperTableDataGetter.SetDataDirty();
    }

    static GameRig AtTheGrandPrize()
    {
        var rig = new GameRig(new() { Size = (540, 960), Coins = 0 });
        WinAtTheSuperTable(rig, 11);
        for (var step = 0; step < 3; step++)
            CollectStep(rig);
        WinAtTheSuperTable(rig, 1);
        rig.Open("SuperTableV2Panel");
        rig.WaitFor("SuperTableWonPopup");
        rig.Run(2);
        return rig;
    }

    static void CollectStep(GameRig rig)
    {
        rig.Open("SuperTableV2Panel");
        rig.Run(4);
        rig.Click("super-main");
        rig.WaitFor("ChestV3Panel");
    }

    static void OpenLadder(GameRig rig)
    {
        rig.Tap("super-table");
        rig.WaitFor("SuperTableV2Panel");
        rig.Run(1);
    }
}
