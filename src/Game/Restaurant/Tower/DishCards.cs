using Harbinet.Ads;

namespace Harbinet.Restaurant;

/// <summary>The cards on an open floor that show the dish it is set to make. Places count from the card's top left corner.</summary>
static class DishCards
{
    const float TurnSeconds = 0.1f;

    public static Element RecipeNotReady() => Card<FloorRecipeNotReady>("ui/panel", static card => Area(
        Dish(card), PortionsTag.Build().Box(14, 6, 84, 84).Out<PortionsTag>(tag => card.counter = tag),
        Text("", 28, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft)
            .Box(204, 26, 220, 50).Out<TextLabel>(label => card.nameText = label),
        Prize(card),
        Icon("glyphs/clock", 24, Theme.Muted).Box(204, 138, 26, 26),
        Row(9, [.. Enumerable.Range(0, 4).Select(static _ => RecipeIngredient.Build().Layout(100, 132))]).Box(20, 182, 436, 132)
            .Do(built => card.neededIngredients = built.GetComponentsInChildren<RecipeIngredient>(includeInactive: true)),
        ProgressBar(0, format: "{0} / {1}").Out<BarFillerV2>(bar => card.ingredientBar = bar).Box(25, 328, 426, 36),
        RoundButton("cream", "glyphs/info", card.OnInfoPressed, 64).Named("dish info").At(new Vector2(1, 1), -20, -18),
        Area(Picture("ui/round-cream").Fill(), Picture("cooks/portrait-empty", Color.Hex("B98E55")).Inset(16))
            .Box(-176, 262, 144, 154).Named("no cook").Pressable(card.OnMissingChefClicked).Do(built => card.missingChefPic = built)));

    public static Element RecipeInfo() => Card<FloorRecipeInfo>("ui/panel", static card => Area(
        Dish(card), Details(card), Prize(card),
        TealButton("food_palace_change".GetLocalization(), card.OnChangeRecipe, "icons/video", 34)
            .Box(110, 236, 256, 92).Named("change dish").WithTicketSign().Out<Button>(button => card.changeRecipeButton = button),
        RoundButton("cream", "glyphs/close", card.OnCloseInfo, 64).Named("close dish").At(new Vector2(1, 1), -20, -18)));

    public static Element RecipeReady() => Card<FloorRecipeReady>("restaurant/card-ready", static card => Area(
        Dish(card), Details(card), Prize(card),
        Area(
            Picture("ui/glow").Inset(-60).Out<Image>(glow => card.glowImages = [glow]),
            Picture("cooks/portrait-empty", Color.Hex("B98E55")).Fill().Do(built => card.defaultChefSpriteObj = built),
            Area().Do(built => card.chefPicSocket = built.Transform),
            Icon("ui/step-done", 44).At(new Vector2(1, 0), -14, 16).Do(built => card.checkImg = built),
            Icon("ui/badge-add", 60).At(new Vector2(1, 0), -12, 14).Named("add").Do(built => card.fakeAddButton = built)
        ).Box(40, 204, 156, 156).Named("cook's place").Pressable(card.OnChefPressed),
        CreamButton("food_palace_change".GetLocalization(), card.OnChangeRecipePressed, "icons/video", 32)
            .Box(214, 186, 242, 84).Named("change dish").WithTicketSign().Out<Button>(button => card.changeRecipeButton = button),
        SunButton("food_palace_cook".GetLocalization(), card.StartProductionAction, size: 40).Box(214, 278, 242, 92).Named("cook")
            .Out<Button>(button => card.prepareButton = button),
        // It takes the presses of the button that can't be used without a cook.
        Area().Box(214, 278, 242, 92).Named("cook missing").Pressable(card.OnClickWhenChefMissing)
            .Out<Button>(button => card.missingChefButton = button)));

    /// <summary>Cards turn about their upright axis: one goes as the other comes.</summary>
    static Element Card<T>(string ground, Func<T, Element> content) where T : FloorBaseRecipe, new() => Driven<T>(card => Area(
        Area(Around("ui/shadow-button", 0.8f, 0.7f), Picture(ground).Fill().Blocking(), content(card))
            .Box(FloorLook.CardX, FloorLook.CardY, FloorLook.CardWidth, FloorLook.CardHeight).Named("card")
            .With<TransformScaleAnimation>(static come =>
                (come.startingScale, come.duration, come.delay) = (new Vector2(0, 1), TurnSeconds, TurnSeconds))
            .With<TransformScaleAnimation>(static go =>
            {
                go.id = "Exit";
                go.startingScale = Vector2.One;
                go.targetScale = new Vector2(0, 1);
                go.duration = TurnSeconds;
            })));

    static Element Dish(FloorBaseRecipe card) =>
        Picture("dishes/gratin").Box(22, 8, 172, 172).Named("dish").Out<Image>(image => card.recipeImage = image);

    static Element Prize(FloorBaseRecipe card) =>
        Text("", 36, Theme.Gain, FontWeight.ExtraBold, TextAlignment.CapitalLeft)
            .Box(204, 76, 250, 56).Named("pays").Out<TextLabel>(label => card.prize = label);

    static Element Details(FloorRecipeReadyOrInfo card) => Area(
        Text("", 28, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft).Box(204, 26, 236, 50)
            .Out<TextLabel>(label => card.recipeQuantityAndNameText = label),
        Icon("glyphs/clock", 24, Theme.Muted).Box(204, 138, 26, 26),
        Text("", 26, Theme.Muted, align: TextAlignment.CapitalLeft).Box(238, 132, 190, 36)
            .Out<TextLabel>(label => card.recipeTimeText = label));
}
