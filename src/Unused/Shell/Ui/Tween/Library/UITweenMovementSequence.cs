namespace Harbinet.TweenLibrary;

public sealed class UITweenMovementSequence(
    TweenActivationEvent tweenActivationEvent = TweenActivationEvent.WhenEnabled, params List<UITweenMovementData> tweens)
    : UITweenSequence<UITweenMovementData>(tweenActivationEvent, tweens);
