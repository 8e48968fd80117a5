using Harbinet.Robots;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Bench;

/// <summary>Travels the adventure for as long as there are coupons. Plays as the computers do, and never pays for a mission.</summary>
sealed class Traveller(LocalServer server, Robot robot, Random luck, Traveller.Mode mode, Attendance events)
{
    /// <summary>A match to 301 has no more deals, whoever wins them.</summary>
    const int MostDeals = 4;

    const int FewestDeals = 2, TricksOfDeal = 8;

    /// <summary>Means of 200 matches of computer players to 301, which count alike in all seats.</summary>
    public static readonly Mode Zivazo = new("ADVENTURE_ZIVAZO", 3.3, new()
    {
        ["wonTricks"] = 6.45, ["dixDeDers"] = 1.62, ["personalDixDeDers"] = 0.85, ["declareContract"] = 1.63, ["attackWin"] = 1.4,
        ["takeTrumpTen"] = 0.8, ["takeTrumpQueen"] = 0.77, ["takeTrumpKing"] = 0.79,
    });

    static readonly Mode Coinche = new("ADVENTURE_COINCHE", 2.34, new()
    {
        ["wonTricks"] = 4.31, ["dixDeDers"] = 1.18, ["personalDixDeDers"] = 0.54, ["declareContract"] = 1.17, ["attackWin"] = 0.98,
        ["takeTrumpTen"] = 0.41, ["takeTrumpQueen"] = 0.42, ["takeTrumpKing"] = 0.41,
    });

    static readonly TimeSpan MatchTime = TimeSpan.FromMinutes(6);

    public int Matches { get; private set; }

    /// <summary>The steps whose gift was taken.</summary>
    public int Steps { get; private set; }

    /// <returns>The coupons that a lap takes on average, in each mode.</returns>
    public static IEnumerable<(string Table, double Coupons)> Laps(int players) =>
        new[] { Zivazo, Coinche }.Select(mode => (mode.Table, Enumerable.Range(1, players).Average(seed => Lap(seed, mode))));

    /// <returns>False without a coupon, and while there is no adventure.</returns>
    public bool Play()
    {
        if (!events.IsOn("adventure") || !Coupons.Has(robot) || PlayedMatch.Play(server, robot, mode.Table, Result(), MatchTime) is null)
            return false;
        Matches++;
        events.Join("adventure");
        if (robot.Try("Adventure_RedeemStep").Refusal is null)
            Steps++;
        else
            robot.Try("Adventure_ResetMission");
        return true;
    }

    static int Lap(int seed, Mode mode)
    {
        using var server = new LocalServer(seed: seed, start: new DateTime(2027, 3, 8, 1, 0, 0, DateTimeKind.Utc));
        var robot = server.NewRobot(keepsHistory: false);
        server.Run(core =>
        {
            core.Player(robot.Id).Data.Set("tableUnlockPoints", 30);
            core.Player(robot.Id).Wallet.Add("seasonCoupons", 1000, "bench");
        });
        server.Pump();
        var traveller = new Traveller(server, robot, new Random(seed), mode, new(server, robot));
        while (traveller.Steps < 8)
            traveller.Play();
        return traveller.Matches;
    }

    /// <summary>No more than its deals can hold, since the server believes nothing else.</summary>
    Dictionary<string, object> Result()
    {
        var (wins, deals) = (luck.Next(2) == 0, FewestDeals + Draw(mode.Deals - FewestDeals, MostDeals - FewestDeals));
        var result = mode.Counters.ToDictionary(static entry => entry.Key, entry =>
            (object)Draw(entry.Value * deals / mode.Deals, most: entry.Key == "wonTricks" ? deals * TricksOfDeal : deals));
        (result["result"], result["playManches"]) = ((wins ? MatchResult.Won : MatchResult.Lost).ToString(), deals);
        (result["totalPoints"], result["oppositeTeamTotalPoints"]) = wins ? (320, 200) : (200, 320);
        return result;
    }

    /// <summary>A count that is this much on average, and never more than the most.</summary>
    int Draw(double mean, int most) => Enumerable.Range(0, most).Count(_ => luck.NextDouble() * most < mean);

    /// <param name="Deals">On average, as each of the counters.</param>
    public sealed record Mode(string Table, double Deals, Dictionary<string, double> Counters);
}
