namespace Harbinet.Ui;

/// <summary>The arithmetic that all lists share which come to rest on one of their elements.</summary>
public static class SnapMath
{
    /// <summary>The room beside an end element that lets it stand in the middle of the view, in whole units.</summary>
    public static int PaddingToCenter(float view, float element) => (int)MathF.Round((view - element) / 2);

    /// <summary>The index of the nearest place, the lower one of two at the same distance; -1 without places.</summary>
    public static int Nearest(ReadOnlySpan<Vector2> places, Vector2 to)
    {
        var best = -1;
        var least = float.PositiveInfinity;
        for (var i = 0; i < places.Length; i++)
        {
            var distance = Vector2.DistanceSquared(places[i], to);
            if (distance >= least)
                continue;
            (best, least) = (i, distance);
        }

        return best;
    }

    /// <summary>The number of whole steps nearest to a length; none when a step has no length.</summary>
    public static int StepsIn(float length, float step) => step == 0 ? 0 : (int)MathF.Round(length / step);

    /// <summary>The element that comes after the last is the first, and the other way round.</summary>
    public static int Wrap(int index, int count) => count == 0 ? 0 : (index + count) % count;
}
