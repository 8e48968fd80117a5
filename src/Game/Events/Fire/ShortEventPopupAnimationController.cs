using System.Collections;
using Harbinet.TweenLibrary;

namespace Harbinet.Events;

/// <summary>Brings the lines of the popup in, one after the other.</summary>
public sealed class ShortEventPopupAnimationController : Component
{
    public InfoPopupAnimationParameters infoPopupAnimationParameters = new(0.25f, 0.25f, AnimationCurve.Of(Ease.OutBack));

    /// <summary>The line along the steps.</summary>
    public RectTransform progressBar = null!;

    public UITweenScale[] steps = [];

    int step;
    Routine? stepWaitingRoutine;

    public int MaxSteps => steps.Length;

    public void StartAnimation()
    {
        foreach (var line in steps)
            line.Transform.LocalScale = Vector3.Zero;
        progressBar.LocalScale = progressBar.LocalScale with { X = 0 };
        Tweens.Kill(progressBar);
        Tweens.To(() => progressBar.LocalScale.X, value => progressBar.LocalScale = progressBar.LocalScale with { X = value }, 1f, 0.3)
            .SetDelay(infoPopupAnimationParameters.FirstStepDelay).SetTarget(progressBar);
        stepWaitingRoutine = StartRoutine(After(infoPopupAnimationParameters.FirstStepDelay, () => ShowStep(step)));
    }

    public void KillCurrentTween(int index)
    {
        if (index >= MaxSteps)
            return;
        steps[index].ForceKillSequence();
        steps[index].Transform.LocalScale = Vector3.One;
    }

    void ShowStep(int index)
    {
        if (index >= MaxSteps)
            return;
        steps[index].ForcePlaySequence().Forget();
        stepWaitingRoutine = StartRoutine(After(infoPopupAnimationParameters.InterStepDelay, () => ShowStep(++step)));
    }

    static IEnumerator After(float seconds, Action next)
    {
        yield return new WaitForSeconds(seconds);
        next();
    }
}
