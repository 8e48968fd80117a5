namespace Harbinet.Server;

/// <returns>What the player has really got, which for a drawn prize is something else than was named.</returns>
public delegate IEnumerable<RewardAmount> GrantReward(Caller player, RewardAmount reward, string because);

public delegate void PayCost(Caller player, PaymentAmount cost, string because);

/// <summary>All that can be won or paid: the catalogue's currencies and items, and the kinds that features have added.</summary>
public sealed class Goods
{
    public const string CurrencyPrefix = "currency.";
    public const string ItemPrefix = "items.";
    public const string Coins = CurrencyPrefix + "coins";
    public const string Tokens = CurrencyPrefix + "tokens";
    public const string Free = "free";

    readonly List<(string Prefix, GrantReward Grant, Func<string, bool>? Exists)> rewards = [];
    readonly List<(string Prefix, Func<Caller, PaymentAmount, bool> CanPay, PayCost Pay, Func<string, bool>? Exists)> costs = [];

    internal Goods(Catalogue catalogue)
    {
        (Currencies, Items) = catalogue.Read<GoodsFile>("goods");
        foreach (var (name, currency) in Currencies)
            if (currency.initialValue < 0 || currency.maxValue < 0)
                throw Catalogue.Fault("goods", name, "amounts can't be negative");

        AddReward(CurrencyPrefix, (player, reward, because) =>
            [Amounts.Reward(reward.id, player.Wallet.Add(reward.id, reward.amount, because))], IsCurrency);
        AddReward(ItemPrefix, (player, reward, _) =>
            [Amounts.Reward(reward.id, player.Wallet.Items.Add(reward.id, reward.amount, reward.properties), reward.properties)], IsItem);
        AddCost(Free, (_, _) => true, (_, _, _) => { }, id => id == Free);
        AddCost(CurrencyPrefix, (player, cost) => player.Wallet.Balance(cost.id) >= cost.amount,
            (player, cost, because) => player.Wallet.Take(cost.id, cost.amount, because), IsCurrency);
        AddCost(ItemPrefix, (player, cost) => player.Wallet.Items.Of(cost.id).Count >= cost.amount,
            (player, cost, _) => player.Wallet.Items.Take(cost.id, cost.amount), IsItem);
    }

    /// <summary>By name, without "currency.".</summary>
    public IReadOnlyDictionary<string, CurrencyKind> Currencies { get; }

    /// <summary>By type, without "items.". An entry "medals" also stands for every "medals.…".</summary>
    public IReadOnlyDictionary<string, ItemKind> Items { get; }

    public bool IsReward(string id) => RewardKind(id) is not null;

    public bool IsCost(string id) => CostKind(id) is not null;

    internal static string NameOf(string id, string prefix) => id.StartsWith(prefix, StringComparison.Ordinal) ? id[prefix.Length..] : id;

    internal ItemKind? ItemKindOf(string type) => Items.GetValueOrDefault(type) ?? Items.GetValueOrDefault(type.Split('.')[0]);

    internal void AddReward(string prefix, GrantReward grant, Func<string, bool>? exists) => rewards.Insert(0, (prefix, grant, exists));

    internal void AddCost(string prefix, Func<Caller, PaymentAmount, bool> canPay, PayCost pay, Func<string, bool>? exists) =>
        costs.Insert(0, (prefix, canPay, pay, exists));

    // The latest kind that fits is taken, so that a feature can take over a part of "items.".
    internal GrantReward? RewardKind(string id) => rewards.Find(kind => Fits(id, kind.Prefix, kind.Exists)).Grant;

    internal (Func<Caller, PaymentAmount, bool> CanPay, PayCost Pay)? CostKind(string id) =>
        costs.Find(kind => Fits(id, kind.Prefix, kind.Exists)) is { Pay: not null } found ? (found.CanPay, found.Pay) : null;

    static bool Fits(string id, string prefix, Func<string, bool>? exists) =>
        id.StartsWith(prefix, StringComparison.Ordinal) && exists?.Invoke(id) != false;

    bool IsCurrency(string id) => Currencies.ContainsKey(NameOf(id, CurrencyPrefix));

    bool IsItem(string id) => ItemKindOf(NameOf(id, ItemPrefix)) is not null;

    sealed record GoodsFile(Dictionary<string, CurrencyKind> currencies, Dictionary<string, ItemKind> items);
}

/// <param name="counter">Its name in the analytics' transactions; none for a currency that isn't counted there.</param>
/// <param name="maxValue">0: no cap.</param>
public sealed record CurrencyKind(string? counter = null, long initialValue = 0, long maxValue = 0);

/// <param name="maxQuantity">0: no cap.</param>
public sealed record ItemKind(long maxQuantity = 0);

public static class Amounts
{
    public static RewardAmount Reward(string id, long amount, string? properties = null) =>
        new() { id = id, amount = amount, properties = properties ?? "" };

    public static PaymentAmount Cost(string id, long amount) => new() { id = id, amount = amount };

    /// <summary>
    /// Games stay open while the server is started with another catalogue, and show the prices of the former. Earlier ones don't say which.
    /// </summary>
    public static bool AreAsShown(this IEnumerable<PaymentAmount> costs, PaymentAmount[]? shown) =>
        shown is null || costs.All(cost => Array.Exists(shown, it => it.id == cost.id && it.amount >= cost.amount));

    /// <summary>Each id once, since games read only the first amount of one.</summary>
    public static RewardAmount[] Merged(IEnumerable<RewardAmount> rewards) =>
    [
        .. rewards.GroupBy(reward => reward.id)
            .Select(same => Reward(same.Key, same.Sum(reward => reward.amount), same.First().properties))
            .Where(reward => reward.amount > 0),
    ];
}
