using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>
/// A picture made of pixels that code can read and write: straight alpha, rows from the bottom. Written pixels show
/// after <see cref="Apply"/>.
/// </summary>
public class Texture : EngineObject
{
    /// <summary>As the larger telephones take them, in 260 MB. A few bytes from a server can claim to be many gigabytes.</summary>
    const long MostPixels = 65_000_000;

    /// <summary>Enough for what shows them on the largest screen. A dozen whole photographs would leave no room for the next.</summary>
    const float MostOfPhotograph = 3_000_000;

    static readonly ConditionalWeakTable<SKImage, DecodedMemory> Decoded = [];

    // One of the two is there from the start; the other is made when it is needed.
    SKBitmap? pixels;
    SKImage? image;
    WrittenParts? written;

    protected Texture(int width, int height)
    {
        Check(width, height);
        (Width, Height) = (width, height);
    }

    Texture(SKImage image) : this(image.Width, image.Height) => this.image = image;

    public int Width { get; private set; }

    public int Height { get; private set; }

    /// <summary>Fully transparent.</summary>
    public static Texture Blank(int width, int height) => new(width, height);

    /// <summary>From an encoded picture: PNG, JPEG or WebP. Large photographs come smaller.</summary>
    public static Texture FromBytes(ReadOnlySpan<byte> encoded) => Of(Decode(encoded));

    internal static Texture Of(SKBitmap decoded)
    {
        using (decoded)
        {
            var memory = DecodedMemory.Take(decoded.ByteCount);
            decoded.SetImmutable();
            var texture = new Texture(SKImage.FromBitmap(decoded));
            Decoded.Add(texture.image!, memory);
            return texture;
        }
    }

    internal static unsafe SKBitmap Decode(ReadOnlySpan<byte> encoded)
    {
        fixed (byte* start = encoded)
            return Decode(start, encoded.Length);
    }

    /// <summary>Without a copy: some photographs have 30 MB.</summary>
    static unsafe SKBitmap Decode(byte* start, int length)
    {
        using var data = SKData.Create((nint)start, length);
        using var codec = SKCodec.Create(data) ?? throw Unreadable(data);
        var scale = MathF.Min(1, MathF.Sqrt(MostOfPhotograph / codec.Info.Width / codec.Info.Height));
        var info = codec.Info.WithSize(codec.GetScaledDimensions(scale))
            .WithAlphaType(codec.Info.IsOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul).WithColorSpace(null);
        Check(info.Width, info.Height);
        var decoded = SKBitmap.Decode(codec, info) ?? throw Unreadable(data);
        // Of the three kinds, only a PNG must be decoded whole.
        if (scale == 1 || info.Width < codec.Info.Width)
            return decoded.Upright(codec.EncodedOrigin);
        using (decoded)
            return decoded.Resize(
                info.WithSize((int)MathF.Ceiling(info.Width * scale), (int)MathF.Ceiling(info.Height * scale)),
                new SKSamplingOptions(SKFilterMode.Linear)).Upright(codec.EncodedOrigin);
    }

    public Color GetPixel(int x, int y)
    {
        var at = Offset(x, y);
        var bytes = Pixels.GetPixelSpan();
        return new Color(bytes[at] / 255f, bytes[at + 1] / 255f, bytes[at + 2] / 255f, bytes[at + 3] / 255f);
    }

    public void SetPixel(int x, int y, Color color)
    {
        MemoryMarshal.Cast<byte, uint>(BytesOf(Pixels))[Offset(x, y) / 4] = Pack(color);
        (written ??= new(Width, Height)).Write(x, y);
    }

    public Color[] GetPixels() => GetPixels(0, 0, Width, Height);

    public Color[] GetPixels(int x, int y, int width, int height)
    {
        CheckPart(x, y, width, height);
        var bytes = Pixels.GetPixelSpan();
        var colors = new Color[width * height];
        for (var row = 0; row < height; row++)
        {
            var line = bytes.Slice(Offset(x, y + row), width * 4);
            for (var column = 0; column < width; column++)
            {
                var at = column * 4;
                colors[row * width + column] = new Color(line[at] / 255f, line[at + 1] / 255f, line[at + 2] / 255f, line[at + 3] / 255f);
            }
        }

        return colors;
    }

    public void SetPixels(ReadOnlySpan<Color> colors) => SetPixels(0, 0, Width, Height, colors);

    public void SetPixels(int x, int y, int width, int height, ReadOnlySpan<Color> colors)
    {
        CheckPart(x, y, width, height);
        if (colors.Length != width * height)
            throw new ArgumentException($"{width} x {height} pixels need {width * height} colours, not {colors.Length}.", nameof(colors));
        var words = MemoryMarshal.Cast<byte, uint>(BytesOf(Pixels));
        for (var row = 0; row < height; row++)
        {
            var line = words.Slice(Offset(x, y + row) / 4, width);
            for (var column = 0; column < width; column++)
                line[column] = Pack(colors[row * width + column]);
        }

        (written ??= new(Width, Height)).Write(x, y, width, height);
    }

    /// <summary>Another size; the pixels are transparent afterwards.</summary>
    public void Resize(int width, int height)
    {
        Check(width, height);
        ForgetPixels();
        (Width, Height) = (width, height);
    }

    /// <summary>Shows what was written.</summary>
    public void Apply()
    {
        if (pixels is not null)
            DropImage();
        written?.Apply();
        World.NeedsDrawing();
    }

    public byte[] ToPng()
    {
        using var data = Pixels.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    /// <summary>
    /// The pixels for showing the whole texture that many real pixels wide and high; null while they are being made.
    /// Only a texture that is sharp at every size heeds the wish.
    /// </summary>
    internal virtual SKImage? ImageFor(float width, float height, bool still) => Image;

    internal SKImage Image => image ??= Source() ?? Premultiplied();

    /// <summary>For telling what has changed since an earlier frame, if that image shows the written pixels.</summary>
    internal WrittenParts? WrittenOn(SKImage shown) => ReferenceEquals(shown, image) ? written : null;

    /// <summary>Stretches it over so many pixels from the canvas's corner.</summary>
    internal virtual void DrawOnto(SKCanvas canvas, int width, int height) =>
        canvas.DrawImage(Image, SKRect.Create(width, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));

    /// <summary>Where pixels come from that nobody has written yet.</summary>
    private protected virtual SKImage? Source() => null;

    /// <summary>The source has other pixels now.</summary>
    private protected void ForgetPixels()
    {
        DropImage();
        pixels?.Dispose();
        (pixels, written) = (null, null);
    }

    void DropImage()
    {
        image?.Dispose();
        image = null;
    }

    internal override void DestroyNow()
    {
        base.DestroyNow();
        ForgetPixels();
    }

    SKBitmap Pixels
    {
        get
        {
            if (pixels is not null)
                return pixels;
            var bitmap = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
            if ((image ??= Source()) is { } from)
                using (var into = bitmap.PeekPixels())
                    from.ReadPixels(into, 0, 0);
            else
                bitmap.Erase(SKColor.Empty);
            return pixels = bitmap;
        }
    }

    /// <summary>Skia blends and filters colours with the alpha multiplied in.</summary>
    SKImage Premultiplied()
    {
        using var premultiplied = new SKBitmap(new SKImageInfo(Width, Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        using (var from = Pixels.PeekPixels())
        using (var into = premultiplied.PeekPixels())
            from.ReadPixels(into);
        premultiplied.SetImmutable();
        return SKImage.FromBitmap(premultiplied);
    }

    internal static unsafe Span<byte> BytesOf(SKBitmap bitmap) => new((void*)bitmap.GetPixels(), bitmap.ByteCount);

    int Offset(int x, int y)
    {
        if ((uint)x >= (uint)Width || (uint)y >= (uint)Height)
            throw new ArgumentOutOfRangeException(nameof(x), $"({x}, {y})", $"'{Name}' has {Width} x {Height} pixels.");
        return ((Height - 1 - y) * Width + x) * 4;
    }

    void CheckPart(int x, int y, int width, int height)
    {
        if (x < 0 || y < 0 || width <= 0 || height <= 0 || x + width > Width || y + height > Height)
            throw new ArgumentOutOfRangeException(nameof(x), $"({x}, {y}) {width} x {height}", $"'{Name}' has {Width} x {Height} pixels.");
    }

    static InvalidDataException Unreadable(SKData encoded) => new($"These {encoded.Size} bytes are no picture of a known kind.");

    static void Check(int width, int height)
    {
        if (width <= 0 || height <= 0 || (long)width * height > MostPixels)
            throw new ArgumentOutOfRangeException(nameof(width), $"{width} x {height}", $"A texture has from 1 to {MostPixels} pixels.");
    }

    static uint Pack(Color color)
    {
        return Byte(color.R) | Byte(color.G) << 8 | Byte(color.B) << 16 | Byte(color.A) << 24;

        static uint Byte(float value) => (uint)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
    }
}
