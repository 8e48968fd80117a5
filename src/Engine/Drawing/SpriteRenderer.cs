using System.Numerics;

namespace Harbinet.Engine;

public enum SpriteDrawMode
{
    Simple,
    Sliced,
    Tiled,
}

public enum SpriteTileMode
{
    /// <summary>Tiles keep their size; the last ones are cut.</summary>
    Continuous,
    /// <summary>Tiles stretch so that only whole ones show.</summary>
    Adaptive,
}

public enum SpriteMaskInteraction
{
    None,
    VisibleInsideMask,
    VisibleOutsideMask,
}

/// <summary>Draws a sprite in the world, its pivot on the object's place.</summary>
public sealed class SpriteRenderer : Renderer
{
    Sprite? sprite;
    Color color = Color.White;
    bool flipX;
    bool flipY;
    SpriteDrawMode drawMode;
    Vector2 size = Vector2.One;
    SpriteTileMode tileMode;
    float adaptiveModeThreshold = 0.5f;
    SpriteMaskInteraction maskInteraction;

    public Sprite? Sprite { get => sprite; set => Set(ref sprite, value); }

    public Color Color { get => color; set => Set(ref color, value); }

    public bool FlipX { get => flipX; set => Set(ref flipX, value); }

    public bool FlipY { get => flipY; set => Set(ref flipY, value); }

    public SpriteDrawMode DrawMode { get => drawMode; set => Set(ref drawMode, value); }

    /// <summary>The size of a sliced or tiled picture, in local units.</summary>
    public Vector2 Size { get => size; set => Set(ref size, value); }

    public SpriteTileMode TileMode { get => tileMode; set => Set(ref tileMode, value); }

    /// <summary>Adaptive tiles: from which share of a further tile on one more is shown.</summary>
    public float AdaptiveModeThreshold { get => adaptiveModeThreshold; set => Set(ref adaptiveModeThreshold, value); }

    public SpriteMaskInteraction MaskInteraction { get => maskInteraction; set => Set(ref maskInteraction, value); }

    public override Rect LocalBounds
    {
        get
        {
            if (!sprite.IsPresent())
                return default;
            var extent = drawMode == SpriteDrawMode.Simple ? sprite.Bounds.Size : size;
            var pivot = sprite.Pivot / sprite.Rect.Size;
            // Flipping mirrors about the pivot.
            pivot = new Vector2(flipX ? 1 - pivot.X : pivot.X, flipY ? 1 - pivot.Y : pivot.Y);
            return new Rect(-pivot.X * extent.X, -pivot.Y * extent.Y, extent.X, extent.Y);
        }
    }

    protected internal override void Draw(DrawContext context)
    {
        var bounds = LocalBounds;
        var unit = 1 / sprite!.PixelsPerUnit;
        switch (drawMode)
        {
            case SpriteDrawMode.Simple:
                context.DrawSprite(sprite, bounds, color, flipX, flipY);
                break;
            case SpriteDrawMode.Sliced:
                context.DrawSliced(sprite, bounds, unit, color, flipX: flipX, flipY: flipY);
                break;
            case SpriteDrawMode.Tiled:
                context.DrawTiled(sprite, bounds, TileSize(sprite.Rect.Size * unit), color, flipX, flipY);
                break;
        }
    }

    Vector2 TileSize(Vector2 own)
    {
        return tileMode == SpriteTileMode.Continuous ? own : new Vector2(Fit(size.X, own.X), Fit(size.Y, own.Y));

        float Fit(float length, float tile)
        {
            var count = length / tile;
            var whole = MathF.Floor(count);
            return length / Math.Max(1, count - whole >= adaptiveModeThreshold ? whole + 1 : whole);
        }
    }
}
