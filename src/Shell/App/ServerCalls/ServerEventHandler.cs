namespace Zivazo;

/// <summary>Makes the typed calls of the game's server.</summary>
public static class ServerEventHandler
{
    /// <param name="owner">When it is gone by the time of the answer, no callback runs.</param>
    /// <param name="cancellation">May be shared: the time-out of one event cancels the others.</param>
    public static IServerEvent<TInput, TOutput> GetEvent<TInput, TOutput>(
        Component? owner = null, CancellationTokenSource? cancellation = null)
        where TInput : BaseDataInput where TOutput : BaseDataOutput => new BackendServerEvent<TInput, TOutput>(owner, cancellation);

    /// <summary>For <c>await</c>. A call that was cancelled, or whose owner has gone, ends as cancelled.</summary>
    public static Task<TOutput> CallEventAsync<TInput, TOutput>(
        TInput payload, TimeSpan? timeout = null, bool showBlackOverlay = true, Component? owner = null,
        CancellationTokenSource? cancellation = null)
        where TInput : BaseDataInput where TOutput : BaseDataOutput
    {
        var call = new BackendServerEvent<TInput, TOutput>(owner, cancellation);
        call.ShowBlackOverlay(showBlackOverlay);
        return call.SendInternalWrapper(payload, timeout);
    }
}
