using System.Text.Json;
using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Harbinet.Backend;

/// <summary>The client's requests outside the socket: each is tried again within its rule, and none waits for ever.</summary>
/// <param name="failed">Hears of each try that the server itself has answered with a failure.</param>
sealed class WebCalls(IServerLine line, Action<CallFailure> failed) : IDisposable
{
    const double PatienceSeconds = 20;

    readonly CancellationTokenSource life = new();

    /// <summary>The text of the reply.</summary>
    /// <exception cref="RpcException">The server has refused.</exception>
    /// <exception cref="ServerUnreachableException">No try was answered.</exception>
    public async Task<string> Send(WebCall call, RetryConfiguration retry, CancellationToken cancellation = default)
    {
        using var cancel = CancellationTokenSource.CreateLinkedTokenSource(cancellation, life.Token);
        for (var retries = 0; ; retries++)
        {
            var isLast = retries >= retry.MaxAttempts;
            try
            {
                var reply = await SendOnce(call, cancel.Token);
                if (reply.IsSuccess)
                    return reply.Text;
                var failure = FailureIn(reply);
                if (isLast || !failure.IsPassing)
                    throw new RpcException(failure);
            }
            catch (ServerUnreachableException error) when (!isLast && !error.IsExplained)
            {
                Log.Info($"[Sorvel] {call.Path} is tried again: {error.Message}");
            }

            await Frames.RealDelay(retry.DelayAfter(retries), cancel.Token);
            retry.Listener?.Invoke(retries + 1);
        }
    }

    public void Dispose() => life.Cancel();

    async Task<WebReply> SendOnce(WebCall call, CancellationToken cancellation)
    {
        using var attempt = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        var request = line.Request(call, attempt.Token);
        var first = await Task.WhenAny(request, Frames.RealDelay(PatienceSeconds, attempt.Token));
        attempt.Cancel();
        cancellation.ThrowIfCancellationRequested();
        return first == request ? await request : throw new ServerUnreachableException("The server does not answer.");
    }

    /// <summary>What stands between the game and its server may answer in words of its own.</summary>
    CallFailure FailureIn(WebReply reply)
    {
        try
        {
            var failure = RecordJson.Read<CallFailure>(reply.Text) with { status = reply.Status };
            failed(failure);
            return failure;
        }
        catch (JsonException) when (reply.Status is 404 or 405 or 501)
        {
            throw new ServerUnreachableException("What answers there doesn't know this game.") { Problem = ServerProblem.Stranger };
        }
        catch (JsonException)
        {
            return new(reply.Status, $"The server answered with the status {reply.Status}.");
        }
    }
}
