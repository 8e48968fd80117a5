using Harbinet.Sorvel.Purchasing.Engine.Purchaser;

namespace Harbinet.Store;

public static class StoreUtility
{
    /// <summary>The price before a discount in percent, written like the price beside it.</summary>
    public static string ToStorePrice(decimal currentPrice, float discount) =>
        CoreEngineFormatter.FormatPrice(SorvelIAPUtils.PriceBeforeDiscount(currentPrice, discount));
}

public static class DynamicStorageExtension
{
    const string Dynamic = "dynamic.";

    /// <summary>The id of a container or purchasable as analytics know it.</summary>
    public static string PurchasingAnalyticsId(this string id) =>
        id.StartsWith(Dynamic, StringComparison.Ordinal) ? id[Dynamic.Length..] : id;
}
