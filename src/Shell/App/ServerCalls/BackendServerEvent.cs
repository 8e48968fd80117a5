namespace Harbinet.App;

/// <summary>Sends a server event through the backend's client.</summary>
public sealed class BackendServerEvent<TInput, TOutput>(Component? sceneInvoker = null, CancellationTokenSource? cancellation = null)
    : ServerEvent<TInput, TOutput>(sceneInvoker, cancellation) where TInput : BaseDataInput where TOutput : BaseDataOutput
{
    public override ServerType ServerType => ServerType.Backend;

    public override async Task<TOutput?> SendInternal(string json, string eventName, CancellationToken token)
    {
        if (token.IsCancellationRequested)
            return null;
        var client = Services.Get<ISorvelClient>();
        var id = ServiceLocator.Features.BackendNameOf(eventName);
        var answer = ServiceLocator.Features.GoesOverSocket(typeof(TInput))
            ? await SendOverSocket(client, id, json)
            : await SendAsCall(client, id, json, eventName);
        if (token.IsCancellationRequested)
            return null;
        Log.Info($"ZIVAZO RECV: id:{id} {(string.IsNullOrEmpty(answer.Payload) ? "{}" : CallLog.Printable(answer.Payload))}");
        return answer.Read<TOutput>();
    }

    static async Task<RpcAnswer> SendOverSocket(ISorvelClient client, string id, string json)
    {
        var socket = await client.NewSocket();
        Log.Info($"ZIVAZO SEND-SOCKET: id:{id} {json}");
        return await socket.RpcAsync(id, json);
    }

    static Task<RpcAnswer> SendAsCall(ISorvelClient client, string id, string json, string eventName)
    {
        Log.Info($"ZIVAZO SEND-CLIENT: id:{id} {json}");
        ServiceLocator.Features.OnCallStep(eventName, CallStep.Sent);
        return client.RpcAsync(id, json, BackendCalls.RetryOf(eventName));
    }
}

static class BackendCalls
{
    /// <summary>The configuration knows calls by the game's names; without an entry the client's own rule holds.</summary>
    public static RetryConfiguration? RetryOf(string eventName) =>
        ServiceLocator.Features.Config.analyticsLoggerConfig.RpcRetryParams.Find(entry => entry.rpcName == eventName) is { } rule
            ? new(rule.mSecDelay, rule.maxAttempts, rule.isSendingLogIssueMessage ? retry => ReportRetry(eventName, retry) : null)
            : null;

    static void ReportRetry(string eventName, int retry)
    {
        const string format = "Rpc: {0} - Retry {1}";
        ExceptionHandler.HandleException(new RpcException(string.Format(format, eventName, retry)));
        ServiceLocator.RpcLogger.LogEvent(format, eventName, retry);
    }
}
