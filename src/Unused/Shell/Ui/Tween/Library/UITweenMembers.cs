namespace Harbinet.TweenLibrary;

public sealed class UITweenCanvasGroup : UITween<UITweenFadeData, CanvasGroup>
{
    public UITweenFadeSequence uiTweenSequence = new();

    float initialAlpha;

    protected override UITweenSequence<UITweenFadeData> TweenSequence => uiTweenSequence;

    protected override void ApplyPlayPrecondition() => initialAlpha = Target.Alpha;

    protected override void ResetInitialValue() => Target.Alpha = initialAlpha;

    protected override Tween CreateTween(UITweenFadeData step) => Target.TweenFade(step.FinalFade, step.TweenDuration);
}

public sealed class UITweenMovement : UITween<UITweenMovementData, RectTransform>
{
    public UITweenMovementSequence uiTweenSequence = new();

    Vector2 initialAnchorPosition;

    protected override UITweenSequence<UITweenMovementData> TweenSequence => uiTweenSequence;

    public void UpdateTweenSequence(int tweenIndex, Vector2 finalAnchorPosition) =>
        Change(tweenIndex, step => step.FinalAnchorPosition = finalAnchorPosition);

    protected override void ApplyPlayPrecondition() => initialAnchorPosition = Target.AnchoredPosition;

    protected override void ResetInitialValue() => Target.AnchoredPosition = initialAnchorPosition;

    protected override Tween CreateTween(UITweenMovementData step) =>
        Target.TweenAnchorPosition(step.FinalAnchorPosition, step.TweenDuration);
}

public sealed class UITweenRotation : UITween<UITweenRotationData, RectTransform>
{
    public UITweenRotationSequence uiTweenSequence = new();

    float initialZRotation;

    protected override UITweenSequence<UITweenRotationData> TweenSequence => uiTweenSequence;

    protected override void ApplyPlayPrecondition() => initialZRotation = Target.LocalRotation;

    protected override void ResetInitialValue() => Target.LocalRotation = initialZRotation;

    protected override Tween CreateTween(UITweenRotationData step) =>
        Target.TweenRotation(Target.LocalEulerAngles with { Z = step.ZRotation }, step.TweenDuration);
}
