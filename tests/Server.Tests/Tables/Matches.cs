using Harbinet.Server.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Tables;

/// <summary>What a game tells the server about its matches.</summary>
static class Matches
{
    public static StartMatchEventDataOutput StartMatch(this Robot robot, string table, string matchId, float multiplier = 1) =>
        robot.Call<StartMatchEventDataOutput>("Match_Start",
            new StartMatchEventDataInput { matchConfigKey = table, matchId = matchId, tableMultiplier = multiplier });

    /// <summary>The player sits at that device from now on.</summary>
    public static void GoTo(this Robot robot, string device) =>
        robot.Call("MultiDeviceBlocker_SetDeviceAuthenticated", new { device = new { id = device } });

    public static CurrentMatchPrize EndMatch(this Robot robot, string matchId, CloudOpsMatchResult result, float multiplier = 1) =>
        robot.Call<EndMatchEventDataOutput>(
            "Match_End",
            new EndMatchEventDataInput<CloudOpsMatchResult> { matchId = matchId, matchResult = result, tableMultiplier = multiplier })
            .outcomeRewards!;

    /// <param name="points">By default enough for 301 and for 501, and not beyond what either match can end with.</param>
    public static CloudOpsMatchResult Result(MatchResult outcome, int points = 520) => new()
    {
        result = outcome,
        totalPoints = outcome == MatchResult.Lost ? 100 : points,
        oppositeTeamTotalPoints = outcome == MatchResult.Won ? 100 : points,
        playManches = 4,
        wonTricks = 9,
    };

    /// <summary>A whole match on the device, which takes two minutes.</summary>
    public static CurrentMatchPrize Play(
        this LocalServer server, Robot robot, string table, MatchResult outcome = MatchResult.Won, float multiplier = 1)
    {
        var matchId = Guid.NewGuid().ToString();
        Assert.True(robot.StartMatch(table, matchId, multiplier).confirm);
        server.RunFor(TimeSpan.FromMinutes(2), step: TimeSpan.FromSeconds(5));
        return robot.EndMatch(matchId, Result(outcome, server.Run(core => core.Feature<TableCatalogue>().Find(table)!.targetScore) + 20));
    }

    public static Robot NewPlayer(this LocalServer server, long coins, int unlockPoints = 0, long tokens = 0)
    {
        var robot = server.NewRobot(coins: coins);
        server.Run(core =>
        {
            core.Player(robot.Id).Data.Set("tableUnlockPoints", unlockPoints);
            core.Player(robot.Id).Wallet.Add("tokens", tokens, "test");
        });
        server.Pump();
        return robot;
    }
}
