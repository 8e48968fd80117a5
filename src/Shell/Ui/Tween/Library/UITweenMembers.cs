namespace Harbinet.TweenLibrary;

public sealed class UITweenFade : UITween<UITweenFadeData, Graphic>
{
    public UITweenFadeSequence uiTweenSequence = new();

    float initialAlpha;

    protected override UITweenSequence<UITweenFadeData> TweenSequence => uiTweenSequence;

    /// <summary>Plays other steps from now on.</summary>
    public void AddTweenSequenceExternal(TweenActivationEvent activation, List<UITweenFadeData> steps) =>
        uiTweenSequence = new(activation, steps);

    protected override void ApplyPlayPrecondition() => initialAlpha = Target.Color.A;

    protected override void ResetInitialValue() => Target.Color = Target.Color.WithAlpha(initialAlpha);

    protected override Tween CreateTween(UITweenFadeData step) => Target.TweenFade(step.FinalFade, step.TweenDuration);
}

public sealed class UITweenPath : UITween<UITweenPathData, RectTransform>
{
    public UITweenPathSequence uiTweenSequence = new();

    Vector2 initialPosition;

    protected override UITweenSequence<UITweenPathData> TweenSequence => uiTweenSequence;

    public void UpdatePathPoints(List<Vector3> points, int tweenIndex = 0) => Change(tweenIndex, step => step.PathPoints = points);

    public void UpdatePathStartPosition(Vector3 point, int tweenIndex = 0) => Change(tweenIndex, step => step.AddPointToPath(point, 0));

    public void UpdatePathFinalPosition(Vector3 point, int tweenIndex = 0) => Change(tweenIndex, step => step.PathPoints.Add(point));

    protected override void ApplyPlayPrecondition() => initialPosition = new Vector2(Target.LocalPosition.X, Target.LocalPosition.Y);

    protected override void ResetInitialValue() => Target.LocalPosition = new Vector3(initialPosition, Target.LocalPosition.Z);

    protected override Tween CreateTween(UITweenPathData step) => Target.TweenPath(step.PathPoints, step.TweenDuration, step.PathType);
}

public sealed class UITweenPunchScale : UITween<UITweenPunchScaleData, RectTransform>
{
    public UITweenPunchScaleSequence uiTweenSequence = new();

    Vector3 initialScale;

    protected override UITweenSequence<UITweenPunchScaleData> TweenSequence => uiTweenSequence;

    protected override void ApplyPlayPrecondition() => initialScale = Target.LocalScale;

    protected override void ResetInitialValue() => Target.LocalScale = initialScale;

    protected override Tween CreateTween(UITweenPunchScaleData step) =>
        Target.TweenPunchScale(step.PunchMagnitude, step.TweenDuration, step.PunchVibrato, step.PunchElasticity);
}

public sealed class UITweenScale : UITween<UITweenScaleData, RectTransform>
{
    public UITweenScaleSequence uiTweenSequence = new();

    Vector3 initialScale;

    protected override UITweenSequence<UITweenScaleData> TweenSequence => uiTweenSequence;

    /// <summary>Plays other steps from now on.</summary>
    public void AddTweenSequenceExternal(TweenActivationEvent activation, List<UITweenScaleData> steps) =>
        uiTweenSequence = new(activation, steps);

    protected override void ApplyPlayPrecondition() => initialScale = Target.LocalScale;

    protected override void ResetInitialValue() => Target.LocalScale = initialScale;

    protected override Tween CreateTween(UITweenScaleData step) => Target.TweenScale(step.FinalScale, step.TweenDuration);
}
