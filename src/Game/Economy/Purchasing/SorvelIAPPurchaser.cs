using Harbinet.Billing;
using static Harbinet.Sorvel.Purchasing.ISorvelPurchaser;

namespace Harbinet.Sorvel.Purchasing.Engine.Purchaser;

public sealed class SorvelIAPPurchaser(IBilling billing) : ISorvelPurchaser, IBillingListener
{
    /// <summary>Started in this run, by product, until they are completed or have failed.</summary>
    readonly Dictionary<string, TaskCompletionSource<Product?>> pendingPurchases = [];

    /// <summary>Paid and not granted: in an earlier run, or in this one without the server's word.</summary>
    readonly Dictionary<string, Product> recoveringPurchases = [];

    public event Action<OnPurchaseBeganPurchaserArgs>? OnPurchaseBegan;
    public event Action<OnProcessPurchasePurchaserArgs>? OnProcessPurchase;
    public event Action<OnPurchaseFailPurchaserArgs>? OnPurchaseFail;
    public event Action<OnPurchaseCompletePurchaserArgs>? OnPurchaseComplete;
    public event Action<OnPurchaseRecoverBeganPurchaserArgs>? OnPurchaseRecoverBegan;

    public Action<bool>? Initialized { get; set; }

    /// <summary>The billing, once it is ready.</summary>
    public IBilling? Controller { get; private set; }

    public bool Available => Controller is not null;

    public IReadOnlyList<Product> AllProducts => Controller?.Products ?? [];

    public Product? GetProduct(string? productId) => AllProducts.FirstOrDefault(product => product.Definition.Id == productId);

    public void Initialize(IReadOnlyList<ProductIdentity> configuration, Action<bool>? initialized)
    {
        Initialized = initialized ?? Initialized;
        billing.Initialize(this, configuration);
    }

    public async Task<Product?> StartPurchase(Product? product, string transactionId)
    {
        if (product is not { AvailableToPurchase: true } || Controller is null)
            throw Refuse(PurchaseFailureReason.ProductUnavailable);
        Log.Info($"[IAP] Purchase {product.Definition.Id}");
        var paid = new TaskCompletionSource<Product?>();
        if (!pendingPurchases.TryAdd(product.Definition.Id, paid))
            throw Refuse(PurchaseFailureReason.ExistingPurchasePending);

        OnPurchaseBegan?.Invoke(new(product, transactionId));
        Controller.InitiatePurchase(product, transactionId);
        return await paid.Task;

        PurchaseException Refuse(PurchaseFailureReason reason)
        {
            var error = new PurchaseException(reason);
            OnPurchaseFail?.Invoke(new(product, transactionId, error));
            return error;
        }
    }

    public void CompletePurchase(Product product, bool success, CompletePurchaseResponse? response)
    {
        var isPaid = pendingPurchases.Remove(product.Definition.Id, out var payment) && payment.Task.IsCompleted;
        if (success)
        {
            billing.ConfirmPendingPurchase(product);
            OnPurchaseComplete?.Invoke(new(product, IsRecover: false, response));
        }
        else if (isPaid)
        {
            recoveringPurchases[product.Definition.Id] = product;
        }
    }

    public List<Task<CompletePurchaseResponse?>> ConsumeRecoveredPurchases(
        IEnumerable<string> productIds, Func<Product, Task<CompletePurchaseResponse?>> recover)
    {
        List<Task<CompletePurchaseResponse?>> started = [];
        foreach (var id in productIds)
            if (recoveringPurchases.Remove(id, out var product))
                started.Add(ConsumeRecover(recover, product));
        return started;
    }

    /// <summary>All products are used up when they are granted, so there is nothing to restore.</summary>
    public void RestorePurchases(Action<bool> done) => done(false);

    async Task<CompletePurchaseResponse?> ConsumeRecover(Func<Product, Task<CompletePurchaseResponse?>> recover, Product product)
    {
        OnPurchaseRecoverBegan?.Invoke(new(product));
        try
        {
            var answer = await recover(product);
            // Any answer is the last word. Only a call that fails leaves the receipt for another try.
            billing.ConfirmPendingPurchase(product);
            if (answer is { transactionResult.success: true })
                OnPurchaseComplete?.Invoke(new(product, IsRecover: true, answer));
            else
                Fail(answer is null ? "ConsumeRecover failed missing receipt" : "ConsumeRecover failed", answer);
            return answer ?? CompletePurchaseResponse.Failed();
        }
        catch (Exception error)
        {
            Log.Warning($"[IAP] {product} will be recovered later: {error.Message}");
            recoveringPurchases[product.Definition.Id] = product;
            Fail(error.Message, null);
            return null;
        }

        void Fail(string message, CompletePurchaseResponse? answer)
        {
            var failure = OnPurchaseFailPurchaserArgs.Unknown(product, answer?.transactionId ?? "", message);
            OnPurchaseFail?.Invoke(failure with { IsRecover = true, PurchasableInstance = answer?.purchasable });
        }
    }

    void IBillingListener.OnInitialized(IBilling controller)
    {
        Controller = controller;
        Log.Info($"[IAP] Initialized with store {controller.StoreName}\nProducts:{string.Concat(controller.Products.Select(Describe))}");
        Initialized?.Invoke(true);

        static string Describe(Product product) =>
            $"\n{product.Definition.Id}: {product.Definition.Type} {product.Definition.StoreSpecificId}, Available {product.AvailableToPurchase}, "
            + $"{product.Metadata?.LocalizedPrice} {product.Metadata?.IsoCurrencyCode} "
            + $"{product.Metadata?.LocalizedTitle} {product.Metadata?.LocalizedDescription}";
    }

    void IBillingListener.OnInitializeFailed(InitializationFailureReason reason, string message)
    {
        Log.Info($"[IAP] OnInitializeFailed {reason} \n- {message} -");
        Initialized?.Invoke(false);
    }

    void IBillingListener.ProcessPurchase(Product product)
    {
        var id = product.Definition.Id;
        Log.Info($"[IAP] ProcessPurchase: {id}");
        var paid = pendingPurchases.GetValueOrDefault(id);
        OnProcessPurchase?.Invoke(new(product, IsRecover: paid is null));
        if (paid is null)
            recoveringPurchases[id] = product;
        else
            paid.TrySetResult(product);
    }

    void IBillingListener.OnPurchaseFailed(Product product, PurchaseFailureReason reason, string message)
    {
        var id = product.Definition.Id;
        if (reason != PurchaseFailureReason.UserCancelled)
            Log.Error($"[IAP] OnPurchaseFailed {reason} for {id}: {product} \n- {message} -");
        pendingPurchases.Remove(id, out var paid);
        // The purchase that waits hears the reason first, and ends after that.
        OnPurchaseFail?.Invoke(new(product, "", new PurchaseException(reason, id, message)));
        paid?.TrySetResult(null);
    }
}
