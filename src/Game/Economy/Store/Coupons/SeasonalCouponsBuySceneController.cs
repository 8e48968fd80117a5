using System.Globalization;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using Harbinet.Store.StoreV3;
using Harbinet.Zivazo.InsufficientFunds;
using Zivazo.StoreV2;
using StoreCurrency = Harbinet.Store.Backend.CurrencyType;

namespace Harbinet.Store;

/// <summary>Sells the day's few coupons of the season, in one purchase of as many as the player chooses.</summary>
public sealed class SeasonalCouponsBuySceneController : PopupSceneController
{
    public const string SceneName = "SeasonalCouponBuyPopup";

    const string CouponId = "seasonCoupon4";
    const string ChosenCoupons = "coupons";
    const int MostInFan = 5;
    const float FanDegrees = 120;
    const float SheetSeconds = 0.25f;

    public PurchaseButtonV2 purchaseButton = null!;
    public SceneObject buyPopupContainer = null!;
    public Transform buyPopupTransform = null!;
    public SceneObject canBuyCoupons = null!, cantBuyCoupons = null!;
    public SceneObject limitedCoupons = null!, unlimitedCoupons = null!;
    public SceneObject rightSideAvailable = null!, rightSideNotAvailable = null!;
    public RayCreator rayCreator = null!;
    public Element couponTemplate = null!;
    public TextLabel couponQuantityText = null!, couponAvailableText = null!, buyButtonText = null!, nextCouponAvailableText = null!;
    public TextLabel confirmBuyText = null!, seasonTimerText = null!, couponBoughtAmountText = null!, popupTitle = null!,
        subtitleText = null!;
    public TimerController nextCouponAvailableTimer = null!;
    public Button minusButton = null!, plusButton = null!, purchase = null!;

    // What the season dresses.
    public Image background = null!, ribbon = null!, dateBox = null!;
    public Transform decorationContent = null!;

    readonly ISorvelUserdata userdata = Services.Get<ISorvelUserdata>();
    readonly List<RectTransform> couponsTemplate = [];
    int currentSelectedCoupons = 1;

    public int AvailableCoupons => Purchasable?.remaining ?? 0;

    public int MaxAvailableCoupons => Purchasable?.limit ?? 0;

    public int CurrentSelectedCoupons
    {
        get => currentSelectedCoupons;
        set
        {
            var before = currentSelectedCoupons;
            currentSelectedCoupons = Math.Clamp(value, 1, Math.Max(1, AvailableCoupons));
            ScenesOmnibus.GetDraft(SceneName)[ChosenCoupons] = currentSelectedCoupons.ToString(CultureInfo.InvariantCulture);
            ShowSelection();
            if (before == currentSelectedCoupons)
                return;
            Punch(couponQuantityText.Transform, 0.15f, 0.2f);
            Punch(buyButtonText.Transform, 0.15f, 0.2f);
        }
    }

    static PurchasableInstance? Purchasable => Services.Get<ISorvelPurchasing>().GetPurchasableCached(CouponId);

    static bool IsBuyingAllowed => ServiceLocator.MainConfig.couponConfig.Purchasability switch
    {
        PurchasabilityTokenType.Never => false,
        PurchasabilityTokenType.Events => ServiceLocator.CouponsDataGetter.IsSoldDuringAnEvent,
        _ => true,
    };

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        buyPopupContainer.SetActive(false);
        var draft = ScenesOmnibus.GetDraft(SceneName).GetValueOrDefault(ChosenCoupons);
        UpdateData();
        if (draft is not null)
            CurrentSelectedCoupons = int.Parse(draft, CultureInfo.InvariantCulture);
        SetupBundleGraphic();
        EndSeason().Forget();
    }

    public void AddOneCoupon() => CurrentSelectedCoupons++;

    public void SubtractOneCoupon() => CurrentSelectedCoupons--;

    public void OpenBuyPopup()
    {
        buyPopupContainer.SetActive(true);
        Punch(buyPopupTransform, 0.1f, SheetSeconds);
    }

    public void CloseBuyPopup()
    {
        Tweens.Kill(buyPopupTransform);
        buyPopupTransform.TweenScale(0, SheetSeconds).SetEase(Ease.InCubic).OnComplete(() => buyPopupContainer.SetActive(false));
    }

    public void BuyCoupons()
    {
        var costs = Purchasable?.Costs.Select(cost =>
            BaseAmountExtension.GetBaseAmount<BaseAmount>(cost.id, cost.amount * currentSelectedCoupons)) ?? [];
        if (!FundsController.ShouldShowNotEnoughCurrenciesPopup("Buy Coupons", [.. costs], showToast: false, SceneName))
            purchaseButton.Purchase(ignoreWaitTime: true, currentSelectedCoupons);
    }

    public void GoToStore() =>
        ServiceLocator.NavigationSystem.EnqueueNavigation(StorePanelControllerV3.SceneName, new StoreTargetSection(SectionType.COUPONS));

    protected override void OnEnable()
    {
        base.OnEnable();
        purchaseButton.OnPurchaseStart += OnPurchaseStart;
        purchaseButton.OnPurchaseSuccess += OnPurchaseSuccess;
        purchaseButton.OnPurchaseFail += OnPurchaseFail;
        purchaseButton.OnPurchasableUpdated += OnPriceChanged;
        userdata.UserdataUpdated += ShowSeason;
        ListenWhileEnabled(nextCouponAvailableTimer.OnEndTimer, Close);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        purchaseButton.OnPurchaseStart -= OnPurchaseStart;
        purchaseButton.OnPurchaseSuccess -= OnPurchaseSuccess;
        purchaseButton.OnPurchaseFail -= OnPurchaseFail;
        purchaseButton.OnPurchasableUpdated -= OnPriceChanged;
        userdata.UserdataUpdated -= ShowSeason;
    }

    void OnPurchaseStart() => purchase.Interactable = false;

    void OnPurchaseFail(Exception error) => purchase.Interactable = true;

    void OnPriceChanged(PurchasableInstance coupon) => ShowSelection();

    void OnPurchaseSuccess(TransactionResult result)
    {
        purchase.Interactable = true;
        UpdateData();
        CloseBuyPopup();
    }

    void UpdateData()
    {
        purchaseButton.Purchasable = Purchasable;
        var isSold = IsBuyingAllowed && Purchasable is not null;
        canBuyCoupons.SetActive(isSold);
        cantBuyCoupons.SetActive(!isSold);
        ShowSeason();

        var isLimited = MaxAvailableCoupons is > 0 and <= OfferButton.MostShownLimit;
        limitedCoupons.SetActive(isLimited);
        unlimitedCoupons.SetActive(!isLimited);
        couponAvailableText.Text = $"{AvailableCoupons}/{MaxAvailableCoupons}";
        if (isLimited)
            DisplayTickets();

        rightSideAvailable.SetActive(AvailableCoupons > 0);
        rightSideNotAvailable.SetActive(AvailableCoupons <= 0);
        if (isSold && AvailableCoupons <= 0)
        {
            nextCouponAvailableTimer.Initialize(ServiceLocator.NowProvider.UtcNow.Date.AddDays(1), reset: true);
            nextCouponAvailableTimer.StartTimer(nextCouponAvailableText);
        }

        CurrentSelectedCoupons = isLimited ? AvailableCoupons : 1;
    }

    void ShowSeason()
    {
        var season = ServiceLocator.SeasonBundle.CurrentSeasonString;
        popupTitle.Text = $"coupon_popup_{season}_title".GetLocalization();
        subtitleText.Text = "coupon_end_season".GetLocalization($"{season}_adj".GetLocalization());
        // The last day, of universal time, that they are good for: at its end they are lost.
        seasonTimerText.Text = new DateTime(Math.Max(0, CouponsDataGetter.SeasonEnd.Ticks - 1))
            .ToString("dd/MM/yyyy", CultureInfo.InvariantCulture);
    }

    /// <summary>The season may have ended since the home was last visited, or end while the popup shows.</summary>
    async Task EndSeason()
    {
        // The game's clock may run a moment ahead of the server's.
        var end = CouponsDataGetter.SeasonEnd.AddSeconds(2);
        await Frames.Until(() => ServiceLocator.NowProvider.UtcNow >= end, this);
        ServiceLocator.CouponsDataGetter.ResetCoupons();
    }

    void ShowSelection()
    {
        minusButton.Interactable = currentSelectedCoupons > 1;
        plusButton.Interactable = currentSelectedCoupons < AvailableCoupons;
        couponQuantityText.Text = $"{currentSelectedCoupons}";
        couponBoughtAmountText.Text = $"x{currentSelectedCoupons}";
        buyButtonText.Text = confirmBuyText.Text = "name_and_value".GetLocalization(
            "not_enough_currency_popup_buy".GetLocalization(), Price(StoreCurrency.Coins, 0) + Price(StoreCurrency.Tokens, 1));

        string Price(StoreCurrency currency, int icon) => (Purchasable?.Costs).GetValueOrDefault(currency) is > 0 and var each
            ? $"{CoreEngineFormatter.FormatNumber(each * currentSelectedCoupons)} <sprite index={icon}>"
            : "";
    }

    /// <summary>Coupons that are used up for today are drained of their colour.</summary>
    void DisplayTickets()
    {
        while (couponsTemplate.Count < Math.Min(MaxAvailableCoupons, MostInFan))
            couponsTemplate.Add(couponTemplate(rayCreator.Transform).RectTransform!);
        rayCreator.CreateRays(0, FanDegrees, couponsTemplate);
        foreach (var (place, coupon) in couponsTemplate.Index())
        {
            var isLeft = place < AvailableCoupons;
            var shine = coupon.GetComponentInChildren<ShineEffect>(includeInactive: true)!;
            shine.Enabled = isLeft;
            if (isLeft)
                shine.DOEffectFactor(0.7f).SetDelay(0.3 + 0.2 * place);
            else
                shine.GetComponent<Image>()!.Material = Material.Grey;
            Punch(coupon, isLeft ? 0.15f : 0, 1).SetDelay(0.2 + 0.2 * place);
        }
    }

    void SetupBundleGraphic()
    {
        if (ServiceLocator.SeasonBundle.BundleConfig?.seasonBundlePopup is not { } look)
            return;
        (background.Sprite, ribbon.Sprite, dateBox.Sprite) = (look.background, look.ribbon, look.dateBox);
        (subtitleText.Color, seasonTimerText.Color) = (look.topTextColor, look.bottomTextColor);
        decorationContent.Clear();
        look.topTemplate?.Build(decorationContent);
    }

    static Tween Punch(Transform target, float strength, float seconds)
    {
        Tweens.Kill(target);
        target.LocalScale = Vector3.One;
        return target.TweenPunchScale(new Vector3(strength), seconds, vibrations: 0, elasticity: 0).SetEase(Ease.OutQuad);
    }
}
