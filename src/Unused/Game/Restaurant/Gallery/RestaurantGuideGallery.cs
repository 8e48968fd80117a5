using Harbinet.Economy;

namespace Harbinet.Restaurant;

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
            ).Size(1080, 1088).In(new(0.5f, 0, 0, 560), new(0.5f, 0.5f, 400, -40, 0.8f))
                .Out<ScrollRect>(scroll => tower.scrollRect = scroll),
            SunButton("Guide", () => ServiceLocator.NavigationSystem.EnqueueNavigation("FoodPalaceTutorialPopup", tower), size: 40)
                .Size(300, 100).Named("guide").In(new(0.5f, 1, 0, -120), new(0, 1, 260, -120))
        ).Do(built =>
        {
            Button[] buttons =
                [.. built.GetComponentsInChildren<Button>(includeInactive: true).Where(static button => button.Name is "Cook" or "Build")];
            (tower.toStep3, tower.toStep4, tower.toStep5, tower.toEnd) = (buttons[1], buttons[1], buttons[0], buttons[0]);
        });
    }

    static Element Storey(string room, string action) => Area(
        Picture(room).At(new Vector2(0.5f)),
        TealButton(action, size: 40).Size(300, 100).At(new Vector2(0.5f), 60, -60).Named(action)
    ).Layout(TowerLook.Width, FloorLook.Height + TowerLook.BeamHeight);
}

/// <summary>An ingredient that floats before a wall until it is taken.</summary>
[Scene("Gallery.RestaurantFinds")]
sealed class RestaurantFindsGallery : ScreenScene
{
    protected override Element Content() => Area(Fill(Theme.Night),
        Picture("restaurant/wall").Size(FloorLook.Width, FloorLook.Height).At(new Vector2(0.5f))
            .With<SectionHook>(static it => it.sectionID = "wall"),
        Collectable().Size(300, 300).At(new Vector2(0.5f)));

    static Element Collectable() => Driven<CollectableObject>(static thing => Area(
        Picture("ui/rays", Color.White.WithAlpha(0)).Fill().Out<Image>(rays => thing.raysImage = rays),
        Icon("ingredients/strawberry", 180),
        Icon("icons/tag-x2", 80).At(Vector2.One, -60, -60).Scaled(0).Do(built => thing.plusOneSprite = built.RectTransform!)
    )).With<CanvasGroup>().With<CurrencySource>(static source => source.Enabled = false).Named("strawberry")
        .Pressable<CollectableObject>(static thing => thing.CollectObject())
        .Do(static built =>
        {
            var thing = built.GetComponent<CollectableObject>()!;
            (thing.rectTransform, thing.canvasGroup, thing._currencySource) =
                (built.RectTransform!, built.GetComponent<CanvasGroup>()!, built.GetComponent<CurrencySource>()!);
            thing.Oscillate();
        });
}
