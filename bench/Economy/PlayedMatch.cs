using Harbinet.Robots;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;

namespace Harbinet.Bench;

/// <summary>A match on the device, as the server sees it: a start, some minutes, and a result.</summary>
static class PlayedMatch
{
    /// <returns>Null when the server refuses the match.</returns>
    public static EndMatchEventDataOutput? Play(
        LocalServer server, Robot robot, string table, object result, TimeSpan lasts, float stake = 1, string tournamentId = "-")
    {
        var matchId = Guid.NewGuid().ToString();
        var start = new StartMatchEventDataInput
        {
            matchConfigKey = table,
            matchId = matchId,
            tableMultiplier = stake,
            tournamentId = tournamentId
        };
        if (!robot.Call<StartMatchEventDataOutput>("Match_Start", start).confirm)
            return null;
        server.Advance(lasts);
        return robot.Call<EndMatchEventDataOutput>("Match_End", new { matchId, matchResult = result, tableMultiplier = stake });
    }

    /// <summary>A short one, such as the events ask for.</summary>
    public static bool To301(LocalServer server, Robot robot, string table, bool wins, string tournamentId = "-") =>
        Play(server, robot, table, ResultOf(wins, 321, deals: 4), TimeSpan.FromMinutes(6), tournamentId: tournamentId) is not null;

    public static bool To501(LocalServer server, Robot robot, string table, bool wins) =>
        Play(server, robot, table, ResultOf(wins, 521, deals: 6), TimeSpan.FromMinutes(8)) is not null;

    static CloudOpsMatchResult ResultOf(bool wins, int points, int deals) => new()
    {
        result = wins ? MatchResult.Won : MatchResult.Lost, totalPoints = wins ? points : 200,
        oppositeTeamTotalPoints = wins ? 200 : points, playManches = deals, wonTricks = deals * 2,
    };
}
