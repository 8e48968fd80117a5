namespace Harbinet.Ui.Kit;

/// <summary>The ground of a screen that is about a place: the place itself, out of focus and at dusk.</summary>
public sealed class PlaceBackdrop : Component
{
    const int Width = 160, Height = 120;
    const float Softness = 6;

    static readonly Color Dusk = Color.Lerp(Color.Hex("6FA8DC"), Theme.Scrim, 0.62f);

    RawImage image = null!;
    string? firstPicture;
    Color light;
    Sprite? shown;

    /// <param name="picture">Such as "table/place-old-harbour"; without one it is told later.</param>
    public static Element Build(string? picture = null) => Kit.Area(Kit.Fill(Theme.Scrim), Soft(Dusk, picture)
        .With<AspectRatioFitter>(static it => (it.AspectMode, it.AspectRatio) = (AspectMode.EnvelopeParent, (float)Width / Height)));

    /// <summary>Where a window is wider than the picture itself, the place goes on beside it, in its own light and with the horizon as high.</summary>
    public static Element Beside() => Soft(Color.White);

    public void Show(string picture) => Show(Sprites.Get(picture));

    public void Show(Sprite picture)
    {
        if (picture == shown)
            return;
        shown = picture;
        Destroy(image.Texture);
        var soft = RenderTexture.Softened(picture.Texture, Width, Height, Softness, light);
        (soft.IsKeptSpread, image.Texture) = (true, soft);
        image.Enabled = true;
    }

    /// <summary>One that stays hidden costs nothing.</summary>
    protected override void OnStart()
    {
        if (firstPicture is not null && !image.Enabled)
            Show(firstPicture);
    }

    protected override void OnEnd() => Destroy(image.Texture);

    static Element Soft(Color light, string? picture = null) => Kit.Area()
        .With<RawImage>(static it => (it.RaycastTarget, it.Enabled) = (false, false))
        .With<PlaceBackdrop>(it => (it.image, it.light, it.firstPicture) = (it.GetComponent<RawImage>()!, light, picture));
}
