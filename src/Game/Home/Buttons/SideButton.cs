namespace Harbinet.Home;

/// <summary>Slides in from the side of the screen. Pressed, it can slide out again and open a scene.</summary>
public sealed class SideButton : Component
{
    public string sceneName = "";

    /// <summary>What moves; the first child, when there is none.</summary>
    public RectTransform? _rectTransform;

    public Ease showCurve = Ease.OutBack;
    public Ease hideCurve = Ease.InCubic;
    public float showDuration = 0.35f;
    public float hideDuration = 0.2f;
    public float showPosition;
    public float hidePosition;

    RectTransform Moving => _rectTransform ??= (RectTransform)Transform.GetChild(0);

    public void Show() => Slide(showPosition, showDuration, showCurve);

    public void Hide(bool navigate) => Slide(hidePosition, hideDuration, hideCurve).OnComplete(() =>
    {
        if (navigate && !string.IsNullOrEmpty(sceneName))
            ServiceLocator.NavigationSystem.EnqueueNavigation(sceneName, null);
    });

    public void OnClicked() => Hide(navigate: true);

    protected override void OnEnable()
    {
        Tweens.Kill(Moving);
        Moving.AnchoredPosition = Moving.AnchoredPosition with { X = hidePosition };
        if (GetComponentInParent<TopTabsController>() is { AreIn: true })
            Show();
    }

    Tween Slide(float position, float seconds, Ease curve)
    {
        Tweens.Kill(Moving);
        return Moving.TweenAnchorPositionX(position, seconds).SetEase(curve);
    }
}
