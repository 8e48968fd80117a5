using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>Filters that multiply a picture by a colour, kept because most colours come again in each frame.</summary>
static class Tint
{
    static readonly Dictionary<(uint, SKColorFilter?), SKColorFilter> Filters = [];

    /// <summary>Null for white, which changes nothing. The alpha is left to the paint.</summary>
    /// <param name="last">A material's filter, which the coloured picture passes.</param>
    public static SKColorFilter? For(Color color, SKColorFilter? last)
    {
        var skia = color.ToSkia().WithAlpha(255);
        if (skia == SKColors.White)
            return last;
        var key = ((uint)skia, last);
        if (Filters.TryGetValue(key, out var filter))
            return filter;
        // A fading colour leaves a trail of filters behind.
        if (Filters.Count > 1000)
            Filters.Clear();
        filter = SKColorFilter.CreateBlendMode(skia, SKBlendMode.Modulate);
        return Filters[key] = last is null ? filter : SKColorFilter.CreateCompose(last, filter);
    }
}
