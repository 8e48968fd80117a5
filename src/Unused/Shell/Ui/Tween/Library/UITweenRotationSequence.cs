namespace Harbinet.TweenLibrary;

public sealed class UITweenRotationSequence(
    TweenActivationEvent tweenActivationEvent = TweenActivationEvent.WhenEnabled, params List<UITweenRotationData> tweens)
    : UITweenSequence<UITweenRotationData>(tweenActivationEvent, tweens);
