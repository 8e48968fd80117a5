using Harbinet.Home;
using Harbinet.NewHome;
using Harbinet.Store;
using Harbinet.Store.Backend;

namespace Zivazo;

/// <summary>
/// Shows how the safe has grown since the player last looked, and sells it. Once bought it opens, and its content flies to the counters.
/// </summary>
public sealed class SafePanelControllerV2 : PanelSceneController
{
    public const string SceneName = "SafePanel";

    const double HeaderFade = 0.2;

    public float currenciesAnimationDuration = 1.2f, ribbonShowDuration = 0.25f, ribbonHideDuration = 0.15f;
    public string obtainKey = "safe_obtain";
    public Ease ribbonShowCurve = Ease.OutBack, ribbonHideCurve = Ease.InQuad;

    public Image rays = null!;

    /// <summary>All but the safe and its flags.</summary>
    public CanvasGroup headerCanvasGroup = null!;

    public SafeDoor safe = null!;
    public Transform drappiSx = null!, drappiDx = null!;
    public Confetti sparkleParticles = null!;
    public SceneObject safeCompletedContent = null!, safeProgressContent = null!;
    public SafeGauge coins = null!, tokens = null!;
    public TextLabel obtainableText = null!;
    public PurchaseButtonV2 purchaseButton = null!;
    public Button purchaseButtonComponent = null!;
    public TimerController timer = null!;
    public Transform ribbonTransform = null!;

    readonly PersistentInt lastCoinsShowed = LastShowed("lastCoinsShowed"), lastTokensShowed = LastShowed("lastTokensShowed");

    public SafePanelControllerV2() => backBehaviour = BackBehaviour.Custom;

    /// <summary>From the start of a purchase until the safe is closed again. There is no way back meanwhile.</summary>
    public bool AnimatingChest { get; private set; }

    public bool CachedSafeIsFull => lastCoinsShowed.Value >= Safe.MaxCoins && lastTokensShowed.Value >= Safe.MaxTokens;

    public bool SafeIsFull => Safe.AccumulatedCoins >= Safe.MaxCoins && Safe.AccumulatedTokens >= Safe.MaxTokens;

    static SafeDataModel Safe => ServiceLocator.SafeDataModel;

    public override BackButtonData GetBackCustomData() =>
        new(AnimatingChest ? BackBehaviour.Blocked : BackBehaviour.Default, HomePanelController.SceneName);

    public void Init(bool firstSetup)
    {
        SetupSafe(firstSetup);
        FillSafe(firstSetup).Forget();
    }

    public void OnPurchaseClicked()
    {
        ServiceLocator.CgaController.Wait = true;
        purchaseButtonComponent.Interactable = false;
        AnimatingChest = true;
    }

    public void OnPurchaseFailed(Exception error)
    {
        ServiceLocator.CgaController.Wait = false;
        purchaseButtonComponent.Interactable = true;
        AnimatingChest = false;
    }

    public void RedeemSafe() => Redeem().Forget();

    public void OnTimerEnd() => BeginNextSafe().Forget();

    public void BlockCanvasGroup(bool interactable) => headerCanvasGroup.Interactable = interactable;

    protected override void OnStart()
    {
        purchaseButton.OnPurchaseStart += OnPurchaseClicked;
        purchaseButton.OnPurchaseFail += OnPurchaseFailed;
        purchaseButton.OnPurchaseSuccess += _ => RedeemSafe();
        timer.OnEndTimer.AddListener(OnTimerEnd);
        Init(firstSetup: true);
        // The home, which asks for the next one too, may only just have come back.
        if (Safe.ResetSafeDate <= ServiceLocator.NowProvider.UtcNow)
            OnTimerEnd();
    }

    protected override void OnDisable()
    {
        // Whatever takes the panel away in the middle of it, the counters must go on.
        if (AnimatingChest)
            ServiceLocator.CgaController.Wait = false;
        base.OnDisable();
    }

    static PersistentInt LastShowed(string name) => new($"[SafePanelController]{ServiceLocator.UserId}_{name}", 0);

    static int Whole(long amount) => (int)Math.Min(int.MaxValue, amount);

    static string Worth(long amount, int icon) =>
        amount < 1 ? "" : $"{CoreEngineFormatter.FormatNumber(amount)} <size=120%><sprite={icon}></size>";

    void SetupSafe(bool firstSetup)
    {
        // A question that is still open is about the former safe.
        GetComponentInChildren<StoreConfirmPopupController>()?.FakeNavigateBack();
        CheckSafeFull(firstSetup ? CachedSafeIsFull : SafeIsFull);
        coins.Fill(lastCoinsShowed.Value, Safe.MaxCoins);
        tokens.Fill(lastTokensShowed.Value, Safe.MaxTokens);
        obtainableText.Text = Safe.AccumulatedTokens + Safe.AccumulatedCoins == 0
            ? "safe_empty".GetLocalization()
            : $"{obtainKey.GetLocalization()} {Worth(Safe.AccumulatedTokens, 1)} {Worth(Safe.AccumulatedCoins, 0)}";
        purchaseButtonComponent.Interactable = false;
        purchaseButton.PurchasableId = Safe.PurchasableId;
        if (Safe.ResetSafeDate > ServiceLocator.NowProvider.UtcNow)
            timer.CountDownTo(Safe.ResetSafeDate);
    }

    void CheckSafeFull(bool isFull)
    {
        safeCompletedContent.SetActive(isFull);
        safeProgressContent.SetActive(!isFull);
        if (isFull && !sparkleParticles.SceneObject.ActiveSelf)
            sparkleParticles.Burst(24, reach: 900);
        sparkleParticles.SceneObject.SetActive(isFull);
    }

    async Task FillSafe(bool firstSetup)
    {
        Tweens.Kill(ribbonTransform);
        ribbonTransform.LocalScale = new Vector3(1, 0, 1);
        ribbonTransform.TweenScale(1, ribbonShowDuration).SetEase(ribbonShowCurve);
        await Frames.Delay(ribbonShowDuration, this);

        Grow(coins, lastCoinsShowed, Safe.AccumulatedCoins, Safe.MaxCoins);
        Grow(tokens, lastTokensShowed, Safe.AccumulatedTokens, Safe.MaxTokens);
        SwingFlags();
        if (firstSetup)
            safe.Show();
        await Frames.Delay(0.8, this);
        // An empty safe isn't sold.
        purchaseButtonComponent.Interactable = !AnimatingChest && Safe.AccumulatedCoins + Safe.AccumulatedTokens > 0;
    }

    void Grow(SafeGauge gauge, PersistentInt lastShowed, long amount, long capacity)
    {
        var from = lastShowed.Value;
        lastShowed.Value = Whole(amount);
        if (from == amount)
            return;
        gauge.particles.Burst(10, reach: 500);
        var shown = (long)from;
        Tweens.To(() => shown, value => gauge.Fill(shown = value, capacity), amount, currenciesAnimationDuration)
            .SetEase(Ease.OutCubic).SetTarget(gauge).OnComplete(() => CheckSafeFull(SafeIsFull));
    }

    async Task Redeem()
    {
        BlockCanvasGroup(interactable: false);
        Tweens.Kill(ribbonTransform);
        ribbonTransform.TweenScale(new Vector3(1, 0, 1), ribbonHideDuration).SetEase(ribbonHideCurve);
        await Frames.Delay(ribbonHideDuration, this);

        (lastCoinsShowed.Value, lastTokensShowed.Value) = (0, 0);
        try
        {
            await Safe.ReloadDataAsync(showBlackOverlay: true);
        }
        catch (Exception error)
        {
            // The safe is paid, and opens all the same. The server's own news tell of the next one.
            ExceptionHandler.HandleException(error);
        }

        safe.Open();
        await Frames.Delay(1.6, this);
        HideHeader(hide: true);
        await Frames.Delay(HeaderFade, this);
        // There is no way back meanwhile, and the screen's name has left its place to the counters.
        UserInfoBarComponent.SetVisibility(UserInfoBarComponent.InfoBarVisibility.OnlyCurrency);
        ServiceLocator.CgaController.Wait = false;
        safe.Empty();
        SwingFlags();
        GlowHalo();
        await Frames.Delay(2, this);
        safe.Close();
        await Frames.Delay(1, this);

        AnimatingChest = false;
        SetVisibility();
        HideHeader(hide: false);
        Init(firstSetup: false);
    }

    async Task BeginNextSafe()
    {
        // The game's clock may run a moment ahead of the server's.
        await Frames.Delay(2, this);
        // A payment is for the safe that shows. Once that one has been opened, the next one shows already.
        await Frames.Until(() => !AnimatingChest, this);
        if (timer.IsExecuting)
            return;
        await Safe.ReloadDataAsync(showBlackOverlay: true);
        if (!IsDestroyed && !AnimatingChest)
            Init(firstSetup: true);
    }

    void HideHeader(bool hide)
    {
        Tweens.Kill(headerCanvasGroup);
        headerCanvasGroup.TweenFade(hide ? 0 : 1, HeaderFade).SetEase(Ease.Linear);
        BlockCanvasGroup(interactable: !hide);
    }

    void GlowHalo()
    {
        var rest = rays.Color.A;
        Tweens.Kill(rays);
        rays.TweenFade(0.7f, 1).SetEase(Ease.OutQuad).OnComplete(() => rays.TweenFade(rest, 1));
    }

    void SwingFlags()
    {
        foreach (var flag in (Transform[])[drappiSx, drappiDx])
            flag.TweenPunchRotation(new Vector3(0, 0, 7), 1.2, vibrations: 3);
    }
}
