namespace Harbinet.Economy;

/// <summary>The server's reward amounts, ready to be shown.</summary>
public sealed class PrizeContainer(IEnumerable<BaseAmount>? rewards)
{
    public const string NoAdsShortCode = "no_ads";
    public const string CoinsBoosterShortCode = "coins_booster";
    public const string CoinsFeverExtensionShortCode = "coins_fever_extension";

    readonly List<BaseAmount> _rewards = [.. rewards ?? []];

    /// <summary>A new list at every read: one prize for each id, without those that can't be shown.</summary>
    public List<Prize> Prizes =>
    [
        .. _rewards.GroupBy(reward => reward.id)
            .Select(same => ToPrize(same.Key, same.Sum(reward => reward.amount), same.First().Properties))
            .OfType<Prize>(),
    ];

    public static Prize? ToPrize(string? id, long amount, IReadOnlyDictionary<string, object?>? properties = null)
    {
        if (string.IsNullOrEmpty(id) || amount <= 0)
            return null;
        Log.Info($"[PrizeContainer] Prize: {id}, amount: {amount}");
        return new PrizeReader(id, amount, properties).Read();
    }
}
