using Harbinet.Analytics.Events;

namespace Harbinet.Backend;

/// <summary>The calls whose transaction is remembered, under their names on the wire.</summary>
public enum TrackedRpcTransactions
{
    Purchasing_CompletePurchase = 0,
    Club_Create = 1,
    LuckyWheel_ConsumeAll = 2,
}

public interface IZivazoSorvelClient
{
    /// <summary>Nothing when the latest such call has failed, is under way, or had none.</summary>
    TransactionCtx? GetLatestTransactionForRpc(TrackedRpcTransactions rpcId);
}

/// <summary>
/// The game's client remembers what a few calls have spent and granted, so that analytics can tell it without seeing the
/// answer. The typed calls with a record or without a payload come through these as well.
/// </summary>
public sealed class ZivazoSorvelClient(ISorvelClientV2 client, ISorvelSocket socket)
    : SorvelClientAdapter(client, socket), IZivazoSorvelClient
{
    readonly Dictionary<TrackedRpcTransactions, TransactionCtx> _latestRpcToTransactionMap = [];

    public TransactionCtx? GetLatestTransactionForRpc(TrackedRpcTransactions rpcId) => _latestRpcToTransactionMap.GetValueOrDefault(rpcId);

    public override Task<RpcAnswer> RpcAsync(
        string id, string payload, RetryConfiguration? retry = null, CancellationToken cancellation = default) =>
        Track(id, base.RpcAsync(id, payload, retry, cancellation));

    public override Task<RpcAnswer> RpcAsync(string id, RetryConfiguration? retry = null, CancellationToken cancellation = default) =>
        Track(id, base.RpcAsync(id, retry, cancellation));

    public override Task<RpcAnswer> RpcAsync(
        string httpKey, string id, string payload, RetryConfiguration? retry = null, CancellationToken cancellation = default) =>
        Track(id, base.RpcAsync(httpKey, id, payload, retry, cancellation));

    async Task<RpcAnswer> Track(string id, Task<RpcAnswer> call)
    {
        if (!Enum.TryParse<TrackedRpcTransactions>(id, ignoreCase: true, out var tracked))
            return await call;
        _latestRpcToTransactionMap.Remove(tracked);
        var answer = await call;
        if (answer.Read<BaseDataOutput>().TransactionDelta is { } transaction)
            _latestRpcToTransactionMap[tracked] = transaction;
        return answer;
    }
}

public sealed class ZivazoSorvelClientProvider : SorvelClientAdapterProvider
{
    protected override ISorvelClient CreateInstance() =>
        new ZivazoSorvelClient(Services.Get<ISorvelClientV2>(), new SorvelSocketAdapter(Services.Get<ISorvelSocketV2>()));
}

public static class SorvelClientExtension
{
    /// <inheritdoc cref="IZivazoSorvelClient.GetLatestTransactionForRpc"/>
    public static TransactionCtx? GetLatestTransactionForRpc(this ISorvelClient client, TrackedRpcTransactions rpcId) =>
        (client as IZivazoSorvelClient)?.GetLatestTransactionForRpc(rpcId);
}
