namespace Harbinet.Restaurant;

/// <summary>Small pieces that no screen of the restaurant holds all year round.</summary>
[Scene("Gallery.RestaurantPieces")]
sealed class RestaurantPiecesGallery : ScreenScene
{
    protected override Element Content() => Area(Fill(Theme.Night),
        Area(Picture("market/stall").Fill(), MarketChristmasLights.Build().Fill()).Size(972, 360)
            .In(new(0.5f, 1, 0, -260), new(0, 1, 500, -220, 0.9f)),
        Row(40, Ingredient("eggs", 2, 0), Ingredient("chocolate", 5, 1), Ingredient("milk", 1, 2))
            .Size(900, 240).In(new(0.5f, 1, 0, -640), new(0, 0.5f, 500, -90)),
        Flights().Size(900, 160).In(new(0.5f, 0.5f, 0, 60), new(0, 0, 500, 170)),
        TealButton("restaurant_race_today".GetLocalization(),
            static () => ServiceLocator.NavigationSystem.EnqueueNavigation(RaceIngredientScene.SceneName, null), size: 30)
            .Size(560, 90).Named("race today").In(new(0.5f, 0.5f, 0, -440), new(1, 0.5f, -440, 40)));

    static Element Ingredient(string id, long takes, int index) => ChristmasIngredientTemplate.Build().Layout(150, 150).Named(id)
        .Do(built => built.GetComponent<ChristmasIngredientTemplate>()!.Fill(
            Sprites.Get($"ingredients/{id}"), "currency.ingredient." + id, takes, 0.3f, index, forceRefill: true));

    static Element Flights() => Area(
        ChristmasCurrencyCGA.Build(),
        Icon("icons/gift", 110).At(new Vector2(1, 0.5f), -70).Named("gift"),
        CreamButton("x 12", null, size: 34).Size(180, 90).At(new Vector2(0, 0.5f), 100).Named("fly")
    ).Do(static built =>
    {
        var flights = built.GetComponentInChildren<ChristmasCurrencyCGA>(includeInactive: true)!;
        var start = built.Find("fly")!;
        var end = built.Find("gift")!;
        start.GetComponent<Button>()!.OnClick.AddListener(() => flights.StartCGA(12, start.RectTransform!, end.RectTransform!, 0));
    });
}
