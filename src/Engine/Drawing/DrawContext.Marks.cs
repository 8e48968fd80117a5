using SkiaSharp;

namespace Harbinet.Engine;

// Every way of drawing leaves a mark of where it drew and how, by which a kept frame finds what has changed.
public sealed partial class DrawContext
{
    TileMarks? marks;

    /// <summary>Beyond these pixels nothing shows now.</summary>
    internal SKRect? Clip { get; set; }

    /// <summary>For drawing that the other members don't offer. Leave its matrix and clip as they were.</summary>
    /// <param name="area">Nothing is drawn outside it.</param>
    /// <param name="look">Must differ whenever the drawing does.</param>
    public SKCanvas CanvasFor(Rect area, int look)
    {
        MarkClip(CanvasPainter.Bounds(area, LocalToPixels), HashCode.Combine(look, area, LocalToPixels, Alpha));
        return Placed;
    }

    /// <summary>For what changes pixels without the shared paint: a clip, a camera's ground.</summary>
    internal void MarkClip(SKRect pixels, int look) =>
        marks?.Add(Clip is { } clip ? SKRect.Intersect(pixels, clip) : pixels, HashCode.Combine(look, pixels));

    /// <summary>Call it once the paint is set.</summary>
    void Mark<T>(Rect area, T what) where T : struct
    {
        if (marks is not null)
            MarkClip(CanvasPainter.Bounds(area, LocalToPixels),
                HashCode.Combine(what, area, LocalToPixels, still, paintColor, paintFilter, (int)paintBlend));
    }

    /// <summary>Each part reaches a little further, as the picture is smoothed.</summary>
    void Mark(Rect into, WrittenParts written)
    {
        if (marks is null)
            return;
        Mark(into, written.Id);
        var reach = 4 + 2 * MathF.Max(into.Width * scaleX / written.Size.X, into.Height * scaleY / written.Size.Y);
        foreach (var (area, version) in written.On(into))
            MarkClip(SKRect.Inflate(CanvasPainter.Bounds(area, LocalToPixels), reach, reach), version);
    }
}
