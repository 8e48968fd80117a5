using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using R3;

namespace Harbinet.Economy;

/// <summary>The store's row with the free chest: opens it when it is ready, and offers a video to shorten the wait.</summary>
public sealed class FreeChestSectionController : Component
{
    /// <summary>What the video takes off. A shorter wait it ends altogether.</summary>
    static readonly TimeSpan Shortening = TimeSpan.FromHours(2);

    public TimerController _timer = null!;
    public TextLabel timerText = null!;
    public Image chestImage = null!;
    public SceneObject particles = null!;
    public SceneObject obtainText = null!;
    public SceneObject timerContainer = null!;
    public SceneObject openButton = null!;
    public SceneObject reduceContainer = null!;
    public TextLabel reduceText = null!;
    public Color disabledColor = new(0.65f, 0.65f, 0.65f, 1);

    IDisposable? changes;
    bool isOpening;

    public ChestState GetChestState => FreeChest.State(isReducibleAtFirst: true);

    static int Grade => ServiceLocator.RuzuraDeze?.Grade ?? 0;

    static ISorvelPurchasing Purchasing => Services.Get<ISorvelPurchasing>();

    public void OpenChest()
    {
        if (!isOpening && GetChestState == ChestState.Ready)
            OpenChestAsync().Forget();
    }

    public void OnVideoRewarded() => ShortenTheWait().Forget();

    public void OnVideoError() => ToastManager.ShowLocalized("RequestError", ToastType.Error);

    protected override void OnEnable() => changes = FreeChest.Changes.Subscribe(_ => Configure());

    protected override void OnDisable() => changes?.Dispose();

    void Configure()
    {
        var state = GetChestState;
        var isReady = state == ChestState.Ready;
        var isCounting = !isReady && FreeChest.Date.Year < DateTime.MaxValue.Year;
        chestImage.Sprite = ServiceLocator.NewChestsManager.GetStaticSprite(ContainerType.Chest, Grade, ChestBundleType.Grades);
        chestImage.Color = isReady ? Color.White : disabledColor;
        particles.SetActive(isReady);
        obtainText.SetActive(isReady);
        openButton.SetActive(isReady);
        timerContainer.SetActive(isCounting);
        reduceContainer.SetActive(state == ChestState.ReducibleTime);
        reduceText.Text =
            (FreeChest.Date - ServiceLocator.NowProvider.UtcNow < Shortening ? "free_chest_unlock" : "free_chest_reduce").GetLocalization();
        if (!isCounting)
            return;
        FreeChest.NoteReminder();
        _timer.Initialize(FreeChest.Date, reset: true);
        _timer.StartTimer(timerText);
    }

    async Task OpenChestAsync()
    {
        var (gains, grade) = (ServiceLocator.CgaController, Grade);
        CompletePurchaseResponse? bought = null;
        isOpening = gains.Wait = true;
        // Before the call: its answer may be lost though the chest is opened.
        Preferences.SetInt(FreeChest.CanReduceChestTimeKey, 1);
        try
        {
            // The cached one still says that none is left when its period has only just ended.
            var chest = Purchasing.GetPurchasableCached(FreeChest.Id) is { remaining: > 0 } cached
                ? cached
                : await Purchasing.GetActivePurchasable(FreeChest.Id);
            using var purchase = new PurchaseOperation(
                chest, FreeChest.Container, Feature.Store, sendStart: false, sendEnd: false, sendFail: false);
            purchase.OnPurchaseSuccessWithResponse += response => bought = response;
            await purchase.PurchaseTask();
        }
        finally
        {
            isOpening = false;
            if (bought is null)
            {
                gains.Wait = false;
                ToastManager.ShowLocalized("PurchaseFailed", ToastType.Error);
            }
        }

        if (bought is null)
            return;
        GetComponentInParent<IOfferScreen>(includeInactive: true)?.Sold(FreeChest.Container, opensChest: true);
        Reveal(bought, grade);
    }

    static void Reveal(CompletePurchaseResponse bought, int grade)
    {
        var transaction = Services.Get<ISorvelClient>().GetLatestTransactionForRpc(TrackedRpcTransactions.Purchasing_CompletePurchase);
        ServiceLocator.Analytics.SendEvent(PrizeRedeem.GetWith($"chest_{grade}", "chest"), Feature.Store, transaction);
        var look =
            new ChestDataConfig { league = Grade, type = ChestBundleData.ChestType.DailyChest, chestBundleType = ChestBundleType.Grades };
        ServiceLocator.NavigationSystem.EnqueueNavigation(
            ChestV2Context.SceneName, new ChestV2Context(look, new PrizeContainer(bought.transactionResult?.rewards)));
    }

    /// <summary>The offer shows until the new wait is known, and must not take a second ticket meanwhile.</summary>
    async Task ShortenTheWait()
    {
        using var overlay = BlackOverlayLoadingComponent.Show();
        var answered = new TaskCompletionSource<bool>();
        ServiceLocator.UserManager!.ReduceChestTime(answered.SetResult);
        await OnChestReducedAsync(await answered.Task);
    }

    /// <summary>After a failure the offer stays: the video's credit is still good, and pays for the next try.</summary>
    async Task OnChestReducedAsync(bool success)
    {
        if (success)
            ServiceLocator.Analytics.SendEvent(VirtualgoodGet.GetWith("rewardedVideo", "UnlockChestNow"), Feature.Store);
        else
            OnVideoError();

        await Purchasing.GetActiveContainers([FreeChest.Id], includeExpired: true);
    }
}
