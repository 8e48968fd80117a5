using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>Filters that multiply a picture by a colour, kept because most colours come again in each frame.</summary>
static class Tint
{
    static readonly Dictionary<uint, SKColorFilter> Filters = [];

    /// <summary>Null for white, which changes nothing. The alpha is left to the paint.</summary>
    public static SKColorFilter? For(Color color)
    {
        var skia = color.ToSkia().WithAlpha(255);
        var key = (uint)skia;
        if (key == uint.MaxValue)
            return null;
        if (Filters.TryGetValue(key, out var filter))
            return filter;
        // A fading colour leaves a trail of filters behind.
        if (Filters.Count > 1000)
            Filters.Clear();
        return Filters[key] = SKColorFilter.CreateBlendMode(skia, SKBlendMode.Modulate);
    }
}
