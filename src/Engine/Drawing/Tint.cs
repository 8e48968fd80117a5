using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>Filters that multiply a picture by a colour, kept because most colours come again in each frame.</summary>
static class Tint
{
    static readonly Dictionary<(uint, SKColorFilter?), SKColorFilter> Filters = [];

    /// <summary>Null for white, which changes nothing. The alpha is left to the paint.</summary>
    /// <param name="first">A material's filter, which the picture passes before.</param>
    public static SKColorFilter? For(Color color, SKColorFilter? first)
    {
        var skia = color.ToSkia().WithAlpha(255);
        var key = ((uint)skia, first);
        if (key.Item1 == uint.MaxValue)
            return first;
        if (Filters.TryGetValue(key, out var filter))
            return filter;
        // A fading colour leaves a trail of filters behind.
        if (Filters.Count > 1000)
            Filters.Clear();
        filter = SKColorFilter.CreateBlendMode(skia, SKBlendMode.Modulate);
        return Filters[key] = first is null ? filter : SKColorFilter.CreateCompose(filter, first);
    }
}
