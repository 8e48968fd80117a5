using Harbinet.Economy;

namespace Zivazo;

/// <summary>How the card of a press looks. The press itself stands on its upper edge.</summary>
static class RecipeCard
{
    public static Element Build<T>(RecipeSize size) where T : BastilleRecipeContainer, new() => Driven<T>(card =>
    {
        card.recipeSize = size;
        return PaperPanel(
            Point().At(new Vector2(0.5f, 1), 0, -8).Named("press").Do(built => card.templateSocket = built.RectTransform!),
            Header(card).Top(96, 14, 22),
            Area(
                Area().With<CanvasGroup>(group => card.itemsCanvasGroup = group).Named("items")
                    .Do(built => card.itemsContainer = built.RectTransform!),
                Working(card),
                Picture("ui/well-chosen").Fill().Named("ready").Hidden().Do(built => card.redeemable = built).Containing(
                    Picture("icons/coupon-season").Size(150, 150).At(new Vector2(0.5f), 0, 26)
                        .With<CurrencySource>(source =>
                            (source.type, source.Enabled, card.currencySource) = (CurrencyType.SeasonalCoupons, false, source)),
                    Text("coupon_factory_ready".GetLocalization(), 32, Theme.Gain, FontWeight.ExtraBold).Bottom(50, 14, 10))
            ).Fill(24, 128, 24, 112),
            SunButton("", card.Press, size: 36).OnlyByClick().Named($"press-{size}").Bottom(90, 26, 24).Do(built =>
            {
                (card.recipeButton, card.recipeButtonTransform) = (built.GetComponent<Button>()!, built.RectTransform!);
                // Its face follows from what it does.
                card.recipeButton.Transition = SelectableTransition.None;
                card.buttonText = built.GetComponentInChildren<TextLabel>(includeInactive: true)!;
                built.Find("Face")!.Transform.Build(Icon("icons/video", 46).At(new Vector2(0, 0.5f), 46).Do(icon => card.videoIcon = icon));
            }));
    });

    static Element Header(BastilleRecipeContainer card) => Area(
        Icon("icons/coupon-season", 62).At(new Vector2(0, 0.5f), 36),
        Text("", 42, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft)
            .Fill(76, 0, 120, 0).Out<TextLabel>(label => card.couponPrize = label),
        Row(8, Icon("glyphs/clock", 26, Theme.Muted), Text("", 26, Theme.Muted).Out<TextLabel>(label => card.recipeTimerText = label))
            .Size(120, 50).At(new Vector2(1, 0.5f), 0, 0, new Vector2(1, 0.5f)));

    static Element Working(BastilleRecipeContainer card) => Well(
            TimerPill(220).At(new Vector2(0.5f), 0, 34).Do(built =>
                (card.recipeTimerController, card.runningTimerText) =
                    (built.GetComponent<TimerController>()!, built.GetComponentInChildren<TextLabel>(includeInactive: true)!)),
            ProgressBar(1).Size(220, 36).At(new Vector2(0.5f), 0, -44).Out<BarFillerV2>(bar => card.timerSlider = bar))
        .Named("working").Hidden().Do(built => card.recipeTimer = built);
}
