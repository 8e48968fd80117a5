using System.Collections;
using Harbinet.Foundation.Async;

namespace Harbinet.FoundationEngine;

/// <summary>Promises for what the engine waits for, and routines that wait for promises.</summary>
public static class PromiseRoutine
{
    /// <summary>
    /// Fulfilled when the engine is done waiting for <paramref name="awaited"/> (a started routine, a wait, a web
    /// request or the steps of a routine), however that ended. If the runner goes away before, the promise stays pending.
    /// </summary>
    public static Promise ToPromise(object awaited, Component runner) =>
        new((resolve, _) => runner.StartRoutine(ToPromiseHelper(awaited, resolve)));

    /// <summary>Ends once the promise is settled. A rejection is logged; the caller reads the outcome from the promise.</summary>
    public static IEnumerator ToRoutine<T>(Promise<T> promise)
    {
        var done = false;
        promise.Finally(() => done = true).Catch(error => Log.Exception(error));
        yield return new WaitUntil(() => done);
    }

    static IEnumerator ToPromiseHelper(object awaited, Action onDone)
    {
        yield return awaited;
        onDone();
    }
}
