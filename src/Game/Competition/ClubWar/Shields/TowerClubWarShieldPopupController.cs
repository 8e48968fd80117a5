using Harbinet.TowerClubWar.Server;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.ClubWarTower;

/// <summary>What the shields' popup offers: how many for how much, or why there are none now.</summary>
public sealed class TowerClubWarShieldPopupController : Component
{
    const string LastTowerKey = "TowerClubWarLastSwordBoughtTower", LastAmountKey = "TowerClubWarLastSwordBoughtAmount";
    const int None = -1;
    const double FirstTimeDelay = 0.5;

    static readonly string FirstTimeKey = Preferences.Everywhere("clubWarShieldsFirstTimePopup");

    public SceneObject openMarketPanel = null!, closedMarketPanel = null!, lockOverlay = null!, shine = null!;
    public Button buyButton = null!;
    public TextLabel buyButtonText = null!, shieldAmountText = null!, subtitleText = null!, fixedSubtitleText = null!;

    /// <summary>The usual amount and price, struck out beside those of a special offer.</summary>
    public TextLabel baseAmountText = null!, baseCostText = null!;

    public TimerController nextBuyTimer = null!;

    /// <summary>Where the question lies whether the player is sure.</summary>
    public Transform dialogs = null!;

    Popup? question;

    public IClubWarDataModel DataModel { get; private set; } = null!;

    public bool CanBuyShields => DataModel.ShieldPurchasability == TowerClubWarShieldPurchasability.Enabled;

    /// <summary>The purchase that the valley has not shown yet, if there is one; it is told once.</summary>
    public static (int Tower, int Amount)? TakeLastPurchase()
    {
        var (tower, amount) = (Preferences.GetInt(LastTowerKey, None), Preferences.GetInt(LastAmountKey, None));
        if (tower == None || amount == None)
            return null;
        KeepLastPurchase(None, None);
        return (tower, amount);
    }

    public void Init(IClubWarDataModel dataModel)
    {
        DataModel = dataModel;
        Reload();
    }

    public void OnBuyButtonPressed()
    {
        if (CanBuyShields)
        {
            if (DataModel is ClubWarDataGetter getter)
                getter.Reload(Ask);
            else
                Ask();
        }
        else
        {
            Reload();
            SayWhyNot();
        }
    }

    public void BuyShields() => Buy().Forget();

    public void FirstInfoPopupNavigation()
    {
        ServiceLocator.NavigationSystem.EnqueueNavigation(TowerClubWarShieldsInfoScene.SceneName);
        Preferences.SetInt(FirstTimeKey, 1);
    }

    protected override void OnDestroy() => Tweens.Kill(this);

    float Shields => DataModel.ShieldsValueMultiplier * DataModel.BuyableShields;

    PaymentAmount Cost => new()
    {
        id = DataModel.ShieldCost?.id ?? "",
        amount = (long)MathF.Round((DataModel.ShieldCost?.amount ?? 0) * DataModel.ShieldsCostMultiplier),
    };

    void Reload()
    {
        var isOpen = DataModel.ShieldPurchasability is TowerClubWarShieldPurchasability.Enabled
            or TowerClubWarShieldPurchasability.NotLosing or TowerClubWarShieldPurchasability.NoTowerPossessed;
        openMarketPanel.SetActive(isOpen);
        closedMarketPanel.SetActive(!isOpen);
        if (!isOpen)
        {
            nextBuyTimer.CountDownTo(DataModel.WarEndBattlesDate);
            return;
        }

        ShowOffer();
        CheckStatus();
        if (!Preferences.HasKey(FirstTimeKey))
            Tweens.Call(FirstTimeDelay, FirstInfoPopupNavigation).SetTarget(this);
    }

    void ShowOffer()
    {
        var (value, discount) = (DataModel.ShieldsValueMultiplier, DataModel.ShieldsCostMultiplier);
        fixedSubtitleText.Text = "cw_shield_fixed_subtitle".GetLocalization(Shields);
        shieldAmountText.Text = "x{0}".FillIn("", Shields);
        baseAmountText.Text = "x{0}".FillIn("", DataModel.BuyableShields);
        baseAmountText.SceneObject.SetActive(value != 1);
        baseCostText.Text = PriceOf(DataModel.ShieldCost);
        baseCostText.SceneObject.SetActive(discount != 1);
        buyButtonText.Text = Cost.amount < 1 ? "" : $"{PriceOf(Cost)} <sprite index=0>";
    }

    void CheckStatus()
    {
        lockOverlay.SetActive(!CanBuyShields);
        shine.SetActive(CanBuyShields);
        // It can still be pressed, and says why nothing can be bought.
        ((Image)buyButton.TargetGraphic!).Sprite = Sprites.Get(CanBuyShields ? "ui/button-sun" : "ui/button-sun-disabled");
        buyButton.GetComponentInChildren<ButtonFace>(includeInactive: true)!.SetInk(CanBuyShields ? null : Theme.Muted);
        subtitleText.Text = (CanBuyShields ? "cw_shield_subtitle1" : "cw_shield_subtitle3").GetLocalization();
    }

    void SayWhyNot()
    {
        var key = DataModel.ShieldPurchasability switch
        {
            TowerClubWarShieldPurchasability.NoTowerPossessed when DataModel.SubScores is [.., var north]
                && north.ClubSubScore > north.EnemySubScore => "cw_only_on_small_tower_error",
            TowerClubWarShieldPurchasability.NoTowerPossessed or TowerClubWarShieldPurchasability.NotLosing => "cw_shield_subtitle3",
            _ => null,
        };
        if (key is not null)
            ToastManager.ShowLocalized(key, ToastType.Info);
    }

    /// <summary>Others may have changed the war since the popup opened.</summary>
    void Ask()
    {
        if (!this.IsPresent())
            return;
        if (!CanBuyShields)
        {
            Reload();
            SayWhyNot();
        }
        else if (!FundsController.ArePricesOutdated()
            && !FundsController.ShouldShowNotEnoughCurrenciesPopup("Buy Shields", [Cost], showToast: false, SceneObject.Scene?.Name))
            OpenQuestion();
    }

    void OpenQuestion() => question = Popup.Open(dialogs, "sure", static () => NoticeShape, NoticePanel(
        Icon("war/shields-offer", 300).At(new Vector2(0.5f, 1), 0, -272),
        "cw_shield_confirm_title".GetLocalization(), CloseQuestion, NoticeText("cw_shield_confirm".GetLocalization(Shields)),
        CreamButton("cancel".GetLocalization(), CloseQuestion).Named("cancel"),
        SunButton("confirm".GetLocalization(), BuyShields).Named("confirm").OnlyByClick()), CloseQuestion);

    void CloseQuestion() => question?.Close();

    async Task Buy()
    {
        CloseQuestion();
        buyButton.Interactable = false;
        try
        {
            var bought = (await DataModel.BuyShieldsRpc()).ShieldsPurchased;
            var tower = Array.FindLastIndex(bought, static count => count != 0);
            KeepLastPurchase(tower, tower < 0 ? None : bought[tower]);
            ServiceLocator.NavigationSystem.EnqueueNavigationBack();
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            ToastManager.ShowLocalized("cw_shield_failed", ToastType.Error);
            if (!this.IsPresent())
                return;
            buyButton.Interactable = true;
            Reload();
        }
    }

    static string PriceOf(BaseAmount? cost) => cost is { amount: >= 1 } ? CoreEngineFormatter.FormatNumber(cost.amount) : "";

    static void KeepLastPurchase(int tower, int amount)
    {
        Preferences.SetInt(LastTowerKey, tower);
        Preferences.SetInt(LastAmountKey, amount);
    }
}
