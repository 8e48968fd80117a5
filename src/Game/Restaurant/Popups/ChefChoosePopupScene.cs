using Harbinet.Store.Backend;

namespace Harbinet.Restaurant;

[Scene(SceneName)]
sealed class ChefChoosePopupScene : PopupScene<ChefChoosePopupController>
{
    public const string SceneName = "ChefChoosePopup";

    /// <summary>A fifth cook begins a second row.</summary>
    static int Rows => ServiceLocator.FoodPalaceManager is { } palace
        && Math.Max(palace.OwnedCooks, Math.Min(palace.OwnedCooks + 1, palace.MaxCooks)) > ChooseChefx4Cell.Places
            ? 2
            : 1;

    static float ListHeight => Rows * ChooseChefx4Cell.Height + (Rows - 1) * ChooseChefx4Cell.Gap;

    protected override PopupShape? Shape => PopupShape.OfHeight(394 + ListHeight);

    protected override Element Content(ChefChoosePopupController popup) => Area(
        PopupPanel("food_palace_choose_chef".GetLocalization(), popup.Close, false,
            Text("", 32, Theme.Muted).Top(48, 106, 60).Out<TextLabel>(label => popup.question = label),
            ScrollView(Axis.Vertical, ChooseChefx4Cell.Gap).Fill(42, 206, 42, 184).Named("cooks")
                .Out<ScrollRect>(scroll => popup.scroll = scroll),
            SunButton("", size: Theme.MainButtonText).Size(510, 112).At(new Vector2(0.5f, 0), 0, 106).Named("move cook").Selling(it =>
            {
                popup.moveButton = it;
                (it.feature, it.defaultSuccessToastKey, it.customSuccessToastKey) = (Analytics.Feature.FoodPalace, false, "");
                (it.costVisualizers[0].preLocKey, it.costVisualizers[0].reverseElementsOnFormat) = ("food_palace_move", false);
                it.OnPurchaseSuccess += _ => popup.OnChefMovedSuccess();
            }).Out<Button>(button => popup.confirmButton = button)
        ).With<CanvasGroup>().Do(built => (popup.mainContainer, popup.popupGroup) = (built, built.GetComponent<CanvasGroup>()!)),
        Driven<BuyChefFakePopupController>(hire => PopupPanel("food_palace_hire".GetLocalization(), hire.AnimateExit, false,
                Picture("ui/glow").Size(460, 460).At(new Vector2(0.5f, 1), 0, -276),
                Area(FloorChefButton.BuildPortrait().Out<FloorChefButton>(cook => hire.chefPicture = cook),
                    Picture("ui/ring-gold").Inset(-22)).Size(280, 280).At(new Vector2(0.5f, 1), 0, -276),
                StoreKit.StruckPrice(Theme.Muted).At(new Vector2(0.5f, 0), -330, 106).Named("usual price")
                    .Do(built => (hire.crossedOutPrice, hire.usualPrice) = (built, StoreKit.PriceOn(built))),
                SunButton("", size: Theme.MainButtonText).Size(440, 112).At(new Vector2(0.5f, 0), 0, 106).Named("hire cook").Selling(it =>
                {
                    hire.purchaseButton = it;
                    (it.feature, it.defaultSuccessToastKey, it.customSuccessToastKey) = (Analytics.Feature.FoodPalace, false, "");
                    it.OnPurchaseSuccess += hire.OnChefPurchaseSuccessBackend;
                }),
                Text("food_palace_free".GetLocalization(), 30, Theme.Gain).Size(400, 40)
                    .At(new Vector2(0.5f, 0), 0, 190).Do(built => hire.freeLabel = built)))
            .With<CanvasGroup>()
            .Do(static built => built.GetComponent<BuyChefFakePopupController>()!.popupGroup = built.GetComponent<CanvasGroup>()!)
            .Size(972, 694).At(new Vector2(0.5f)).Named("hire a cook")
            .Out<BuyChefFakePopupController>(hire => popup.buyChefPopup = hire).Hidden());
}
