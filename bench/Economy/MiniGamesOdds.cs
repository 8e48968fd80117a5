using Harbinet.Engine;
using Harbinet.LuckyWheel;
using Harbinet.MiniGames;
using Harbinet.Robots;
using Harbinet.Server.Configuration;
using Zivazo;

namespace Harbinet.Bench;

/// <summary>What the mini-games give back of what they cost, over many plays. A token paid counts 60 coins, a token won 75.</summary>
static class MiniGamesOdds
{
    const int Plays = 100_000;
    const double TokenPaid = 60, TokenWon = 75;

    /// <summary>A tenth of what ten cost, in the coins of that price.</summary>
    const double TicketWon = 200;

    /// <summary>Five spins cost as much as 6,600 coins, and 25 balls cost 70 tokens.</summary>
    const double CheapestSpin = 1320, CheapestBall = 70 * TokenPaid / 25;

    static readonly (string Kind, double CheapestPrice)[] Tickets =
        [("ScratchTicketLow", 9 / 5.0), ("ScratchTicketMedium", 36 / 5.0), ("ScratchTicketHigh", 135 / 5.0)];

    public static IEnumerable<(string Game, double Return)> Measure()
    {
        using var server = new LocalServer();
        T Read<T>(string id) => server.Run(core => core.Feature<RemoteConfiguration>().Read<T>(id));
        var table = Read<TicketsFakePrizeConfig>("ticketsPrizeConfig.default");
        foreach (var grade in (int[])[0, 6])
        {
            foreach (var (kind, price) in Tickets)
            {
                var average = Read<TicketsAverageValues>("ticketsAverage." + kind);
                yield return ($"{kind} at grade {grade}",
                    Enumerable.Range(0, Plays).Average(_ => Scratch(table[kind], average, grade)) / (price * TokenPaid));
            }

            var rules = Read<BlackOrRedPrizeMap>("blackOrRedPointPrizeMap.default");
            long[] ladder = [.. rules.map.Select(step => Read<Content>("prizes." + step.prize).prizes[0].amount)];
            var multiplier = BlackOrRedPrizeMap.MultiplierFor(rules.divisionMultipliers, grade);
            yield return ($"red or black at grade {grade}", new RedOrBlackExpert(ladder).Expected * multiplier / (4 * TokenPaid));
            yield return ($"lucky wheel at grade {grade}", Spin(server, grade) / CheapestSpin);
            yield return ($"plinko at grade {grade}", Drop(server, grade) / CheapestBall);
        }
    }

    /// <summary>On a wheel that never begins anew, which pays more than one that does each week.</summary>
    static double Spin(LocalServer server, int grade)
    {
        const int Batch = 500;
        var robot = NewPlayer(server, grade);
        var worth = 0.0;
        for (var spins = 0; spins < Plays; spins += Batch)
        {
            server.Run(core => core.Player(robot.Id).Wallet.Add("lucky_wheel_spin", Batch, "bench"));
            foreach (var spin in robot.Call<LuckyWheelConsumeAllOutput>(
                "LuckyWheel_ConsumeAll", new { containerId = "luckyWheel" }).Results)
                worth += WorthOf(spin.extractedSlice.rewards);
        }

        return worth / Plays;
    }

    /// <summary>By the balances, so that the chests of the boards count.</summary>
    static double Drop(LocalServer server, int grade)
    {
        var robot = NewPlayer(server, grade);
        server.Run(core => core.Player(robot.Id).Wallet.Add("plinkoPlay", Plays, "bench"));
        for (var drop = 0; drop < Plays; drop++)
            robot.Call("Plinko_Play");
        return server.Run(core =>
        {
            var wallet = core.Player(robot.Id).Wallet;
            return wallet.Balance("coins") + TokenWon * wallet.Balance("tokens");
        }) / Plays;
    }

    public static Robot NewPlayer(LocalServer server, int grade)
    {
        var robot = server.NewRobot(keepsHistory: false);
        server.Run(core =>
        {
            core.Player(robot.Id).Data.Set("tableUnlockPoints", 60);
            core.Player(robot.Id).Data.Set("league", grade);
            core.Player(robot.Id).Wallet.Take("coins", core.Player(robot.Id).Wallet.Balance("coins"), "bench");
            core.Player(robot.Id).Wallet.Take("tokens", core.Player(robot.Id).Wallet.Balance("tokens"), "bench");
        });
        return robot;
    }

    static double WorthOf(RewardAmount[] rewards) => rewards.Sum(static reward => reward.amount * reward.id switch
    {
        "currency.coins" => 1,
        "currency.tokens" => TokenWon,
        "currency.rvSkipTicket" => TicketWon,
        _ => throw new ArgumentException($"What is {reward.id} worth?"),
    });

    static double Scratch(TicketFakePrizeConfig table, TicketsAverageValues average, int grade)
    {
        var held = table.master[WeightedDraw.IndexOf(Chance.Shared.NextSingle(), table.master.Select(static row => row.weight))].value;
        return (held.HasCoins ? Draw(table.coinsPrizeDistribution, average.Coins) : 0)
            + (held.HasTokens ? TokenWon * Draw(table.tokensPrizeDistribution, average.Tokens) : 0);

        long Draw(TicketFakePrizeConfig.WeightValue[] rows, long[] averages) =>
            rows[WeightedDraw.IndexOf(Chance.Shared.NextSingle(), rows.Select(static row => row.weight))].Of(
                TicketsAverageValues.At(averages, grade));
    }

    sealed record Content(RewardAmount[] prizes);
}
