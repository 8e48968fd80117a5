namespace Harbinet.Ui;

/// <summary>Fills the window with the picture for its shape; what stands out is cut off.</summary>
public sealed class Backdrop : WindowFollower
{
    const float NearlySquare = 0.7f, VeryWide = 2.2f;

    /// <summary>How high in the pictures the terrace's lanterns hang, just below the top bar.</summary>
    const float Lanterns = 0.85f;

    /// <summary>What the pictures for both shapes are called.</summary>
    public string Key { get; set; } = "";

    /// <summary>Which height of the picture a very wide window shows: the ground, unless the screen lives from what hangs above.</summary>
    public float KeptWhenVeryWide { get; set; }

    /// <summary>The window has been fitted by now.</summary>
    protected override void OnStart() => FindPlace();

    public override void FindPlace()
    {
        var image = GetComponent<Image>()!;
        image.Sprite = Sprites.Get(PictureOf(Key));
        // The lanterns keep their place for as long as that leaves some ground. Beyond that they go, rather than hang behind the bar.
        var kept = new Vector2(0.5f, Screen.Width > VeryWide * Screen.Height ? KeptWhenVeryWide : Lanterns);
        RectTransform.AnchorMin = RectTransform.AnchorMax = RectTransform.Pivot = kept;
        RectTransform.AnchoredPosition = Vector2.Zero;
        RectTransform.SizeDelta = image.Sprite.Rect.Size * ScaleToFill(image.Sprite, ((RectTransform)Transform.Parent!).Size);
    }

    /// <summary>For the backdrop of a screen that may come next.</summary>
    public static void DrawAhead(string key) =>
        Sprites.DrawAhead(PictureOf(key), ScaleToFill(Sprites.Get(PictureOf(key)), new Vector2(Screen.Width, Screen.Height)));

    /// <summary>
    /// In a window that is nearly square the wide picture loses only its sides; the upright one would lose its top and its ground.
    /// </summary>
    static string PictureOf(string key) => $"{key}-{(Screen.Width > NearlySquare * Screen.Height ? "landscape" : "portrait")}";

    static float ScaleToFill(Sprite picture, Vector2 room) => MathF.Max(room.X / picture.Rect.Width, room.Y / picture.Rect.Height);
}
