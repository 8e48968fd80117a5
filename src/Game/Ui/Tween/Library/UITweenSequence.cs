using Harbinet.Engine;

namespace Harbinet.TweenLibrary;

public enum TweenActivationEvent
{
    WhenEnabled = 0,
    AtStart = 1,
    /// <summary>Only when code asks for it.</summary>
    Custom = 2,
}

/// <summary>What a tween component plays, and when.</summary>
public sealed class UITweenSequence<TData>(TweenActivationEvent activation, params List<TData> tweens) : ICopiedWithOwner where TData : UITweenData
{
    public UITweenSequence() : this(TweenActivationEvent.WhenEnabled) { }

    /// <summary>By which a <see cref="UITweenAdapter"/> finds the component.</summary>
    public string? TweenId { get; set; }

    public TweenActivationEvent TweenActivationEvent { get; set; } = activation;

    public List<TData> Tweens { get; private set; } = tweens;

    /// <summary>Raised when the last step of the list ends.</summary>
    public SceneEvent? TweenCompletedEvent { get; set; }

    /// <summary>Runs when the first step starts.</summary>
    public Action? TweenPlayEvent { get; set; }

    /// <summary>Over and over.</summary>
    public bool RepeatTween { get; set; }

    /// <summary>A killed sequence gives the target back what it had when it began.</summary>
    public bool ResetInitialValueOnKill { get; set; }

    public bool FireOnCompleteEventOnKill { get; set; }

    object ICopiedWithOwner.CopyWithOwner(Func<object?, object?> remap)
    {
        var copy = (UITweenSequence<TData>)MemberwiseClone();
        copy.Tweens = Tweens.ConvertAll(static step => (TData)step.Copy());
        copy.TweenCompletedEvent = (SceneEvent?)(TweenCompletedEvent as ICopiedWithOwner)?.CopyWithOwner(remap);
        copy.TweenPlayEvent = null;
        return copy;
    }
}
