namespace Harbinet.Billing;

public enum PurchaseFailureReason { ExistingPurchasePending = 1, ProductUnavailable = 2, UserCancelled = 4, Unknown = 7 }

public enum InitializationFailureReason { PurchasingUnavailable, NoProductsAvailable }

/// <summary>Where real money is paid. A paid purchase is delivered again at every start until it is confirmed.</summary>
public interface IBilling
{
    string StoreName { get; }

    IReadOnlyList<Product> Products { get; }

    /// <summary>The listener always hears how it ended.</summary>
    void Initialize(IBillingListener listener, IReadOnlyList<ProductIdentity> configuration);

    /// <param name="payload">Comes back in the receipt.</param>
    void InitiatePurchase(Product product, string payload);

    void ConfirmPendingPurchase(Product product);
}

public interface IBillingListener
{
    void OnInitialized(IBilling controller);

    void OnInitializeFailed(InitializationFailureReason reason, string message);

    /// <summary>The product is paid and carries its receipt.</summary>
    void ProcessPurchase(Product product);

    void OnPurchaseFailed(Product product, PurchaseFailureReason reason, string message);
}
