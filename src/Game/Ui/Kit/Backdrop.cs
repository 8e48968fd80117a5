using Harbinet.Engine;

namespace Harbinet.Ui.Kit;

/// <summary>Fills the window with the picture for its shape; what stands out is cut off.</summary>
public sealed class Backdrop : WindowFollower
{
    const float NearlySquare = 0.7f;

    /// <summary>What the pictures for both shapes are called.</summary>
    public string Key { get; set; } = "";

    /// <summary>The window has been fitted by now.</summary>
    protected override void OnStart() => FindPlace();

    public override void FindPlace()
    {
        var image = GetComponent<Image>()!;
        // In a window that is nearly square the wide picture loses only its sides; the upright one would lose its top and its ground.
        image.Sprite = Sprites.Get($"{Key}-{(Screen.Width > NearlySquare * Screen.Height ? "landscape" : "portrait")}");
        var picture = image.Sprite.Rect;
        var around = ((RectTransform)Transform.Parent!).Size;
        RectTransform.SizeDelta = picture.Size * MathF.Max(around.X / picture.Width, around.Y / picture.Height);
    }
}
