using System.Numerics;

namespace Harbinet.Engine;

public enum PathType
{
    Straight,
    /// <summary>One smooth line through all points.</summary>
    Curved,
}

/// <summary>Follows a line through points at an even speed, apart from the ease.</summary>
sealed class PathTween(Func<Vector3> getter, Action<Vector3> setter, IReadOnlyList<Vector3> points, double seconds, PathType type) : Tween
{
    const int PartsOfASegment = 10;

    Vector3[] line = [];
    float[] lengths = [];

    public override double Duration { get; } = Math.Max(0, seconds);

    protected override void Begin()
    {
        Vector3[] corners = [getter(), .. points];
        line = type == PathType.Straight ? corners : Smooth(corners);
        lengths = new float[line.Length];
        for (var i = 1; i < line.Length; i++)
            lengths[i] = lengths[i - 1] + Vector3.Distance(line[i - 1], line[i]);
    }

    protected override void Show(float share, int round)
    {
        var way = Math.Clamp(Eased(share), 0, 1) * lengths[^1];
        var next = Array.BinarySearch(lengths, way);
        next = Math.Clamp(next < 0 ? ~next : next, 1, Math.Max(1, line.Length - 1));
        if (line.Length == 1 || way >= lengths[^1])
        {
            setter(line[^1]);
            return;
        }

        var length = lengths[next] - lengths[next - 1];
        setter(length == 0 ? line[next] : Vector3.Lerp(line[next - 1], line[next], (way - lengths[next - 1]) / length));
    }

    static Vector3[] Smooth(Vector3[] corners)
    {
        var smooth = new List<Vector3> { corners[0] };
        for (var i = 0; i < corners.Length - 1; i++)
        {
            var (from, to) = (corners[i], corners[i + 1]);
            var before = i > 0 ? corners[i - 1] : from * 2 - to;
            var after = i + 2 < corners.Length ? corners[i + 2] : to * 2 - from;
            for (var part = 1; part <= PartsOfASegment; part++)
            {
                var t = part / (float)PartsOfASegment;
                smooth.Add(0.5f * (2 * from + (to - before) * t + (2 * before - 5 * from + 4 * to - after) * t * t
                    + (3 * from - before - 3 * to + after) * t * t * t));
            }
        }

        return [.. smooth];
    }
}
