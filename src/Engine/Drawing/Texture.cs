using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>
/// A picture made of pixels that code can read and write: straight alpha, rows from the bottom. Written pixels show
/// after <see cref="Apply"/>.
/// </summary>
public class Texture : EngineObject
{
    SKBitmap? pixels;
    SKImage? image;

    protected Texture(int width, int height)
    {
        if (width <= 0 || height <= 0)
            throw new ArgumentOutOfRangeException(nameof(width), $"{width} x {height}", "A texture has at least one pixel.");
        (Width, Height) = (width, height);
    }

    public int Width { get; private set; }

    public int Height { get; private set; }

    /// <summary>Fully transparent.</summary>
    public static Texture Blank(int width, int height) => new(width, height);

    public static Texture FromFile(string path) => throw new NotImplementedException(path);

    /// <summary>From an encoded picture: PNG, JPEG or WebP.</summary>
    public static Texture FromBytes(ReadOnlySpan<byte> encoded) => throw new NotImplementedException();

    public Color GetPixel(int x, int y) => throw new NotImplementedException();

    public void SetPixel(int x, int y, Color color) => throw new NotImplementedException();

    public Color[] GetPixels() => GetPixels(0, 0, Width, Height);

    public Color[] GetPixels(int x, int y, int width, int height) => throw new NotImplementedException();

    public void SetPixels(ReadOnlySpan<Color> colors) => SetPixels(0, 0, Width, Height, colors);

    public void SetPixels(int x, int y, int width, int height, ReadOnlySpan<Color> colors) => throw new NotImplementedException();

    /// <summary>Another size; the pixels are transparent afterwards.</summary>
    public void Resize(int width, int height) => throw new NotImplementedException();

    /// <summary>Shows what was written.</summary>
    public void Apply() => World.NeedsDrawing();

    public byte[] ToPng() => throw new NotImplementedException();

    /// <summary>The pixels as Skia draws them.</summary>
    internal virtual SKImage Image => image ??= SKImage.FromBitmap(pixels ??= new SKBitmap(Width, Height));
}
