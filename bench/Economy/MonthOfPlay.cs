using Harbinet.Robots;

namespace Harbinet.Bench;

/// <summary>
/// How far the free track of the pass and the coupon factory take players who win half their matches and never pay or watch videos.
/// </summary>
static class MonthOfPlay
{
    const string Coupons = "seasonCoupons";

    /// <returns>The chests taken by the month's end, and the day on which the last of them was.</returns>
    public static (double Chests, double LastDay) ClimbThePass(int matchesADay, int players)
    {
        var climbs = Enumerable.Range(1, players).Select(seed => Climb(matchesADay, seed)).ToList();
        return (climbs.Average(static climb => climb.Chests), climbs.Average(static climb => climb.LastDay));
    }

    /// <returns>The coupons that an edition of the factory brings at ten matches a day, and what each costs in tokens.</returns>
    public static (double Coupons, double Tokens) PrintCoupons(int players)
    {
        var editions = Enumerable.Range(1, players).Select(Print).ToList();
        return (editions.Average(static it => it.Coupons),
            editions.Sum(static it => it.Tokens) / (double)editions.Sum(static it => it.Coupons));
    }

    static (int Chests, int LastDay) Climb(int matchesADay, int seed)
    {
        var first = new DateTime(2027, 3, 1, 9, 0, 0, DateTimeKind.Utc);
        using var server = new LocalServer(seed: seed, start: first);
        var robot = Newcomer(server, unlockPoints: 6);
        var luck = new Random(seed);
        var chests = 0;
        var lastDay = 0;
        for (var day = 1; day <= 31; day++, server.Advance(first.AddDays(day - 1) - server.Now))
            for (var match = 0; match < matchesADay; match++)
            {
                PlayedMatch.To301(server, robot, "ZIVAZO_1", wins: luck.Next(2) == 0);
                while (chests < 25 && robot.Try("MonthlyPass_RedeemPrize", new { prizeIndex = chests, isFreePass = true }).Refusal is null)
                    (chests, lastDay) = (chests + 1, day);
            }

        return (chests, lastDay);
    }

    static (long Coupons, long Tokens) Print(int seed)
    {
        // A Tuesday on which an edition begins.
        using var server = new LocalServer(seed: seed, start: new DateTime(2027, 3, 9, 9, 0, 0, DateTimeKind.Utc));
        var robot = Newcomer(server, unlockPoints: 62);
        var hand = new FactoryHand(server, robot, new Random(seed), new(server, robot));
        var (coupons, tokens) = (robot.Balances.GetValueOrDefault(Coupons), robot.Balances["tokens"]);
        for (var day = 0; day < 3; day++, server.Advance(TimeSpan.FromHours(20)))
            for (var match = 0; match < 10; match++)
                hand.Play();

        robot.Call("openapp");
        return (robot.Balances[Coupons] - coupons, tokens - robot.Balances["tokens"]);
    }

    static Robot Newcomer(LocalServer server, int unlockPoints)
    {
        var robot = server.NewRobot(coins: 1_000_000, keepsHistory: false);
        server.Run(core =>
        {
            core.Player(robot.Id).Data.Set("tableUnlockPoints", unlockPoints);
            core.Player(robot.Id).Wallet.Add("tokens", 1000, "bench");
        });
        server.Pump();
        return robot;
    }
}
