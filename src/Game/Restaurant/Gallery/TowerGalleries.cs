using Harbinet.Economy;

namespace Harbinet.Restaurant;

/// <summary>The long explanation, which ends on a button.</summary>
[Scene("Gallery.RestaurantPages")]
sealed class RestaurantPagesGallery : ScreenScene
{
    protected override Element Content() => Area(Fill(Theme.Night),
        PaperPanel(
            PageLook.Build<FoodPalaceTutorialController>(static _ => { }),
            SunButton("food_palace_cook".GetLocalization(), size: 44).Size(360, 100).At(new Vector2(0.5f, 0), 0, -20).Named("begin").Hidden()
        ).Size(972, 1120).In(new(0.5f, 0.5f), new(0.5f, 0.5f, 0, 10, 0.86f))
            .Do(static built => built.GetComponentInChildren<FoodPalaceTutorialController>(includeInactive: true)!.startTutorial = built.Find("begin")!));
}

/// <summary>A tower of two storeys that lends itself to the guide.</summary>
[Scene("Gallery.RestaurantGuide")]
sealed class RestaurantGuideGallery : ScreenScene
{
    protected override Element Content()
    {
        var tower = new FoodPalaceTutorialContext();
        return Area(
            TowerLook.Sky(),
            ScrollView(Axis.Vertical, 0,
                Storey("restaurant/room-creperie", "Cook").Do(built => tower.tutorialFloor = built),
                Storey("restaurant/room-brasserie", "Build").Do(built => tower.baseFloor = built)
            ).Size(1080, 1088).In(new(0.5f, 0, 0, 560), new(0.5f, 0.5f, 400, -40, 0.8f)).Out<ScrollRect>(scroll => tower.scrollRect = scroll),
            SunButton("Guide", () => ServiceLocator.NavigationSystem.EnqueueNavigation("FoodPalaceTutorialPopup", tower), size: 40).Size(300, 100)
                .Named("guide").In(new(0.5f, 1, 0, -120), new(0, 1, 260, -120))
        ).Do(built =>
        {
            Button[] buttons = [.. built.GetComponentsInChildren<Button>(includeInactive: true).Where(static button => button.Name is "Cook" or "Build")];
            (tower.toStep3, tower.toStep4, tower.toStep5, tower.toEnd) = (buttons[1], buttons[1], buttons[0], buttons[0]);
        });
    }

    static Element Storey(string room, string action) => Area(
        Picture(room).At(new Vector2(0.5f)),
        TealButton(action, size: 40).Size(300, 100).At(new Vector2(0.5f), 60, -60).Named(action)
    ).Layout(TowerLook.Width, FloorLook.Height + TowerLook.BeamHeight);
}

/// <summary>Small pieces that no screen of the restaurant holds all year round.</summary>
[Scene("Gallery.RestaurantPieces")]
sealed class RestaurantPiecesGallery : ScreenScene
{
    protected override Element Content() => Area(Fill(Theme.Night),
        Area(Picture("market/stall").Fill(), MarketChristmasLights.Build().Fill()).Size(972, 360).In(new(0.5f, 1, 0, -260), new(0, 1, 500, -220, 0.9f)),
        Row(40, Ingredient("eggs", 2, 0), Ingredient("chocolate", 5, 1), Ingredient("milk", 1, 2))
            .Size(900, 240).In(new(0.5f, 1, 0, -640), new(0, 0.5f, 500, -90)),
        Flights().Size(900, 160).In(new(0.5f, 0.5f, 0, 60), new(0, 0, 500, 170)),
        Collectable().Size(300, 300).In(new(0.5f, 0.5f, -280, -220), new(1, 1, -760, -240)),
        Row(12, [.. ((string[])["eggs", "nothing"]).Select(static id => Area().Layout(110, 110).With<Image>(image => image.Sprite = Pictures.GetSprite(id)))])
            .Size(300, 120).In(new(0.5f, 0.5f, 240, -200), new(1, 1, -300, -200)),
        TealButton("restaurant_race_today".GetLocalization(), static () => ServiceLocator.NavigationSystem.EnqueueNavigation(RaceIngredientScene.SceneName, null), size: 30)
            .Size(560, 90).Named("race today").In(new(0.5f, 0.5f, 0, -440), new(1, 0.5f, -440, 40)),
        Area(Picture("restaurant/wall")).Size(FloorLook.Width, FloorLook.Height).Named("wall")
            .With<FakeFloor>(static it => it.background = it.GetComponentInChildren<Image>(includeInactive: true)!)
            .With<SectionHook>(static it => it.sectionID = "wall").In(new(0.5f, 0, 0, 250, 0.8f), new(1, 0, -440, 220, 0.7f)));

    static SpriteIDConfig Pictures => new() { spritesID = [new("eggs", Sprites.Get("ingredients/eggs"))], defaultSprite = Sprites.Get("icons/ingredients") };

    static Element Ingredient(string id, long takes, int index) => ChristmasIngredientTemplate.Build().Layout(150, 150).Named(id)
        .Do(built => built.GetComponent<ChristmasIngredientTemplate>()!.Fill(Sprites.Get($"ingredients/{id}"), "currency.ingredient." + id, takes, 0.3f, index, forceRefill: true));

    static Element Flights() => Area(
        ChristmasCurrencyCGA.Build(),
        Icon("icons/gift", 110).At(new Vector2(1, 0.5f), -70).Named("gift"),
        CreamButton("x 12", null, size: 34).Size(180, 90).At(new Vector2(0, 0.5f), 100).Named("fly")
    ).Do(static built =>
    {
        var (flights, start, end) = (built.GetComponentInChildren<ChristmasCurrencyCGA>(includeInactive: true)!, built.Find("fly")!, built.Find("gift")!);
        start.GetComponent<Button>()!.OnClick.AddListener(() => flights.StartCGA(12, start.RectTransform!, end.RectTransform!, 0));
    });

    static Element Collectable() => Driven<CollectableObject>(static thing => Area(
        Picture("ui/rays", Color.White.WithAlpha(0)).Fill().Out<Image>(rays => thing.raysImage = rays),
        Icon("ingredients/strawberry", 180),
        Icon("icons/tag-x2", 80).At(Vector2.One, -60, -60).Scaled(0).Do(built => thing.plusOneSprite = built.RectTransform!)
    )).With<CanvasGroup>().With<CurrencySource>(static source => source.Enabled = false).Named("strawberry")
        .Pressable<CollectableObject>(static thing => thing.CollectObject())
        .Do(static built =>
        {
            var thing = built.GetComponent<CollectableObject>()!;
            (thing.rectTransform, thing.canvasGroup, thing._currencySource) = (built.RectTransform!, built.GetComponent<CanvasGroup>()!, built.GetComponent<CurrencySource>()!);
            thing.Oscillate();
        });
}
