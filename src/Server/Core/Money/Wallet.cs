namespace Harbinet.Server;

/// <summary>
/// The only way to change a balance. It refuses overdrafts and overflow, applies the caps, and writes each change into
/// the ledger with its reason. A currency is named with or without "currency.".
/// </summary>
public sealed class Wallet
{
    readonly Caller player;
    readonly Dictionary<string, long> balances = [];
    readonly Dictionary<string, long> atFirst = [];

    internal Wallet(Caller player) => (this.player, Items) = (player, new(player));

    public ItemBag Items { get; }

    Goods Goods => player.Server.Goods;

    Database Database => player.Server.Database;

    public long Balance(string currency)
    {
        var name = NameOf(currency);
        if (!balances.TryGetValue(name, out var amount))
            balances[name] = amount =
                Database.First<long>($"select amount from balances where account = {player.Id} and currency = {name}");
        return amount;
    }

    /// <returns>How much of it fitted under the cap.</returns>
    public long Add(string currency, long amount, string because)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        var before = Balance(currency);
        if (Goods.Currencies[NameOf(currency)].maxValue is > 0 and var cap)
            amount = Math.Clamp(cap - before, 0, amount);
        if (amount > long.MaxValue - before)
            throw new Refusal("balanceOverflow", $"Nobody can hold that much of {currency}.");
        Change(NameOf(currency), amount, because);
        return amount;
    }

    /// <exception cref="Refusal">"insufficientFunds".</exception>
    public void Take(string currency, long amount, string because)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        if (Balance(currency) < amount)
            throw Refusal.InsufficientFunds(currency);
        Change(NameOf(currency), -amount, because);
    }

    /// <summary>Gives rewards of any kind.</summary>
    /// <returns>What was really given, in order.</returns>
    public RewardAmount[] Grant(IEnumerable<RewardAmount> rewards, string because) =>
        [.. rewards.SelectMany(reward =>
            (Goods.RewardKind(reward.id) ?? throw new ArgumentException($"\"{reward.id}\" is no reward."))
                .Invoke(player, reward, because))];

    public bool CanPay(IEnumerable<PaymentAmount> costs) => costs.GroupBy(cost => cost.id).All(same =>
        same.All(cost => cost.amount >= 0)
        && Goods.CostKind(same.Key)?.CanPay(player, Amounts.Cost(same.Key, same.Sum(cost => cost.amount))) == true);

    /// <summary>Takes costs of any kind.</summary>
    /// <exception cref="Refusal">One of them can't be paid; the turn is undone unless the handler catches this.</exception>
    public void Pay(IEnumerable<PaymentAmount> costs, string because)
    {
        foreach (var cost in costs)
            (Goods.CostKind(cost.id) ?? throw new ArgumentException($"\"{cost.id}\" is no cost.")).Pay(player, cost, because);
    }

    /// <summary>The currencies that this turn has changed so far, by name.</summary>
    public IEnumerable<(string Currency, long Before, long After)> Changed() =>
        atFirst.Select(first => (first.Key, first.Value, balances[first.Key])).Where(static change => change.Value != change.Item3);

    internal object Whole()
    {
        var stored = Database.Query<(string Name, long Amount)>($"select currency, amount from balances where account = {player.Id}")
            .ToDictionary();
        return Message(Goods.Currencies.Keys.Select(name => (name, stored.GetValueOrDefault(name))), Items.Types);
    }

    internal object? Changes() =>
        Changed().Any() || Items.ChangedTypes.Count > 0
            ? Message(Changed().Select(change => (change.Currency, change.After)), Items.ChangedTypes)
            : null;

    internal object? TransactionDelta()
    {
        var counted = Changed()
            .Select(change => new { key = Goods.Currencies[change.Currency].counter, value = change.After - change.Before })
            .Where(entry => entry.key is not null).ToArray();
        return counted.Length == 0 ? null : new { _map = counted };
    }

    InventoryGetDataResponse Message(IEnumerable<(string Name, long Amount)> currencies, IEnumerable<string> itemTypes) => new()
    {
        currencies = [.. currencies.Select(held => new InventoryGetDataResponse.CurrencyEntry(held.Name, held.Amount))],
        items = [.. itemTypes.Select(type => new InventoryGetDataResponse.ItemGroup(type, Items.Shown(type)))],
    };

    string NameOf(string currency) => Goods.NameOf(currency, Goods.CurrencyPrefix) is var name && Goods.Currencies.ContainsKey(name)
        ? name
        : throw new ArgumentException($"\"{currency}\" is none of the currencies in goods.json.", nameof(currency));

    void Change(string name, long change, string because)
    {
        if (change == 0)
            return;
        var (before, after) = (Balance(name), Balance(name) + change);
        Database.Execute($"insert into balances values({player.Id}, {name}, {after}) on conflict do update set amount = excluded.amount");
        Database.Execute(
            $"insert into ledger(account, currency, change, reason, at) values({player.Id}, {name}, {change}, {because}, {player.Now})");
        atFirst.TryAdd(name, before);
        balances[name] = after;
        player.Server.Raise(new BalanceChanged(player, name, before, after, because));
    }
}
