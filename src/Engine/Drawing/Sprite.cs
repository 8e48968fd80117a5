using System.Numerics;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>A picture to show: a part of a texture, or a drawing that is sharp at every size.</summary>
public sealed class Sprite : EngineObject
{
    SKImage? cutFrom;
    SKImage? cut;
    SKImage? tiled;
    SKShader? tileShader;
    readonly List<(SKImage From, SKSizeI Size, SKImage Whole)> putTogether = [];
    bool? isRectangle;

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

    /// <summary>True when the picture covers its whole rectangle, so that a mask of this shape is a plain clip.</summary>
    internal bool IsRectangle
    {
        get
        {
            if (isRectangle is { } known)
                return known;
            var pixels = Texture.GetPixels((int)Rect.X, (int)Rect.Y, (int)Rect.Width, (int)Rect.Height);
            isRectangle = Array.TrueForAll(pixels, static pixel => pixel.A > 0.99f);
            return isRectangle.Value;
        }
    }

    /// <summary>The sprite's own pixels for showing it at that size; null while they are being made.</summary>
    internal SKImage? ImageFor(float width, float height, bool still)
    {
        if (Rect.Width == Texture.Width && Rect.Height == Texture.Height)
            return Texture.ImageFor(width, height, still);
        var whole = Texture.ImageFor(width * Texture.Width / Rect.Width, height * Texture.Height / Rect.Height, still);
        if (whole is null)
            return null;
        if (ReferenceEquals(whole, cutFrom))
            return cut;

        var (x, y) = (whole.Width / (float)Texture.Width, whole.Height / (float)Texture.Height);
        var part = new SKRectI(
            (int)MathF.Round(Rect.XMin * x), (int)MathF.Round((Texture.Height - Rect.YMax) * y),
            (int)MathF.Round(Rect.XMax * x), (int)MathF.Round((Texture.Height - Rect.YMin) * y));
        cut?.Dispose();
        (cutFrom, cut) = (whole, whole.Subset(part));
        return cut;
    }

    internal SKShader TileShader(SKImage image)
    {
        if (!ReferenceEquals(image, tiled))
        {
            tileShader?.Dispose();
            (tiled, tileShader) =
                (image, image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, new SKSamplingOptions(SKFilterMode.Linear)));
        }

        return tileShader!;
    }

    /// <summary>The sliced picture at a size as one image; the last few are kept.</summary>
    internal SKImage PutTogether(SKImage image, SKRectI center, Vector2 pixels)
    {
        const int kept = 8;
        var size = new SKSizeI(Math.Max(1, (int)MathF.Round(pixels.X)), Math.Max(1, (int)MathF.Round(pixels.Y)));
        foreach (var known in putTogether)
            if (ReferenceEquals(known.From, image) && known.Size == size)
                return known.Whole;
        using var surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        surface.Canvas.DrawImageNinePatch(image, center, new SKRect(0, 0, size.Width, size.Height), SKFilterMode.Linear);
        if (putTogether.Count == kept)
        {
            putTogether[0].Whole.Dispose();
            putTogether.RemoveAt(0);
        }

        putTogether.Add((image, size, surface.Snapshot()));
        return putTogether[^1].Whole;
    }
}
