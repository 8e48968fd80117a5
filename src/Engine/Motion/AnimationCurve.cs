namespace Harbinet.Engine;

/// <summary>A point of a curve with the slopes on both its sides.</summary>
public readonly record struct CurveKey(float Time, float Value, float InSlope = 0, float OutSlope = 0);

/// <summary>A smooth line through keys; before the first and after the last one it stays level.</summary>
public sealed class AnimationCurve
{
    readonly CurveKey[] keys;

    public AnimationCurve(params CurveKey[] keys) => this.keys = [.. keys.OrderBy(static key => key.Time)];

    public IReadOnlyList<CurveKey> Keys => keys;

    public float Duration => keys.Length == 0 ? 0 : keys[^1].Time;

    /// <summary>Straight from one point to the next.</summary>
    public static AnimationCurve Linear(params (float Time, float Value)[] points)
    {
        var keys = new CurveKey[points.Length];
        for (var i = 0; i < points.Length; i++)
            keys[i] = new CurveKey(points[i].Time, points[i].Value, Slope(i - 1), Slope(i));
        return new AnimationCurve(keys);

        float Slope(int from) => from < 0 || from >= points.Length - 1 || points[from + 1].Time == points[from].Time ? 0
            : (points[from + 1].Value - points[from].Value) / (points[from + 1].Time - points[from].Time);
    }

    /// <summary>Through all points in one bow, level at both ends.</summary>
    public static AnimationCurve Smooth(params (float Time, float Value)[] points)
    {
        var keys = new CurveKey[points.Length];
        for (var i = 0; i < points.Length; i++)
        {
            var slope = i == 0 || i == points.Length - 1 || points[i + 1].Time == points[i - 1].Time ? 0
                : (points[i + 1].Value - points[i - 1].Value) / (points[i + 1].Time - points[i - 1].Time);
            keys[i] = new CurveKey(points[i].Time, points[i].Value, slope, slope);
        }

        return new AnimationCurve(keys);
    }

    /// <summary>From 0 to 1, gentle at both ends.</summary>
    public static AnimationCurve EaseInOut(float seconds = 1, float from = 0, float to = 1) => Smooth((0, from), (seconds, to));

    /// <summary>The curve that follows one of the named eases.</summary>
    public static AnimationCurve Of(Ease ease)
    {
        const int parts = 24;
        return Smooth([.. Enumerable.Range(0, parts + 1).Select(i => ((float)i / parts, ease.Evaluate((float)i / parts)))]);
    }

    public float Evaluate(float time)
    {
        if (keys.Length == 0)
            return 0;
        if (time <= keys[0].Time)
            return keys[0].Value;
        if (time >= keys[^1].Time)
            return keys[^1].Value;

        var next = 1;
        while (keys[next].Time <= time)
            next++;
        var (from, to) = (keys[next - 1], keys[next]);
        var length = to.Time - from.Time;
        // An endless slope marks a step.
        if (!float.IsFinite(from.OutSlope) || !float.IsFinite(to.InSlope))
            return from.Value;
        var t = (time - from.Time) / length;
        var (t2, t3) = (t * t, t * t * t);
        return (2 * t3 - 3 * t2 + 1) * from.Value + (t3 - 2 * t2 + t) * length * from.OutSlope
            + (3 * t2 - 2 * t3) * to.Value + (t3 - t2) * length * to.InSlope;
    }
}
