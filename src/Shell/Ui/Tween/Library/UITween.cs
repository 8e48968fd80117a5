namespace Harbinet.TweenLibrary;

/// <summary>A tween component, whatever it moves.</summary>
public interface IUITween
{
    /// <summary>Plays again from the beginning what was played before.</summary>
    void TryTween();
    string? TweenId { get; }
    Type TargetComponent { get; }
    Task ForcePlaySequence();
    void ForceKillSequence(bool initialize = false);
}

/// <summary>
/// Plays timed steps on one value of one target: by itself when it is enabled or started, or when it is asked to.
/// </summary>
public abstract class UITween<TData, TTarget> : Component, IUITween where TData : UITweenData where TTarget : Component
{
    const float AfterLastStep = 0.001f;

    /// <summary>Without one, the component of that kind on the same object.</summary>
    public TTarget? targetComponent;

    Sequence? sequence;
    bool knowsInitialValue;

    public string? TweenId => TweenSequence.TweenId;

    public Type TargetComponent => typeof(TTarget);

    protected abstract UITweenSequence<TData> TweenSequence { get; }

    protected TTarget Target => targetComponent.OrNull() ?? GetComponent<TTarget>()
        ?? throw new InvalidOperationException($"'{Name}' has no {typeof(TTarget).Name} for its {GetType().Name}.");

    public TData? TweenAtIndex(int index) =>
        index >= 0 && index < TweenSequence.Tweens.Count ? TweenSequence.Tweens[index] : null;

    /// <summary>Only for sequences that wait for it. The task ends with the sequence, whether complete or killed.</summary>
    public Task ForcePlaySequence()
    {
        if (TweenSequence.TweenActivationEvent != TweenActivationEvent.Custom)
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
            TweenSequence.ResetInitialValueOnKill = true;
            // A complete sequence can't be killed any more, yet it begins anew where it began.
            if (sequence.IsComplete)
                ResetInitialValue();
            sequence.Kill();
            InitializeSequence();
        }

        PlaySequence();
    }

    // Changes of a step count from the next time that the sequence is built.
    public void UpdateTweenDelay(float delay, int tweenIndex = 0) => Change(tweenIndex, step => step.StartMovementDelay = delay);

    public void UpdateTweenDuration(float duration, int tweenIndex = 0) => Change(tweenIndex, step => step.TweenDuration = duration);

    public void UpdateTweenCurve(AnimationCurve curve, int tweenIndex = 0) => Change(tweenIndex, step => step.TweenCurve = curve);

    public void InsertPlayAction(Action? action) => TweenSequence.TweenPlayEvent = action;

    protected void Change(int tweenIndex, Action<TData> change)
    {
        if (TweenAtIndex(tweenIndex) is { } step)
            change(step);
    }

    protected override void OnEnable() => PlayOn(TweenActivationEvent.WhenEnabled);

    protected override void OnStart() => PlayOn(TweenActivationEvent.AtStart);

    /// <summary>Remembers what the target has before the steps change it.</summary>
    protected abstract void ApplyPlayPrecondition();

    /// <summary>Gives the target back what it had.</summary>
    protected abstract void ResetInitialValue();

    protected virtual void OnKillAction()
    {
        if (TweenSequence.FireOnCompleteEventOnKill)
            TweenSequence.TweenCompletedEvent?.Invoke();
        if (TweenSequence.ResetInitialValueOnKill && knowsInitialValue && !IsDestroyed)
            ResetInitialValue();
    }

    protected virtual void OnPlayAction() => TweenSequence.TweenPlayEvent?.Invoke();

    protected abstract Tween CreateTween(TData step);

    void PlayOn(TweenActivationEvent moment)
    {
        if (TweenSequence.TweenActivationEvent != moment)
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
        built.SetTarget(this);
        var steps = TweenSequence.Tweens;
        if (steps.Count > 0)
            built.InsertCallback(steps[0].StartMovementDelay, OnPlayAction);
        foreach (var step in steps)
            built.Insert(step.StartMovementDelay, CreateTween(step).SetEase(step.TweenCurve));
        if (steps.Count > 0)
            built.InsertCallback(steps[^1].StartMovementDelay + steps[^1].TweenDuration + AfterLastStep,
                () => TweenSequence.TweenCompletedEvent?.Invoke());
        if (TweenSequence.RepeatTween)
            built.SetLoops(-1);
        built.OnKill(() =>
        {
            // One that was only replaced ends without a word.
            if (sequence == built)
                OnKillAction();
        }).Pause();
    }

    Task PlaySequence()
    {
        // One that still runs keeps the value that it began with.
        if (!sequence!.IsPlaying)
            ApplyPlayPrecondition();
        knowsInitialValue = true;
        return sequence.Play().ToTask();
    }
}
