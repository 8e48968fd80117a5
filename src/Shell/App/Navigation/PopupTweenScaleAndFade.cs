namespace Harbinet.App;

/// <summary>A popup that springs up while it fades in, and shrinks away.</summary>
public sealed class PopupTweenScaleAndFade : SceneAnimationBehaviour
{
    public Transform[] toScale = [];
    public float portraitScale = 1;
    public float landscapeScale = 1;
    public SceneEvent animationEnterConcluded = new();
    public CanvasGroup toFade = null!;
    public AnimationCurve scaleCurveIn = AnimationCurve.Of(Ease.OutBack);
    public AnimationCurve scaleCurveOut = AnimationCurve.Of(Ease.InCubic);
    public AnimationCurve fadeCurveIn = AnimationCurve.Of(Ease.OutQuad);
    public AnimationCurve fadeCurveOut = AnimationCurve.Of(Ease.InQuad);

    bool closed;

    public override float EnterTime => InScaleTime;

    public override float ExitTime => OutScaleTime;

    public override void AnimationEnter()
    {
        closed = false;
        var scale = OrientationManager.IsCurrentOrientationPortrait ? portraitScale : landscapeScale;
        foreach (var part in toScale.Where(static part => part.IsPresent()))
        {
            part.LocalScale = new Vector3(0.5f);
            part.TweenScale(scale, InScaleTime).SetEase(scaleCurveIn);
        }

        toFade.Alpha = 0.2f;
        toFade.TweenFade(1, PopupInFadeTime).SetEase(fadeCurveIn).OnComplete(animationEnterConcluded.Invoke);
    }

    public override void AnimationExit(string nextSceneName)
    {
        animationExitStart.Invoke();
        if (closed)
            return;
        closed = true;
        foreach (var part in toScale.Where(static part => part.IsPresent()))
        {
            Tweens.Kill(part);
            part.TweenScale(0, OutScaleTime).SetEase(scaleCurveOut);
        }

        // A button must not be pressed a second time while its popup goes.
        toFade.BlocksRaycasts = false;
        Tweens.Kill(toFade);
        toFade.TweenFade(0, PopupOutFadeTime).SetEase(fadeCurveOut);
    }
}
