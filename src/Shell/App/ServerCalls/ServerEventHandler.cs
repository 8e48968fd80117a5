namespace Zivazo;

/// <summary>Makes the typed calls of the game's server.</summary>
public static class ServerEventHandler
{
    /// <param name="owner">When it is gone by the time of the answer, no callback runs.</param>
    /// <param name="cancellation">May be shared: the time-out of one event cancels the others.</param>
    public static IServerEvent<TInput, TOutput> GetEvent<TInput, TOutput>(Component? owner = null, CancellationTokenSource? cancellation = null)
        where TInput : BaseDataInput where TOutput : BaseDataOutput => new BackendServerEvent<TInput, TOutput>(owner, cancellation);

    /// <summary>The task of a cancelled call never ends.</summary>
    public static Task<TOutput> CallEventAsync<TInput, TOutput>(
        TInput payload, TimeSpan? timeout = null, bool showBlackOverlay = true, Component? owner = null, CancellationTokenSource? cancellation = null)
        where TInput : BaseDataInput where TOutput : BaseDataOutput
    {
        var end = new TaskCompletionSource<TOutput>();
        GetEvent<TInput, TOutput>(owner, cancellation)
            .Then(answer => end.TrySetResult(answer))
            .ShowBlackOverlay(showBlackOverlay)
            .Catch(error => end.TrySetException(error))
            .Send(payload, timeout);
        return end.Task;
    }
}
