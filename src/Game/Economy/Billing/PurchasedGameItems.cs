using Harbinet.Billing;

namespace Harbinet.IAP;

public sealed record BoughtItem(string id, int qty, int oldQty = 0, string? reason = null);

/// <summary>What one purchase has brought, by category.</summary>
public sealed class PurchasedGameItems
{
    /// <summary>The categories of an event's own currency: its kind, the new balance, and what was added.</summary>
    public const string EventCurrencyId = "eventCurrency", EventCurrencyTotalId = "eventCurrencyTotal",
        EventCurrencyDeltaId = "eventCurrencyDelta";

    public readonly OrderedDictionary<string, List<BoughtItem>> boughtItems = [];

    public Product? Product { get; set; }

    public void AddBoughtItem(string type, BoughtItem item) => GetBoughtItems(type).Add(item);

    public List<BoughtItem> GetBoughtItems(string type) => boughtItems.GetValueOrCreate(type);

    /// <summary>Takes over all but the former quantities.</summary>
    public void Copy(PurchasedGameItems other)
    {
        var items = other.boughtItems.SelectMany(category => category.Value, (category, item) => (category.Key, Item: item)).ToArray();
        Product = other.Product;
        boughtItems.Clear();
        foreach (var (category, item) in items)
            AddBoughtItem(category, item with { oldQty = 0, reason = item.reason ?? "" });
    }

    /// <summary>A sticker's id is that of its collection and its own, joined by "%".</summary>
    public List<ReceivedCollectible> GetReceivedCollectibles() =>
    [
        .. (boughtItems.GetValueOrDefault("collectibles") ?? []).SelectMany(item =>
            item.id.Split('%') is [var collection, var sticker]
                ? Enumerable.Repeat(new ReceivedCollectible(collection, sticker), item.qty)
                : []),
    ];
}
