using System.Numerics;
using Harbinet.Engine;

namespace Harbinet.TweenLibrary;

public sealed class UITweenCanvasGroup : UITween<UITweenFadeData, CanvasGroup, float>
{
    protected override float Value { get => Target.Alpha; set => Target.Alpha = value; }

    protected override Tween CreateTween(UITweenFadeData step) => Target.TweenFade(step.FinalFade, step.TweenDuration);
}

public sealed class UITweenFade : UITween<UITweenFadeData, Graphic, float>
{
    protected override float Value { get => Target.Color.A; set => Target.Color = Target.Color.WithAlpha(value); }

    /// <summary>Plays other steps from now on.</summary>
    public void AddTweenSequenceExternal(TweenActivationEvent activation, List<UITweenFadeData> steps) => uiTweenSequence = new(activation, steps);

    protected override Tween CreateTween(UITweenFadeData step) => Target.TweenFade(step.FinalFade, step.TweenDuration);
}

public sealed class UITweenMovement : UITween<UITweenMovementData, RectTransform, Vector2>
{
    protected override Vector2 Value { get => Target.AnchoredPosition; set => Target.AnchoredPosition = value; }

    public void UpdateTweenSequence(int tweenIndex, Vector2 finalAnchorPosition) =>
        Change(tweenIndex, step => step.FinalAnchorPosition = finalAnchorPosition);

    protected override Tween CreateTween(UITweenMovementData step) => Target.TweenAnchorPosition(step.FinalAnchorPosition, step.TweenDuration);
}

public sealed class UITweenPath : UITween<UITweenPathData, RectTransform, Vector2>
{
    protected override Vector2 Value
    {
        get => new(Target.LocalPosition.X, Target.LocalPosition.Y);
        set => Target.LocalPosition = new Vector3(value, Target.LocalPosition.Z);
    }

    public void UpdatePathPoints(List<Vector3> points, int tweenIndex = 0) => Change(tweenIndex, step => step.PathPoints = points);

    public void UpdatePathStartPosition(Vector3 point, int tweenIndex = 0) => Change(tweenIndex, step => step.AddPointToPath(point, 0));

    public void UpdatePathFinalPosition(Vector3 point, int tweenIndex = 0) => Change(tweenIndex, step => step.PathPoints.Add(point));

    protected override Tween CreateTween(UITweenPathData step) => Target.TweenPath(step.PathPoints, step.TweenDuration, step.PathType);
}

public sealed class UITweenPunchScale : UITween<UITweenPunchScaleData, RectTransform, Vector3>
{
    protected override Vector3 Value { get => Target.LocalScale; set => Target.LocalScale = value; }

    protected override Tween CreateTween(UITweenPunchScaleData step) =>
        Target.TweenPunchScale(step.PunchMagnitude, step.TweenDuration, step.PunchVibrato, step.PunchElasticity);
}

public sealed class UITweenRotation : UITween<UITweenRotationData, RectTransform, float>
{
    protected override float Value { get => Target.LocalRotation; set => Target.LocalRotation = value; }

    protected override Tween CreateTween(UITweenRotationData step) =>
        Target.TweenRotation(Target.LocalEulerAngles with { Z = step.ZRotation }, step.TweenDuration);
}

public sealed class UITweenScale : UITween<UITweenScaleData, RectTransform, Vector3>
{
    protected override Vector3 Value { get => Target.LocalScale; set => Target.LocalScale = value; }

    /// <summary>Plays other steps from now on.</summary>
    public void AddTweenSequenceExternal(TweenActivationEvent activation, List<UITweenScaleData> steps) => uiTweenSequence = new(activation, steps);

    protected override Tween CreateTween(UITweenScaleData step) => Target.TweenScale(step.FinalScale, step.TweenDuration);
}
