using System.Net.WebSockets;
using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Protocol.Matches;

namespace Zivazo;

/// <summary>The server of a live match didn't report ready in time.</summary>
public sealed class ServerReadyTimeoutException : Exception;

/// <summary>Tries again at once when the match's server doesn't come up, or one of its players excludes this one.</summary>
public sealed class StartPlayingOperationRetryWhenRTServerFails : IStartPlayingOperation
{
    static readonly ILogger Log = LogManager.GetLogger<StartPlayingOperationRetryWhenRTServerFails>();

    readonly IStartPlayingOperation inner;
    readonly int retryCount;

    public StartPlayingOperationRetryWhenRTServerFails(IStartPlayingOperation inner, int retryCount)
    {
        ArgumentNullException.ThrowIfNull(inner);
        ArgumentOutOfRangeException.ThrowIfNegative(retryCount);
        (this.inner, this.retryCount) = (inner, retryCount);
    }

    public Promise<JoinOperationResult> Start(PromiseCancellationToken cancel, Action<JoinOperationProgress>? progress) =>
        Attempt(retryCount, cancel, progress);

    public string GetOperationTableRange() => inner.GetOperationTableRange();

    Promise<JoinOperationResult> Attempt(int remaining, PromiseCancellationToken cancel, Action<JoinOperationProgress>? progress)
    {
        var attempt = inner.Start(cancel, progress);
        return remaining < 1 ? attempt : attempt.Catch(Retry);

        Promise<JoinOperationResult> Retry(Exception error)
        {
            if (!IsWorthAnotherTry(error))
                return Promise<JoinOperationResult>.Rejected(error);
            cancel.ThrowIfCancellationRequested();
            Log.Warning("retrying ({0}/{1}) because {2}", remaining, retryCount, error);
            progress?.Invoke(new([]));
            return Attempt(remaining - 1, cancel, progress);
        }
    }

    static bool IsWorthAnotherTry(Exception error) =>
        error is ServerReadyTimeoutException
        || (error is RpcException or WebSocketException && error.Message.StartsWith(MatchOps.Blocked, StringComparison.Ordinal));
}
