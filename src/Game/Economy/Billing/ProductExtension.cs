using Harbinet.Billing;
using Harbinet.Sorvel.Purchasing.Engine.Purchaser;

namespace Harbinet.IAP;

public static class ProductExtension
{
    /// <summary>From its receipt; else its transaction id, which is empty before any purchase.</summary>
    public static string GetOrderId(this Product product)
    {
        try
        {
            if (product.HasReceipt)
                return PlatformStoreReceiptJson.Read(product.Receipt).orderId!;
        }
        catch (FormatException error)
        {
            Log.Exception(error, $"The receipt of {product}");
        }

        return product.TransactionId ?? "";
    }
}

public static class ProductMetadataExtensions
{
    public static float GetVat(string? locale) => SorvelIAPUtils.GetVat(locale);

    public static bool CurrencySymbolLeft(string? isoCode) => SorvelIAPUtils.CurrencySymbolLeft(isoCode);

    public static string GetCurrencySymbol(string? isoCode) => SorvelIAPUtils.GetCurrencySymbol(isoCode);

    public static string FormatProductPrice(this ProductMetadata metadata) =>
        SorvelIAPUtils.FormatPrice(metadata.LocalizedPrice, metadata.IsoCurrencyCode);
}
