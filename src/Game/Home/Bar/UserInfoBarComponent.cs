using Harbinet.Economy;
using Harbinet.Home;
using Harbinet.Players;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store;
using Harbinet.Store.StoreV3;
using Zivazo.StoreV2;

namespace Harbinet.NewHome;

/// <summary>
/// The bar above the home's screens: portrait or back button, the counters, and strips that tell of other gains.
/// </summary>
public sealed partial class UserInfoBarComponent : InfoBar
{
    const float HiddenHeight = 100;
    const string CouponHintKey = "HasEnteredDailyCoupons";

    public UserCurrencyPanel tokensCurrencyPanel = null!;
    public UserCurrencyPanel coinsCurrencyPanel = null!;
    public UserCurrencyPanel seasonalCouponsCurrencyPanel = null!;
    public Button buttonCoin = null!;
    public Button buttonTokens = null!;
    public Button buttonSeasonalCoupon = null!;

    /// <summary>The body, which slides up and down.</summary>
    public RectTransform objectToAnimate = null!;

    public SceneObject backButton = null!;
    public SceneObject profileButton = null!;
    public SettingsCorner settingsCorner = null!;
    public RectTransform couponsIcon = null!;
    public ThirdCounter thirdCounter = null!;
    public Image backgroundImage = null!;

    /// <summary>Holds the three counters.</summary>
    public Transform currencyPanelTransform = null!;

    public float exitDuration = 0.5f;
    public float enterDuration = 0.5f;
    public Ease enterCurve = Ease.OutCubic;
    public Ease exitCurve = Ease.InCubic;

    bool _compleHide;
    bool _enableNavigation = true;

    public static new UserInfoBarComponent? Instance => InfoBar.Instance as UserInfoBarComponent;

    public UserCurrencyPanel CoinsCurrencyPanel => coinsCurrencyPanel;
    public UserCurrencyPanel TokensCurrencyPanel => tokensCurrencyPanel;

    public override bool enableNavigation
    {
        get => _enableNavigation;
        set => _enableNavigation = buttonCoin.Interactable = buttonTokens.Interactable = buttonSeasonalCoupon.Interactable = value;
    }

    public override bool HasNameBeside
    {
        get;
        set
        {
            field = value;
            MakeRoom();
        }
    } = true;

    UserCurrencyPanel[] Counters => [tokensCurrencyPanel, coinsCurrencyPanel, seasonalCouponsCurrencyPanel];

    /// <summary>Brings the shown amounts up to date.</summary>
    public static void FillCurrency()
    {
        foreach (var counter in Instance?.Counters ?? [])
            counter.FillCurrency();
    }

    /// <summary>The bar is made before any screen wants it.</summary>
    public void HideAtOnce()
    {
        SetVisibilityInternal(InfoBarVisibility.CompleteHide);
        Tweens.Kill(objectToAnimate, complete: true);
    }

    public void OnProfileClick() => Open(MyProfileScene.SceneName, null);

    public void OnSettingsClick() => Open(SettingsPanelSceneController.SceneName, null);

    public void OnBuyTokensClick()
    {
        Open(StorePanelControllerV3.SceneName, new StoreTargetSection(SectionType.TOKENS));
        // Without test purchases the store has none for sale.
        if (!Services.Get<ISorvelPurchasing>().TakesMoney())
            ToastManager.ShowLocalized("shortfall_tokens", ToastType.Info);
    }

    public void OnBuyCoinsClick() => Open(StorePanelControllerV3.SceneName, new StoreTargetSection(SectionType.COINS));

    public void OnBuySeasonalCouponsClick() =>
        Open(SeasonalCouponsBuySceneController.SceneName, new StoreTargetSection(SectionType.COUPONS));

    protected override void OnEnable() => SceneManager.ActiveSceneChanged += OnActiveSceneChanged;

    protected override void OnDisable()
    {
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
        currentVisibility = InfoBarVisibility.CompleteHide;
    }

    void Open(string scene, ISceneContext? context)
    {
        if (enableNavigation)
            ServiceLocator.NavigationSystem.NavigateImmediate(scene, context);
    }

    protected override void SetVisibilityInternal(InfoBarVisibility mode)
    {
        currentVisibility = mode;
        if (!Enum.IsDefined(mode))
            return;
        if (mode == InfoBarVisibility.CompleteHide)
        {
            _compleHide = true;
            Animate(HiddenHeight, exitDuration, () => objectToAnimate.SceneObject.SetActive(false));
            return;
        }

        if (_compleHide && mode != InfoBarVisibility.OnlyBackButton)
        {
            backButton.SetActive(false);
            _compleHide = false;
        }

        ActivateBackButton(HasBack(mode));
        MakeRoom();
        profileButton.SetActive(mode is InfoBarVisibility.CompleteShow or InfoBarVisibility.CompleteShowShifted);
        settingsCorner.IsShown = mode == InfoBarVisibility.CompleteShowShifted;
        currencyPanelTransform.SceneObject.SetActive(mode != InfoBarVisibility.OnlyBackButton);
        hideableCanvas.Show();
        objectToAnimate.SceneObject.SetActive(true);
        Animate(0, enterDuration, null);
    }

    void MakeRoom() => thirdCounter.HasTitleBeside = HasNameBeside && HasBack(currentVisibility);

    static bool HasBack(InfoBarVisibility mode) => mode is InfoBarVisibility.CompleteShowWithBackButton or InfoBarVisibility.OnlyBackButton;

    void Animate(float height, float seconds, Action? arrived)
    {
        var isComing = MathF.Abs(height) < 0.1f;
        var group = objectToAnimate.SceneObject.GetOrAdd<CanvasGroup>();
        Tweens.Kill(objectToAnimate);
        group.BlocksRaycasts = isComing;
        group.TweenFade(isComing ? 1 : 0, seconds / 2).SetTarget(objectToAnimate);
        objectToAnimate.TweenAnchorPositionY(height, seconds).SetEase(isComing ? enterCurve : exitCurve).OnComplete(() =>
        {
            arrived?.Invoke();
            foreach (var counter in Counters)
                counter.UpdateRegisteredPosition();
        });
    }

    void ActivateBackButton(bool show)
    {
        var button = backButton.Transform;
        var isThere = backButton.ActiveSelf;
        Tweens.Kill(button);
        if (!show && isThere)
        {
            button.TweenScale(0, 0.2).SetEase(exitCurve).OnComplete(() => backButton.SetActive(false));
            return;
        }

        button.LocalScale = show && isThere ? Vector3.One : Vector3.Zero;
        if (!show || isThere)
            return;
        backButton.SetActive(true);
        button.TweenScale(1, 0.2).SetDelay(0.55).SetEase(enterCurve);
    }

    void OnActiveSceneChanged(Scene? before, Scene now)
    {
        var isHome = now.Name is HomePanelController.SceneName or BastilleEventPanelController.SceneName;
        Tweens.Kill(backgroundImage);
        backgroundImage.TweenFade(isHome ? 1 : 0, 0.2);
        // A popup that leaves the bar as it is covers it; one that has asked for the counters gets them on top.
        var isOnTop = now.IsPopup() && ScenesOmnibus.GetSceneController(now) is { maintainPrevious: false };
        hideableCanvas._canvas.SortingLayerName = isOnTop ? SharedParts.PopupLayer : HomeFrame.Layer;
        if (isHome)
            HintAtCoupons();
    }

    /// <summary>Once a day, unless the player has bought some already.</summary>
    void HintAtCoupons()
    {
        var today = ServiceLocator.NowProvider.UtcNow.DayOfYear;
        var coupons = ServiceLocator.CouponsDataGetter;
        if (today == Preferences.GetInt(CouponHintKey) || coupons.AvailableToBuy != coupons.MaxDailyPurchase)
            return;
        Preferences.SetInt(CouponHintKey, today);
        Tweens.Kill(couponsIcon);
        couponsIcon.TweenScale(1.2f, 0.5).SetDelay(2).SetEase(Ease.OutBack);
        couponsIcon.TweenScale(1, 0.3).SetDelay(4).SetEase(Ease.InBack);
    }
}
