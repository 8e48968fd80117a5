using System.Buffers;
using System.Buffers.Text;
using System.Text;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>
/// Photographs within an SVG picture. One with 64 million pixels would take a quarter of a gigabyte, and a second each time that it is
/// read.
/// </summary>
static class EmbeddedPhotographs
{
    /// <summary>In letters. Shorter ones may stay as they are.</summary>
    const int Large = 300_000;

    static readonly SearchValues<byte> Letters =
        SearchValues.Create("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/= \r\n\t"u8);

    public static bool MayBeIn(string file) => new FileInfo(file) is { Exists: true, Length: >= Large };

    /// <summary>Writes the large ones anew.</summary>
    public static void Shrink(string file)
    {
        ReadOnlySpan<byte> rest = File.ReadAllBytes(file);
        if (rest.Length < Large)
            return;
        using var plain = new MemoryStream();
        while (rest.IndexOf(";base64,"u8) is >= 0 and var mark)
        {
            var start = mark + ";base64,".Length;
            plain.Write(rest[..start]);
            rest = rest[start..];
            var length = rest.IndexOfAnyExcept(Letters) is >= 0 and var end ? end : rest.Length;
            if (length >= Large)
                WriteAnew(rest[..length], plain);
            else
                plain.Write(rest[..length]);
            rest = rest[length..];
        }

        plain.Write(rest);
        File.WriteAllBytes(file, plain.GetBuffer().AsSpan(0, (int)plain.Length));
    }

    static void WriteAnew(ReadOnlySpan<byte> letters, Stream plain)
    {
        var bytes = new byte[Base64.GetMaxDecodedFromUtf8Length(letters.Length)];
        if (Base64.DecodeFromUtf8(letters, bytes, out _, out var count) != OperationStatus.Done)
            throw new InvalidDataException("An embedded photograph is broken.");
        var photograph = Texture.FromBytes(bytes.AsSpan(0, count));
        using var pixels = photograph.Image.PeekPixels();
        using var written = photograph.Image.AlphaType == SKAlphaType.Opaque
            ? pixels.Encode(new SKJpegEncoderOptions(95))
            : pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 1));
        if (written is null)
            throw new InvalidDataException("An embedded photograph can't be written anew.");
        plain.Write(Encoding.ASCII.GetBytes(Convert.ToBase64String(written.AsSpan())));
        photograph.DestroyNow();
    }
}
