namespace Harbinet.Ui;

/// <summary>The parts that screens are made of, in the game's look. Use with <c>using static</c>.</summary>
public static partial class Kit
{
    /// <summary>An invisible area that fills its parent.</summary>
    public static Element Area(params Element[] children) => parent =>
    {
        var area = SceneObject.Rect("Area", parent);
        area.RectTransform!.Stretch();
        area.Transform.Build(children);
        return area;
    };

    /// <summary>An area without extent, from which something hangs or to which something flies.</summary>
    public static Element Point() => Area().Size(0, 0);

    /// <summary>A picture of the game's set at its own size; those with borders stretch without distortion.</summary>
    public static Element Picture(string key, Color? tint = null) => parent =>
    {
        var sprite = Sprites.Get(key);
        var shown = SceneObject.Rect(key[(key.LastIndexOf('/') + 1)..], parent);
        shown.RectTransform!.SizeDelta = sprite.Rect.Size;
        // The pictures' pivots mark the optical middle, or the point by which a tail hangs on its balloon.
        shown.RectTransform.Pivot = sprite.Pivot / sprite.Rect.Size;
        shown.AddComponent<Image>(image =>
        {
            image.Sprite = sprite;
            image.ImageType = sprite.Border == Vector4.Zero ? ImageType.Simple : ImageType.Sliced;
            image.Color = tint ?? Color.White;
            image.RaycastTarget = false;
        });
        return shown;
    };

    /// <summary>The picture of a place over the whole window, whichever way that lies.</summary>
    public static Element Backdrop(string key) => Picture($"{key}-portrait").With<Backdrop>(it => it.Key = key);

    /// <summary>A picture drawn this high, as wide as it then is.</summary>
    public static Element Icon(string key, float height, Color? tint = null)
    {
        var natural = Sprites.Get(key).Rect.Size;
        var width = natural.X * height / natural.Y;
        return Picture(key, tint).Size(width, height).Layout(width, height);
    }

    /// <summary>
    /// The view of a place in its gold frame. It is never distorted: where the frame has no room for it all, the sky is cut off.
    /// </summary>
    public static Element FramedPicture(string key) => Area(
        Picture("ui/plate-dark").Inset(3).With<Mask>().Containing(Picture(key).With<AspectRatioFitter>(fitter =>
        {
            fitter.RectTransform.Pivot = new Vector2(0.5f, 0);
            var size = Sprites.Get(key).Rect.Size;
            (fitter.AspectMode, fitter.AspectRatio) = (AspectMode.EnvelopeParent, size.X / size.Y);
        })),
        Picture("ui/picture-frame").Fill());

    /// <summary>A single colour.</summary>
    public static Element Fill(Color color) => parent =>
    {
        var filled = SceneObject.Rect("Fill", parent);
        filled.RectTransform!.Stretch();
        filled.AddComponent<Image>(image =>
        {
            image.Color = color;
            image.RaycastTarget = false;
        });
        return filled;
    };

    /// <summary>A shadow or glow around its parent, reaching past the edges as far as the picture does.</summary>
    public static Element Around(string key, float scale = 1, float alpha = 1) =>
        Picture(key, Color.White.WithAlpha(alpha)).Do(built =>
        {
            var pad = built.GetComponent<Image>()!.Sprite!.Pad * scale;
            built.RectTransform!.Stretch(-pad.X, -pad.Y, -pad.Z, -pad.W);
            built.GetComponent<Image>()!.PixelsPerUnitMultiplier = 1 / scale;
        });

    /// <summary>A cut-out in the shape of the element's rectangle: nothing inside shows beyond it.</summary>
    public static Element Window(params Element[] children) => Area(children).With<RectMask>();
}
