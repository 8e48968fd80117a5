namespace Harbinet.Restaurant;

/// <summary>A storey that is nothing but wall, and pictures that are found by their ids.</summary>
[Scene("Gallery.RestaurantWall")]
sealed class RestaurantWallGallery : ScreenScene
{
    protected override Element Content() => Area(Fill(Theme.Night),
        Row(12, [.. ((string[])["eggs", "nothing"])
            .Select(static id => Area().Layout(110, 110).With<Image>(image => image.Sprite = Pictures.GetSprite(id)))])
            .Size(300, 120).In(new(0.5f, 0.5f, 240, -200), new(1, 1, -300, -200)),
        Area(Picture("restaurant/wall")).Size(FloorLook.Width, FloorLook.Height).Named("wall")
            .With<FakeFloor>(static it => it.background = it.GetComponentInChildren<Image>(includeInactive: true)!)
            .In(new(0.5f, 0, 0, 250, 0.8f), new(1, 0, -440, 220, 0.7f)));

    static SpriteIDConfig Pictures =>
        new() { spritesID = [new("eggs", Sprites.Get("ingredients/eggs"))], defaultSprite = Sprites.Get("icons/ingredients") };
}
