namespace Harbinet.App;

/// <summary>A popup that grows out of nothing, over pictures of its own that darken the screen.</summary>
public sealed class PopupTweenScale : SceneAnimationBehaviour
{
    const float Shade = 0.7f;

    public Transform[] toScale = [];
    public Image[] toFade = [];

    public override float EnterTime => InScaleTime;

    public override float ExitTime => OutScaleTime;

    public override void AnimationEnter()
    {
        foreach (var part in toScale.Where(static part => part.IsPresent()))
        {
            part.LocalScale = Vector3.Zero;
            part.TweenScale(1, InScaleTime).SetEase(Ease.OutBack);
        }

        Tween? last = null;
        foreach (var image in toFade.Where(static image => image.IsPresent()))
        {
            image.Color = image.Color.WithAlpha(0);
            last = image.TweenFade(Shade, PopupInFadeTime);
        }

        last?.OnComplete(animationEnterFinished.Invoke);
    }

    public override void AnimationExit(string nextSceneName)
    {
        animationExitStart.Invoke();
        foreach (var part in toScale.Where(static part => part.IsPresent()))
            part.TweenScale(0, OutScaleTime).SetEase(Ease.InBack);
        foreach (var image in toFade.Where(static image => image.IsPresent()))
            image.TweenFade(0, PopupOutFadeTime);
    }
}
