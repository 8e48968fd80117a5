namespace Harbinet.Restaurant;

/// <summary>The tower's masonry: what stands between and around the floors.</summary>
static class TowerLook
{
    public const float Width = 1080;

    public const float BeamHeight = 48;

    const float PierWidth = 36, RoofHeight = 360, StreetHeight = 520;

    /// <summary>On each side of the house the widest window shows more than one length of the cobbles.</summary>
    const float CobblesWidth = 1080, CobblesTop = 456;

    public static Element Sky() => Backdrop("restaurant/sky").Named("sky");

    public static Element Roof() => Picture("restaurant/roof").Size(Width, RoofHeight).Layout(Width, RoofHeight);

    /// <summary>The floor's own rectangle is the room; the outer walls stand beside it.</summary>
    public static Element Storey() => Area(
        Picture("restaurant/pier").Box(0, 0, PierWidth, FloorLook.Height),
        Picture("restaurant/pier").Box(Width - PierWidth, 0, PierWidth, FloorLook.Height),
        Area().Box(PierWidth, 0, FloorLook.Width, FloorLook.Height).With<FloorManager>()
    ).Layout(Width, FloorLook.Height);

    public static Element Beam() => Picture("restaurant/beam").Layout(Width, BeamHeight);

    public static Element Street() => Area(
        Cobbles(-2 * CobblesWidth), Cobbles(-CobblesWidth), Cobbles(Width), Cobbles(Width + CobblesWidth),
        BasementCell.Build()
    ).Layout(Width, StreetHeight);

    static Element Cobbles(float x) => Picture("restaurant/street").Box(x, CobblesTop, CobblesWidth, 64);
}
