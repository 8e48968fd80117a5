using System.Globalization;
using Harbinet.Sorvel.Purchasing.Engine.Purchaser;

namespace Harbinet.Store;

public static class StoreUtility
{
    /// <summary>The price before a discount in percent, with a point in every country.</summary>
    public static string ToStorePrice(decimal currentPrice, float discount) =>
        SorvelIAPUtils.PriceBeforeDiscount(currentPrice, discount).ToString("F2", CultureInfo.InvariantCulture);
}

public static class DynamicStorageExtension
{
    const string Dynamic = "dynamic.";

    /// <summary>The id of a container or purchasable as analytics know it.</summary>
    public static string PurchasingAnalyticsId(this string id) => id.StartsWith(Dynamic, StringComparison.Ordinal) ? id[Dynamic.Length..] : id;
}
