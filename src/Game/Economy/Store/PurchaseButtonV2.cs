using Harbinet.Ads;
using Harbinet.Analytics;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.StoreV3;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.Store.Backend;

public sealed class PurchasableEvent : SceneEvent<PurchasableInstance>;

public sealed class TransactionEvent : SceneEvent<TransactionResult>;

public sealed class TransactionEventWithResponse : SceneEvent<CompletePurchaseResponse>;

public sealed class ExceptionEvent : SceneEvent<Exception>;

/// <summary>A purchasable's own properties; features derive from it.</summary>
public class PurchasableProperties : PurchasableInstance.PurchasableProperties
{
    /// <summary>In percent.</summary>
    public int discount;

    /// <summary>How much more it holds than its price would buy of the smallest pack, in percent.</summary>
    public int bonus;
}

/// <summary>
/// Sells one purchasable, named by its id or handed in: shows its costs and rewards, buys it on <see cref="Purchase()"/>,
/// and tells the outcome by event and toast. <see cref="StoreKit.Selling"/> puts it on a button of the kit.
/// </summary>
public class PurchaseButtonV2 : Component
{
    public const string PurchaseSuccessKey = "PurchaseSucceded";
    public const string PurchaseFailKey = "PurchaseFailed";

    public string? purchasableId;
    public Feature feature = Feature.Store;
    public PurchasableCostVisualizer[] costVisualizers = [];
    public PurchasableRewardVisualizer[] rewardVisualizers = [];

    /// <summary>Without it the custom key counts, and an empty one shows no toast.</summary>
    public bool defaultSuccessToastKey = true;
    public string customSuccessToastKey = PurchaseSuccessKey;

    /// <inheritdoc cref="defaultSuccessToastKey"/>
    public bool defaultFailToastKey = true;
    public string customFailToastKey = PurchaseFailKey;

    public SceneEvent onPurchaseStart = new();
    public TransactionEvent onPurchaseSuccess = new();
    public TransactionEventWithResponse onPurchaseSuccessWithResponse = new();
    public ExceptionEvent onPurchaseFail = new();
    public PurchasableEvent onPurchasableUpdated = new();
    public SceneEvent onAvailable = new();
    public SceneEvent onNotAvailable = new();

    public bool turnOffIfNotAvailable = true;
    public bool sendDefaultPurchaseStartAnalytics = true;
    public bool sendDefaultPurchaseEndAnalytics = true;
    public bool sendDefaultPurchaseFailAnalytics = true;
    public int waitSecondsForNextPurchase = 1;

    /// <summary>Without it the counters wait after a purchase, until the screen that shows the reward lets them go.</summary>
    public bool animateCurrency = true;

    /// <summary>Whether express tickets may be offered in place of a video.</summary>
    public bool canShowSkipItOffer;

    PurchaseOperation? _purchaseOperation;
    double _lastPurchaseTime = double.NegativeInfinity;
    VideoRewardButton? video;
    bool holdsCounters;

    public event Action OnPurchaseStart
    {
        add => onPurchaseStart.AddListener(value);
        remove => onPurchaseStart.RemoveListener(value);
    }

    public event Action<TransactionResult> OnPurchaseSuccess
    {
        add => onPurchaseSuccess.AddListener(value);
        remove => onPurchaseSuccess.RemoveListener(value);
    }

    public event Action<CompletePurchaseResponse> OnPurchaseSuccessWithResponse
    {
        add => onPurchaseSuccessWithResponse.AddListener(value);
        remove => onPurchaseSuccessWithResponse.RemoveListener(value);
    }

    public event Action<Exception> OnPurchaseFail
    {
        add => onPurchaseFail.AddListener(value);
        remove => onPurchaseFail.RemoveListener(value);
    }

    public event Action<PurchasableInstance> OnPurchasableUpdated
    {
        add => onPurchasableUpdated.AddListener(value);
        remove => onPurchasableUpdated.RemoveListener(value);
    }

    /// <summary>Shown in place of the real costs.</summary>
    public BaseAmount[]? FakePrice { get; set; }

    public Feature Feature { get => feature; set => feature = value; }

    public bool DefaultSuccessToastKey { get => defaultSuccessToastKey; set => defaultSuccessToastKey = value; }

    public string CustomSuccessToastKey { get => customSuccessToastKey; set => customSuccessToastKey = value; }

    public PurchasableRewardVisualizer[] RewardVisualizers => rewardVisualizers;

    public bool SendDefaultPurchaseStartAnalytics
    {
        get => sendDefaultPurchaseStartAnalytics;
        set => SetAnalytics(ref sendDefaultPurchaseStartAnalytics, value);
    }

    public bool SendDefaultPurchaseEndAnalytics
    {
        get => sendDefaultPurchaseEndAnalytics;
        set => SetAnalytics(ref sendDefaultPurchaseEndAnalytics, value);
    }

    public bool SendDefaultPurchaseFailAnalytics
    {
        get => sendDefaultPurchaseFailAnalytics;
        set => SetAnalytics(ref sendDefaultPurchaseFailAnalytics, value);
    }

    /// <summary>Another id is fetched from the server, and shown when it arrives.</summary>
    public string? PurchasableId
    {
        get => purchasableId;
        set
        {
            if (string.IsNullOrEmpty(value) || value == purchasableId)
                return;
            purchasableId = value;
            Initialize(success: true);
        }
    }

    public PurchasableInstance? Purchasable
    {
        get => _purchaseOperation?.PurchasableInstance;
        set
        {
            if (value is null)
                return;
            if (value.Equals(Purchasable))
                _purchaseOperation!.PurchasableInstance = value;
            else
                Sell(value, null);
        }
    }

    public PurchaseOperation? PurchaseOperation
    {
        get => _purchaseOperation;
        set
        {
            if (value is null || value == _purchaseOperation)
                return;
            // The old one stays subscribed: a purchase that it is running still has to be told.
            _purchaseOperation?.Dispose();
            _purchaseOperation = value;
            value.OnPurchasableUpdated += purchasable => ShowIfCurrent(value, purchasable);
            value.OnPurchaseStart += onPurchaseStart.Invoke;
            value.OnPurchaseSuccess += OnOperationSuccess;
            value.OnPurchaseSuccessWithResponse += OnOperationSuccessWithResponse;
            value.OnPurchaseFail += OnOperationFail;
            if (value.PurchasableInstance is not { } known)
                return;
            purchasableId = known.id;
            OnOperationPurchasableUpdated(known);
        }
    }

    protected static ISorvelPurchasing? Service => Services.GetIfExists<ISorvelPurchasing>();

    /// <summary>The data of the offer around this button, if there is one.</summary>
    protected StorePanelControllerV3.PriorityOfferData? OfferData =>
        GetComponentInParent<OfferContainer>(includeInactive: true)?.Container?.GetProperties<StorePanelControllerV3.PriorityOfferData>();

    /// <summary>What a press does.</summary>
    public void Purchase()
    {
        if (!LacksFunds())
            Purchase(ignoreWaitTime: false, amount: 1);
    }

    /// <summary>Whether the player can't pay; if so, they are told what is missing.</summary>
    public bool LacksFunds() => FundsController.ShouldShowNotEnoughCurrenciesPopup(
        $"Buy {purchasableId}", Purchasable?.Costs.Where(static cost => cost.IsCurrency()) ?? [], sceneName: SceneObject.Scene.Name);

    public void Purchase(bool ignoreWaitTime, int amount)
    {
        Log.Info("[Purchase] Pressed");
        var isTooSoon = Time.Now < _lastPurchaseTime + waitSecondsForNextPurchase;
        Log.Info($"[Purchase] ignoreWaitTime {ignoreWaitTime}, wait time: {isTooSoon}");
        if (isTooSoon && !ignoreWaitTime || Service is { Busy: true } || Purchasable is not { } purchasable)
            return;
        _lastPurchaseTime = Time.Now;
        if (purchasable.IsVideo())
            PayWithVideo(purchasable);
        else
            Buy(amount);
    }

    public void PayWithVideo(PurchasableInstance purchasable)
    {
        if (purchasable.Costs is not [var cost, ..] || !cost.IsVideo())
            throw new ArgumentException($"The first cost of '{purchasable.id}' should be a video.", nameof(purchasable));
        if (!purchasable.IsAvailable())
        {
            Toast(defaultFailToastKey ? PurchaseFailKey : customFailToastKey);
            return;
        }

        // One for all presses: each further one would buy again after the same video.
        video ??= SceneObject.AddComponent<VideoRewardButton>(it =>
        {
            it.videoType = VideoType.Custom;
            it.VideoCompleted += () => Buy(1);
        });
        video.CanShowOffer = canShowSkipItOffer;
        video.ShowAdv(cost.id.Replace("video.", ""));
    }

    protected override void OnEnable()
    {
        Service?.PurchasingInitialized += Initialize;
        Service?.Reconnected += AskAgain;
    }

    protected override void OnDisable()
    {
        Service?.PurchasingInitialized -= Initialize;
        Service?.Reconnected -= AskAgain;
    }

    protected override void OnStart()
    {
        if (_purchaseOperation is null)
            Initialize(success: true);
    }

    protected override void OnEnd() => _purchaseOperation?.Dispose();

    protected void Sell(PurchasableInstance? purchasable, ContainerInstance? container) => PurchaseOperation = new(
        purchasable, container, feature, sendDefaultPurchaseStartAnalytics, sendDefaultPurchaseEndAnalytics,
        sendDefaultPurchaseFailAnalytics);

    protected virtual void OnOperationPurchasableUpdated(PurchasableInstance? purchasable)
    {
        if (IsDestroyed)
            return;
        if (string.IsNullOrEmpty(purchasable?.id))
        {
            SceneObject.SetActive(false);
            return;
        }

        var isAvailable = purchasable.IsAvailable();
        var lacksBilling = Service is not { Ready: true } && purchasable.Costs.Any(cost => cost.IsIap());
        SceneObject.SetActive((isAvailable || !turnOffIfNotAvailable) && !lacksBilling);
        (isAvailable ? onAvailable : onNotAvailable).Invoke();
        if (!SceneObject.ActiveSelf)
            return;

        onPurchasableUpdated.Invoke(purchasable);
        var costs = FakePrice ?? (purchasable.Costs is [] ? [BaseAmountExtension.FreeCostAmount] : purchasable.Costs.AggregateAmounts());
        SetData(purchasable, costs, costVisualizers);
        SetData(purchasable, purchasable.Rewards.AggregateAmounts(), rewardVisualizers);
    }

    protected virtual void OnOperationSuccess(TransactionResult result)
    {
        onPurchaseSuccess.Invoke(result);
        Toast(defaultSuccessToastKey ? PurchaseSuccessKey : customSuccessToastKey);
    }

    /// <summary>For a purchase after which no screen will show a reward.</summary>
    protected void ReleaseCounters()
    {
        if (holdsCounters)
            ServiceLocator.CgaController.Wait = holdsCounters = false;
    }

    /// <summary>Fetches what couldn't be fetched while the line was down.</summary>
    void AskAgain()
    {
        if (Purchasable is null)
            Initialize(success: true);
    }

    void Initialize(bool success)
    {
        if (string.IsNullOrEmpty(purchasableId))
            return;
        PurchaseOperation = new(
            purchasableId, feature, sendDefaultPurchaseStartAnalytics, sendDefaultPurchaseEndAnalytics, sendDefaultPurchaseFailAnalytics);
        // An empty price until the answer is there would say less than what was on sale last.
        if (Purchasable is null && costVisualizers is not []
            && Service?.GetPurchasableCached(purchasableId) is { } known && known.IsAvailable())
            OnOperationPurchasableUpdated(known);
    }

    // The balances arrive before the answer, so the counters are told before the call.
    void Buy(int amount)
    {
        ServiceLocator.CgaController.Wait = holdsCounters = !animateCurrency || OfferData is { RewardsWithChest: true };
        _purchaseOperation!.Purchase(amount);
    }

    void ShowIfCurrent(PurchaseOperation operation, PurchasableInstance? purchasable)
    {
        if (operation == _purchaseOperation)
            OnOperationPurchasableUpdated(purchasable);
    }

    void OnOperationSuccessWithResponse(CompletePurchaseResponse response)
    {
        onPurchaseSuccessWithResponse.Invoke(response);
        ProcessRewards(response.transactionResult.rewards);
    }

    void OnOperationFail(Exception error)
    {
        ReleaseCounters();
        onPurchaseFail.Invoke(error);
        if (error is not OperationCanceledException)
            Toast(defaultFailToastKey ? PurchaseFailKey : customFailToastKey);
    }

    void SetAnalytics(ref bool flag, bool value)
    {
        flag = value;
        _purchaseOperation?.SendDefaultPurchaseStartAnalytics = sendDefaultPurchaseStartAnalytics;
        _purchaseOperation?.SendDefaultPurchaseEndAnalytics = sendDefaultPurchaseEndAnalytics;
        _purchaseOperation?.SendDefaultPurchaseFailAnalytics = sendDefaultPurchaseFailAnalytics;
    }

    /// <summary>No push tells of new avatars.</summary>
    internal static void ProcessRewards(RewardAmount[] rewards)
    {
        foreach (var reward in rewards)
            if (reward.id.Split('.', 2) is ["avatar", var avatar]
                && ServiceLocator.RuzuraDeze is { } player && !player.OwnedAvatars.Contains(avatar))
                player.OwnedAvatars.Add(avatar);
    }

    static void SetData(PurchasableInstance purchasable, BaseAmount[] amounts, PurchasableVisualizer[] visualizers)
    {
        if (amounts is [])
            return;
        foreach (var (place, visualizer) in visualizers.Index().Where(entry => entry.Item.IsPresent()))
            if (place < amounts.Length)
                visualizer.Visualize(purchasable, amounts[place]);
            else
                visualizer.SceneObject.SetActive(false);
    }

    static void Toast(string key)
    {
        if (key.Length > 0)
            ToastManager.ShowLocalized(key, ToastType.Info);
    }
}
