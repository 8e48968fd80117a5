using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Billing;
using Harbinet.IAP;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Sorvel.Purchasing.Engine.Purchaser;
using Harbinet.Store.Backend;

namespace Harbinet.Store.StoreV3;

/// <summary>
/// Tells analytics how purchases begin and end, and completes those that were paid and then cut off: at the start, and when
/// the server is back. For these it notes beforehand which feature sold the product.
/// </summary>
public sealed class RavozaVadiridaVerudider : Component
{
    public const string SkuFeatureKey = "RavozaVadiridaVerudider_LastFeatureForSku";
    public const string SkuPurchasableKey = "RavozaVadiridaVerudider_SkuPurchasable";

    readonly Dictionary<CompletePurchaseResponse, Product> recoveredProduct = [];

    static ISorvelPurchasing? PurchaseService => Services.GetIfExists<ISorvelPurchasing>();

    public static string GetSkuFeatureKey(string sku) => $"{SkuFeatureKey}_{sku}";

    public static string GetSkuPurchasableKey(string sku) => $"{SkuPurchasableKey}_{sku}";

    public static void SendStartPurchaseAnalytics(PurchasableInstance? purchasable, Feature feature, ContainerInstance? container)
    {
        if (purchasable?.IsIap() != true || PurchaseService?.GetProductInfo(purchasable) is not { Metadata: { } price } product)
            return;
        WriteLastSkuFeature(product.Definition.StoreSpecificId, feature);
        WriteLastSkuPurchasable(product.Definition.StoreSpecificId, purchasable);
        var start = new IapStartpurchase(
            price.IsoCurrencyCode, Net(price), (double)price.LocalizedPrice, purchasable.id.PurchasingAnalyticsId());
        ServiceLocator.Analytics.SendEvent(start, feature, [.. OfferOf(container)]);
    }

    public static void SendEndPurchaseAnalytics(
        PurchasableInstance? purchasable, IapEndpurchase_Status status, Feature feature, bool isRecover, ContainerInstance? container,
        string? reason = null)
    {
        if (purchasable is null)
            return;
        SendEnd(purchasable, status, feature, isRecover, reason,
            status == IapEndpurchase_Status.succeeded ? [.. LatestTransaction(), .. OfferOf(container)] : []);
    }

    /// <summary>For a purchase whose prize was drawn after it, and is told with it.</summary>
    public static void SendEndPurchaseAnalytics(PurchasableInstance purchasable, Feature feature, params AnalyticsContext[] contexts) =>
        SendEnd(purchasable, IapEndpurchase_Status.succeeded, feature, isRecover: false, null, contexts);

    static void SendEnd(
        PurchasableInstance purchasable, IapEndpurchase_Status status, Feature feature, bool isRecover, string? reason,
        AnalyticsContext[] contexts)
    {
        var sku = purchasable.id.PurchasingAnalyticsId();
        if (!purchasable.IsIap())
            ServiceLocator.Analytics.SendEvent(new EconomyConvert(sku), feature, contexts);
        else if (PurchaseService?.GetProductInfo(purchasable) is { } product)
            SendEnd(product, purchasable.id, sku, status, isRecover, reason, feature, contexts);
    }

    /// <summary>For a recovered purchase whose purchasable is no longer on sale.</summary>
    public static void SendEndPurchaseAnalytics(string key, Product product, Feature feature, bool isRecover)
    {
        var sku = string.IsNullOrWhiteSpace(key) ? product.Definition.StoreSpecificId : key;
        SendEnd(product, key, sku, IapEndpurchase_Status.succeeded, isRecover, null, feature, [.. LatestTransaction()]);
    }

    public static void WriteLastSkuFeature(string sku, Feature feature) => Note(GetSkuFeatureKey(sku), feature.ToString());

    public static void WriteLastSkuPurchasable(string sku, PurchasableInstance purchasable) =>
        Note(GetSkuPurchasableKey(sku), purchasable.id.PurchasingAnalyticsId());

    /// <summary>Reading forgets it.</summary>
    public static Feature ReadLastSkuFeature(string sku) => TakeNote(GetSkuFeatureKey(sku)).ToEnum<Feature>() ?? Feature.None;

    /// <inheritdoc cref="ReadLastSkuFeature"/>
    public static string ReadLastSkuPurchasable(string sku) => TakeNote(GetSkuPurchasableKey(sku));

    protected override void OnEnable()
    {
        PurchaseService?.OnPurchaseComplete += StoreProductInfo;
        PurchaseService?.Reconnected += Recover;
        Recover();
    }

    protected override void OnDisable()
    {
        PurchaseService?.OnPurchaseComplete -= StoreProductInfo;
        PurchaseService?.Reconnected -= Recover;
    }

    void Recover() => RecoveryAsync().Forget();

    void StoreProductInfo(OnPurchaseCompleteArgs args)
    {
        if (args is { IsRecover: true, CompletePurchaseResponse: { } response })
            recoveredProduct[response] = args.Product;
    }

    async Task RecoveryAsync()
    {
        await Frames.Delay(1, this);
        var service = Services.Get<ISorvelPurchasing>();
        var responses = (await service.CheckPendingPurchases()).ToList();
        if (responses.Exists(response => response.transactionResult.success))
            ToastManager.ShowLocalized("purchase_recover_success", ToastType.Info);

        foreach (var response in responses)
        {
            PurchaseButtonV2.ProcessRewards(response.transactionResult.rewards);
            if (service.GetProductInfo(response.purchasable) is { Definition.StoreSpecificId: var sold })
            {
                var status = response.transactionResult.success ? IapEndpurchase_Status.succeeded : IapEndpurchase_Status.failed;
                SendEndPurchaseAnalytics(response.purchasable, status, ReadLastSkuFeature(sold), isRecover: true, container: null);
            }
            else if (recoveredProduct.GetValueOrDefault(response) is { Definition.StoreSpecificId: var sku } product)
            {
                SendEndPurchaseAnalytics(ReadLastSkuPurchasable(sku), product, ReadLastSkuFeature(sku), isRecover: true);
            }
        }
    }

    static void SendEnd(
        Product product, string id, string sku, IapEndpurchase_Status status, bool isRecover, string? reason, Feature feature,
        AnalyticsContext[] contexts)
    {
        if (product.Metadata is not { } price)
            return;
        var order = product.GetOrderId();
        var succeeded = status == IapEndpurchase_Status.succeeded;
        var sold = new SoldProduct(product.Definition.StoreSpecificId, price.LocalizedPrice, price.IsoCurrencyCode,
            price.LocalizedTitle, price.LocalizedDescription, order);
        ServiceLocator.AnalyticsWrapper.PurchaseFinished(sold, succeeded);
        if (succeeded)
            ServiceLocator.AnalyticsWrapper.PurchasePrice((float)price.LocalizedPrice);
        var end = new IapEndpurchase(
            price.IsoCurrencyCode, Net(price), order, (double)price.LocalizedPrice, id, sku, status, order, isRecover,
            reason is "" ? null : reason);
        ServiceLocator.Analytics.SendEvent(end, feature, contexts);
    }

    static double Net(ProductMetadata price) => SorvelIAPUtils.GetNetPrice(price, CountryHelper.GetCountry());

    static IEnumerable<AnalyticsContext> OfferOf(ContainerInstance? container) =>
        container is null ? [] : [new OfferCtx(container.id.PurchasingAnalyticsId())];

    static IEnumerable<AnalyticsContext> LatestTransaction() =>
        Services.Get<ISorvelClient>().GetLatestTransactionForRpc(TrackedRpcTransactions.Purchasing_CompletePurchase) is { } latest
            ? [latest]
            : [];

    static void Note(string key, string value) => ExceptionHandler.Guard(() =>
    {
        Preferences.SetString(key, value);
        Preferences.Save();
    });

    static string TakeNote(string key)
    {
        var value = Preferences.GetString(key);
        ExceptionHandler.Guard(() =>
        {
            Preferences.Delete(key);
            Preferences.Save();
        });
        return value;
    }
}
