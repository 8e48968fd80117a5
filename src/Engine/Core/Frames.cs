namespace Harbinet.Engine;

/// <summary>
/// Waits for <c>await</c> that count frames and game time, so a test can turn them. They resume on the main thread. A wait
/// with an owner never ends once that owner is destroyed, as a routine would not.
/// </summary>
public static class Frames
{
    sealed record Wait(Func<bool> IsOver, EngineObject? Owner, CancellationToken Cancellation, TaskCompletionSource End);

    static readonly List<Wait?> Waits = [];

    static Frames()
    {
        World.BeforeUpdates += Run;
        World.Abandoned += Waits.Clear;
    }

    public static Task Next(EngineObject? owner = null) => Delay(0, owner);

    /// <summary>Ends after so many seconds of game time, in the next frame at the earliest.</summary>
    public static Task Delay(double seconds, EngineObject? owner = null, CancellationToken cancellation = default)
    {
        var (frame, end) = (Time.FrameCount, Time.Now + seconds - 1e-9);
        return Add(() => Time.FrameCount > frame && Time.Now >= end, owner, cancellation);
    }

    /// <summary>Ends after so many real seconds, however fast the game runs: for waiting on the network.</summary>
    public static Task RealDelay(double seconds, CancellationToken cancellation = default)
    {
        var (frame, end) = (Time.FrameCount, Time.RealtimeSinceStartup + seconds - 1e-9);
        return Add(() => Time.FrameCount > frame && Time.RealtimeSinceStartup >= end, null, cancellation);
    }

    /// <summary>Ends at once when the condition holds, else in the first frame in which it does.</summary>
    public static Task Until(Func<bool> condition, EngineObject? owner = null, CancellationToken cancellation = default) =>
        condition() ? Task.CompletedTask : Add(condition, owner, cancellation);

    static Task Add(Func<bool> isOver, EngineObject? owner, CancellationToken cancellation)
    {
        var wait = new Wait(isOver, owner, cancellation, new());
        Waits.Add(wait);
        return wait.End.Task;
    }

    static void Run()
    {
        // What begins to wait meanwhile is asked in the next frame.
        for (int i = 0, count = Waits.Count; i < count; i++)
            if (Waits[i] is { } wait && Ends(wait))
                Waits[i] = null;
        Waits.RemoveAll(static wait => wait is null);
    }

    static bool Ends(Wait wait)
    {
        if (wait.Owner is { IsDestroyed: true })
            return true;
        if (wait.Cancellation.IsCancellationRequested)
            return wait.End.TrySetCanceled(wait.Cancellation);
        try
        {
            return wait.IsOver() && wait.End.TrySetResult();
        }
        catch (Exception error)
        {
            return wait.End.TrySetException(error);
        }
    }
}
