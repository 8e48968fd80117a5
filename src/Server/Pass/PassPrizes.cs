using Harbinet.Server.Home;
using Harbinet.Server.Players;
using Harbinet.Server.Prizes;

namespace Harbinet.Server.Pass;

/// <summary>
/// What a chest of the pass holds for one player. It follows from the pass's seed, so that what is shown is what is paid.
/// </summary>
sealed class PassPrizes(PassFile file, Caller player, DateTime month, int seed)
{
    /// <summary>Coins are rounded to this.</summary>
    const int CoinStep = 50;

    static readonly string[] Seasons = ["winter", "spring", "summer", "autumn"];

    readonly double factor = player.Server.Feature<PrizeBook>().CoinsFactor(player, "freeChest");

    public static string SeasonOf(DateTime month) => Seasons[month.Month % 12 / 3];

    /// <param name="place">A number of the chest's own.</param>
    public RewardAmount[] Of(PassFile.Line[] chest, int place) =>
    [
        .. chest.Select(line => Resolve(line, new Random(unchecked(seed + place * 7919)))).GroupBy(static reward => reward.id)
            .Select(static same => Amounts.Reward(same.Key, same.Sum(static reward => reward.amount))),
    ];

    RewardAmount Resolve(PassFile.Line line, Random chance)
    {
        if (file.worth.GetValueOrDefault(line.id) is { } worth && !player.Server.Feature<FeatureSwitches>().IsOn(player, worth.feature))
            return Coins(worth.coins * line.amount);
        return line.id.Split('.') switch
        {
            ["currency", "coins"] => Coins(line.amount),
            ["ingredient"] => Amounts.Reward(Pick(player.Server.Feature<MonthlyPass>().CommonIngredients, chance), line.amount),
            ["medal", var metal] => Amounts.Reward($"items.medals.pass_{metal}_{SeasonOf(month)}", line.amount),
            ["emoji"] => Missing([.. file.emoji.Select(static number => $"emoji.{number}")], chance,
                id => player.Server.Feature<EmojiCollections>()
                    .Owns(player, int.Parse(id["emoji.".Length..], System.Globalization.CultureInfo.InvariantCulture))),
            ["avatar"] => Missing([.. file.avatars.Select(static name => $"avatar.{name}")], chance,
                id => player.Server.Feature<AvatarCollection>().Owns(player, id["avatar.".Length..])),
            _ => Amounts.Reward(line.id, line.amount),
        };
    }

    RewardAmount Coins(long amount) => Amounts.Reward(Goods.Coins, (long)Math.Round(amount * factor / CoinStep) * CoinStep);

    /// <summary>The first one from a drawn place on that the player hasn't got.</summary>
    RewardAmount Missing(string[] ids, Random chance, Func<string, bool> isOwned)
    {
        var from = chance.Next(Math.Max(1, ids.Length));
        return ids[from..].Concat(ids[..from]).FirstOrDefault(id => !isOwned(id)) is { } missing
            ? Amounts.Reward(missing, 1)
            : Coins(file.ownedAlready);
    }

    static string Pick(string[] ids, Random chance) => ids[chance.Next(ids.Length)];
}
