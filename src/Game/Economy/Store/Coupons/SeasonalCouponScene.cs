using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using Coupons = Harbinet.Store.SeasonalCouponsBuySceneController;

namespace Harbinet.Store;

[Scene(Coupons.SceneName)]
sealed class SeasonalCouponScene : PopupScene<Coupons>
{
    const string Coupon = "icons/coupon-season";
    const float Padding = Theme.PanelPadding;

    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new(1240, 760)) : PopupShape.OfHeight(1260);

    /// <summary>Without test purchases the store has none, and the room of its button is free.</summary>
    static bool IsInStore => Services.Get<ISorvelPurchasing>().TakesMoney();

    protected override void SetUp(Coupons popup)
    {
        popup.visibilityP = popup.visibilityL = NewHome.UserInfoBarComponent.InfoBarVisibility.OnlyCurrency;
        popup.sceneBundles = [BundleGroup.Season];
        popup.couponTemplate = Area(Icon(Coupon, 170).At(new Vector2(0.5f, 1), 0, -70).With<ShineEffect>()).Size(150, 290);
        popup.purchaseButton = popup.SceneObject.AddComponent<PurchaseButtonV2>(static it => it.turnOffIfNotAvailable = false);
    }

    protected override Element Content(Coupons popup) => Area(
        PopupPanel("", popup.Close, false,
            Season(popup).Shaped(static (rect, isWide) => rect.Stretch(Padding, isWide ? 50 : 580, isWide ? 620 : Padding, 100)),
            Area(
                Area(
                    Choice(popup).Do(built => popup.rightSideAvailable = built),
                    Waiting(popup).Do(built => popup.rightSideNotAvailable = built)
                ).Do(built => popup.canBuyCoupons = built),
                Well(Text("coupon_not_for_sale".GetLocalization(), 36, Theme.Muted, wrap: true).Inset(40)).Fill(bottom: 136)
                    .Do(built => popup.cantBuyCoupons = built),
                CreamButton("coupon_to_store".GetLocalization(), popup.GoToStore, "glyphs/store")
                    .Bottom(116).Named("to store").Hidden(!IsInStore)
            ).Shaped(static (rect, isWide) => rect.Stretch(isWide ? 652 : Padding, IsInStore ? 50 : -86, Padding, isWide ? 100 : 712))
        ).Do(paper =>
        {
            popup.ribbon = paper.Find("title")!.GetComponent<Image>()!;
            popup.popupTitle = popup.ribbon.GetComponentInChildren<TextLabel>(includeInactive: true)!;
        }),
        Confirmation(popup).Hidden().Do(built => popup.buyPopupContainer = built));

    static Element Season(Coupons popup) => Stage("plum",
        Area().Do(built => popup.decorationContent = built.Transform),
        Picture("ui/glow").Size(520, 420).At(new Vector2(0.5f), 0, 40),
        Area(
            Area().Size(10, 10).At(new Vector2(0.5f), 0, -110).With<RayCreator>(fan => popup.rayCreator = fan),
            WhiteText("", 44).Size(200, 60).At(new Vector2(0.5f), 0, -76).Named("available")
                .Out<TextLabel>(label => popup.couponAvailableText = label)
        ).Do(built => popup.limitedCoupons = built),
        Icon(Coupon, 260).At(new Vector2(0.5f), 0, 40).Do(built => popup.unlimitedCoupons = built),
        WhiteText("", 28, FontWeight.Bold).Bottom(44, 92, 20).Out<TextLabel>(label => popup.subtitleText = label),
        Picture("ui/pill-dark").Size(260, 60).At(new Vector2(0.5f, 0), 0, 56).Out<Image>(box => popup.dateBox = box)
            .Containing(WhiteText("", 32).Fill(16, 2, 16, 0).Named("season end").Out<TextLabel>(label => popup.seasonTimerText = label))
    ).Do(stage => popup.background = stage.Find("ground")!.GetComponent<Image>()!);

    static Element Choice(Coupons popup) => Area(
        Well(
            Text("coupon_how_many".GetLocalization(), 30, Theme.Muted).Top(44, 20, 20),
            Row(28,
                Step("−", popup.SubtractOneCoupon).Named("fewer").Out<Button>(button => popup.minusButton = button),
                Text("", Theme.ResultText, weight: FontWeight.ExtraBold).Layout(130, 100).Named("quantity")
                    .Out<TextLabel>(it => popup.couponQuantityText = it),
                Step("+", popup.AddOneCoupon).Named("more").Out<Button>(button => popup.plusButton = button)
            ).Fill(top: 50)
        ).Fill(bottom: 280),
        SunButton("", popup.OpenBuyPopup).Bottom(124, 134).Named("buy").Out<TextLabel>(label => popup.buyButtonText = label));

    static Element Step(string sign, Action pressed) => TealButton(sign, pressed, size: 60).Layout(124, 108);

    static Element Waiting(Coupons popup) => Well(Column(8,
        Text("coupon_next_in".GetLocalization(), 32, Theme.Muted).Layout(height: 50),
        Text("", 60, weight: FontWeight.ExtraBold).Layout(height: 80).Named("next coupons")
            .Out<TextLabel>(label => popup.nextCouponAvailableText = label)
    ).Inset(24)).Fill(bottom: 136)
        .With<TimerController>(timer => (popup.nextCouponAvailableTimer, timer.timeFormat) = (timer, TimeFormatType.Adaptive4Numbers));

    static Element Confirmation(Coupons popup) => Area(
        Fill(Theme.Scrim.WithAlpha(0.7f)).Inset(-3000).Pressable(popup.CloseBuyPopup).AsGround(),
        PopupPanel("store_confirm_title".GetLocalization(), popup.CloseBuyPopup, false,
            Well(IconAndText(Coupon, 170, null,
                Text("", Theme.ResultText, weight: FontWeight.ExtraBold).Out<TextLabel>(it => popup.couponBoughtAmountText = it)))
                .Fill(Padding, 196, Padding, 100),
            SunButton("", popup.BuyCoupons).OnlyByClick().Bottom(120, 50, Padding).Named("confirm")
                .Out<Button>(button => popup.purchase = button).Out<TextLabel>(label => popup.confirmBuyText = label)
        ).Size(880, 560).Do(built => popup.buyPopupTransform = built.Transform));

    [SceneTemplate("season_bunting")]
    static Element Bunting() => Area(
        Picture("ui/bunting").Size(450, 140).At(new Vector2(0.5f, 1), -225, 20, new Vector2(0.5f, 1)),
        Picture("ui/bunting").Size(450, 140).At(new Vector2(0.5f, 1), 225, 20, new Vector2(0.5f, 1)));
}
