using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Billing;
using Harbinet.Foundation;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.StoreV3;
using R3;

namespace Harbinet.Store.Backend;

/// <summary>
/// Buys one purchasable for one feature, under the blocking overlay and with the analytics that go with it. The outcome
/// comes as an event. It follows the service's news of its purchasable until it is disposed.
/// </summary>
public class PurchaseOperation : IDisposable
{
    const double LoadStep = 0.1;
    const int MostLoadSteps = 100;

    readonly Feature _feature;
    readonly ContainerInstance? _containerInstance;
    readonly ISorvelPurchasing? followed = Service;
    PurchasableInstance? _purchasableInstance;
    bool _loadingPurchasable;

    /// <summary>The purchasable is fetched, and arrives later.</summary>
    public PurchaseOperation(string purchasableId, Feature feature, bool sendStart = true, bool sendEnd = true, bool sendFail = true)
        : this(null, null, feature, sendStart, sendEnd, sendFail) => UpdatePurchasableAsync(purchasableId).Forget();

    public PurchaseOperation(
        PurchasableInstance? purchasable, Feature feature, bool sendStart = true, bool sendEnd = true, bool sendFail = true)
        : this(purchasable, null, feature, sendStart, sendEnd, sendFail) { }

    public PurchaseOperation(
        PurchasableInstance? purchasable, ContainerInstance? container, Feature feature, bool sendStart = true, bool sendEnd = true,
        bool sendFail = true)
    {
        (_purchasableInstance, _containerInstance, _feature) = (purchasable, container, feature);
        (SendDefaultPurchaseStartAnalytics, SendDefaultPurchaseEndAnalytics, SendDefaultPurchaseFailAnalytics) =
            (sendStart, sendEnd, sendFail);
        followed?.PurchasingUpdated += OnPurchasingUpdated;
    }

    public virtual void Dispose() => followed?.PurchasingUpdated -= OnPurchasingUpdated;

    public delegate void PurchaseStart();
    public delegate void PurchaseSuccess(TransactionResult result);
    public delegate void PurchaseSuccessWithResponse(CompletePurchaseResponse response);
    public delegate void PurchaseFail(Exception error);
    public delegate void PurchasableUpdated(PurchasableInstance? purchasable);

    public event PurchaseStart? OnPurchaseStart;
    public event PurchaseSuccess? OnPurchaseSuccess;
    public event PurchaseSuccessWithResponse? OnPurchaseSuccessWithResponse;

    /// <summary>With an <see cref="OperationCanceledException"/> when the player didn't want to pay after all.</summary>
    public event PurchaseFail? OnPurchaseFail;

    /// <summary>It is another purchasable now, or has another price. Any other news of the same one is taken without a word.</summary>
    public event PurchasableUpdated? OnPurchasableUpdated;

    public bool SendDefaultPurchaseStartAnalytics { get; set; }

    public bool SendDefaultPurchaseEndAnalytics { get; set; }

    public bool SendDefaultPurchaseFailAnalytics { get; set; }

    public PurchasableInstance? PurchasableInstance
    {
        get => _purchasableInstance;
        set
        {
            var isAnother = !Equals(_purchasableInstance, value) || value?.Costs.ArrayEquals(_purchasableInstance!.Costs) == false;
            _purchasableInstance = value;
            if (isAnother)
                OnPurchasableUpdated?.Invoke(value);
        }
    }

    static ISorvelPurchasing? Service => Services.GetIfExists<ISorvelPurchasing>();

    /// <summary>Does nothing while there is no purchasable.</summary>
    public void Purchase(int amount = 1)
    {
        Log.Info($"[Purchase] Purchasable {_purchasableInstance?.id}");
        if (_purchasableInstance is not null)
            PurchaseTask(amount).Forget();
    }

    public Observable<R3.Unit> ObservePurchase(int amount = 1) => Observable.FromAsync(_ => new ValueTask(PurchaseTask(amount)));

    /// <summary>Waits for a purchasable that is still loading. It ends normally after a failure, too.</summary>
    public async Task PurchaseTask(int amount = 1)
    {
        var purchasable = _purchasableInstance;
        Log.Info("[Purchase] Start Purchase");
        if (SendDefaultPurchaseStartAnalytics)
            RavozaVadiridaVerudider.SendStartPurchaseAnalytics(purchasable, _feature, _containerInstance);
        OnPurchaseStart?.Invoke();
        using var overlay = BlackOverlayLoadingComponent.Show();

        CompletePurchaseResponse answer;
        try
        {
            purchasable = await Unlocked(await Loaded(purchasable));
            answer = await Buy(purchasable, amount);
        }
        catch (Exception error)
        {
            Log.Warning($"[Purchase] {purchasable?.id} wasn't bought: {error.Message}");
            OnPurchaseFail?.Invoke(error);
            return;
        }

        // It is bought: a listener that throws must not make it look otherwise.
        Log.Info("[Purchase] Success ");
        if (SendDefaultPurchaseEndAnalytics)
            ExceptionHandler.Guard(() =>
                RavozaVadiridaVerudider.SendEndPurchaseAnalytics(
                    purchasable, IapEndpurchase_Status.succeeded, _feature, false, _containerInstance));
        ExceptionHandler.Guard(() => OnPurchaseSuccess?.Invoke(answer.transactionResult));
        ExceptionHandler.Guard(() => OnPurchaseSuccessWithResponse?.Invoke(answer));
    }

    public async Task UpdatePurchasableAsync(string purchasableId)
    {
        _loadingPurchasable = true;
        try
        {
            PurchasableInstance = await Services.Get<ISorvelPurchasing>().GetActivePurchasable(purchasableId);
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
        }
        finally
        {
            _loadingPurchasable = false;
        }
    }

    async Task<PurchasableInstance> Loaded(PurchasableInstance? purchasable)
    {
        Log.Info($"[Purchase] _loadingPurchasable {_loadingPurchasable}");
        for (var steps = 0; _loadingPurchasable; steps++)
        {
            if (steps > MostLoadSteps)
                throw new TimeoutException("Purchasable load timeout");
            await Frames.Delay(LoadStep);
        }

        purchasable ??= _purchasableInstance;
        Log.Info($"[Purchase] purchasableInstance {purchasable is null}");
        return purchasable ?? throw new ArgumentException("purchasableInstance is null");
    }

    /// <summary>The lock may have opened since it was last fetched.</summary>
    static async Task<PurchasableInstance> Unlocked(PurchasableInstance purchasable)
    {
        Log.Info($"[Purchase] purchasableInstance.IsLocked {purchasable.IsLocked}");
        var current = purchasable.IsLocked ? await Services.Get<ISorvelPurchasing>().GetActivePurchasable(purchasable.Key) : purchasable;
        return current is { IsLocked: false } ? current : throw new ArgumentException("Purchasable is locked");
    }

    async Task<CompletePurchaseResponse> Buy(PurchasableInstance purchasable, int amount)
    {
        var service = Services.Get<ISorvelPurchasing>();
        var wasCancelled = false;
        service.OnPurchaseFail += PurchaseFailInternal;
        try
        {
            Log.Info("[Purchase] Calling RPC");
            var answer = await service.Purchase(purchasable, _containerInstance?.id, amount);
            Log.Info("[Purchase] Response " + RecordJson.Write(answer));
            if (answer.transactionResult.success)
                return answer;
            var what = $"Purchasable: {purchasable.Key}, Container: {_containerInstance?.id}";
            throw wasCancelled ? new OperationCanceledException(what) : new InvalidOperationException(what);
        }
        finally
        {
            service.OnPurchaseFail -= PurchaseFailInternal;
        }

        void PurchaseFailInternal(OnPurchaseFailArgs args)
        {
            if (args.IsRecover)
                return;
            Log.Info($"Purchase reason: {args.Exception.Reason}");
            wasCancelled = args.Exception.Reason == PurchaseFailureReason.UserCancelled;
            if (!wasCancelled)
                ExceptionHandler.HandleException(args.Exception);
            if (!SendDefaultPurchaseFailAnalytics)
                return;
            var status = wasCancelled ? IapEndpurchase_Status.cancelled : IapEndpurchase_Status.failed;
            RavozaVadiridaVerudider.SendEndPurchaseAnalytics(
                args.Purchasable, status, _feature, false, _containerInstance, args.Exception.Message);
        }
    }

    void OnPurchasingUpdated(PurchasableInstance purchasable)
    {
        if (purchasable.Key == _purchasableInstance?.Key)
            PurchasableInstance = purchasable;
    }
}
