using System.Collections;
using Harbinet.Foundation;

namespace Harbinet.FoundationEngine;

/// <summary>Runs actions after a delay in game time.</summary>
public sealed class EngineScheduler : RoutineHost, IScheduler
{
    public sealed class Cancel : IDisposable
    {
        public bool WasCancelled { get; private set; }

        public void Dispose() => WasCancelled = true;
    }

    protected override string RunnerName => "Routine Runner (EngineScheduler)";

    public Cancel Schedule(TimeSpan delay, Action action)
    {
        var cancel = new Cancel();
        ActiveRunner.StartRoutine(Delay(delay, action, cancel));
        return cancel;
    }

    IDisposable IScheduler.Schedule(TimeSpan delay, Action action) => Schedule(delay, action);

    static IEnumerator Delay(TimeSpan delay, Action action, Cancel cancel)
    {
        yield return new WaitForSeconds(delay.TotalSeconds);
        if (!cancel.WasCancelled)
            action();
    }
}
