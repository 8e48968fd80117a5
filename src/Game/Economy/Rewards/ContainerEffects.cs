namespace Harbinet.Economy;

/// <summary>Lets a panel of prizes grow out of nothing, and shrink away again. Times are in seconds.</summary>
public sealed class ContainerEffects : Component
{
    /// <summary>The own object when there is none.</summary>
    public Transform? panelToScale;

    public AnimationCurve InCurve = AnimationCurve.Of(Ease.OutBack);
    public AnimationCurve outCurve = AnimationCurve.Of(Ease.InBack);
    public float duration = 1;
    public float initialDelay;
    public bool playAtStart;
    public bool animateFade;

    public CanvasGroup CanvasGroup => SceneObject.GetOrAdd<CanvasGroup>();

    Transform Panel => panelToScale ?? Transform;

    public void PopUp(Action? done = null)
    {
        Panel.LocalScale = new Vector3(0.01f, 0.01f, 1);
        Move(1, InCurve, done).SetDelay(initialDelay).OnStart(ShowUnlessFading);
    }

    public void PopDown(Action? done = null)
    {
        ShowUnlessFading();
        Move(0, outCurve, done);
    }

    protected override void OnEnable()
    {
        if (!playAtStart)
            return;
        CanvasGroup.Alpha = 0;
        PopUp();
    }

    Tween Move(float end, AnimationCurve curve, Action? done)
    {
        Tweens.Kill(Panel);
        Tweens.Kill(CanvasGroup);
        if (animateFade)
            CanvasGroup.TweenFade(end, duration).SetEase(curve);
        return Panel.TweenScale(end, duration).SetEase(curve).OnComplete(() => done?.Invoke());
    }

    void ShowUnlessFading()
    {
        if (!animateFade)
            CanvasGroup.Alpha = 1;
    }
}
