namespace Harbinet.Engine;

/// <summary>
/// Tweens, pauses and calls on one time line. Build it in the frame that made it: it then plays by itself, like any tween.
/// </summary>
public sealed class Sequence : Tween
{
    readonly record struct Step(double From, double To, Tween? Tween, Action? Call);

    readonly List<Step> steps = [];
    double duration;
    double lastBegin;
    /// <summary>How far the round has come; below zero while not even the calls at zero have run.</summary>
    double at = -1;
    int currentRound;

    public Sequence()
    {
        SetEase(Ease.Linear);
        Tweens.Start(this);
    }

    public override double Duration => duration;

    /// <summary>After everything so far.</summary>
    public Sequence Append(Tween tween) => Insert(duration, tween);

    /// <summary>Together with what was added last.</summary>
    public Sequence Join(Tween tween) => Insert(lastBegin, tween);

    public Sequence Insert(double time, Tween tween)
    {
        if (tween == this || tween.IsNested)
            throw new ArgumentException("The tween is part of a sequence already.", nameof(tween));
        if (!double.IsFinite(tween.TotalDuration))
            throw new ArgumentException("A loop without end can't be part of a sequence; loop the sequence.", nameof(tween));
        tween.IsNested = true;
        return Add(new Step(time, time + tween.TotalDuration, tween, null));
    }

    public Sequence AppendInterval(double seconds)
    {
        lastBegin = duration;
        duration += Math.Max(0, seconds);
        return this;
    }

    public Sequence AppendCallback(Action call) => InsertCallback(duration, call);

    public Sequence InsertCallback(double time, Action call) => Add(new Step(time, time, null, call));

    protected override void Begin() { }

    protected override void Show(float share, int round)
    {
        while (currentRound < round && IsActive)
        {
            var wayBack = IsWayBack(currentRound);
            MoveTo(wayBack ? 0 : duration);
            currentRound++;
            if (Looping == LoopType.Yoyo)
                continue;
            if (HasLostItsTargets())
            {
                Kill();
                return;
            }

            RewindSteps(keepPlace: Looping == LoopType.Incremental);
        }

        MoveTo(Math.Clamp(Eased(share), 0, 1) * duration);
    }

    private protected override void ShowStart(bool keepPlace)
    {
        RewindSteps(keepPlace);
        currentRound = 0;
    }

    /// <summary>Takes the tweens back to their start. Calls are not made here, only while the sequence plays.</summary>
    void RewindSteps(bool keepPlace)
    {
        for (var i = steps.Count - 1; i >= 0; i--)
            steps[i].Tween?.Rewind(keepPlace);
        at = -1;
    }

    /// <summary>Without this, an endless loop would outlive all that it moves.</summary>
    bool HasLostItsTargets() =>
        steps.Exists(static step => step.Tween is not null) && !steps.Exists(static step => step.Tween is { IsActive: true });

    bool IsWayBack(int round) => Looping == LoopType.Yoyo && round % 2 == 1;

    void MoveTo(double time)
    {
        var from = at;
        at = time;
        if (time >= from)
        {
            for (var i = 0; i < steps.Count && IsActive; i++)
                if (steps[i].From <= time && (steps[i].To > from || steps[i].From > from))
                    Show(steps[i], time);
        }
        else
        {
            for (var i = steps.Count - 1; i >= 0 && IsActive; i--)
                if (steps[i].To >= time && steps[i].From < from)
                    Show(steps[i], time);
        }
    }

    void Show(Step step, double time)
    {
        if (step.Tween is not { } tween)
            Call(step.Call);
        else if (tween.Target is EngineObject { IsDestroyed: true })
            tween.Kill();
        else if (tween.IsActive)
            tween.Seek(Math.Clamp(time, step.From, step.To) - step.From);
    }

    Sequence Add(Step step)
    {
        // Kept in the order of time, and in the order of adding where times are equal.
        var index = steps.FindIndex(other => other.From > step.From);
        steps.Insert(index < 0 ? steps.Count : index, step);
        lastBegin = step.From;
        duration = Math.Max(duration, step.To);
        return this;
    }
}
