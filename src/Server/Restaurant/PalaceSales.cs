using Harbinet.Server.Store;

namespace Harbinet.Server.Restaurant;

/// <summary>
/// What the tower sells through the shop. Its rules only refuse: the button of a locked or withdrawn entry would hide, and screens
/// show some prices beforehand.
/// </summary>
sealed class PalaceSales : Feature
{
    const string Tag = "foodPalace";

    readonly Dictionary<string, Action<Caller>> deliveries = [];

    /// <summary>While the features are set up.</summary>
    /// <param name="deliver">What the buyer gets. It must also deal with money that was paid twice.</param>
    public void Add(string id, PaymentAmount[] costs, Func<Caller, bool> isAllowed, Action<Caller> deliver, int limit = 0)
    {
        deliveries.Add(id, deliver);
        Server.Feature<Shop>().Add(new PurchasableEntry
        {
            id = id, tags = [Tag], feature = Tower.Switch, costs = costs, limit = limit, IsAllowed = isAllowed,
        });
    }

    protected internal override void SetUp(Setup setup) =>
        setup.On<Purchased>(sale => deliveries.GetValueOrDefault(sale.Purchasable.id)?.Invoke(sale.Player));
}
