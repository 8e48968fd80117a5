namespace Harbinet.TweenLibrary;

public enum TweenActivationEvent
{
    WhenEnabled = 0,
    AtStart = 1,
    /// <summary>Only when code asks for it.</summary>
    Custom = 2,
}

/// <summary>What a tween component plays, whatever its steps are.</summary>
public interface IUITweenSequence;

/// <summary>What a tween component plays, and when.</summary>
public class UITweenSequence<TData>(TweenActivationEvent tweenActivationEvent = TweenActivationEvent.WhenEnabled, params List<TData> tweens)
    : IUITweenSequence where TData : UITweenData
{
    /// <summary>By which the component is found among others.</summary>
    public string? TweenId { get; set; }

    public TweenActivationEvent TweenActivationEvent { get; set; } = tweenActivationEvent;

    public List<TData> Tweens { get; } = tweens;

    /// <summary>Raised when the last step of the list ends.</summary>
    public SceneEvent? TweenCompletedEvent { get; set; }

    /// <summary>Runs when the first step starts.</summary>
    public Action? TweenPlayEvent { get; set; }

    /// <summary>Over and over.</summary>
    public bool RepeatTween { get; set; }

    /// <summary>A killed sequence gives the target back what it had when it began.</summary>
    public bool ResetInitialValueOnKill { get; set; }

    public bool FireOnCompleteEventOnKill { get; set; }
}

public sealed class UITweenFadeSequence(
    TweenActivationEvent tweenActivationEvent = TweenActivationEvent.WhenEnabled, params List<UITweenFadeData> tweens)
    : UITweenSequence<UITweenFadeData>(tweenActivationEvent, tweens);

public sealed class UITweenPathSequence(
    TweenActivationEvent tweenActivationEvent = TweenActivationEvent.WhenEnabled, params List<UITweenPathData> tweens)
    : UITweenSequence<UITweenPathData>(tweenActivationEvent, tweens);

public sealed class UITweenPunchScaleSequence(
    TweenActivationEvent tweenActivationEvent = TweenActivationEvent.WhenEnabled, params List<UITweenPunchScaleData> tweens)
    : UITweenSequence<UITweenPunchScaleData>(tweenActivationEvent, tweens);

public sealed class UITweenScaleSequence(
    TweenActivationEvent tweenActivationEvent = TweenActivationEvent.WhenEnabled, params List<UITweenScaleData> tweens)
    : UITweenSequence<UITweenScaleData>(tweenActivationEvent, tweens);
