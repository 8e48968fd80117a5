using Harbinet.Billing;
using Harbinet.Sorvel.Purchasing.Engine.Purchaser;

namespace Harbinet.Sorvel.Purchasing;

// A purchase's road: the server starts it, each kind of cost is paid, the server completes it.
public sealed partial class PurchasingService
{
    PurchasableInstance? _currentPurchasable;
    string _currentContainerId = "";
    string _currentTransactionId = "";

    public event Action<OnPurchaseBeganArgs>? OnPurchaseBegan;
    public event Action<OnProcessPurchaseArgs>? OnProcessPurchase;
    public event Action<OnPurchaseFailArgs>? OnPurchaseFail;
    public event Action<OnPurchaseCompleteArgs>? OnPurchaseComplete;
    public event Action<OnPurchaseRecoverBeganArgs>? OnPurchaseRecoverBegan;

    public bool Busy { get; private set; }

    public Task<CompletePurchaseResponse> Purchase(string purchasableId, string? containerId, int amount) =>
        Purchase(GetPurchasableCached(purchasableId), containerId, amount);

    public async Task<CompletePurchaseResponse> Purchase(PurchasableInstance? purchasable, string? containerId, int amount)
    {
        if (Busy || purchasable is null || !purchasable.IsAvailable(nowProvider.GetUtcNow()) || purchasable.IsIap() && GetBanStatus(out _))
            return CompletePurchaseResponse.Failed();

        _currentPurchasable = purchasable;
        _currentContainerId = containerId ?? "";
        _currentTransactionId = "";
        Busy = true;
        try
        {
            var handlers = HandlersOf(purchasable);
            if (!handlers.TrueForAll(handler => handler.CanPay()))
                return CompletePurchaseResponse.Failed();

            var start = new StartPurchaseRequest
            {
                purchasableId = purchasable.id, platform = platform, amount = amount,
                containerId = containerId, shownCosts = purchasable.costs,
            };
            if (await Call<StartPurchaseResponse>("StartPurchase", start) is not { transactionId: { Length: > 0 } transactionId })
            {
                // It may have become dearer, which is to be seen before the next try.
                if (await GetActivePurchasable(purchasable.id, "24h") is { } current)
                    AnnounceInContainer(current);
                return CompletePurchaseResponse.Failed();
            }

            _currentTransactionId = transactionId;
            return await PayAndComplete(purchasable, handlers) ?? CompletePurchaseResponse.Failed();
        }
        finally
        {
            Busy = false;
        }
    }

    public async Task<IEnumerable<CompletePurchaseResponse>> CheckPendingPurchases()
    {
        await Initialized;
        List<CompletePurchaseResponse> answers = [];
        foreach (var recovery in purchaser?.ConsumeRecoveredPurchases(productIds, Recover) ?? [])
            if (await recovery is { } answer)
                answers.Add(answer);
        DeletePendingPurchases().Forget();
        return answers;
    }

    /// <summary>Costs of other kinds are left to the server alone.</summary>
    List<IPaymentHandler> HandlersOf(PurchasableInstance purchasable) =>
    [
        .. purchasable.Costs.GroupBy(cost => cost.id.Split('.')[0]).Select(IPaymentHandler? (costs) => costs.Key switch
        {
            "currency" => new CurrencyPaymentHandler([.. costs]),
            "items" => new ItemPaymentHandler([.. costs]),
            "iap" => new IAPPaymentHandler([.. costs], purchaser),
            "video" => new VideoPaymentHandler(),
            "free" => new FreePaymentHandler(),
            _ => null,
        }).OfType<IPaymentHandler>(),
    ];

    /// <summary>Null when a payment failed. The handlers hear of the end also when the server can't be asked.</summary>
    async Task<CompletePurchaseResponse?> PayAndComplete(PurchasableInstance purchasable, List<IPaymentHandler> handlers)
    {
        CompletePurchaseResponse? answer = null;
        try
        {
            return answer = await Pay(handlers) is { } payment ? await Complete(purchasable, payment) : null;
        }
        finally
        {
            handlers.ForEach(handler => handler.EndPayment(answer is { transactionResult.success: true }, answer));
        }
    }

    /// <summary>What the payments have brought for the server; null when one of them failed.</summary>
    async Task<Dictionary<string, object?>?> Pay(List<IPaymentHandler> handlers)
    {
        Dictionary<string, object?> gathered = [];
        foreach (var handler in handlers)
        {
            var (success, parameters) = await handler.ProcessPayment(_currentTransactionId);
            foreach (var (name, value) in parameters ?? [])
                gathered[name] = value;
            if (success)
                continue;

            if (parameters?.GetValueOrDefault(IAPPaymentHandler.FailureParameter) is OnPurchaseFailPurchaserArgs failure)
                RelayFail(failure);
            if (parameters?.GetValueOrDefault(IAPPaymentHandler.ProductIdParameter) is string product)
                await Call<DeletePendingPurchaseResponse>(
                    "DeletePendingPurchase", new DeletePendingPurchaseRequest { productId = product });
            return null;
        }

        return gathered;
    }

    async Task<CompletePurchaseResponse> Complete(PurchasableInstance purchasable, Dictionary<string, object?> payment)
    {
        var request =
            new CompletePurchaseRequest { transactionId = _currentTransactionId, platform = platform }.AddCustomParameters(payment);
        var answer = await Call<CompletePurchaseResponse>("CompletePurchase", request) ?? CompletePurchaseResponse.Failed();
        if (answer.purchasable is { id.Length: > 0 } after)
            AnnounceInContainer(after);

        if (!answer.transactionResult.success && purchasable.Product is { } product)
        {
            var failure = OnPurchaseFailPurchaserArgs.Unknown(product, answer.transactionId, "Purchasing_CompletePurchase failed");
            RelayFail(failure with { PurchasableInstance = answer.purchasable });
        }

        return answer;
    }

    /// <summary>The container first: the steps of an offer read their counts from it when they hear of the change.</summary>
    void AnnounceInContainer(PurchasableInstance current)
    {
        GetContainerCached(_currentContainerId)?.UpdatePurchasable(current);
        Announce(current);
    }

    async Task<CompletePurchaseResponse?> Recover(Product product) => !product.HasReceipt
        ? null
        : await Call<CompletePurchaseResponse>("RecoverPendingPurchase", new RecoverPendingPurchaseRequest
        {
            platform = platform,
            productId = product.Definition.Id,
            receipt = product.Receipt,
            price = (int)GetProductPrice(product),
            currCode = product.Metadata?.IsoCurrencyCode ?? "",
        });

    async Task DeletePendingPurchases()
    {
        try
        {
            await Call<DeletePendingPurchaseResponse>("DeletePendingPurchases", new DeletePendingPurchasesRequest());
        }
        catch (Exception error)
        {
            Log.Warning($"[Purchase] Unpaid purchases stay open until the next start: {error.Message}");
        }
    }

    void StartRelaying(SorvelIAPPurchaser source)
    {
        source.OnPurchaseBegan += RelayBegan;
        source.OnProcessPurchase += RelayProcess;
        source.OnPurchaseFail += RelayFail;
        source.OnPurchaseComplete += RelayComplete;
        source.OnPurchaseRecoverBegan += RelayRecoverBegan;
    }

    void StopRelaying()
    {
        if (purchaser is not { } source)
            return;
        source.OnPurchaseBegan -= RelayBegan;
        source.OnProcessPurchase -= RelayProcess;
        source.OnPurchaseFail -= RelayFail;
        source.OnPurchaseComplete -= RelayComplete;
        source.OnPurchaseRecoverBegan -= RelayRecoverBegan;
    }

    void RelayBegan(OnPurchaseBeganPurchaserArgs args) =>
        OnPurchaseBegan?.Invoke(new(args.Product, _currentPurchasable, _currentContainerId, args.TransactionId));

    void RelayProcess(OnProcessPurchasePurchaserArgs args) =>
        OnProcessPurchase?.Invoke(new(args.Product, _currentPurchasable, _currentContainerId, args.IsRecover));

    void RelayFail(OnPurchaseFailPurchaserArgs args) => OnPurchaseFail?.Invoke(new(
        args.Product,
        args.PurchasableInstance ?? (args.IsRecover ? null : _currentPurchasable),
        _currentContainerId,
        string.IsNullOrEmpty(args.TransactionId) && !args.IsRecover ? _currentTransactionId : args.TransactionId,
        args.Exception,
        args.IsRecover));

    void RelayComplete(OnPurchaseCompletePurchaserArgs args) =>
        OnPurchaseComplete?.Invoke(
            new(args.Product, _currentPurchasable, _currentContainerId, args.CompletePurchaseResponse, args.IsRecover));

    void RelayRecoverBegan(OnPurchaseRecoverBeganPurchaserArgs args) => OnPurchaseRecoverBegan?.Invoke(new(args.Product));
}
