using System.Numerics;

namespace Harbinet.Engine;

/// <summary>Makes tweens of plain values and keeps all running ones moving.</summary>
public static class Tweens
{
    static readonly List<Tween> Running = [];

    static Tweens()
    {
        World.Motion += Advance;
        World.Abandoned += Running.Clear;
    }

    public static int ActiveCount => Running.Count;

    public static Tween To(Func<float> getter, Action<float> setter, float end, double seconds) =>
        Of(getter, setter, end, seconds, static (from, to, share) => from * (1 - share) + to * share);

    public static Tween To(Func<double> getter, Action<double> setter, double end, double seconds) =>
        Of(getter, setter, end, seconds, static (from, to, share) => from * (1 - share) + to * share);

    public static Tween To(Func<int> getter, Action<int> setter, int end, double seconds) =>
        Of(getter, setter, end, seconds, static (from, to, share) => (int)Math.Round(from + ((double)to - from) * share));

    public static Tween To(Func<long> getter, Action<long> setter, long end, double seconds) =>
        Of(getter, setter, end, seconds, static (from, to, share) =>
            share == 1 ? to : from + (long)Math.Round(((double)to - from) * share));

    public static Tween To(Func<Vector2> getter, Action<Vector2> setter, Vector2 end, double seconds) =>
        Of(getter, setter, end, seconds, static (from, to, share) => from * (1 - share) + to * share);

    public static Tween To(Func<Vector3> getter, Action<Vector3> setter, Vector3 end, double seconds) =>
        Of(getter, setter, end, seconds, static (from, to, share) => from * (1 - share) + to * share);

    public static Tween To(Func<Color> getter, Action<Color> setter, Color end, double seconds) =>
        Of(getter, setter, end, seconds, Color.Lerp);

    /// <summary>Runs the action after so many seconds; kill the result to call it off.</summary>
    public static Tween Call(double delay, Action action) => new Sequence().AppendInterval(delay).AppendCallback(action);

    /// <summary>Ends every tween of this target.</summary>
    /// <returns>How many there were.</returns>
    public static int Kill(object target, bool complete = false)
    {
        var killed = 0;
        for (var i = Running.Count - 1; i >= 0; i--)
        {
            var tween = Running[i];
            if (!tween.IsActive || !Equals(tween.Target, target))
                continue;
            tween.Kill(complete);
            killed++;
        }

        return killed;
    }

    public static bool IsTweening(object target) =>
        Running.Exists(tween => tween.IsActive && Equals(tween.Target, target));

    internal static Tween Of<T>(Func<T> getter, Action<T> setter, T end, double seconds, Func<T, T, float, T> blend) =>
        Start(new ValueTween<T>(getter, setter, end, seconds, blend));

    internal static T Start<T>(T tween) where T : Tween
    {
        Running.Add(tween);
        World.NeedsDrawing();
        return tween;
    }

    static void Advance()
    {
        // By index: callbacks start new tweens, which join at the end and move from the next frame on.
        for (var i = 0; i < Running.Count; i++)
            if (Running[i] is { IsActive: true, IsNested: false } tween)
                tween.Advance();
        Running.RemoveAll(static tween => !tween.IsActive || tween.IsNested);
    }
}
