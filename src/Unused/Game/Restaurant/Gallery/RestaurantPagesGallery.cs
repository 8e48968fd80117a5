namespace Harbinet.Restaurant;

/// <summary>The long explanation, which ends on a button.</summary>
[Scene("Gallery.RestaurantPages")]
sealed class RestaurantPagesGallery : ScreenScene
{
    protected override Element Content() => Area(Fill(Theme.Night),
        PaperPanel(
            PageLook.Build<FoodPalaceTutorialController>(static _ => { }),
            SunButton("food_palace_cook".GetLocalization(), size: 44).Size(360, 100)
                .At(new Vector2(0.5f, 0), 0, -20).Named("begin").Hidden()
        ).Size(972, 1120).In(new(0.5f, 0.5f), new(0.5f, 0.5f, 0, 10, 0.86f))
            .Do(static built =>
                built.GetComponentInChildren<FoodPalaceTutorialController>(includeInactive: true)!.startTutorial = built.Find("begin")!));
}
