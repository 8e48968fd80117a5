using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Harbinet.Backend;

/// <summary>Holds the login, keeps it fresh, and keeps the socket open for it.</summary>
public sealed class SorvelClient : ISorvelClientV2
{
    const double RefreshAheadSeconds = 300;

    /// <summary>Also keeps a device whose clock is turned far ahead from refreshing without end.</summary>
    const double SecondsBetweenRefreshes = 5;

    /// <summary>The player waits in front of a bar, so the error comes sooner than for other calls.</summary>
    static readonly RetryConfiguration SignInRetry = new(500, 3);

    readonly ISorvelConnectionDatabase connections;
    readonly WebCalls web;
    readonly SorvelSocket socket;
    TaskCompletionSource<Session> current = new();
    Session? session;
    bool isRefreshing;
    double refreshAt = double.PositiveInfinity;
    double noRefreshBefore;

    public SorvelClient(IServerLine line, ISorvelConnectionDatabase connections)
    {
        this.connections = connections;
        web = new(line, Hear);
        socket = new(line, tokenRefused: () => refreshAt = 0, Hear);
        World.BeforeUpdates += Step;
    }

    /// <summary>The date counts too, since the time since the start stands still while the machine sleeps.</summary>
    bool IsRefreshDue => session is not null && Time.RealtimeSinceStartup >= noRefreshBefore
        && (Time.RealtimeSinceStartup >= refreshAt || Time.UtcNow.AddSeconds(RefreshAheadSeconds) >= session.Expires);

    public Task<Session> CurrentSession => current.Task;

    public bool IsLive => connections.IsLive;

    public RpcException? Trouble { get; private set; }

    public ISorvelSocketV2 Socket => socket;

    public event Action<Session>? SessionChanged;

    public event Action? LoginRefused;

    public void Dispose()
    {
        World.BeforeUpdates -= Step;
        (SessionChanged, LoginRefused) = (null, null);
        socket.Dispose();
        web.Dispose();
    }

    public async Task<Session?> SignIn(Identity identity, bool create)
    {
        try
        {
            return await Grant(WebPath.SignIn, new SignInRequest(identity, create, connections.CurrentParameterSet.serverKey), SignInRetry);
        }
        catch (RpcException refusal) when (refusal.StatusCode == CallFailure.NotFound && !create)
        {
            return null;
        }
        catch (RpcException refusal) when (refusal.StatusCode == CallFailure.TooMany && create)
        {
            throw new TooManyNewPlayersException(refusal);
        }
    }

    public void SetSession(Session session)
    {
        if (session == this.session)
            return;
        Session.Stored = this.session = session;
        refreshAt = Time.RealtimeSinceStartup + (session.Expires - Time.UtcNow).TotalSeconds - RefreshAheadSeconds;
        if (double.IsInfinity(noRefreshBefore))
            noRefreshBefore = 0;
        socket.Use(session);
        Publish();
        Listeners.Tell(SessionChanged, session, "A change of the login");
    }

    public async Task<bool> RestoreSession()
    {
        if (Session.Stored is not { } stored)
            return false;
        if (stored.RefreshExpires <= Time.UtcNow)
            throw new InvalidOperationException("Session refresh expired");
        if (stored.Expires <= Time.UtcNow.AddSeconds(RefreshAheadSeconds))
            Session.Stored = stored = await Refreshed(stored, SignInRetry);
        // The socket would hear of a disowned login too, and tell a player who is about to sign in.
        await CallAs(stored, AccountCall.Get, "{}", retry: SignInRetry);
        SetSession(stored);
        return true;
    }

    public Task<RpcAnswer> Call(string id, string payload, RetryConfiguration? retry = null, CancellationToken cancellation = default) =>
        socket.Call(id, payload, retry ?? RetryConfiguration.Default, cancellation);

    public async Task<RpcAnswer> CallAs(
        Session? login, string id, string payload, string? httpKey = null, RetryConfiguration? retry = null,
        CancellationToken cancellation = default)
    {
        var call = WebCall.ToCall(OpenCall.Envelop(id, payload), login?.AuthToken);
        if (httpKey is not null)
            call.With("X-Http-Key", httpKey);
        return new(await web.Send(call, retry ?? RetryConfiguration.Default, cancellation));
    }

    void Hear(CallFailure failure)
    {
        if (failure.status is CallFailure.Unavailable or CallFailure.DiskFull)
            Trouble = new(failure);
    }

    void Step()
    {
        socket.Step();
        if (!isRefreshing && IsRefreshDue)
            Refresh(session!).Forget();
    }

    async Task Refresh(Session old)
    {
        var isRefused = false;
        isRefreshing = true;
        noRefreshBefore = Time.RealtimeSinceStartup + SecondsBetweenRefreshes;
        current = new();
        try
        {
            var fresh = await Refreshed(old, RetryConfiguration.None);
            // Another player may have signed in meanwhile.
            if (session == old)
                SetSession(fresh);
        }
        catch (Exception error) when (error is ServerUnreachableException or RpcException or InvalidOperationException)
        {
            isRefused = error is InvalidOperationException && session == old;
            if (isRefused)
                noRefreshBefore = double.PositiveInfinity;
            Log.Warning($"[Sorvel] The login was not refreshed: {error.Message}");
        }
        finally
        {
            isRefreshing = false;
            Publish();
        }

        if (isRefused)
            Listeners.Tell(LoginRefused, "A refused login");
    }

    void Publish()
    {
        if (current.Task.IsCompleted)
            current = new();
        current.SetResult(session!);
    }

    async Task<Session> Refreshed(Session old, RetryConfiguration retry)
    {
        try
        {
            return await Grant(WebPath.Refresh, new RefreshRequest(old.RefreshToken), retry);
        }
        catch (RpcException refusal) when (refusal.StatusCode == CallFailure.Unauthorized)
        {
            throw new InvalidOperationException("Session refresh expired", refusal);
        }
    }

    async Task<Session> Grant(string path, object request, RetryConfiguration retry) =>
        Session.Of(RecordJson.Read<SessionGrant>(await web.Send(WebCall.Post(path, RecordJson.Write(request)), retry)));
}
