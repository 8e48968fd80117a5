using Harbinet.Events;
using Harbinet.Server.Tables;
using Harbinet.Server.Videos;
using Harbinet.Tests.Tables;
using Harbinet.Zivazo.Core.Rules;
using static Harbinet.Tests.Tables.Matches;

namespace Harbinet.Tests.Events;

public sealed class AdventureTests : IDisposable
{
    const string Table = "ADVENTURE_ZIVAZO";

    /// <summary>The adventure runs from Monday to Thursday, and the server starts on a Wednesday.</summary>
    static readonly TimeSpan ToFriday = TimeSpan.FromDays(2);

    readonly LocalServer server = new();
    readonly Robot robot;

    public AdventureTests()
    {
        robot = server.NewPlayer(coins: 1000, unlockPoints: 30);
        Give("tokens", 100);
        Give("seasonCoupons", 40);
    }

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void EveryStepPaysWhatItShowedAndAfterTheLastComesTheFirst()
    {
        var steps = new List<string>();
        for (var step = 0; step < 9; step++)
        {
            FinishMission();
            var data = Data();
            steps.Add(data.StepId);
            var (coins, shown) = (robot.Coins, data.stepPrizes.Single(prize => prize.prizeId == $"adventureStep{step % 8 + 1}").prizes);
            // A rise between the look and the taking changes nothing.
            server.Run(core => core.Player(robot.Id).Data.Set("league", step % 3));
            var next = robot.Call<Adventure_RedeemStepEventDataOutput>("Adventure_RedeemStep").Data!;
            Assert.Equal(coins + shown.Where(reward => reward.id == "currency.coins").Sum(reward => reward.amount), robot.Coins);
            Assert.Equal((0, 0, data.iterationId), (next.Score, next.Attempts, next.IterationId));
        }

        Assert.Equal(["step1", "step2", "step3", "step4", "step5", "step6", "step7", "step8", "step1"], steps);
    }

    [Fact]
    public void AMatchUsesItsAttemptAtTheStartAndCountsForItsOwnMissionOnly()
    {
        Assert.True(Data().sendJoinAnalytics);
        var coupons = robot.Balances["seasonCoupons"];
        Assert.True(robot.StartMatch(Table, "left").confirm);
        var data = Data();
        Assert.Equal((1, 0, false), (data.Attempts, data.Score, data.sendJoinAnalytics));
        Assert.Equal(coupons - 1, robot.Balances["seasonCoupons"]);

        // The mission is swapped while the match runs.
        Watch();
        var swapped = Swap();
        Assert.NotEqual(data.MissionId, swapped.MissionId);
        End("left");
        Assert.Equal((0, 0), (Data().Attempts, Data().Score));
    }

    [Fact]
    public void WithoutAttemptsThePlayerBuysOneOrBeginsAnew()
    {
        var attempts = UseUpAttempts();
        Assert.False(robot.StartMatch(Table, "one more").confirm);
        var (tokens, price) = (robot.Balances["tokens"], server.Amount("adventure", "purchaseAttemptCurrencyCost"));
        var bought = robot.Call<Adventure_DecreaseAttemptsEventDataOutput>("Adventure_DecreaseAttempts").Data!;
        Assert.Equal((attempts - 1, tokens - price), (bought.Attempts, robot.Balances["tokens"]));
        Assert.True(robot.StartMatch(Table, "bought").confirm);

        var mission = Data().MissionId;
        var restarted = robot.Call<Adventure_ResetMissionEventDataOutput>("Adventure_ResetMission").Data!;
        Assert.Equal((0, 0, tokens - price), (restarted.Attempts, restarted.Score, robot.Balances["tokens"]));
        Assert.NotEqual(mission, restarted.MissionId);
    }

    [Fact]
    public void TheFirstSwapOfAStepTakesAVideoAndTheLaterOnesTokens()
    {
        Assert.True(Data().IsMissionChangableWithVideo);
        Refused("Adventure_ChangeMission", "videoNotWatched");
        Watch();
        Assert.False(Swap().IsMissionChangableWithVideo);
        var tokens = robot.Balances["tokens"];
        Swap();
        Assert.Equal(tokens - server.Amount("adventure", "swapCost"), robot.Balances["tokens"]);
    }

    [Fact]
    public void WhatCannotBeChangesNothing()
    {
        Assert.True(Data().sendJoinAnalytics);
        Refused("Adventure_RedeemStep", "missionNotDone");
        Refused("Adventure_DecreaseAttempts", "attemptsLeft");
        Refused("Adventure_ResetMission", "attemptsLeft");

        FinishMission();
        Refused("Adventure_ResetMission", "missionDone");
        Refused("Adventure_ChangeMission", "missionDone");
        Assert.False(robot.StartMatch(Table, "after the mission").confirm);

        server.Advance(ToFriday);
        Assert.Equal(3, Data().phases.Length);
        robot.Call("Adventure_RedeemStep");
        Assert.Equal(2, Data().phases.Length);
        Refused("Adventure_ChangeMission", "adventureClosed");
        Assert.False(robot.StartMatch(Table, "outside play").confirm);
    }

    [Fact]
    public void BeforeItOpensItIsNowhere()
    {
        var beginner = server.NewPlayer(coins: 1000, unlockPoints: 29);
        Assert.Empty(beginner.Call("PlayerData_GetModulesData", Request()));
        Assert.Equal("featureClosed", beginner.Try("Adventure_ChangeMission").Refusal);
        server.Give(beginner.Id, "seasonCoupons", 1);
        Assert.False(beginner.StartMatch(Table, "early").confirm);

        server.Run(core => core.Player(beginner.Id).Data.Set(UnlockPoints.Key, 30));
        server.Pump();
        Assert.Equal(1 + server.Amount("adventure", "welcome"), beginner.Balances["seasonCoupons"]);
        beginner.Call("openapp");
        Assert.Equal(1 + server.Amount("adventure", "welcome"), beginner.Balances["seasonCoupons"]);
        Assert.True(beginner.StartMatch(Table, "welcome").confirm);
    }

    [Fact]
    public void AKilledServerTakesAndPaysOnce()
    {
        var coupons = robot.Balances["seasonCoupons"];
        Twice("Match_Start", new StartMatchEventDataInput { matchConfigKey = Table, matchId = "m", tableMultiplier = 1 });
        Assert.Equal((1, coupons - 1), (Data().Attempts, robot.Balances["seasonCoupons"]));
        server.Advance(TimeSpan.FromMinutes(3));
        Twice("Match_End",
            new EndMatchEventDataInput<CloudOpsMatchResult> { matchId = "m", matchResult = Everything(), tableMultiplier = 1 });
        FinishMission();
        var (coins, prize) = (robot.Coins, Data().stepPrizes[0].prizes[0].amount);
        Twice("Adventure_RedeemStep", new { });
        Assert.Equal(("step2", coins + prize), (Data().StepId, robot.Coins));

        Watch();
        Twice("Adventure_ChangeMission", new { });
        var tokens = robot.Balances["tokens"] - server.Amount("adventure", "swapCost");
        Twice("Adventure_ChangeMission", new { });
        Assert.Equal(tokens, robot.Balances["tokens"]);
        UseUpAttempts();
        Twice("Adventure_DecreaseAttempts", new { });
        Assert.Equal(tokens - server.Amount("adventure", "purchaseAttemptCurrencyCost"), robot.Balances["tokens"]);
    }

    [Fact]
    public void AFinishedStepIsPaidOnceHoweverLongThePlayerIsAway()
    {
        FinishMission();
        var (coins, prize) = (robot.Coins, Data().stepPrizes[0].prizes[0].amount);
        server.Advance(TimeSpan.FromDays(70));
        Assert.Equal(("step1", 0), (Data().StepId, Data().Score));
        Assert.Equal(coins + prize, robot.Coins);
        server.Advance(TimeSpan.FromDays(7));
        Data();
        Assert.Equal(coins + prize, robot.Coins);
    }

    /// <summary>The line was down at its end, and the game was closed for days.</summary>
    [Fact]
    public void AMatchThatIsHeardOfAfterItsAdventureStillFinishesItsStep()
    {
        for (Watch(); Data().MissionId != "adventureWin1"; Watch())
            Swap();
        Assert.True(robot.StartMatch(Table, "late").confirm);
        server.Advance(TimeSpan.FromDays(7));
        Assert.Equal(0, Data().Attempts);
        robot.EndMatch("late", Everything());
        Assert.Equal(1, server.Run(core => core.Database.First<long>(
            $"select count(*) from ledger where account = {robot.Id} and reason = {"adventure_20270308:step1"}")));
    }

    static PlayerData_GetModulesDataEventDataInput Request() => new() { moduleInfos = [new() { moduleName = AdventureData.Module }] };

    /// <summary>With enough of all that a mission can ask.</summary>
    static CloudOpsMatchResult Everything()
    {
        var result = Result(MatchResult.Won);
        result.wonTricks = 9;
        result.dixDeDers = 4;
        result.personalDixDeDers = 4;
        result.declareContract = 4;
        result.attackWin = 4;
        result.takeTrumpKing = result.takeTrumpQueen = result.takeTrumpTen = 2;
        return result;
    }

    AdventureData Data() =>
        robot.Call<Dictionary<string, AdventureData>>("PlayerData_GetModulesData", Request())[AdventureData.Module];

    AdventureData Swap() => robot.Call<Adventure_ChangeMissionEventDataOutput>("Adventure_ChangeMission").Data!;

    void Give(string currency, long amount) => server.Give(robot.Id, currency, amount);

    void Watch() => server.Run(core => VideoCredits.Of(core.Player(robot.Id)).Give("Adventure", core.Now));

    void End(string matchId)
    {
        server.Advance(TimeSpan.FromMinutes(3));
        robot.EndMatch(matchId, Everything());
    }

    void FinishMission()
    {
        while (!Data().mission!.isCompleted)
        {
            Assert.True(robot.StartMatch(Table, $"{server.Now:O}").confirm);
            End($"{server.Now:O}");
        }
    }

    int UseUpAttempts()
    {
        var (used, most) = (Data().Attempts, Data().mission!.maxAttempts);
        for (; used < most; used++)
            Assert.True(robot.StartMatch(Table, $"{server.Now:O} {used}").confirm);
        return most;
    }

    /// <summary>The server is killed before the game has heard, and the game asks again.</summary>
    void Twice(string call, object request)
    {
        var id = Guid.NewGuid().ToString();
        var first = robot.Try(call, request, id).Answer<Dictionary<string, object?>>();
        server.Restart();
        var again = robot.Try(call, request, id).Answer<Dictionary<string, object?>>();
        Assert.Equal(RecordJson.WriteSet(first), RecordJson.WriteSet(again));
    }

    void Refused(string call, string reason)
    {
        var (data, coins, tokens) = (RecordJson.WriteSet(Data()), robot.Coins, robot.Balances["tokens"]);
        Assert.Equal(reason, robot.Try(call).Refusal);
        Assert.Equal((data, coins, tokens), (RecordJson.WriteSet(Data()), robot.Coins, robot.Balances["tokens"]));
    }
}
