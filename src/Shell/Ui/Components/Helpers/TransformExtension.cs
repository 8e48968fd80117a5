namespace Harbinet.FoundationEngine;

public static class TransformExtension
{
    /// <summary>The names from the root down to this object.</summary>
    public static string FullPath(this Transform transform, string separator = "/")
    {
        var path = transform.Name;
        for (var at = transform.Parent; at is not null; at = at.Parent)
            path = at.Name + separator + path;
        return path;
    }

    public static void DoScaleWithParams(this Transform transform, AnimationParameters<Vector3> parameters, Action? onComplete = null)
    {
        transform.LocalScale = parameters.startValue;
        // A curve that was never drawn has no keys.
        var curve = parameters.animationCurve is { Keys.Count: > 0 } drawn ? drawn : null;
        Play(transform.TweenScale(parameters.endValue, parameters.duration), parameters, curve, onComplete);
    }

    /// <summary>Pushes the scale by the end value and lets it swing back.</summary>
    public static void DoPunchScaleWithParams(this Transform transform, AnimationParameters<Vector3> parameters,
        int vibration = 0, float elasticity = 0, Action? onComplete = null)
    {
        transform.LocalScale = parameters.startValue;
        Play(transform.TweenPunchScale(parameters.endValue, parameters.duration, vibration, elasticity),
            parameters, parameters.animationCurve, onComplete);
    }

    /// <summary>Moves in the world.</summary>
    /// <param name="onUpdate">Gets the position at each step.</param>
    public static void DoMoveWithParams(this Transform transform, AnimationParameters<Vector3> parameters,
        Action? onComplete = null, Action<Vector3>? onUpdate = null)
    {
        transform.Position = parameters.startValue;
        var tween = transform.TweenMove(parameters.endValue, parameters.duration);
        if (onUpdate is not null)
            tween.OnUpdate(() => onUpdate(transform.Position));
        Play(tween, parameters, parameters.animationCurve, onComplete);
    }

    static void Play(Tween tween, AnimationParameters<Vector3> parameters, AnimationCurve? curve, Action? onComplete)
    {
        tween.SetDelay(parameters.delay);
        if (curve is null)
            tween.SetEase(parameters.ease);
        else
            tween.SetEase(curve);
        if (onComplete is not null)
            tween.OnComplete(onComplete);
    }
}
