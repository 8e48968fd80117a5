namespace Zivazo;

public static class CanvasGroupExtension
{
    /// <summary>Fades from the first to the second value of the parameters.</summary>
    public static void DoFadeWithParams(this CanvasGroup group, AnimationParameters<float> parameters, Action? callback = null)
    {
        group.Alpha = parameters.startValue;
        var fade = group.TweenFade(parameters.endValue, parameters.duration).SetDelay(parameters.delay);
        if (parameters.animationCurve is { } curve)
            fade.SetEase(curve);
        else
            fade.SetEase(parameters.ease);
        if (callback is not null)
            fade.OnComplete(callback);
    }
}
