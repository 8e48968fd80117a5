using Harbinet.Engine;

namespace Harbinet.TweenLibrary;

/// <summary>A tween component, whatever it moves.</summary>
public interface IUITween
{
    /// <summary>Plays again from the beginning, even if it was played before.</summary>
    void TryTween();
    string? TweenId { get; }
    Type TargetComponent { get; }
    Task ForcePlaySequence();
    void ForceKillSequence(bool initialize = false);
}

/// <summary>
/// Plays timed steps on one value of one target: by itself when it is enabled or started, or when it is asked to.
/// </summary>
public abstract class UITween<TData, TTarget, TValue> : Component, IUITween where TData : UITweenData where TTarget : Component
{
    const float AfterLastStep = 0.001f;

    /// <summary>Without one, the component of that kind on the same object.</summary>
    public TTarget? targetComponent;

    public UITweenSequence<TData> uiTweenSequence = new();

    [NotCopied] Sequence? sequence;
    [NotCopied] TValue? initialValue;

    public string? TweenId => uiTweenSequence.TweenId;

    public Type TargetComponent => typeof(TTarget);

    protected TTarget Target => targetComponent.OrNull() ?? GetComponent<TTarget>()
        ?? throw new InvalidOperationException($"'{Name}' has no {typeof(TTarget).Name} for its {GetType().Name}.");

    /// <summary>What the steps change.</summary>
    protected abstract TValue Value { get; set; }

    protected abstract Tween CreateTween(TData step);

    public TData? TweenAtIndex(int index) =>
        index >= 0 && index < uiTweenSequence.Tweens.Count ? uiTweenSequence.Tweens[index] : null;

    /// <summary>Only for sequences that wait for it. The task ends with the sequence, whether complete or killed.</summary>
    public Task ForcePlaySequence()
    {
        if (uiTweenSequence.TweenActivationEvent != TweenActivationEvent.Custom)
            return Task.CompletedTask;
        if (sequence is { IsPlaying: true })
            sequence.Kill();
        InitializeSequence();
        return PlaySequence();
    }

    /// <summary>The same for events, which expect no result.</summary>
    public void ForcePlaySequenceExternal() => ForcePlaySequence();

    /// <param name="initialize">Makes the sequence ready again, paused at its beginning.</param>
    public void ForceKillSequence(bool initialize = false)
    {
        sequence?.Kill();
        if (initialize)
            InitializeSequence();
    }

    public void TryTween()
    {
        if (sequence is null)
            return;
        if (sequence.IsActive || sequence.IsComplete)
        {
            uiTweenSequence.ResetInitialValueOnKill = true;
            sequence.Kill();
            InitializeSequence();
        }

        PlaySequence();
    }

    // Changes of a step count from the next time that the sequence is built.
    public void UpdateTweenDelay(float delay, int tweenIndex = 0) => Change(tweenIndex, step => step.StartMovementDelay = delay);

    public void UpdateTweenDuration(float duration, int tweenIndex = 0) => Change(tweenIndex, step => step.TweenDuration = duration);

    public void UpdateTweenCurve(AnimationCurve curve, int tweenIndex = 0) => Change(tweenIndex, step => step.TweenCurve = curve);

    public void InsertPlayAction(Action? action) => uiTweenSequence.TweenPlayEvent = action;

    protected void Change(int tweenIndex, Action<TData> change)
    {
        if (TweenAtIndex(tweenIndex) is { } step)
            change(step);
    }

    protected override void OnEnable() => PlayOn(TweenActivationEvent.WhenEnabled);

    protected override void OnStart() => PlayOn(TweenActivationEvent.AtStart);

    void PlayOn(TweenActivationEvent moment)
    {
        if (uiTweenSequence.TweenActivationEvent != moment)
            return;
        if (sequence is not { IsActive: true })
            InitializeSequence();
        PlaySequence();
    }

    void InitializeSequence()
    {
        // It goes with the component, not with whoever else kills the tweens of the target.
        var former = sequence;
        var built = sequence = new Sequence();
        former?.Kill();
        sequence.SetTarget(this);
        var steps = uiTweenSequence.Tweens;
        if (steps.Count > 0)
            sequence.InsertCallback(steps[0].StartMovementDelay, OnPlayAction);
        foreach (var step in steps)
        {
            var tween = CreateTween(step);
            if (step.TweenCurve is { } curve)
                tween.SetEase(curve);
            sequence.Insert(step.StartMovementDelay, tween);
        }

        if (steps.Count > 0)
            sequence.InsertCallback(steps[^1].StartMovementDelay + steps[^1].TweenDuration + AfterLastStep, Complete);
        if (uiTweenSequence.RepeatTween)
            sequence.SetLoops(-1);
        sequence.OnKill(() =>
        {
            // One that was only replaced ends without a word.
            if (sequence == built)
                OnKillAction();
        }).Pause();
    }

    Task PlaySequence()
    {
        initialValue = Value;
        return sequence!.Play().ToTask();
    }

    void OnPlayAction() => uiTweenSequence.TweenPlayEvent?.Invoke();

    void Complete() => uiTweenSequence.TweenCompletedEvent?.Invoke();

    void OnKillAction()
    {
        if (uiTweenSequence.FireOnCompleteEventOnKill)
            Complete();
        if (uiTweenSequence.ResetInitialValueOnKill && !IsDestroyed)
            Value = initialValue!;
    }
}
