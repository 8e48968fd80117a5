namespace Harbinet.Engine;

/// <summary>Moves one value from what it is at the beginning to an end value.</summary>
sealed class ValueTween<T>(Func<T> getter, Action<T> setter, T end, double seconds, Func<T, T, float, T> blend) : Tween
{
    T start = default!;

    public override double Duration { get; } = Math.Max(0, seconds);

    protected override void Begin() => start = getter();

    protected override void Show(float share, int round) =>
        setter(blend(start, end, Eased(share) + (Looping == LoopType.Incremental ? round : 0)));
}
