namespace Harbinet.Ui;

/// <summary>The ground of a screen that is about a place: the place itself, out of focus and at dusk.</summary>
public sealed class PlaceBackdrop : Component
{
    const int Width = 160, Height = 120;
    const float Softness = 6;

    static readonly Color Dusk = Color.Lerp(Color.Hex("6FA8DC"), Theme.Scrim, 0.62f);

    RawImage image = null!;
    string? firstPicture;

    /// <param name="picture">Such as "table/place-old-harbour"; without one it is told later.</param>
    public static Element Build(string? picture = null) => Kit.Area(Kit.Fill(Theme.Scrim), Kit.Area()
        .With<RawImage>(static it => (it.RaycastTarget, it.Enabled) = (false, false))
        .With<AspectRatioFitter>(static it => (it.AspectMode, it.AspectRatio) = (AspectMode.EnvelopeParent, (float)Width / Height))
        .With<PlaceBackdrop>(it => (it.image, it.firstPicture) = (it.GetComponent<RawImage>()!, picture)));

    public void Show(string picture) => Show(Sprites.Get(picture));

    public void Show(Sprite picture)
    {
        Destroy(image.Texture);
        (image.Texture, image.Enabled) = (Soften(picture, Dusk), true);
    }

    /// <summary>The caller destroys it.</summary>
    internal static RenderTexture Soften(Sprite picture, Color light)
    {
        var soft = RenderTexture.Softened(picture.Texture, Width, Height, Softness, light);
        soft.IsKeptSpread = true;
        return soft;
    }

    /// <summary>One that stays hidden costs nothing.</summary>
    protected override void OnStart()
    {
        if (firstPicture is not null && !image.Enabled)
            Show(firstPicture);
    }

    protected override void OnEnd() => Destroy(image.Texture);
}
