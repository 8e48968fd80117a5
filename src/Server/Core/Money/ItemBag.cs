namespace Harbinet.Server;

/// <summary>The things that a player owns one by one. A type is named with or without "items.".</summary>
public sealed class ItemBag
{
    const int MostAtOnce = 1000;

    /// <summary>The game's clock may run so far ahead.</summary>
    static readonly TimeSpan Tolerance = TimeSpan.FromSeconds(10);

    readonly Caller player;

    internal ItemBag(Caller player) => this.player = player;

    public IEnumerable<string> Types => Stored.Keys;

    internal HashSet<string> ChangedTypes { get; } = [];

    Dictionary<string, List<Item>> Stored => player.Record<StoredItems>().byType;

    /// <summary>Those that haven't expired, the oldest first.</summary>
    public List<Item> Of(string type)
    {
        var now = new DateTimeOffset(player.Now).ToUnixTimeMilliseconds();
        return Stored.GetValueOrDefault(Goods.NameOf(type, Goods.ItemPrefix), [])
            .FindAll(item => item.expiration <= 0 || item.expiration >= now);
    }

    /// <returns>How many of them fitted under the cap.</returns>
    public long Add(string type, long count, string? properties = null, DateTime? expires = null)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(count, MostAtOnce);
        type = Goods.NameOf(type, Goods.ItemPrefix);
        var kind = player.Server.Goods.ItemKindOf(type)
            ?? throw new ArgumentException($"\"{type}\" is none of the items in goods.json.", nameof(type));
        var items = Of(type);
        if (kind.maxQuantity > 0)
            count = Math.Clamp(kind.maxQuantity - items.Count, 0, count);
        for (var i = 0; i < count; i++)
            items.Add(new() { id = player.Server.NewId(), type = type, expiration = StampOf(expires), properties = properties ?? "" });
        Keep(type, items);
        return count;
    }

    /// <summary>How much there is of what lies in one heap: one item, whose properties hold the amount.</summary>
    public long HeapOf(string type) => Of(type) is [var heap, ..] ? heap.Properties<Heap>().amount : 0;

    /// <summary>Adds to the heap, or begins one.</summary>
    /// <param name="expires">Of the whole heap, since its event may have been moved.</param>
    public void AddToHeap(string type, long amount, DateTime? expires = null)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        if (Of(type) is [])
            Add(type, 1);
        Of(type)[0].expiration = StampOf(expires);
        SetHeap(type, checked(HeapOf(type) + amount));
    }

    /// <exception cref="Refusal">"insufficientFunds".</exception>
    public void TakeFromHeap(string type, long amount)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        if (HeapOf(type) < amount)
            throw Refusal.InsufficientFunds(type);
        // Taking nothing needs no heap.
        if (amount > 0)
            SetHeap(type, HeapOf(type) - amount);
    }

    /// <summary>Adds what the player owns elsewhere. Games read one heap of a type, so two become one.</summary>
    /// <param name="record">As it is stored there.</param>
    internal void TakeIn(string record)
    {
        foreach (var (type, items) in RecordJson.Read<StoredItems>(record).byType)
            foreach (var item in items)
                if (IsHeap(item) && !item.IsExpired(player.Now) && Of(type) is [_, ..])
                    SetHeap(type, checked(HeapOf(type) + item.Properties<Heap>().amount));
                else
                    Keep(type, [.. Of(type), item]);
    }

    /// <summary>Lets go of an expired heap, which stays until the game has counted what was lost with it.</summary>
    public void ForgetExpired(string type, string id)
    {
        type = Goods.NameOf(type, Goods.ItemPrefix);
        if (Stored.GetValueOrDefault(type) is { } items
            && items.RemoveAll(item => item.id == id && item.IsExpired(player.Now + Tolerance)) > 0)
            ChangedTypes.Add(type);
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

    /// <summary>As games see it, with the expired heaps.</summary>
    internal Item[] Shown(string type) => [.. Lost(type), .. Of(type)];

    static long StampOf(DateTime? expires) => expires is { } end ? new DateTimeOffset(end).ToUnixTimeMilliseconds() : 0;

    IEnumerable<Item> Lost(string type) =>
        Stored.GetValueOrDefault(type, []).Where(item => item.IsExpired(player.Now) && item.Properties<Heap>().amount > 0);

    /// <summary>A medal has an amount too, among other things.</summary>
    static bool IsHeap(Item item) => item.properties == RecordJson.Write(new Heap { amount = item.Properties<Heap>().amount });

    void SetHeap(string type, long amount)
    {
        var heap = Of(type)[0];
        heap.properties = RecordJson.Write(new Heap { amount = amount });
        ChangedTypes.Add(Goods.NameOf(type, Goods.ItemPrefix));
    }

    void Keep(string type, List<Item> items)
    {
        Stored[type] = [.. Lost(type), .. items];
        ChangedTypes.Add(type);
    }

    sealed class Heap
    {
        public long amount;
    }

    sealed class StoredItems
    {
        public Dictionary<string, List<Item>> byType = [];
    }
}
