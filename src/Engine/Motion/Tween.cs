namespace Harbinet.Engine;

public enum LoopType
{
    /// <summary>Each round begins at the start again.</summary>
    Restart,
    /// <summary>There and back.</summary>
    Yoyo,
    /// <summary>Each round goes on from where the last one ended.</summary>
    Incremental,
}

/// <summary>
/// A movement over time. It plays by itself from the frame after the one that made it, takes its start value when it
/// begins to move, and ends in exactly one of two ways: complete, or killed before that.
/// </summary>
public abstract class Tween : IWaitable
{
    /// <summary>Seconds that may get lost in adding up frames and steps.</summary>
    const double Forgiven = 5e-7;

    Ease ease = Ease.OutQuad;
    AnimationCurve? curve;
    int loops = 1;
    protected LoopType Looping { get; private set; }
    bool unscaled;
    int movesAfterFrame = Time.FrameCount;
    double position;
    bool begun;
    bool ending;
    Action? onStart, onUpdate, onComplete, onKill;
    TaskCompletionSource? ended;

    /// <summary>Part of a sequence, which then moves it.</summary>
    internal bool IsNested { get; set; }

    /// <summary>What the tween moves; <see cref="Tweens.Kill"/> finds it by this, and it ends when the object is destroyed.</summary>
    public object? Target { get; private set; }

    /// <summary>Seconds before the movement begins.</summary>
    public double Delay { get; private set; }

    /// <summary>Seconds of one round.</summary>
    public abstract double Duration { get; }

    /// <summary>Seconds of all rounds, the delay included; endless for a loop without end.</summary>
    public double TotalDuration => Delay + (loops < 0 && Duration > 0 ? double.PositiveInfinity : Duration * Math.Abs(loops));

    /// <summary>Neither complete nor killed. Still true while <see cref="OnKill"/> is told.</summary>
    public bool IsActive { get; private set; } = true;

    public bool IsPlaying => IsActive && !IsPaused;

    public bool IsPaused { get; private set; }

    public bool IsComplete { get; private set; }

    bool IWaitable.IsDone => !IsActive;

    public Tween SetDelay(double seconds)
    {
        Delay = Math.Max(0, seconds);
        return this;
    }

    public Tween SetEase(Ease value)
    {
        (ease, curve) = (value, null);
        return this;
    }

    /// <summary>
    /// The share of the way over time. A curve of any length is stretched over the round; one without keys changes nothing.
    /// </summary>
    public Tween SetEase(AnimationCurve? value)
    {
        curve = value is { Keys.Count: > 0 } ? value : null;
        return this;
    }

    /// <param name="count">-1 goes on until the tween is killed.</param>
    public Tween SetLoops(int count, LoopType type = LoopType.Restart)
    {
        (loops, Looping) = (count == 0 ? 1 : count, type);
        return this;
    }

    /// <summary>Real seconds instead of game time.</summary>
    public Tween SetUpdate(bool unscaled)
    {
        this.unscaled = unscaled;
        return this;
    }

    public Tween SetTarget(object? target)
    {
        Target = target;
        return this;
    }

    /// <summary>When the movement begins, after the delay.</summary>
    public Tween OnStart(Action action)
    {
        onStart += action;
        return this;
    }

    public Tween OnUpdate(Action action)
    {
        onUpdate += action;
        return this;
    }

    public Tween OnComplete(Action action)
    {
        onComplete += action;
        return this;
    }

    /// <summary>When the tween is ended before it was complete.</summary>
    public Tween OnKill(Action action)
    {
        onKill += action;
        return this;
    }

    /// <summary>When the tween is over, complete or not.</summary>
    public Tween OnEnd(Action action) => OnComplete(action).OnKill(action);

    public Tween Pause()
    {
        IsPaused = true;
        return this;
    }

    public Tween Play()
    {
        if (IsPaused)
            movesAfterFrame = Time.FrameCount;
        IsPaused = false;
        return this;
    }

    /// <summary>Jumps to the end. A loop without end stops where it is.</summary>
    public void Complete()
    {
        if (!IsActive || ending)
            return;
        if (double.IsFinite(TotalDuration))
            Seek(TotalDuration);
        if (IsActive)
            Finish();
    }

    /// <summary>Ends the tween where it is, or at its end.</summary>
    public void Kill(bool complete = false)
    {
        if (!IsActive || ending)
            return;
        if (complete)
        {
            Complete();
            return;
        }

        ending = true;
        Call(onKill);
        End();
    }

    /// <summary>
    /// For awaiting: ends in the frame after the tween's last, whether that was complete or killed. A tween is not awaitable
    /// itself, so that asynchronous code can start one and go on.
    /// </summary>
    public Task ToTask()
    {
        if (!IsActive)
            return Task.CompletedTask;
        ended ??= new TaskCompletionSource();
        return ended.Task;
    }

    internal void Advance()
    {
        if (IsPaused || Time.FrameCount == movesAfterFrame)
            return;
        if (Target is EngineObject { IsDestroyed: true })
        {
            Kill();
            return;
        }

        position += unscaled ? Time.UnscaledDeltaTime : Time.DeltaTime;
        if (position + Forgiven >= TotalDuration)
            Complete();
        else
            Seek(position);
    }

    /// <summary>Shows the state at a time counted from the beginning of the delay; a sequence also goes backwards.</summary>
    internal void Seek(double time)
    {
        var inner = time - Delay;
        if (!begun)
        {
            if (inner < 0)
                return;
            begun = true;
            try
            {
                Begin();
            }
            catch (Exception error)
            {
                Fail(error);
                return;
            }

            Call(onStart);
        }

        inner = Math.Max(0, inner);
        var round = Duration <= 0 ? loops - 1 : (int)Math.Min(inner / Duration, int.MaxValue);
        if (loops > 0)
            round = Math.Min(round, loops - 1);
        round = Math.Max(0, round);
        var share = Duration <= 0 ? 1 : Math.Min(1, inner / Duration - round);
        if (Looping == LoopType.Yoyo && round % 2 == 1)
            share = 1 - share;
        try
        {
            Show((float)share, round);
        }
        catch (Exception error)
        {
            Fail(error);
            return;
        }

        Call(onUpdate);
        if (IsNested && time + Forgiven >= TotalDuration)
            Call(onComplete);
    }

    /// <summary>
    /// Back to the start for another round of the sequence; with <paramref name="keepPlace"/> it goes on from here instead.
    /// </summary>
    internal void Rewind(bool keepPlace)
    {
        if (!begun || !IsActive)
            return;
        begun = !keepPlace;
        ShowStart(keepPlace);
    }

    private protected virtual void ShowStart(bool keepPlace)
    {
        if (!keepPlace)
            Show(0, 0);
    }

    /// <summary>Takes the start values.</summary>
    protected abstract void Begin();

    /// <summary>Shows the state after a share of one round, before easing.</summary>
    protected abstract void Show(float share, int round);

    protected float Eased(float share) => curve?.Evaluate(share * curve.Duration) ?? ease.Evaluate(share);

    /// <summary>A fault in a callback must not stop the other movements.</summary>
    protected static void Call(Action? action)
    {
        try
        {
            action?.Invoke();
        }
        catch (Exception error)
        {
            Log.Exception(error, "A tween's callback");
        }
    }

    void Fail(Exception error)
    {
        Log.Exception(error, $"A tween of {Target ?? "a value"}");
        Kill();
    }

    void Finish()
    {
        IsComplete = true;
        IsActive = false;
        Call(onComplete);
        End();
    }

    void End()
    {
        IsActive = false;
        // Whoever waits goes on outside of the tween's callbacks, yet on this thread: a pool's would bring the news when it has time.
        if (ended is not null)
            MainThread.Post(ended.SetResult);
        World.NeedsDrawing();
    }
}
