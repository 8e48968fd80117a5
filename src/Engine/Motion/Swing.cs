using System.Numerics;

namespace Harbinet.Engine;

/// <summary>
/// Movements that leave a value, swing about it and come back to it: punches and shakes. They come back when they are
/// killed, too; one punch after another would otherwise carry the value away.
/// </summary>
sealed class Swing : Tween
{
    readonly Func<Vector3> getter;
    readonly Action<Vector3> setter;
    readonly Vector3[] turns;
    Vector3? rest;

    Swing(Func<Vector3> getter, Action<Vector3> setter, Vector3[] turns, double seconds)
    {
        (this.getter, this.setter, this.turns, Duration) = (getter, setter, turns, Math.Max(0, seconds));
        OnKill(ComeBack);
    }

    public override double Duration { get; }

    public static Tween Punch(
        Func<Vector3> getter, Action<Vector3> setter, Vector3 strength, double seconds, int vibrations, float elasticity)
    {
        var turns = new Vector3[Count(seconds, vibrations)];
        for (var i = 0; i < turns.Length - 1; i++)
        {
            var left = 1 - i / (float)turns.Length;
            turns[i] = strength * left * (i % 2 == 0 ? 1 : -Math.Clamp(elasticity, 0, 1));
        }

        return Tweens.Start(new Swing(getter, setter, turns, seconds));
    }

    public static Tween Shake(
        Func<Vector3> getter, Action<Vector3> setter, Vector3 strength, double seconds, int vibrations, float randomness, bool fadeOut)
    {
        var turns = new Vector3[Count(seconds, vibrations)];
        var angle = Chance.Shared.NextSingle() * 360;
        for (var i = 0; i < turns.Length - 1; i++)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
            var left = fadeOut ? 1 - i / (float)turns.Length : 1;
            turns[i] = new Vector3(strength.X * cos, strength.Y * sin, strength.Z * (i % 2 == 0 ? 1 : -1)) * left;
            angle += 180 + (Chance.Shared.NextSingle() * 2 - 1) * randomness;
        }

        return Tweens.Start(new Swing(getter, setter, turns, seconds));
    }

    protected override void Begin() => rest = getter();

    protected override void Show(float share, int round)
    {
        if (share >= 1)
        {
            ComeBack();
            return;
        }

        var place = share * turns.Length;
        var turn = (int)place;
        var from = turn == 0 ? Vector3.Zero : turns[turn - 1];
        setter(rest!.Value + Vector3.Lerp(from, turns[turn], Eased(place - turn)));
    }

    void ComeBack()
    {
        if (rest is { } value && Target is not EngineObject { IsDestroyed: true })
            setter(value);
    }

    /// <summary>How many swings there are: at least one out and one back.</summary>
    static int Count(double seconds, int vibrations) => Math.Max(2, (int)(vibrations * seconds));
}
