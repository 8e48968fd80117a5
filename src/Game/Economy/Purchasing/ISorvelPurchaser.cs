using Harbinet.Billing;

namespace Harbinet.Sorvel.Purchasing;

/// <summary>Collects real money through the billing, which keeps a purchase open until the server has granted it.</summary>
public interface ISorvelPurchaser
{
    void Initialize(IReadOnlyList<ProductIdentity> configuration, Action<bool>? initialized);

    bool Available { get; }

    /// <summary>Ends with the paid product, or with null when the billing reports a failure.</summary>
    Task<Product?> StartPurchase(Product? product, string transactionId);

    void CompletePurchase(Product product, bool success, CompletePurchaseResponse? response);

    /// <summary>One task for each of these products that was paid and not granted; null where the server couldn't be asked.</summary>
    List<Task<CompletePurchaseResponse?>> ConsumeRecoveredPurchases(
        IEnumerable<string> productIds, Func<Product, Task<CompletePurchaseResponse?>> recover);

    void RestorePurchases(Action<bool> done);

    IReadOnlyList<Product> AllProducts { get; }

    Product? GetProduct(string? productId);

    event Action<OnPurchaseBeganPurchaserArgs>? OnPurchaseBegan;

    event Action<OnProcessPurchasePurchaserArgs>? OnProcessPurchase;

    event Action<OnPurchaseFailPurchaserArgs>? OnPurchaseFail;

    event Action<OnPurchaseCompletePurchaserArgs>? OnPurchaseComplete;

    public sealed class PurchaseException : Exception
    {
        public PurchaseException(PurchaseFailureReason reason) : base(reason.ToString()) => Reason = reason;

        public PurchaseException(PurchaseFailureReason reason, string productId, string message)
            : base($"{reason} for {productId} - \n{message}") => Reason = reason;

        public PurchaseFailureReason Reason { get; }
    }
}

public sealed record OnPurchaseBeganPurchaserArgs(Product Product, string TransactionId);

public sealed record OnProcessPurchasePurchaserArgs(Product Product, bool IsRecover);

public sealed record OnPurchaseFailPurchaserArgs(
    Product? Product,
    string? TransactionId,
    ISorvelPurchaser.PurchaseException Exception,
    bool IsRecover = false,
    PurchasableInstance? PurchasableInstance = null)
{
    internal static OnPurchaseFailPurchaserArgs Unknown(Product product, string? transactionId, string message) =>
        new(product, transactionId, new(PurchaseFailureReason.Unknown, product.Definition.Id, message));
}

public sealed record OnPurchaseCompletePurchaserArgs(Product Product, bool IsRecover, CompletePurchaseResponse? CompletePurchaseResponse);

public sealed record OnPurchaseRecoverBeganPurchaserArgs(Product Product);
