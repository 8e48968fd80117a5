using Harbinet.Foundation.Async;

namespace Harbinet.FoundationEngine;

/// <summary>Writes each command to the log before another handler executes it.</summary>
public sealed class AsyncCommandLogger<T>(ICommandAsyncHandler<T> handler) : ICommandAsyncHandler<T>
{
    public ICommandAsyncHandler<T> Handler { get; } = handler;

    public Promise Handle(T command)
    {
        Log.Info($"[AsyncCommandHandler<{typeof(T)}>] executing {command}");
        return Handler.Handle(command);
    }
}
