using TappingHand = ZivazoV2.TappingHand;

namespace Zivazo;

/// <summary>The printer explains; beside him stands a press, first at work, then the player's own.</summary>
[Scene(CouponsFactoryTutorialSceneController.SceneName)]
sealed class CouponsFactoryTutorialScene : PopupScene<CouponsFactoryTutorialSceneController>
{
    const int Items = 4;

    protected override Element Content(CouponsFactoryTutorialSceneController popup) => Area(
        Area(
            Point().In(new(0, 0, 290, 0, 1.1f), new(0, 0, 420, 0, 1.2f)).Named("fox").Do(built => popup.foxSocket = built.Transform),
            Balloon("down", hot: false, Text("", 36, wrap: true).Inset(16).Out<TextLabel>(label => popup.balloonText = label))
                .Size(620, 230).In(new(0.5f, 0, -180, 900), new(0, 0, 400, 880)).With<CanvasGroup>(group => popup.balloonCg = group)
                .Do(built => popup.balloonTranf = built.Transform),
            Ingredients(popup), OwnPress(popup),
            SunButton("got_it".GetLocalization(), popup.Continue, size: Theme.MainButtonText).Named("continue").Size(420, 130)
                .In(new(1, 0, -260, 180), new(1, 0, -560, 130)).Out<Button>(button => popup.continueBtn = button)
        ).Either(static room => room.Size(1080, 1920), static room => room.Size(1920, 1080)));

    static Element Ingredients(CouponsFactoryTutorialSceneController popup) => Area(
            Point().At(new Vector2(0.5f, 0), 0, 250).Do(built => popup.step0.templateSocket = built.Transform),
            PaperPanel(Area([.. Enumerable.Range(0, Items).Select(index => Well(
                    Picture("factory/paper").At(new Vector2(0.5f))
                        .Out<Image>(image => popup.step0.ingredientImages = [.. popup.step0.ingredientImages, image]))
                .Part(Axis.Horizontal, index, Items, 16))]).Inset(34)).Size(700, 240).At(new Vector2(0.5f, 0), 0, 120))
        .Size(720, 600).In(new(0.5f, 0, 0, 1330), new(1, 0, -560, 560)).Do(built => popup.step0.container = built);

    static Element OwnPress(CouponsFactoryTutorialSceneController popup) => Area(
            RecipeCard.Build<CouponsFactoryTutorialRecipe>(RecipeSize.Small).Out<CouponsFactoryTutorialRecipe>(card =>
            {
                card.tutorialRecipe.cost = [.. ServiceLocator.CouponsFactoryDataGetter.ItemInventory
                    .Select(static item => new PaymentAmount { id = item.id, amount = 1 })];
                (card.tutorialRecipe.rewards, card.tutorialRecipe.baseDuration) =
                    ([new() { id = "currency.seasonCoupons", amount = 1 }], "10s");
                popup.step1.recipe = card;
            }).With<CanvasGroup>(group => popup.step1.cg = group),
            TappingHand.Build(() => popup.step1.recipe.recipeButtonTransform).Do(built => popup.step1.hand = built),
            WhiteText("coupons_tutorial_label".GetLocalization(), 32).Size(600, 50)
                .At(new Vector2(0.5f, 0), 0, -40).Do(built => popup.step1.label = built))
        .Size(426, 565).In(new(1, 0, -270, 420), new(1, 0, -560, 420)).Do(built => popup.step1.container = built);
}

/// <summary>What the presses take, how they work and what they give.</summary>
public sealed class CouponFactoryInfoSceneController : PopupSceneController
{
    public const string SceneName = "CouponFactoryInfoPopup";

    public Image[] imageIngredients = [];
    public Transform recipeSocket = null!, redeemSocket = null!;

    protected override void OnStart()
    {
        base.OnStart();
        if (CouponFactory.Current is not { } look)
            return;
        foreach (var (image, picture) in imageIngredients.Zip(look.ingredients))
            image.Sprite = picture;
        look.playableSmall?.Build(recipeSocket).GetComponentInChildren<Animator>()?.SetTrigger(AnimatorParams.OnGoing);
        look.prizeInfo?.Build(redeemSocket);
    }
}

[Scene(CouponFactoryInfoSceneController.SceneName)]
sealed class CouponFactoryInfoScene : PopupScene<CouponFactoryInfoSceneController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(1140);

    protected override Element Content(CouponFactoryInfoSceneController popup) =>
        PopupPanel("coupon_factory_event".GetLocalization(), popup.Close, false,
            Line(0, "coupon_factory_info_items", Area([.. Enumerable.Range(0, 4).Select(index =>
                Picture("factory/paper").Size(94, 94).Cell(index, 2, 2, 0).Size(94, 94)
                    .Out<Image>(image => popup.imageIngredients = [.. popup.imageIngredients, image]))]).Inset(20)),
            Line(1, "coupon_factory_info_press",
                Point().Scaled(0.66f).At(new Vector2(0.5f, 0), 0, 24).Do(built => popup.recipeSocket = built.Transform)),
            Line(2, "coupon_factory_info_coupons", Area().Do(built => popup.redeemSocket = built.Transform)),
            SunButton("got_it".GetLocalization(), popup.Close, size: Theme.MainButtonText).Named("ok").Bottom(126, 52, 160));

    static Element Line(int index, string key, Element picture) => Well(
        Area(picture).LeftColumn(250),
        Text(key.GetLocalization(), 34, align: TextAlignment.CapitalLeft, wrap: true).Fill(264, 12, 30, 12)).Top(250, 92 + index * 268, 54);
}
