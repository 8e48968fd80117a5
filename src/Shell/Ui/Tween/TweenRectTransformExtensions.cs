namespace Zivazo;

/// <summary>
/// One movement at a time: each call ends what its target was doing, without a word, and goes on from there. The action
/// runs when the movement is complete.
/// </summary>
public static class TweenRectTransformExtensions
{
    public static void DOScaleExtension(
        this Transform target, float finalScale, float duration, AnimationCurve? curve, Action? onComplete = null, float delay = 0) =>
        target.DOScaleExtension(new Vector3(finalScale), duration, curve, onComplete, delay);

    public static void DOScaleExtension(
        this Transform target, Vector3 finalScale, float duration, AnimationCurve? curve, Action? onComplete = null, float delay = 0)
    {
        Tweens.Kill(target);
        target.TweenScale(finalScale, duration).Play(curve, onComplete, delay);
    }

    public static void DOPunchScaleExtension(
        this Transform target, float punchMagnitude, float duration, AnimationCurve? curve, Action? onComplete = null, float delay = 0)
    {
        Tweens.Kill(target);
        target.TweenPunchScale(new Vector3(punchMagnitude), duration, 0, 0).Play(curve, onComplete, delay);
    }

    public static void DOPunchScaleExtension(
        this Transform target, float punchMagnitude, float duration, Ease ease, Action? onComplete = null, float delay = 0) =>
        target.DOPunchScaleExtension(punchMagnitude, duration, AnimationCurve.Of(ease), onComplete, delay);

    public static void DOFadeExtension(
        this Graphic target, float finalFade, float duration, AnimationCurve? curve = null, Action? onComplete = null, float delay = 0)
    {
        Tweens.Kill(target);
        target.TweenFade(finalFade, duration).Play(curve, onComplete, delay);
    }

    public static void DOFadeExtension(
        this Graphic target, float finalFade, float duration, Ease ease, Action? onComplete = null, float delay = 0) =>
        target.DOFadeExtension(finalFade, duration, AnimationCurve.Of(ease), onComplete, delay);

    public static void DOFadeExtension(
        this CanvasGroup target, float finalFade, float duration, AnimationCurve? curve = null, Action? onComplete = null, float delay = 0)
    {
        Tweens.Kill(target);
        target.TweenFade(finalFade, duration).Play(curve, onComplete, delay);
    }

    static void Play(this Tween tween, AnimationCurve? curve, Action? onComplete, float delay)
    {
        if (curve is not null)
            tween.SetEase(curve);
        if (onComplete is not null)
            tween.OnComplete(onComplete);
        tween.SetDelay(delay);
    }
}
