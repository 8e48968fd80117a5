using System.Diagnostics.CodeAnalysis;

namespace Harbinet.Foundation.Async;

/// <summary>Decides when the blocks chained on a promise run. A promise keeps the runner it was made with.</summary>
public abstract class PromiseCallbackRunner
{
    static PromiseCallbackRunner defaultRunner = new SyncPromiseCallbackRunner();

    /// <summary>The runner of new promises. Setting none installs a fresh synchronous one.</summary>
    [AllowNull]
    public static PromiseCallbackRunner DefaultRunner
    {
        get => defaultRunner;
        set => defaultRunner = value ?? new SyncPromiseCallbackRunner();
    }

    public abstract void Run(Action action);
}

/// <summary>Runs each block at once, on the stack of whoever settled the promise.</summary>
public class SyncPromiseCallbackRunner : PromiseCallbackRunner
{
    public override void Run(Action action) => action();
}

/// <summary>Keeps the blocks until the next <see cref="Tick"/>, which the game calls once in each frame.</summary>
public class AsyncPromiseCallbackRunner : PromiseCallbackRunner
{
    readonly Queue<Action> actions = new();

    public override void Run(Action? action)
    {
        if (action != null)
            actions.Enqueue(action);
    }

    /// <summary>Runs everything that waits, and what is added meanwhile.</summary>
    public void Tick()
    {
        while (actions.TryDequeue(out var action))
            action();
    }
}
