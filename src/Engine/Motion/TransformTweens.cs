using System.Numerics;

namespace Harbinet.Engine;

/// <summary>Movements of places, sizes and turns. Each has its transform as target.</summary>
public static class TransformTweens
{
    public static Tween TweenScale(this Transform transform, Vector3 end, double seconds) =>
        Tweens.To(() => transform.LocalScale, value => transform.LocalScale = value, end, seconds).SetTarget(transform);

    public static Tween TweenScale(this Transform transform, float end, double seconds) => transform.TweenScale(new Vector3(end), seconds);

    /// <summary>To a place in the world, not in the parent.</summary>
    public static Tween TweenMove(this Transform transform, Vector3 end, double seconds) =>
        Tweens.To(() => transform.Position, value => transform.Position = value, end, seconds).SetTarget(transform);

    public static Tween TweenLocalMove(this Transform transform, Vector3 end, double seconds) =>
        Tweens.To(() => transform.LocalPosition, value => transform.LocalPosition = value, end, seconds).SetTarget(transform);

    public static Tween TweenAnchorPosition(this RectTransform rect, Vector2 end, double seconds) =>
        Tweens.To(() => rect.AnchoredPosition, value => rect.AnchoredPosition = value, end, seconds).SetTarget(rect);

    public static Tween TweenAnchorPositionX(this RectTransform rect, float end, double seconds) =>
        Tweens.To(() => rect.AnchoredPosition.X, value => rect.AnchoredPosition = rect.AnchoredPosition with { X = value }, end, seconds)
            .SetTarget(rect);

    public static Tween TweenAnchorPositionY(this RectTransform rect, float end, double seconds) =>
        Tweens.To(() => rect.AnchoredPosition.Y, value => rect.AnchoredPosition = rect.AnchoredPosition with { Y = value }, end, seconds)
            .SetTarget(rect);

    public static Tween TweenSizeDelta(this RectTransform rect, Vector2 end, double seconds) =>
        Tweens.To(() => rect.SizeDelta, value => rect.SizeDelta = value, end, seconds).SetTarget(rect);

    /// <summary>Local degrees about z, the shorter way round.</summary>
    public static Tween TweenRotation(this Transform transform, float end, double seconds) =>
        Tweens.Of(() => transform.LocalRotation, value => transform.LocalRotation = value, end, seconds,
            static (from, to, share) => from + MathF.IEEERemainder(to - from, 360) * share).SetTarget(transform);

    /// <summary>Local degrees, the full way to the values: an end beyond 360 turns more than once.</summary>
    public static Tween TweenRotation(this Transform transform, Vector3 end, double seconds) =>
        Tweens.To(() => transform.LocalEulerAngles, value => transform.LocalEulerAngles = value, end, seconds).SetTarget(transform);

    /// <summary>Along a path of local positions that begins where the transform is.</summary>
    public static Tween TweenPath(
        this Transform transform, IReadOnlyList<Vector3> points, double seconds, PathType type = PathType.Curved) =>
        Tweens.Start(new PathTween(() => transform.LocalPosition, value => transform.LocalPosition = value, points, seconds, type))
            .SetTarget(transform);

    /// <summary>Pushes the scale by a strength and lets it swing back.</summary>
    /// <param name="vibrations">Swings in a second.</param>
    /// <param name="elasticity">0 never swings to the other side, 1 swings as far there.</param>
    public static Tween TweenPunchScale(
        this Transform transform, Vector3 strength, double seconds, int vibrations = 10, float elasticity = 1) =>
        Swing.Punch(() => transform.LocalScale, value => transform.LocalScale = value, strength, seconds, vibrations, elasticity)
            .SetTarget(transform);

    /// <inheritdoc cref="TweenPunchScale"/>
    public static Tween TweenPunchPosition(
        this Transform transform, Vector3 strength, double seconds, int vibrations = 10, float elasticity = 1) =>
        Swing.Punch(() => transform.LocalPosition, value => transform.LocalPosition = value, strength, seconds, vibrations, elasticity)
            .SetTarget(transform);

    /// <inheritdoc cref="TweenPunchScale"/>
    public static Tween TweenPunchRotation(
        this Transform transform, Vector3 strength, double seconds, int vibrations = 10, float elasticity = 1) =>
        Swing.Punch(() => transform.LocalEulerAngles, value => transform.LocalEulerAngles = value,
            strength, seconds, vibrations, elasticity).SetTarget(transform);

    /// <summary>Shakes about the present place, weaker and weaker.</summary>
    /// <param name="randomness">Degrees by which one push may miss the opposite of the last.</param>
    public static Tween TweenShakePosition(
        this Transform transform, Vector3 strength, double seconds, int vibrations = 10, float randomness = 90, bool fadeOut = true) =>
        Swing.Shake(() => transform.LocalPosition, value => transform.LocalPosition = value,
            strength, seconds, vibrations, randomness, fadeOut).SetTarget(transform);

    /// <inheritdoc cref="TweenShakePosition"/>
    public static Tween TweenShakeRotation(
        this Transform transform, Vector3 strength, double seconds, int vibrations = 10, float randomness = 90, bool fadeOut = true) =>
        Swing.Shake(() => transform.LocalEulerAngles, value => transform.LocalEulerAngles = value,
            strength, seconds, vibrations, randomness, fadeOut).SetTarget(transform);

    /// <inheritdoc cref="TweenShakePosition"/>
    public static Tween TweenShakeScale(
        this Transform transform, Vector3 strength, double seconds, int vibrations = 10, float randomness = 90, bool fadeOut = true) =>
        Swing.Shake(() => transform.LocalScale, value => transform.LocalScale = value, strength, seconds, vibrations, randomness, fadeOut)
            .SetTarget(transform);
}
