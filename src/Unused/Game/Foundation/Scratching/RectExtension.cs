namespace Harbinet.FoundationEngine;

public static class RectExtension
{
    /// <summary>What two areas share; nothing if they only touch.</summary>
    public static Rect Intersect(this Rect one, Rect other)
    {
        var (low, high) = (Vector2.Max(one.Min, other.Min), Vector2.Min(one.Max, other.Max));
        return low.X < high.X && low.Y < high.Y ? Rect.FromMinMax(low, high) : default;
    }
}
