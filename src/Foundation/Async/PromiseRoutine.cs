using System.Collections;

namespace Harbinet.Foundation.Async;

/// <summary>
/// Runs frame-stepped routines: each step may return nothing to wait for a frame, another routine to wait for
/// its end, or a wait that the engine knows.
/// </summary>
public interface IRoutineRunner
{
    void StartRoutine(IEnumerator routine);
}

/// <summary>Promises for what the engine waits for, and routines that wait for promises.</summary>
public static class PromiseRoutine
{
    private static readonly ILogger Log = LogManager.GetLogger(typeof(PromiseRoutine), null);

    /// <summary>
    /// Fulfilled when the engine is done waiting for <paramref name="awaited"/>, however that ended. If the runner
    /// goes away before, the promise stays pending.
    /// </summary>
    public static Promise ToPromise(object awaited, IRoutineRunner runner) =>
        new((resolve, _) => runner.StartRoutine(ToPromiseHelper(awaited, resolve)));

    /// <summary>Ends once the promise is settled. A rejection is logged; the caller reads the outcome from the promise.</summary>
    public static IEnumerator ToRoutine<T>(Promise<T> promise)
    {
        var done = false;
        promise.Finally(() => done = true).Catch(Log.LogException);
        while (!done)
            yield return null;
    }

    private static IEnumerator ToPromiseHelper(object awaited, Action onDone)
    {
        yield return awaited;
        onDone();
    }
}
