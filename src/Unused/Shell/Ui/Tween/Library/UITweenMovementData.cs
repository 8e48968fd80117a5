namespace Harbinet.TweenLibrary;

public sealed class UITweenMovementData(
    float tweenDuration = 0, AnimationCurve? tweenCurve = null, float startMovementDelay = 0, Vector2 finalAnchorPosition = default)
    : UITweenData(tweenDuration, tweenCurve, startMovementDelay)
{
    public Vector2 FinalAnchorPosition { get; set; } = finalAnchorPosition;
}
