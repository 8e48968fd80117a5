using Harbinet.Billing;

namespace Harbinet.Sorvel.Purchasing;

/// <summary>
/// The server's store as this device knows it. What is fetched stays in two caches, which the server keeps up to date.
/// Screens buy through a purchase button or a <c>PurchaseOperation</c>, which add the overlay and the analytics.
/// </summary>
public interface ISorvelPurchasing
{
    /// <summary>Tells whether real money can be paid.</summary>
    event Action<bool>? PurchasingInitialized;

    event Action<PurchasableInstance>? PurchasingUpdated;

    event Action<ContainerInstance>? ContainerUpdated;

    /// <summary>The server can be reached again, so a purchase that was paid meanwhile can be completed.</summary>
    event Action? Reconnected;

    /// <summary>The billing has answered, whatever it said.</summary>
    bool Ready { get; }

    /// <summary>A purchase is running; a second one is refused.</summary>
    bool Busy { get; }

    /// <summary>Always completes, with false when there is no billing.</summary>
    Task<bool> Initialized { get; }

    Task<IEnumerable<PurchasableInstance>> GetActivePurchasables(
        string[]? tags = null, bool includeExpired = false, string nextScheduling = "24h");

    Task<PurchasableInstance?> GetActivePurchasable(string? purchasableId, string nextScheduling = "24h");

    Task<IEnumerable<ContainerInstance>> GetActiveContainers(
        string[]? tags = null, bool includeExpired = false, string nextScheduling = "24h");

    Task<ContainerInstance?> GetActiveContainer(string containerId, string nextScheduling = "24h");

    IEnumerable<PurchasableInstance> GetPurchasablesCached(params string[]? tags);

    /// <summary>By its id, or else the first available one with this key.</summary>
    PurchasableInstance? GetPurchasableCached(string? id);

    IEnumerable<ContainerInstance> GetContainersCached(params string[]? tags);

    ContainerInstance? GetContainerCached(string? id);

    void ClearCache();

    /// <summary>A refusal is an answer without success; the task fails only when the server can't be asked.</summary>
    Task<CompletePurchaseResponse> Purchase(PurchasableInstance? purchasable, string? containerId = null, int amount = 1);

    /// <summary>Buys what <see cref="GetPurchasableCached"/> finds.</summary>
    Task<CompletePurchaseResponse> Purchase(string purchasableId, string? containerId = null, int amount = 1);

    /// <summary>Whether the player may not pay real money, and until when.</summary>
    bool GetBanStatus(DateTime nowUtc, out DateTime date);

    bool GetBanStatus(out DateTime date);

    Product? GetProductInfo(PurchasableInstance? purchasable);

    Product? GetProductInfo(string productId);

    decimal GetProductPrice(Product? product);

    decimal GetProductPrice(PurchasableInstance? purchasable);

    /// <summary>With a discount, the price before it.</summary>
    string FormatProductPrice(Product? product, float discount = 0);

    string FormatProductPrice(PurchasableInstance? purchasable, float discount = 0);

    /// <summary>Completes the purchases that were paid and not granted, in an earlier run or in this one.</summary>
    Task<IEnumerable<CompletePurchaseResponse>> CheckPendingPurchases();

    // These four are raised for real money only.
    event Action<OnPurchaseBeganArgs>? OnPurchaseBegan;

    event Action<OnProcessPurchaseArgs>? OnProcessPurchase;

    event Action<OnPurchaseFailArgs>? OnPurchaseFail;

    event Action<OnPurchaseCompleteArgs>? OnPurchaseComplete;
}

// The container's id is empty for a purchase outside a container. A recovered purchase was paid in an earlier run.
public sealed record OnPurchaseBeganArgs(Product Product, PurchasableInstance? Purchasable, string ContainerId, string TransactionId);

public sealed record OnProcessPurchaseArgs(Product Product, PurchasableInstance? Purchasable, string ContainerId, bool IsRecover);

public sealed record OnPurchaseFailArgs(
    Product? Product,
    PurchasableInstance? Purchasable,
    string ContainerId,
    string? TransactionId,
    ISorvelPurchaser.PurchaseException Exception,
    bool IsRecover);

public sealed record OnPurchaseCompleteArgs(
    Product Product, PurchasableInstance? Purchasable, string ContainerId,
    CompletePurchaseResponse? CompletePurchaseResponse, bool IsRecover);

public sealed record OnPurchaseRecoverBeganArgs(Product Product);
