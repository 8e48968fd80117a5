using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Zivazo;

/// <summary>The device's copy of what the player owns.</summary>
public sealed class InventoryService(ISorvelClient client) : ServerMirror(client), ISorvelInventory
{
    public const long NO_EXPIRATION = 0;
    public const long CURRENCY_INFINITE_CAP_VALUE = 0;
    public const long ITEMS_INFINITE_CAP_VALUE = 0;
    public const string INVENTORY_INIT_NOTIFICATION_KEY = "InventoryInitNotification";
    public const int INVENTORY_INIT_NOTIFICATION_CODE = PushCode.WholeInventory;
    public const string INVENTORY_UPDATE_NOTIFICATION_KEY = "InventoryUpdateNotification";
    public const int INVENTORY_UPDATE_NOTIFICATION_CODE = PushCode.InventoryChanges;

    Dictionary<string, long> _currencies = [];
    Dictionary<string, List<Item>> _items = [];

    /// <summary>What a change on the server has touched, before and after, under names without a prefix.</summary>
    public sealed class InventoryUpdate
    {
        public Dictionary<string, long> oldCurrencies = [];
        public Dictionary<string, long> currencies = [];
        public Dictionary<string, List<Item>> oldItems = [];
        public Dictionary<string, List<Item>> items = [];
    }

    public event Action? InventoryInitialized;

    public event Action<InventoryUpdate>? InventoryUpdated;

    public long GetCurrency(string name) =>
        _currencies.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(Bare(name), out var held) ? held : 0;

    public Dictionary<string, long> GetCurrencies(params IReadOnlyCollection<string>? names) => names is null or { Count: 0 }
        ? new(_currencies)
        : names.Where(name => _currencies.ContainsKey(FilterInputType(name))).ToDictionary(static name => name, GetCurrency);

    public Dictionary<string, long> GetCurrenciesOfType(string prefix) => OfType(_currencies, prefix).ToDictionary();

    public int GetItemCount(string type, ItemOptions? options = null) => GetItemsOfType(type, options).Count;

    public Item? GetItem(string type, string id) => GetItemsOfType(type, new() { includeExpired = true }).Find(item => item.id == id);

    public List<Item> GetItemsOfType(string type, ItemOptions? options = null) =>
        Passing(OfType(_items, type).SelectMany(static group => group.Value), options ?? new());

    public Dictionary<string, List<Item>> GetItems(IEnumerable<string> types, ItemOptions? options = null)
    {
        var found = new Dictionary<string, List<Item>>();
        foreach (var type in types.Select(FilterInputType))
            if (_items.TryGetValue(type, out var held) && Passing(held, options ?? new()) is { Count: > 0 } items)
                found.TryAdd(type, items);
        return found;
    }

    protected override void Apply(SorvelNotification notification)
    {
        if (notification.Code == INVENTORY_INIT_NOTIFICATION_CODE)
            Replace(RecordJson.Read<InventoryGetDataResponse>(notification.Content));
        else if (notification.Code == INVENTORY_UPDATE_NOTIFICATION_CODE)
            Change(RecordJson.Read<InventoryGetDataResponse>(notification.Content));
    }

    void Replace(InventoryGetDataResponse whole)
    {
        (_currencies, _items) = (whole.currencies.ToDictionary(static entry => entry.type, static entry => entry.value), GroupsOf(whole));
        initializationTask.TrySetResult(true);
        Listeners.Tell(InventoryInitialized, "The whole inventory");
        Log.Info("inventory initialized");
    }

    void Change(InventoryGetDataResponse changes)
    {
        var update = new InventoryUpdate { items = GroupsOf(changes) };
        foreach (var (name, amount) in changes.currencies)
        {
            if (_currencies.TryGetValue(name, out var held) ? held == amount : amount <= 0)
                continue;
            update.oldCurrencies.Add(name, held);
            update.currencies.Add(name, amount);
        }

        foreach (var (name, amount) in changes.currencies)
            _currencies[name] = amount;
        foreach (var (type, items) in update.items)
        {
            update.oldItems[type] = _items.GetValueOrDefault(type)?.ConvertAll(static item => item.Copy()) ?? [];
            _items[type] = [.. items];
        }

        Listeners.Tell(InventoryUpdated, update, "A change of the inventory");
    }

    static Dictionary<string, List<Item>> GroupsOf(InventoryGetDataResponse push) =>
        push.items.ToDictionary(static group => group.type, static group => group.items.ToList());

    static List<Item> Passing(IEnumerable<Item> items, ItemOptions options) =>
        [.. items.Where(item => options.includeExpired || !item.IsExpired(options.now))];

    static IEnumerable<KeyValuePair<string, T>> OfType<T>(Dictionary<string, T> held, string prefix) =>
        held.Where(entry => entry.Key.AsSpan().StartsWith(Bare(prefix)));

    static string FilterInputType(string name) => Bare(name).ToString();

    static ReadOnlySpan<char> Bare(ReadOnlySpan<char> name) =>
        name.StartsWith("items.") ? name["items.".Length..] : name.StartsWith("currency.") ? name["currency.".Length..] : name;
}
