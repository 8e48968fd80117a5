namespace Harbinet.Engine;

/// <summary>Shows a texture, or a part of it.</summary>
public sealed class RawImage : Graphic
{
    Texture? texture;
    Rect uvRect = new(0, 0, 1, 1);

    public Texture? Texture { get => texture; set => Set(ref texture, value); }

    /// <summary>The part that shows, as shares from the lower left. Beyond 0 to 1 the texture repeats.</summary>
    public Rect UvRect { get => uvRect; set => Set(ref uvRect, value); }

    public void SetNativeSize()
    {
        if (!texture.IsPresent())
            return;
        RectTransform.AnchorMax = RectTransform.AnchorMin;
        RectTransform.SizeDelta = new(texture.Width * uvRect.Width, texture.Height * uvRect.Height);
    }

    public override void Draw(DrawContext context) { }
}
