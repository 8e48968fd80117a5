using R3;

namespace Harbinet.Engine;

/// <summary>Lets reactive streams tick with the engine's frames and game clock, on the main thread.</summary>
static class FrameStreams
{
    public static void Install()
    {
        ObservableSystem.DefaultFrameProvider = EngineFrames.Instance;
        ObservableSystem.DefaultTimeProvider = EngineClock.Instance;
        ObservableSystem.RegisterUnhandledExceptionHandler(static error => Log.Exception(error, "A stream"));
    }
}

sealed class EngineFrames : FrameProvider
{
    public static readonly EngineFrames Instance = new();

    readonly List<IFrameRunnerWorkItem> items = [];
    readonly List<IFrameRunnerWorkItem> joining = [];

    EngineFrames()
    {
        World.BeforeUpdates += Run;
        World.Abandoned += () =>
        {
            items.Clear();
            joining.Clear();
        };
    }

    public override long GetFrameCount() => Time.FrameCount;

    public override void Register(IFrameRunnerWorkItem callback) => joining.Add(callback);

    void Run()
    {
        items.AddRange(joining);
        joining.Clear();
        items.RemoveAll(static item => !MovesOn(item));
    }

    static bool MovesOn(IFrameRunnerWorkItem item)
    {
        try
        {
            return item.MoveNext(Time.FrameCount);
        }
        catch (Exception error)
        {
            Log.Exception(error, "A stream of frames");
            return false;
        }
    }
}

/// <summary>Timers that fall due in game time; the date is the device's.</summary>
sealed class EngineClock : TimeProvider
{
    public static readonly EngineClock Instance = new();

    readonly List<Timer> timers = [];

    EngineClock()
    {
        World.BeforeUpdates += Run;
        World.Abandoned += timers.Clear;
    }

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override DateTimeOffset GetUtcNow() => Time.UtcNow;

    public override long GetTimestamp() => (long)(Time.Now * TimeSpan.TicksPerSecond);

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, callback, state);
        timer.Change(dueTime, period);
        return timer;
    }

    void Run()
    {
        for (var i = 0; i < timers.Count; i++)
            timers[i].Ring();
        timers.RemoveAll(static timer => !timer.IsSet);
    }

    sealed class Timer(EngineClock clock, TimerCallback callback, object? state) : ITimer
    {
        double due;
        double period;

        public bool IsSet { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            this.period = period.TotalSeconds;
            due = Time.Now + Math.Max(0, dueTime.TotalSeconds);
            IsSet = dueTime >= TimeSpan.Zero;
            if (IsSet && !clock.timers.Contains(this))
                clock.timers.Add(this);
            return true;
        }

        public void Ring()
        {
            if (!IsSet || Time.Now < due)
                return;
            // A long frame rings once, not once for each beat it has swallowed.
            if (period > 0)
                due = Math.Max(due + period, Time.Now - period);
            else
                IsSet = false;
            try
            {
                callback(state);
            }
            catch (Exception error)
            {
                Log.Exception(error, "A timer");
            }
        }

        public void Dispose() => IsSet = false;

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
