namespace Harbinet.App;

/// <summary>A panel that comes and goes behind the flash of a cover.</summary>
public sealed class PanelEnteranimationVariationA : PanelEnterAnimation
{
    public Image image = null!;

    /// <summary>What the cover hides.</summary>
    public SceneObject[] gos = [];

    public override void AnimationEnter()
    {
        Show(false);
        Flash(PanelInFadeTime, shownAfterwards: true);
    }

    public override void AnimationExit(string nextSceneName)
    {
        animationExitStart.Invoke();
        Flash(PanelOutFadeTime, shownAfterwards: false);
    }

    void Flash(float seconds, bool shownAfterwards)
    {
        image.SceneObject.SetActive(true);
        Tweens.Kill(image);
        image.TweenFade(1, seconds).OnComplete(() =>
        {
            Show(shownAfterwards);
            image.TweenFade(0, seconds).OnComplete(() => image.SceneObject.SetActive(false));
        });
    }

    void Show(bool shown)
    {
        foreach (var part in gos)
            part.SetActive(shown);
    }
}
