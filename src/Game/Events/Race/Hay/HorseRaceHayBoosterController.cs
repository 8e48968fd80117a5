using BalloonSystem;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Home;
using Harbinet.MiniGames;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Events;

/// <summary>
/// The booster by which tables bring more hay: lit while it runs at the chosen table. A tap explains it, its plus sells more.
/// </summary>
public sealed class HorseRaceHayBoosterController : Component
{
    const string Tag = "RaceSpecialBooster";

    public string hayBoosterIncreaseKey = "horse_race_hay_choose_table_info";
    public Transform balloonSocket = null!;
    public Image hayBoosterImage = null!;
    public TextLabel hayBoosterText = null!, timerText = null!;
    public Material greyMaterial = Material.Grey;
    public TimerController timerController = null!;

    /// <summary>The contents of the offers' cells, the smallest first.</summary>
    public Element[] hayBoosterPurchasable = [HayBoosterPurchasableController.Build(0.6f), HayBoosterPurchasableController.Build(0.8f),
        HayBoosterPurchasableController.Build(1)];

    public Element hayBoosterCellSectionTemplate = NewPlinkoBallCellSectionController.Build();
    public Element hayBoosterVideoCellSectionTemplate = NewPlinkoBallVideoCellSectionController.Build();
    public SceneObject glow = null!;

    string _balloonText = "";
    GameTable? shown;

    static RaceManager Race => ServiceLocator.RaceManager;

    public static Element Build() =>
        Area().Size(120, 130).Named("hay-booster").With<HorseRaceHayBoosterController>(static it => it.Transform.Build(
            Picture("ui/glow").Size(210, 210).At(new Vector2(0.5f), 0, 14).Do(built => it.glow = built),
            Icon("icons/hay-booster", 92).At(new Vector2(0.5f), 0, 18).Out<Image>(image => it.hayBoosterImage = image),
            Pill("dark", WhiteText("", 26, color: Theme.Sun).Fill(-16, 0, -16, 0)).Size(116, 40).At(new Vector2(0.5f, 0), 0, 20)
                .Out<TextLabel>(label => it.hayBoosterText = label),
            Pill("sun", Text("", 22, Theme.OnSun, FontWeight.ExtraBold).Fill(-12, 0, -12, 0)).Size(116, 34).At(new Vector2(0.5f, 0), 0, -18)
                .Out<TextLabel>(label => it.timerText = label)
                .With<TimerController>(timer => (it.timerController, timer.timeFormat) = (timer, TimeFormatType.Adaptive4Numbers)),
            Point().At(new Vector2(0.5f, 0)).Do(built => it.balloonSocket = built.Transform),
            Icon("ui/badge-add", 52).At(Vector2.One, -10, -16).Named("buy-hay-booster").Pressable(() => it.OnPurchaseButtonClicked())))
            .Pressable<HorseRaceHayBoosterController>(static it => it.OnInfoButtonClicked());

    public void UpdateGraphics(GameTable? table)
    {
        shown = table;
        var isActive = table?.HasGameFeature(TableGameFeature.HorseRaceSpecialIngredient) == true && Race.HasHayBoosterActive;
        var increase = Race.GetHayBoosterIncreasePercentage();
        (hayBoosterText.Text, _balloonText) = ("+ " + "percent".GetLocalization(increase), hayBoosterIncreaseKey.GetLocalization(increase));
        hayBoosterImage.Material = isActive ? null : greyMaterial;
        hayBoosterText.Color = isActive ? Theme.Sun : Theme.Dimmed;
        glow.SetActive(isActive);
        timerController.SceneObject.SetActive(isActive);
        if (!isActive)
            return;
        timerController.Initialize(Race.GetHayBoosterEndDate(), reset: true);
        timerController.StartTimer(timerText);
    }

    public void OnInfoButtonClicked() =>
        BalloonManager.Show(new BalloonParams(balloonSocket, _balloonText, balloonWidth: 600, sortingLayer: "Toast", sortingOrder: 5000)
        {
            TextSize = TextSize.Normal,
            Orientation = Orientation.Down,
            ShowDuration = 5,
            ClosureType = ClosureType.FromAnyInput | ClosureType.FromCode | ClosureType.Automatic,
        });

    public void OnPurchaseButtonClicked()
    {
        if (Race.IngredientEventData is not { } running)
            return;
        ServiceLocator.NavigationSystem.EnqueueNavigation(NewPlinkoCurrencyPopupViewController.SceneName, new CurrencyPopupViewContext
        {
            PurchasableAndSpriteArray = CurrencyPopupViewContext.OffersOf(Tag, Consts.HorseRaceIngredientBooster, hayBoosterPurchasable),
            EventExpirationDate = running.To,
            LocalizedTitle = "hay_booster_buy_popup_title".GetLocalization(),
            LocalizedBody = _balloonText,
            LocalizedFooter = "hay_buy_popup_footer".GetLocalization(),
            OverrideCellSectionTemplate = hayBoosterCellSectionTemplate,
            OverrideVideoCellSectionTemplate = hayBoosterVideoCellSectionTemplate,
            Feature = Feature.HorseRace,
            OnPurchaseSuccess = OnPurchaseSuccess,
        });
    }

    public void OnPurchaseSuccess(PurchasableInstance purchasable, TransactionResult result)
    {
        // The cards are made anew, since tables promise more now. The player's stays in the middle.
        if (this.IsPresent())
            ServiceLocator.NavigationSystem.EnqueueNavigation(SceneObject.Scene.Name, new ChooseTableSceneContext(shown?.ShortCode ?? ""));
        var booster = result.rewards.FirstOrDefault(static reward => reward.id == Consts.HorseRaceIngredientBooster);
        if (booster is { amount: < 1 })
            return;
        ServiceLocator.Analytics.SendEvent(VirtualgoodGet.GetWith($"hay_booster_{booster?.amount}", purchasable.Key, 1));
        if (this.IsPresent())
            UpdateGraphics(shown);
    }

    protected override void OnEnable() => ListenWhileEnabled(timerController.OnEndTimer, Refresh);

    void Refresh() => UpdateGraphics(shown);
}

/// <summary>Sells so many minutes of the booster.</summary>
public sealed class HayBoosterPurchasableController : CurrencyPurchasableController
{
    public TextLabel timerText = null!, percentageText = null!;

    public static Element Build(float size) => Driven<HayBoosterPurchasableController>(it => Area(
        Picture("icons/hay-booster").Fill(16, 64, 16, 8).Scaled(size).Out<Image>(static image => image.PreserveAspect = true),
        // The largest has a golden corner.
        Pill("dark", WhiteText("", 28, color: Theme.Sun).Fill(-16, 0, -16, 0)).Size(120, 44)
            .At(Vector2.One, size < 1 ? -70 : -104, -30, new Vector2(0.5f)).Out<TextLabel>(label => it.percentageText = label),
        WhiteText("", 40).Bottom(56, 12, 16).Out<TextLabel>(label => it.timerText = label)));

    public override void SetupUI(PurchasableInstance purchasable)
    {
        percentageText.Text = "+ " + "percent".GetLocalization(ServiceLocator.RaceManager.GetHayBoosterIncreasePercentage());
        timerText.Text = purchasable.Rewards.FirstOrDefault()?.amount.ParseDurationFromAmount() ?? "";
    }
}
