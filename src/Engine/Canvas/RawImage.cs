namespace Harbinet.Engine;

/// <summary>Shows a texture.</summary>
public sealed class RawImage : Graphic
{
    Texture? texture;

    public Texture? Texture { get => texture; set => Set(ref texture, value); }

    protected internal override Rect? DrawnArea => RectTransform.Rect;

    public void SetNativeSize()
    {
        if (!texture.IsPresent())
            return;
        RectTransform.AnchorMax = RectTransform.AnchorMin;
        RectTransform.SizeDelta = new(texture.Width, texture.Height);
    }

    public override void Draw(DrawContext context)
    {
        if ((texture.OrNull() ?? Material.OrNull()?.GetTexture("_MainTex").OrNull()) is { } shown)
            context.DrawTexture(shown, RectTransform.Rect, Color);
        else
            context.FillRect(RectTransform.Rect, Color);
    }
}
