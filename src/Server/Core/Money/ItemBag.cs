namespace Harbinet.Server;

/// <summary>The things that a player owns one by one. A type is named with or without "items.".</summary>
public sealed class ItemBag
{
    const int MostAtOnce = 1000;

    readonly Caller player;

    internal ItemBag(Caller player) => this.player = player;

    public IEnumerable<string> Types => Stored.Keys;

    internal HashSet<string> ChangedTypes { get; } = [];

    Dictionary<string, List<Item>> Stored => player.Record<StoredItems>().byType;

    /// <summary>Those that haven't expired, the oldest first.</summary>
    public List<Item> Of(string type)
    {
        var now = new DateTimeOffset(player.Now).ToUnixTimeMilliseconds();
        return Stored.GetValueOrDefault(Goods.NameOf(type, Goods.ItemPrefix), []).FindAll(item => item.expiration <= 0 || item.expiration >= now);
    }

    /// <returns>How many of them fitted under the cap.</returns>
    public long Add(string type, long count, string? properties = null, DateTime? expires = null)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(count, MostAtOnce);
        type = Goods.NameOf(type, Goods.ItemPrefix);
        var kind = player.Server.Goods.ItemKindOf(type) ?? throw new ArgumentException($"\"{type}\" is none of the items in goods.json.", nameof(type));
        var items = Of(type);
        if (kind.maxQuantity > 0)
            count = Math.Clamp(kind.maxQuantity - items.Count, 0, count);
        var expiration = expires is { } end ? new DateTimeOffset(end).ToUnixTimeMilliseconds() : 0;
        for (var i = 0; i < count; i++)
            items.Add(new() { id = player.Server.NewId(), type = type, expiration = expiration, properties = properties ?? "" });
        Keep(type, items);
        return count;
    }

    /// <exception cref="Refusal">"insufficientFunds".</exception>
    public void Take(string type, long count)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        var items = Of(type);
        if (items.Count < count)
            throw Refusal.InsufficientFunds(type);
        Keep(Goods.NameOf(type, Goods.ItemPrefix), items[(int)count..]);
    }

    void Keep(string type, List<Item> items)
    {
        Stored[type] = items;
        ChangedTypes.Add(type);
    }

    sealed class StoredItems
    {
        public Dictionary<string, List<Item>> byType = [];
    }
}
