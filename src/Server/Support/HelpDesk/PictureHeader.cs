using System.Buffers.Binary;
using Harbinet.Support;

namespace Harbinet.Server.Support;

/// <summary>What the first bytes of a picture say. A picture from a stranger is measured before anything unpacks it.</summary>
readonly record struct PictureHeader(string ContentType, int Width, int Height)
{
    public bool IsReasonable => Width > 0 && Height > 0 && (long)Width * Height <= PictureStorage.MostPixels;

    /// <returns>Null for what is neither PNG, JPEG nor WebP.</returns>
    public static PictureHeader? Read(ReadOnlySpan<byte> file)
    {
        if (file.StartsWith<byte>([0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A]) && file.Length >= 24 && file[12..].StartsWith("IHDR"u8))
            return new("image/png", BinaryPrimitives.ReadInt32BigEndian(file[16..]), BinaryPrimitives.ReadInt32BigEndian(file[20..]));
        if (file.StartsWith<byte>([0xFF, 0xD8, 0xFF]))
            return Jpeg(file);
        return file.StartsWith("RIFF"u8) && file.Length >= 30 && file[8..].StartsWith("WEBP"u8) ? WebP(file[12..]) : null;
    }

    /// <summary>The size stands in the first frame's segment, behind any others.</summary>
    static PictureHeader? Jpeg(ReadOnlySpan<byte> file)
    {
        for (var place = 2; place + 9 < file.Length && file[place] == 0xFF;)
        {
            var marker = file[place + 1];
            if (marker == 0xFF)
            {
                place++;
                continue;
            }

            if (marker is >= 0xC0 and <= 0xCF and not (0xC4 or 0xC8 or 0xCC))
                return new("image/jpeg", BinaryPrimitives.ReadUInt16BigEndian(file[(place + 7)..]),
                    BinaryPrimitives.ReadUInt16BigEndian(file[(place + 5)..]));
            place += 2 + BinaryPrimitives.ReadUInt16BigEndian(file[(place + 2)..]);
        }

        return null;
    }

    static PictureHeader? WebP(ReadOnlySpan<byte> chunk)
    {
        const string Type = "image/webp";
        if (chunk.StartsWith("VP8X"u8))
            return new(Type, 1 + Three(chunk[12..]), 1 + Three(chunk[15..]));
        if (chunk.StartsWith("VP8L"u8))
        {
            var bits = BinaryPrimitives.ReadUInt32LittleEndian(chunk[9..]);
            return new(Type, 1 + (int)(bits & 0x3FFF), 1 + (int)(bits >> 14 & 0x3FFF));
        }

        return chunk.StartsWith("VP8 "u8)
            ? new(Type, BinaryPrimitives.ReadUInt16LittleEndian(chunk[14..]) & 0x3FFF,
                BinaryPrimitives.ReadUInt16LittleEndian(chunk[16..]) & 0x3FFF)
            : null;

        static int Three(ReadOnlySpan<byte> number) => number[0] | number[1] << 8 | number[2] << 16;
    }
}
