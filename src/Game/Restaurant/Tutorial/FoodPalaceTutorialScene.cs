using Harbinet.NewHome;

namespace Harbinet.Restaurant;

/// <summary>The foot of the tower, with the first floor's parts put there by hand, and what guides the player over it.</summary>
[Scene(SceneName)]
sealed class FoodPalaceTutorialScene : PanelScene<PanelSceneController>
{
    public const string SceneName = "FoodPalaceV2TutorialPanel";

    const float Storey = FloorLook.Height + TowerLook.BeamHeight;

    protected override void SetUp(PanelSceneController screen)
    {
        screen.visibilityP = screen.visibilityL = UserInfoBarComponent.InfoBarVisibility.CompleteShowWithBackButton;
        (screen.disableBackground, screen.backBehaviour, screen.sceneBundles) = (true, BackBehaviour.Redirect, [BundleGroup.FoodPalace]);
    }

    protected override Element Content(PanelSceneController screen) => Driven<FoodPalaceTutorialPanelController>(static guide => Area(
        TowerLook.Sky(),
        Tower(guide).Size(TowerLook.Width, Storey * 5).At(new Vector2(0.5f, 0), pivot: new Vector2(0.5f, 0))
            .In(new(0.5f, 0, 0, -28), new(0.5f, 0, 400, -28, 0.86f)),
        ChefChoice(guide).Size(760, 640).In(new(0.5f, 0.5f, 0, -190), new(0.5f, 0.5f, 400, 0, 0.9f)),
        Area(Area().With<FocusShade>(shade => (guide.shade, shade.Color) = (shade, Theme.Scrim.WithAlpha(0.7f))))
            .Named("shade").With<CanvasGroup>().Out<CanvasGroup>(group => guide.overlay = group),
        Area().Size(200, 200).Named("focus").Do(built => guide.shade.focus = guide.focusMask = built.RectTransform!),
        Fill(Theme.Scrim.WithAlpha(0.7f)).Named("flash").With<CanvasGroup>(group => (guide.focusFlash = group).BlocksRaycasts = false),
        Place(new(0.5f, 0.5f, 0, 420), new(0.5f, 0.5f, -440, 60, 0.86f), place => guide.dialog0Transform = place),
        Place(new(0.5f, 0.5f, 0, 360), new(0.5f, 0.5f, -440, 60, 0.86f), place => guide.dialog1Transform = place),
        Place(new(0.5f, 0.5f, 0, 360), new(0.5f, 0.5f, -440, 60, 0.86f), place => guide.dialog2Transform = place),
        Place(new(0.5f, 0.5f, 0, 520), new(0.5f, 0.5f, -440, 60, 0.86f), place => guide.dialog3Transform = place),
        Dialog(guide),
        Picture("hosts/hand-cursor").Scaled(0.7f).Named("hand").With<TappingHand>().Do(built => guide.hand = built)));

    static Element Tower(FoodPalaceTutorialPanelController guide) => Area(
        TowerLook.Street().Bottom(FloorLook.Height).Out<BasementCell>(street => (guide.basement, guide.chefStart) = (street, street.start)),
        Area(
            Picture("restaurant/pier").Box(-36, 0, 36, FloorLook.Height),
            Picture("restaurant/pier").Box(FloorLook.Width, 0, 36, FloorLook.Height),
            FloorLook.Background().Out<FloorBackground>(part => guide.background = part),
            FloorLook.UnderConstruction().Out<FloorUnderConstruction>(part => guide.underConstruction = part)
                .Do(built => guide.activateButton = ButtonIn(built, "open floor")),
            FloorLook.Redeem().Out<FloorRedeemProduct>(part => guide.redeem = part)
                .Do(built => guide.redeemButton = ButtonIn(built, "collect dish")),
            FloorLook.Cook().Out<FloorAnimator>(part => guide.floorAnimator = part),
            DishCards.RecipeReady().Out<FloorRecipeReady>(part => guide.recipeReady = part)
                .Do(built =>
                    (guide.chefChooseButton, guide.startRecipeButton) = (ButtonIn(built, "cook's place"), ButtonIn(built, "cook"))),
            FloorLook.Timer().Out<FloorTimer>(part => guide.timer = part),
            // The whole room: the dish, its time, and the cook at the stove.
            Area().Box(18, 18, 972, 484).Named("preparation")
                .Do(built => (guide.preparationSpot, guide.startPreparationScale) = (built.RectTransform!, new Vector2(2))),
            Area(
                DarkPlate(),
                WhiteText("", 38).Top(60, 30, 24).Out<TextLabel>(label => guide.floorTitle = label),
                SunButton("food_palace_build_free".GetLocalization(), guide.ProceedToNextStep, size: 44).Size(340, 108)
                    .At(new Vector2(0.5f, 0), 0, 84).Named("build floor").Out<Button>(button => guide.buildFloorButton = button)
            ).Size(552, 260).At(new Vector2(0.5f)).Named("first floor").Do(built => guide.buyFloorPanel = built)
        ).Size(FloorLook.Width, FloorLook.Height).At(new Vector2(0.5f, 0), 0, Storey, new Vector2(0.5f, 0)).Named("first floor's room"),
        Area([.. Enumerable.Range(2, 3).SelectMany(static storey => (Element[])
        [
            Picture("restaurant/wall").Size(FloorLook.Width, FloorLook.Height)
                .At(new Vector2(0.5f, 0), 0, storey * Storey, new Vector2(0.5f, 0)).Named("upper floor"),
            Picture("restaurant/pier").At(new Vector2(0, 0), 0, storey * Storey, Vector2.Zero),
            Picture("restaurant/pier").At(new Vector2(1, 0), 0, storey * Storey, new Vector2(1, 0)),
        ])]).Do(built => guide.upperFloors =
            [.. built.GetComponentsInChildren<Image>(includeInactive: true).Where(static image => image.Name == "upper floor")]),
        Area([.. Enumerable.Range(1, 4).Select(static storey =>
            Picture("restaurant/beam").At(new Vector2(0.5f, 0), 0, storey * Storey - TowerLook.BeamHeight, new Vector2(0.5f, 0)))]));

    static Element ChefChoice(FoodPalaceTutorialPanelController guide) =>
        PopupPanel("food_palace_choose_chef".GetLocalization(), null, false,
            Area(
                Picture("ui/well").Fill(),
                FloorChefButton.BuildPortrait().Box(27, 16, 186, 186).Out<FloorChefButton>(cook => guide.chefPicture = cook),
                Icon("ui/step-done", 64).At(new Vector2(1, 1), -16, -18).Named("chosen").Do(built => guide.chefCheck = built),
                Text("food_palace_chef_choose_not_busy".GetLocalization(), 30, Theme.Gain)
                    .Bottom(44, 16).Do(built => guide.chefStatusLabel = built)
            ).Size(240, 270).At(new Vector2(0.5f), 0, 40).Named("first cook").Pressable()
                .Out<Button>(button => guide.chefPictureButton = button),
            SunButton("food_palace_hire_free".GetLocalization(), size: Theme.MainButtonText).Size(440, 112)
                .At(new Vector2(0.5f, 0), 0, 104).Named("hire cook").Out<Button>(button => guide.moveChefButton = button)
        ).With<CanvasGroup>().Out<CanvasGroup>(group => guide.chefChoice = group);

    static Element Dialog(FoodPalaceTutorialPanelController guide) => PaperPanel(
        Point().At(Vector2.Zero, 130, 22).Named("speaker").Do(built => guide.dialogChefSocket = built.Transform),
        Text("", 34, wrap: true, align: TextAlignment.MiddleLeft).Fill(250, 56, 40, 30).With<CanvasGroup>()
            .Do(built => (guide.dialogLabel, guide.dialogText) = (built.GetComponent<TextLabel>()!, built.GetComponent<CanvasGroup>()!)),
        Row(14, Picture("ui/dot"), Picture("ui/dot"), Picture("ui/dot")).Size(130, 30).At(new Vector2(0, 0), 320, 36)
            .Do(built => guide.dots = built.GetComponentsInChildren<Image>(includeInactive: true)),
        SunButton("home_tour_forward".GetLocalization(), guide.ProceedToNextStep, size: 36).AsSwitch().Size(260, 88)
            .At(new Vector2(1, 0), -150, -14).Named("tutorial next").Do(built => guide.mainButton = built)
    ).Size(972, 260).Named("dialog").With<CanvasGroup>().Out<CanvasGroup>(group => guide.dialog = group);

    static Element Place(Spot upright, Spot wide, Action<RectTransform> take) =>
        Point().Named("dialog's place").Do(built => take(built.RectTransform!)).In(upright, wide);

    static Button ButtonIn(SceneObject part, string name) => part.Find(name)!.GetComponent<Button>()!;
}

/// <summary>A hand that taps, a few times at a time.</summary>
sealed class TappingHand : Component
{
    protected override void OnEnable() =>
        Transform.TweenScale(0.6f, 0.4).SetEase(Ease.InOutSine).SetLoops(8, LoopType.Yoyo);

    protected override void OnDisable()
    {
        Tweens.Kill(Transform);
        Transform.LocalScale = new Vector3(0.7f, 0.7f, 1);
    }
}
