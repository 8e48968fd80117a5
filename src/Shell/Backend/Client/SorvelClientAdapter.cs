using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Harbinet.Backend;

public partial class SorvelClientAdapter(ISorvelClientV2 client, ISorvelSocket socket) : ISorvelClient, IDisposable
{
    public Session? CurrentSession => client.CurrentSession is { IsCompletedSuccessfully: true } login ? login.Result : null;

    public bool IsLive => client.IsLive;

    public event Action<Session>? SessionChanged
    {
        add => client.SessionChanged += value;
        remove => client.SessionChanged -= value;
    }

    public event Action<string>? BeforeRpc;

    public event Action<string>? AfterRpc;

    public void Dispose() => (BeforeRpc, AfterRpc) = (null, null);

    public Task<bool> RestoreSession() => client.RestoreSession();

    public Task<ISorvelSocket> NewSocket() => Task.FromResult(socket);

    public virtual Task<RpcAnswer> RpcAsync(
        string id, string payload, RetryConfiguration? retry = null, CancellationToken cancellation = default) =>
        Announced(id, () => client.Call(id, payload, retry, cancellation));

    public virtual Task<RpcAnswer> RpcAsync(string id, RetryConfiguration? retry = null, CancellationToken cancellation = default) =>
        Announced(id, () => client.Call(id, "{}", retry, cancellation));

    public virtual Task<RpcAnswer> RpcAsync(
        string httpKey, string id, string payload, RetryConfiguration? retry = null, CancellationToken cancellation = default) =>
        Announced(id, () => client.CallAs(null, id, payload, httpKey, retry, cancellation));

    public Task<RpcAnswer> RpcAsync(
        Session session, string id, string payload, RetryConfiguration? retry = null, CancellationToken cancellation = default) =>
        Announced(id, () => client.CallAs(session, id, payload, null, retry, cancellation));

    public virtual async Task<TResponse> RpcAsync<TRequest, TResponse>(
        string id, TRequest payload, RetryConfiguration? retry = null, CancellationToken cancellation = default)
    {
        var json = RecordJson.Write(payload);
        return (await CallLog.Around(id, json, () => RpcAsync(id, json, retry, cancellation))).Read<TResponse>();
    }

    public virtual async Task<TResponse> RpcAsync<TResponse>(
        string id, RetryConfiguration? retry = null, CancellationToken cancellation = default) =>
        (await CallLog.Around(id, "{}", () => RpcAsync(id, retry, cancellation))).Read<TResponse>();

    public virtual Task<TResponse> RpcAsync<TResponse>(
        string id, string payload, RetryConfiguration? retry = null, CancellationToken cancellation = default) =>
        Announced(id, () => client.RpcAsync<TResponse>(id, payload, retry, cancellation));

    public Task UpdateAccountAsync(
        string? username = null, string? displayName = null, string? avatarUrl = null,
        string? langTag = null, string? location = null, string? timezone = null) =>
        client.Call(
            AccountCall.Update, RecordJson.WriteSet(new AccountChange(username, displayName, avatarUrl, langTag, location, timezone)));

    public async Task<AccountInfo> GetAccountAsync(Session session) =>
        (await client.CallAs(session, AccountCall.Get, "{}")).Read<AccountInfo>();

    async Task<T> Announced<T>(string id, Func<Task<T>> call)
    {
        Listeners.Tell(BeforeRpc, id, "Before a call");
        try
        {
            return await call();
        }
        finally
        {
            Listeners.Tell(AfterRpc, id, "After a call");
        }
    }
}

public class SorvelClientAdapterProvider : LazyScriptableService<ISorvelClient>
{
    public override void TearDown()
    {
        (instance as IDisposable)?.Dispose();
        base.TearDown();
    }

    protected override ISorvelClient CreateInstance() =>
        new SorvelClientAdapter(Services.Get<ISorvelClientV2>(), new SorvelSocketAdapter(Services.Get<ISorvelSocketV2>()));
}
