namespace Harbinet.Home;

/// <summary>How a line of buttons lies in windows of one shape.</summary>
/// <param name="aspectRatio">Such as "9:16".</param>
/// <param name="offsets">The gaps between the buttons.</param>
/// <param name="yOffset">Where the line lies across its own direction.</param>
public sealed record MenuButtonPosition(string aspectRatio, float width, Vector2 offsets, float yOffset = 0, bool vertical = false)
{
    public Vector2 Size => new(width, width * 0.9705f);
}

/// <summary>Lays its children out as the entry for the window's shape says; without one they stay where they are.</summary>
public sealed class MenuButtonPositionSetter : WindowFollower
{
    public List<MenuButtonPosition> positions = [];

    public override void FindPlace() => Refresh();

    public void Refresh() => ChooseAspect(CameraMain.aspectRatio);

    public void ChooseAspect(string aspectRatio)
    {
        if (positions.FindLast(entry => entry.aspectRatio == aspectRatio) is not { } layout)
            return;
        var step = layout.Size + layout.offsets;
        foreach (var (index, child) in Transform.Children.OfType<RectTransform>().Index())
        {
            var place = index - Transform.ChildCount / 2;
            child.SizeDelta = layout.Size;
            child.AnchoredPosition =
                layout.vertical ? new Vector2(layout.yOffset, place * step.Y) : new Vector2(place * step.X, layout.yOffset);
        }

        var across = layout.width + MathF.Abs(layout.offsets.X);
        (RectTransform.SizeDelta, RectTransform.AnchoredPosition) = layout.vertical
            ? (RectTransform.SizeDelta with { X = across }, new Vector2(-across / 2, 0))
            : (RectTransform.SizeDelta with { Y = step.Y }, new Vector2(0, step.Y / 2));
    }
}

/// <summary>Keeps clear of the edge at which a phone has its own bar: the lower one upright, the right one across.</summary>
public sealed class MenuComponentIphoneXAdjustement : WindowFollower
{
    const float Inset = 75;

    public override void FindPlace() => Adjust(isPortrait: !ScreenShape.IsLandscape);

    public void Adjust(bool isPortrait) => RectTransform.Stretch(bottom: isPortrait ? Inset : 0, right: isPortrait ? 0 : Inset);
}

/// <summary>A panel of options that fades in and then slides in from the right.</summary>
public sealed class OptionsPanelController : SceneAnimationBehaviour
{
    public float fadeDuration = 0.3f;
    public CanvasGroup canvasGroup = null!;
    public RectTransform optionsPanel = null!;
    public Ease optionsPanelInCurve = Ease.OutCubic;
    public Ease optionsPanelOutCurve = Ease.InCubic;

    public override float EnterTime => fadeDuration;
    public override float ExitTime => fadeDuration;

    public override void AnimationEnter()
    {
        SceneObject.SetActive(true);
        canvasGroup.TweenFade(1, fadeDuration);
        optionsPanel.TweenAnchorPositionX(0, fadeDuration).SetDelay(0.3).SetEase(optionsPanelInCurve)
            .OnComplete(animationEnterFinished.Invoke);
    }

    public override void AnimationExit(string nextSceneName)
    {
        animationExitStart.Invoke();
        canvasGroup.TweenFade(0, fadeDuration);
        optionsPanel.TweenAnchorPositionX(700, fadeDuration / 2).SetEase(optionsPanelOutCurve);
    }
}

/// <summary>Puts a festive layout in place of the usual one between two dates, both included.</summary>
public sealed class MainCustomization : Component
{
    public SceneObject defaultMain = null!;
    public SceneObject customizedMain = null!;
    public SceneObject? topShadow, botShadow;
    public RectTransform appLoadingPanel = null!;
    public string from = "", to = "";

    protected override void OnStart()
    {
        var now = ServiceLocator.NowProvider.UtcNow;
        var isOn = from.ToDateTime() <= now && now <= to.ToDateTime();
        defaultMain.SetActive(!isOn);
        new[] { customizedMain, topShadow, botShadow }.SetActiveIfNot(isOn);
        appLoadingPanel.SizeDelta = appLoadingPanel.SizeDelta with { Y = isOn ? 250 : 370 };
    }
}
