using Harbinet.Foundation;

namespace Harbinet.Graphics.SpriteMesh;

/// <summary>Tests in the plane, y up.</summary>
public static class Maths2D
{
    /// <summary>1 when c lies to the left of the way from a to b or on it, else -1.</summary>
    public static int SideOfLine(Vector2 a, Vector2 b, Vector2 c) => Cross(b - a, c - a) >= 0 ? 1 : -1;

    /// <summary>Whichever way the corners go round; the edges belong to the triangle. One without an area holds nothing.</summary>
    public static bool PointInTriangle(Vector2 a, Vector2 b, Vector2 c, Vector2 p)
    {
        var doubleArea = Cross(b - a, c - a);
        if (doubleArea == 0)
            return false;
        var s = Cross(p - a, c - a) / doubleArea;
        var t = Cross(b - a, p - a) / doubleArea;
        return s >= 0 && t >= 0 && s + t <= 1;
    }

    /// <summary>Twice the area of the triangle: it compares distances from one line without a root.</summary>
    public static float PseudoDistanceFromPointToLine(Vector2 a, Vector2 b, Vector2 c) => Math.Abs(Cross(b - a, c - a));

    /// <summary>True only when the segments cross between their ends.</summary>
    public static bool LineSegmentsIntersect(Vector2 a1, Vector2 a2, Vector2 b1, Vector2 b2)
    {
        var d = Cross(a2 - a1, b2 - b1);
        var (onA, onB) = (Cross(b1 - a1, b2 - b1), Cross(b1 - a1, a2 - a1));
        if (d.IsCloseTo(0) || onA.IsCloseTo(0) || onB.IsCloseTo(0))
            return false;
        return onA / d is > 0 and < 1 && onB / d is > 0 and < 1;
    }

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
