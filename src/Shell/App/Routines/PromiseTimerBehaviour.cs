using Harbinet.Foundation.Async;

/// <summary>
/// Drives the promises with the frames: their waits count frame time, and what follows on them runs once per frame. While
/// no such component lives, they wait.
/// </summary>
public sealed class PromiseTimerBehaviour : Component
{
    AsyncPromiseCallbackRunner asyncPromiseCallbackRunner = null!;

    static PromiseTimerBehaviour() => World.Emptied += static () => PromiseCallbackRunner.DefaultRunner = new SyncPromiseCallbackRunner();

    static IPromiseTimer pt => ServiceLocator.PromiseTimer;

    protected override void OnWakeUp()
    {
        // A second component shares the queue of the first.
        if (PromiseCallbackRunner.DefaultRunner is not AsyncPromiseCallbackRunner runner)
            PromiseCallbackRunner.DefaultRunner = runner = new AsyncPromiseCallbackRunner();
        asyncPromiseCallbackRunner = runner;
    }

    protected override void OnUpdate()
    {
        pt.Update(Time.DeltaTime);
        asyncPromiseCallbackRunner.Tick();
    }
}
