namespace Harbinet.Backend;

/// <summary>What the player owns. Names may come with "currency." or "items." before them, and what isn't held counts as none.</summary>
public interface ISorvelInventory
{
    /// <summary>After each whole inventory, which comes whenever the socket opens.</summary>
    event Action? InventoryInitialized;

    event Action<InventoryService.InventoryUpdate>? InventoryUpdated;

    Task Initialized { get; }

    long GetCurrency(string name);

    /// <summary>Those that are held, under the names as given; all of them when none is named.</summary>
    Dictionary<string, long> GetCurrencies(params IReadOnlyCollection<string>? names);

    Dictionary<string, long> GetCurrenciesOfType(string prefix);

    int GetItemCount(string type, ItemOptions? options = null);

    /// <summary>Also one that has expired.</summary>
    Item? GetItem(string type, string id);

    /// <summary>The items of every type that begins so.</summary>
    List<Item> GetItemsOfType(string type, ItemOptions? options = null);

    /// <summary>The items of exactly these types; one without items is left out.</summary>
    Dictionary<string, List<Item>> GetItems(IEnumerable<string> types, ItemOptions? options = null);
}

public sealed class ItemOptions
{
    public bool includeExpired;

    /// <summary>Items expire by the server's clock, which the game's own follows.</summary>
    public DateTime now = Services.GetIfExists<ITimeProvider>()?.GetUtcNow() ?? Time.UtcNow;
}

public sealed class SorvelInventoryServiceProvider : LazyScriptableService<ISorvelInventory>
{
    public override void TearDown()
    {
        (instance as ServerMirror)?.TearDown();
        base.TearDown();
    }

    protected override ISorvelInventory CreateInstance() => new InventoryService(Services.Get<ISorvelClient>());
}
