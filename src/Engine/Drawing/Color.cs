/*
 * Holds colours as plain float channels, which may leave 0 to 1 when they are multiplied or
 * blended. Hex text comes in through Hex and goes out through ToHex; the conversions to bytes
 * clamp, whereas the one to SKColorF passes the values as they are.
 */
using System.Globalization;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>Red, green, blue and alpha from 0 to 1, alpha not multiplied in.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>From "#RRGGBB" or "#RRGGBBAA", with or without the sign.</summary>
    public static Color Hex(string text)
    {
        var digits = text.AsSpan().TrimStart('#');
        if (digits.Length is not (6 or 8) || !uint.TryParse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var value))
            throw new FormatException($"'{text}' is no colour; expected #RRGGBB or #RRGGBBAA.");
        // Six digits get an opaque alpha in the lowest byte: 336699 becomes 336699FF, read below
        // as 0.2, 0.4, 0.6 and 1.
        if (digits.Length == 6)
            value = value << 8 | 0xFF;
        return new Color((value >> 24) / 255f, (value >> 16 & 0xFF) / 255f, (value >> 8 & 0xFF) / 255f, (value & 0xFF) / 255f);
    }

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color Lerp(Color from, Color to, float share) => new(
        from.R + (to.R - from.R) * share,
        from.G + (to.G - from.G) * share,
        from.B + (to.B - from.B) * share,
        from.A + (to.A - from.A) * share);

    public static Color operator *(Color left, Color right) => new(left.R * right.R, left.G * right.G, left.B * right.B, left.A * right.A);

    public static implicit operator SKColorF(Color color) => new(color.R, color.G, color.B, color.A);

    public SKColor ToSkia() => new(Byte(R), Byte(G), Byte(B), Byte(A));

    public string ToHex() => $"{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{Byte(A):X2}";

    /// <summary>
    /// Rounds to the nearest step after clamping: 0.5 gives 127.5 and so 128, while 1.2 gives 255.
    /// </summary>
    static byte Byte(float value) => (byte)MathF.Round(Math.Clamp(value, 0, 1) * 255);
}
