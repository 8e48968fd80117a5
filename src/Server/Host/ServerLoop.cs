namespace Harbinet.Server.Host;

/// <summary>The one thread that pumps the core. It sleeps until an input comes or a deadline is due.</summary>
sealed class ServerLoop : IDisposable
{
    // A computer that wakes from sleep has a new time of day, which no wait notices.
    static readonly TimeSpan LongestSleep = TimeSpan.FromSeconds(5);
    static readonly TimeSpan RestAfterFailure = TimeSpan.FromMilliseconds(500);

    readonly ServerParts parts;
    readonly BackgroundOutbox outbox;
    readonly Checkpoints checkpoints;
    readonly ManualResetEventSlim wake = new();
    readonly Task pumping;
    volatile bool isStopping;

    public ServerLoop(ServerParts parts)
    {
        this.parts = parts;
        outbox = new(parts.Database, parts.Log);
        Core = new(parts, outbox);
        checkpoints = new(parts.Database.Path!, parts.Log);
        Core.InputWaiting += wake.Set;
        pumping = Task.Factory.StartNew(Run, TaskCreationOptions.LongRunning);
        Ended = Task.WhenAny(pumping, outbox.Ended).Unwrap();
    }

    public ServerCore Core { get; }

    /// <summary>Fails when the core can't go on.</summary>
    public Task Ended { get; }

    public void Dispose()
    {
        isStopping = true;
        wake.Set();
        Task.WaitAny(pumping);
        outbox.Dispose();
        checkpoints.Dispose();
        parts.Database.Dispose();
    }

    void Run()
    {
        while (!isStopping || Core.HasInput)
        {
            wake.Reset();
            if (!Core.Pump())
                Thread.Sleep(RestAfterFailure);
            var sleep = Core.NextDeadline - parts.Clock.GetUtcNow().UtcDateTime ?? LongestSleep;
            if (!Core.HasInput && !isStopping && sleep > TimeSpan.Zero)
                wake.Wait((int)Math.Ceiling(Math.Min(sleep.TotalMilliseconds, LongestSleep.TotalMilliseconds)));
        }
    }
}
