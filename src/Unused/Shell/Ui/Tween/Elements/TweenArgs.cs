namespace Harbinet.Scripts.UIElementTween;

/// <summary>An effect, and what runs when it starts and ends.</summary>
public class TweenArgs(UIActionTween tween, Action? onStart = null, Action? onComplete = null)
{
    public UIActionTween tween { get; } = tween;
    public Action? onStart { get; } = onStart;
    public Action? onComplete { get; } = onComplete;
}

public sealed class MovingTweenArgs(
    UIActionTween tween, Vector2 relativeFinalPostion, float duration, AnimationCurve? ease, bool repeat, Action? onStart = null,
    Action? onComplete = null)
    : TweenArgs(tween, onStart, onComplete)
{
    /// <summary>An anchored position.</summary>
    public Vector2 relativeFinalPostion { get; } = relativeFinalPostion;
    public float duration { get; } = duration;
    public AnimationCurve? ease { get; } = ease;
    public bool repeat { get; } = repeat;
}

/// <summary>An element that can appear in its turn among others.</summary>
public interface ITweenListable
{
    void ExecuteTween(TweenArgs args);

    /// <summary>What it plays when its turn comes.</summary>
    UIActionTween ListableAction { get; }

    float YPosition { get; }
    float XPosition { get; }
}

public sealed record ListableArgs(ITweenListable elem, string listName);
