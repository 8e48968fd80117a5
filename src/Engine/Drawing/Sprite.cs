using System.Numerics;

namespace Harbinet.Engine;

/// <summary>A picture to show: a part of a texture, or a drawing that is sharp at every size.</summary>
public sealed class Sprite : EngineObject
{
    /// <param name="rect">In the texture's pixels, from the lower left; the whole texture without it.</param>
    /// <param name="pivot">As a share of the rectangle; the centre without it.</param>
    /// <param name="border">The edges that slicing keeps: left, bottom, right, top, in pixels.</param>
    public Sprite(Texture texture, Rect? rect = null, Vector2? pivot = null, float pixelsPerUnit = 100, Vector4 border = default)
    {
        Texture = texture;
        Rect = rect ?? new Rect(0, 0, texture.Width, texture.Height);
        Pivot = (pivot ?? new Vector2(0.5f)) * Rect.Size;
        PixelsPerUnit = pixelsPerUnit;
        Border = border;
        Name = texture.Name;
    }

    /// <summary>The texture that holds the pixels. A drawing makes one at its own size when asked.</summary>
    public Texture Texture { get; }

    /// <summary>The sprite's part of the texture, in pixels from the lower left.</summary>
    public Rect Rect { get; }

    /// <summary>In pixels from the lower left corner of <see cref="Rect"/>.</summary>
    public Vector2 Pivot { get; }

    /// <summary>Left, bottom, right, top, in pixels.</summary>
    public Vector4 Border { get; }

    public float PixelsPerUnit { get; }

    /// <summary>How far a shadow or glow reaches past the object it belongs to: left, bottom, right, top, in pixels.</summary>
    public Vector4 Pad { get; init; }

    /// <summary>The rectangle that the picture covers in sprite units, measured from the pivot.</summary>
    public Rect Bounds => new(-Pivot.X / PixelsPerUnit, -Pivot.Y / PixelsPerUnit, Rect.Width / PixelsPerUnit, Rect.Height / PixelsPerUnit);

    /// <summary>The corners of <see cref="Bounds"/>: lower left, upper left, upper right, lower right.</summary>
    public Vector2[] Vertices
    {
        get
        {
            var bounds = Bounds;
            return [bounds.Min, new(bounds.XMin, bounds.YMax), bounds.Max, new(bounds.XMax, bounds.YMin)];
        }
    }
}
