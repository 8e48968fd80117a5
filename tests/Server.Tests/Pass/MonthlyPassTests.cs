using Harbinet.Events;
using Harbinet.Players;
using Harbinet.Server.Home;
using Harbinet.Tests.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Pass;

public sealed class MonthlyPassTests : IDisposable
{
    readonly LocalServer server = new(start: new DateTime(2027, 3, 1, 9, 0, 0, DateTimeKind.Utc));
    readonly Robot robot;

    public MonthlyPassTests()
    {
        robot = server.NewPlayer(coins: 20_000, unlockPoints: 6, tokens: 1000);
        Change(static player => player.Server.Feature<FeatureSwitches>().Set(player, "monthlyPass", true));
    }

    MonthlyPassDataContainer Pass => robot.Call<Dictionary<string, MonthlyPassDataContainer>>("PlayerData_GetModulesData",
        new { moduleInfos = new[] { new { moduleName = MonthlyPassDataContainer.Module } } })[MonthlyPassDataContainer.Module];

    long Points => robot.Balances["passPoints"];

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void MatchesClimbTheLadderByTheirOutcomeAndStake()
    {
        server.Play(robot, "ZIVAZO_1");
        server.Play(robot, "ZIVAZO_1", MatchResult.Draw);
        server.Play(robot, "ZIVAZO_1", MatchResult.Lost);
        robot.StartMatch("ZIVAZO_1", "left");
        server.Play(robot, "ZIVAZO_1");

        Assert.Equal(30, Points);
        Assert.Equal([true, true, false], Pass.freeSteps[..3].Select(step => step.isRedeamable));
    }

    [Fact]
    public void OnAMachineThatHasLostItsDateTheFirstChestStaysOpen()
    {
        Assert.True(Pass.freeSteps[0].isRedeamable);
        server.Clock.AdjustTime(new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero));
        server.Restart();
        Assert.Equal([true, false], Pass.freeSteps[..2].Select(static step => step.isRedeamable));
    }

    [Fact]
    public void AChestPaysWhatWasShownOnceAndNoOtherIsOpened()
    {
        Give(110);
        var (shown, coins) = (Pass.freeSteps[0].generatedRewards, robot.Coins);
        Assert.Equal(RecordJson.WriteSet(shown), RecordJson.WriteSet(Redeem(0, free: true).Rewards));
        Assert.Equal(coins + shown[0].amount, robot.Coins);

        (int Index, bool Free, bool Extra)[] refused =
        [
            (0, true, false), (-1, true, false), (25, true, false), (3, true, false),
            (4, true, false), (0, false, false), (0, false, true), (1, true, true)
        ];
        foreach (var (index, free, extra) in refused)
            Assert.NotNull(
                robot.Try("MonthlyPass_RedeemPrize", new { prizeIndex = index, isFreePass = free, isExtraPass = extra }).Refusal);
        Assert.Equal(coins + shown[0].amount, robot.Coins);
    }

    [Fact]
    public void TimeOpensAStepEachMidnightAndAVideoOneAheadOfIt()
    {
        Give(200);
        Assert.Equal((true, true, false), (Pass.freeSteps[3].isBlocked, Pass.freeSteps[3].isUnblockable, Pass.freeSteps[4].isUnblockable));
        Assert.NotNull(robot.Try("MonthlyPass_UnblockNextFreeChest").Refusal);
        robot.WatchVideo(server, "MPunlockreward");
        robot.Call("MonthlyPass_UnblockNextFreeChest");
        Assert.Equal((true, true, false), (Pass.freeSteps[3].isRedeamable, Pass.freeSteps[4].isBlocked, Pass.freeSteps[4].isUnblockable));
        robot.WatchVideo(server, "MPunlockreward");
        Assert.NotNull(robot.Try("MonthlyPass_UnblockNextFreeChest").Refusal);

        server.Advance(TimeSpan.FromHours(15));
        Assert.Equal((false, true), (Pass.freeSteps[3].isBlocked, Pass.freeSteps[4].isUnblockable));
    }

    [Fact]
    public void UltraIsCheaperAfterGoldAndBothOpenWhatWasReached()
    {
        Give(300);
        server.Settings.allowTestPurchases = false;
        server.Restart();
        Assert.False(robot.Buy("passUltraAfterGold"));
        Assert.True(robot.Buy("passGold"));
        Assert.False(robot.Buy("passGold"));
        Assert.False(robot.Buy("passUltra"));
        Assert.Equal((7, 0), (Pass.paidSteps.Count(step => step.isRedeamable), Pass.extraSteps!.Count(step => step.isRedeamable)));
        Assert.True(robot.Buy("passUltraAfterGold"));
        Assert.Equal(1000 - server.Amount("pass", "gold", "tokensInstead") - server.Amount("pass", "ultraAfterGold", "tokensInstead"),
            robot.Balances["tokens"]);
        Assert.Equal(robot.Data["monthlyPassEndDate"], robot.Data["extraMonthlyPassEndDate"]);
        Assert.Equal(21, robot.Call<MonthlyPass_RedeemAllEventDataOutput>("MonthlyPass_RedeemAll").Data!.freeSteps
            .Concat(Pass.paidSteps).Concat(Pass.extraSteps!).Count(step => step.isRedeemed));
    }

    [Fact]
    public void OthersSeeTheMedalOfAGoldPass()
    {
        Give(470);
        server.Settings.allowTestPurchases = false;
        server.Restart();
        Assert.True(robot.Buy("passGold"));
        Assert.Contains(Redeem(9).Rewards, static reward => reward.id == "items.medals.pass_bronze_spring");

        var seen = server.NewRobot()
            .Call<GetUserProfilesEventDataOutput>("User_GetUsersProfiles", new { userIds = new[] { robot.Id }, withExtraData = true });
        var medal = Assert.Single(seen.users[0].medals).Properties<MedalItemProperty>();
        Assert.Equal((2027, "Spring", "Bronze", 1), (medal.year, medal.season, medal.material, medal.amount));
    }

    [Fact]
    public void AnEndedMonthWaitsForItsChestsHoweverLongAndTheNextKeepsWhatWasEarnedSince()
    {
        Give(60);
        server.Advance(TimeSpan.FromDays(100));
        server.Play(robot, "ZIVAZO_1");
        Assert.Equal((true, 3), (Pass.isExpired, Pass.freeSteps.Count(step => step.isRedeamable)));
        Assert.False(robot.Buy("passGold"));

        var next = robot.Call<MonthlyPass_RedeemAllEventDataOutput>("MonthlyPass_RedeemAll");

        Assert.Equal((3, false, "pass_month_6", 10), (next.Rewards.Count, next.Data!.isExpired, next.Data.header.titleKey, Points));
        Assert.Single(next.Data.freeSteps, step => step.isRedeamable);
    }

    [Fact]
    public void AMatchThatBeganInItsMonthStillReachesTheLastChest()
    {
        Give(server.Amount("pass", "steps", "24", "unlockPoints") - 1);
        server.Advance(new DateTime(2027, 3, 31, 23, 59, 0, DateTimeKind.Utc) - server.Now);
        robot.Call("MonthlyPass_RedeemAll");
        server.Play(robot, "ZIVAZO_1");
        Assert.Equal((true, true), (Pass.isExpired, Pass.freeSteps[24].isRedeamable));

        var next = robot.Call<MonthlyPass_RedeemAllEventDataOutput>("MonthlyPass_RedeemAll");
        Assert.Equal(("pass_month_4", 0), (next.Data!.header.titleKey, Points));
    }

    /// <summary>A player who sits through the month's end may open the pass before the game has asked about the new one.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AMonthInWhichThePassWasLockedIsNotWaitedFor(bool isAskedAboutBefore)
    {
        Open(false);
        Assert.False(Pass.isExpired);
        server.Advance(TimeSpan.FromDays(31));
        if (isAskedAboutBefore)
            Assert.False(Pass.isExpired);
        Open(true);
        Assert.Equal((false, "pass_month_4"), (Pass.isExpired, Pass.header.titleKey));

        server.Advance(TimeSpan.FromDays(31));
        Assert.True(Pass.isExpired);

        void Open(bool isOpen) => Change(player => player.Server.Feature<FeatureSwitches>().Set(player, "monthlyPass", isOpen));
    }

    [Fact]
    public void StarsLapseWithTheirMonthAndThoseThatComeLaterStay()
    {
        Change(static player => player.Wallet.Grant([Amounts.Reward("currency.monthlyCoins", 7)], "test"));
        Assert.True(robot.StartMatch("MONTHLY_ZIVAZO", "one").confirm);
        server.Advance(TimeSpan.FromDays(40));
        Change(static player => player.Wallet.Grant([Amounts.Reward("currency.monthlyCoins", 4)], "test"));
        Assert.False(robot.StartMatch("MONTHLY_ZIVAZO", "two").confirm);
        Assert.True(Pass.requireMonthlyCoinsReset);

        Assert.False(
            robot.Call<MonthlyPass_SetTutorialDoneEventDataOutput>("MonthlyPass_ResetMonthlyCoins").Data!.requireMonthlyCoinsReset);
        robot.Call("MonthlyPass_ResetMonthlyCoins");

        Assert.Equal(4, robot.Balances["monthlyCoins"]);
    }

    [Fact]
    public void ThePassIsToldButClosedWhileItsSwitchIsOff()
    {
        Give(60);
        Change(static player => player.Server.Feature<FeatureSwitches>().Set(player, "monthlyPass", false));
        Assert.Equal(25, Pass.freeSteps.Length);
        Assert.NotNull(robot.Try("MonthlyPass_RedeemAll").Refusal);
        Assert.False(robot.StartMatch("MONTHLY_ZIVAZO", "one").confirm);
        server.Play(robot, "ZIVAZO_1");
        Assert.Equal(60, Points);
    }

    void Give(long points) => Change(player => player.Wallet.Grant([Amounts.Reward("currency.passPoints", points)], "test"));

    MonthlyPass_RedeemPrizeEventDataOutput Redeem(int index, bool free = false, bool extra = false) =>
        robot.Call<MonthlyPass_RedeemPrizeEventDataOutput>(
            "MonthlyPass_RedeemPrize", new { prizeIndex = index, isFreePass = free, isExtraPass = extra });

    void Change(Action<Caller> change)
    {
        server.Run(core => change(core.Player(robot.Id)));
        server.Pump();
    }
}
