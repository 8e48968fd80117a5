using Harbinet.Server;
using Harbinet.Tools.RandomPlay.Corners;

namespace Harbinet.Tools.RandomPlay;

/// <summary>Who plays, and when. Odd seeds are new players, even ones seasoned; in a corner all are what it wants.</summary>
static class Beginning
{
    /// <summary>A club that is founded now fights in the war that begins a little later.</summary>
    static readonly DateTime EveOfAWar = new(2027, 3, 10, 23, 40, 0, DateTimeKind.Utc);

    static readonly long[] Fortunes = [0, 400, 5_000, 60_000, 2_000_000];

    public static RigOptions Of(int seed, Corner? corner)
    {
        var (chance, seesAWar) = (new Random(seed), seed % 4 == 0);
        var options = new RigOptions
        {
            Seed = seed,
            Size = chance.Next(2) == 0 ? (540, 960) : (1280, 720),
            Language = chance.Next(2) == 0 ? "English" : "French",
            // Within a month every event has its turn.
            Now = seesAWar ? EveOfAWar : Robots.LocalServer.DefaultStart.AddHours(chance.Next(24 * 28)),
            MeetsNotices = true,
            MeetsOffers = true,
            MeetsEvents = true,
            MeetsChampionship = true,
        };
        if (corner is null && seed % 2 == 1)
            return options with { IsNewPlayer = true };
        options = options with { Coins = Fortunes[chance.Next(Fortunes.Length)], Player = Season };
        return corner?.Arrange(options) ?? options;

        void Season(Caller player)
        {
            player.Wallet.Add("tokens", chance.Next(3) * 150, because: "test");
            foreach (var currency in (string[])
                ["seasonCoupons", "monthlyCoins", "clubWarSword", "ScratchTicketLow", "PlayBlackOrRed", "passPoints"])
                player.Wallet.Add(currency, chance.Next(3) * 12, because: "test");
            player.Data.Set("tableUnlockPoints", (long)Math.Pow(10, chance.Next(seesAWar ? 3 : 0, 7)));
            player.Data.Set("stat.total.matchesPlayed", chance.Next(3) * 20);
            corner?.Endow(player);
            if (chance.Next(2) == 0)
                return;
            player.OpenRestaurant(new FloorPlan { Cooking = 0.1 }, new FloorPlan { HasCook = false });
            player.Stock(10, "eggs", "butter", "cheese", "flour", "sugar", "milk");
        }
    }
}
