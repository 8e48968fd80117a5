namespace Harbinet.TweenLibrary;

public sealed class UITweenRotationData(
    float tweenDuration = 0, AnimationCurve? tweenCurve = null, float startMovementDelay = 0, float zRotation = 0)
    : UITweenData(tweenDuration, tweenCurve, startMovementDelay)
{
    /// <summary>Degrees; beyond 360 the target turns more than once.</summary>
    public float ZRotation { get; set; } = zRotation;
}
