using System.Numerics;
using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>The part of a rectangle that a filled picture shows.</summary>
static class FillShape
{
    /// <summary>A path in the rectangle's own units. Turning runs through a square that is then stretched.</summary>
    public static SKPath Make(Rect rect, FillMethod method, int origin, bool clockwise, float amount)
    {
        // Seen from the centre of turning, the middle of the part that a full picture covers.
        var (center, middle, span) = (method, origin & 3) switch
        {
            (FillMethod.Radial90, 0) => (new Vector2(0, 0), 45f, 90f),
            (FillMethod.Radial90, 1) => (new Vector2(0, 1), 315f, 90f),
            (FillMethod.Radial90, 2) => (new Vector2(1, 1), 225f, 90f),
            (FillMethod.Radial90, _) => (new Vector2(1, 0), 135f, 90f),
            (FillMethod.Radial180, 0) => (new Vector2(0.5f, 0), 90f, 180f),
            (FillMethod.Radial180, 1) => (new Vector2(0, 0.5f), 0f, 180f),
            (FillMethod.Radial180, 2) => (new Vector2(0.5f, 1), 270f, 180f),
            (FillMethod.Radial180, _) => (new Vector2(1, 0.5f), 180f, 180f),
            (_, 0) => (new Vector2(0.5f), 90f, 360f),
            (_, 1) => (new Vector2(0.5f), 180f, 360f),
            (_, 2) => (new Vector2(0.5f), 270f, 360f),
            _ => (new Vector2(0.5f), 0f, 360f),
        };

        var start = clockwise ? middle + span / 2 : middle - span / 2;
        var sweep = (clockwise ? -span : span) * amount;
        var steps = 1 + (int)(MathF.Abs(sweep) / 30);
        var points = new SKPoint[steps + 2];
        points[0] = Place(center);
        for (var i = 0; i <= steps; i++)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(start + sweep * i / steps));
            points[i + 1] = Place(center + new Vector2(cos, sin) * 2);
        }

        using var builder = new SKPathBuilder();
        builder.AddPoly(points, true);
        return builder.Detach();

        SKPoint Place(Vector2 share) => new(rect.X + share.X * rect.Width, rect.Y + share.Y * rect.Height);
    }

    /// <summary>The part that shows when filling runs along an edge.</summary>
    public static Rect Cut(Rect rect, FillMethod method, int origin, float amount)
    {
        if (method == FillMethod.Horizontal)
        {
            var width = rect.Width * amount;
            return rect with { X = origin == 0 ? rect.X : rect.XMax - width, Width = width };
        }

        var height = rect.Height * amount;
        return rect with { Y = origin == 0 ? rect.Y : rect.YMax - height, Height = height };
    }
}
