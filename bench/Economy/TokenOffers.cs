using Harbinet.LuckyWheel;
using Harbinet.Robots;
using Harbinet.Server.Home;
using Harbinet.Server.Restaurant;
using Harbinet.Server.Store;
using Zivazo;

namespace Harbinet.Bench;

/// <summary>What the offers return of their price where tokens take the place of money.</summary>
static class TokenOffers
{
    const int Wheels = 500;

    /// <summary>The price of one in the largest pack of each, for which the same could be had.</summary>
    const double Coin = 150.0 / 11250, ExpressTicket = 50 / 60.0, ScratchTicket = 9 / 5.0;

    /// <summary>What the gold chest costs beyond its coins and tickets, for each that is in it.</summary>
    const double Booster = 1.5 / 3.6;

    static readonly string[][] waysToSpin =
        [["spin1"], ["spin1", "spin1", "spin1"], ["spin3"], ["spin1", "spin1", "spin1", "spin3"], ["spin3", "spin1", "spin1", "spin1"]];

    public static IEnumerable<(string Offer, double Return)> Measure()
    {
        using var server = new LocalServer(static it => it.Settings.allowTestPurchases = false);
        foreach (var way in waysToSpin)
            yield return ($"lucky wheel, {string.Join(" + ", way)}", Spin(server, way));
        // The trail's first step is a gift to everybody.
        foreach (var sold in (string[][])[["trail2", "trail3"], ["trail2", "trail3", "trail4", "trail5"], ["chefOffer"]])
            yield return (string.Join(" + ", sold),
                sold.Sum(id => WorthOf(server, SaleOf(server, id).rewards)) / sold.Sum(id => PriceOf(server, id)));
    }

    static double Spin(LocalServer server, string[] way)
    {
        var (price, won) = (0.0, 0.0);
        var robot = MiniGamesOdds.NewPlayer(server, grade: 0);
        server.Run(core =>
        {
            core.Player(robot.Id).Data.Set(FirstSteps.Key, "[]");
            core.Player(robot.Id).Wallet.Add("tokens", 100 * Wheels, "bench");
        });
        for (var wheel = 0; wheel < Wheels; wheel++)
        {
            server.Advance(TimeSpan.FromDays(7));
            foreach (var spins in way.Prepend("freeSpin"))
            {
                price += robot.Buy(spins) ? PriceOf(server, spins) : throw new InvalidOperationException($"{spins} isn't sold.");
                var drawn = robot.Call<LuckyWheelConsumeAllOutput>("LuckyWheel_ConsumeAll", new { containerId = "luckyWheel" }).Results;
                if (spins != "freeSpin")
                    won += drawn.Sum(spin => WorthOf(server, spin.extractedSlice.rewards));
            }
        }

        return won / price;
    }

    static PurchasableEntry SaleOf(LocalServer server, string id) => server.Run(core => core.Feature<Shop>().Find(id)!);

    static double PriceOf(LocalServer server, string id) => SaleOf(server, id).costs.Sum(static cost => cost.amount);

    static double WorthOf(LocalServer server, RewardAmount[] rewards) => rewards.Sum(reward => reward.amount * reward.id switch
    {
        "currency.coins" => Coin,
        "currency.tokens" => 1,
        "currency.rvSkipTicket" => ExpressTicket,
        "currency.ScratchTicketLow" => ScratchTicket,
        "currency.DoubleMatchCoins" => Booster,
        _ => server.Run(core =>
            core.Feature<PalaceCatalogue>().Ingredients.First(ingredient => ingredient._id == reward.id).marketValue[0].amount) * Coin,
    });
}
