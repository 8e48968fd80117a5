using Harbinet.Foundation;

namespace Harbinet.App;

/// <summary>Sends one request to several servers, waits for all, and takes the answer of the first of a given type.</summary>
public sealed class AggregatedServerEvent<TInput, TOutput>(
    ServerType responseType, Component? sceneInvoker, CancellationTokenSource? cancellation,
    params ServerEvent<TInput, TOutput>?[]? implementations)
    : ServerEvent<TInput, TOutput>(sceneInvoker, cancellation) where TInput : BaseDataInput where TOutput : BaseDataOutput
{
    public override ServerType ServerType { get; } =
        (implementations ?? []).Aggregate(ServerType.None, static (all, one) => all | (one?.ServerType ?? ServerType.None));

    public override async Task<TOutput?> SendInternal(string json, string eventName, CancellationToken token)
    {
        if (implementations is null or [] || implementations.Contains(null))
        {
            var fault = implementations is null or [] ? "No server implementations found" : "Null server implementations found";
            ExceptionHandler.HandleException(new ArgumentException(fault));
            return null;
        }

        Log.Info($"EVENT {eventName} SEND: {json}");
        var answers = await Task.WhenAll(implementations.Select(server => server!.SendInternal(json, eventName, token)));
        var chosen = Array.FindIndex(implementations, server => server!.ServerType.HasFlag(responseType));
        if (chosen < 0)
            throw new InvalidOperationException($"None of the servers that got {eventName} is of the type {responseType}.");
        Log.Info($"EVENT {eventName} RECV: {RecordJson.Write(answers[chosen])}");
        return answers[chosen];
    }
}
