using System.Numerics;

namespace Harbinet.Engine;

/// <summary>Shows a texture, or a part of it.</summary>
public sealed class RawImage : Graphic
{
    Texture? texture;
    Rect uvRect = new(0, 0, 1, 1);
    [NotCopied] Sprite? sprite;

    public Texture? Texture { get => texture; set => Set(ref texture, value); }

    /// <summary>The part that shows, as shares from the lower left. Beyond 0 to 1 the texture repeats.</summary>
    public Rect UvRect { get => uvRect; set => Set(ref uvRect, value); }

    protected internal override Rect? DrawnArea => RectTransform.Rect;

    public void SetNativeSize()
    {
        if (!texture.IsPresent())
            return;
        RectTransform.AnchorMax = RectTransform.AnchorMin;
        RectTransform.SizeDelta = new(texture.Width * uvRect.Width, texture.Height * uvRect.Height);
    }

    public override void Draw(DrawContext context)
    {
        var rect = RectTransform.Rect;
        var texture = this.texture.OrNull() ?? Material.OrNull()?.GetTexture("_MainTex").OrNull();
        if (texture is null)
        {
            context.FillRect(rect, Color);
            return;
        }

        var isWhole = uvRect == new Rect(0, 0, 1, 1);
        var repeats = uvRect.XMin < 0 || uvRect.YMin < 0 || uvRect.XMax > 1 || uvRect.YMax > 1;
        var part = isWhole || repeats
            ? new Rect(0, 0, texture.Width, texture.Height)
            : new Rect(uvRect.X * texture.Width, uvRect.Y * texture.Height, uvRect.Width * texture.Width, uvRect.Height * texture.Height);
        if (sprite is null || sprite.Texture != texture || sprite.Rect != part)
            sprite = new Sprite(texture, part);

        if (!repeats)
        {
            context.DrawSprite(sprite, rect, Color);
            return;
        }

        var tile = rect.Size / uvRect.Size;
        var start = new Vector2(uvRect.X - MathF.Floor(uvRect.X), uvRect.Y - MathF.Floor(uvRect.Y)) * tile;
        context.DrawTiled(sprite, rect, tile, Color, start: start);
    }
}
