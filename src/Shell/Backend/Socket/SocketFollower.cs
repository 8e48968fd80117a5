namespace Harbinet.Backend;

/// <summary>Keeps a listener on the player's socket: after a sign-in it leaves the former one and joins the new.</summary>
public sealed class SocketFollower
{
    readonly ISorvelClient client;
    readonly Action<ISorvelSocket> join, leave;
    readonly Action? cameBack;
    readonly TaskCompletionSource<bool> initializationTask = new();
    CancellationTokenSource? _cancelInit;
    bool wasCutOff;

    /// <param name="cameBack">After a loss, in which the server's news went past.</param>
    public SocketFollower(ISorvelClient client, Action<ISorvelSocket> join, Action<ISorvelSocket> leave, Action? cameBack = null)
    {
        (this.client, this.join, this.leave, this.cameBack) = (client, join, leave, cameBack);
        client.SessionChanged += ClientOnSessionChanged;
    }

    /// <summary>Null until the first sign-in.</summary>
    public ISorvelSocket? Socket { get; private set; }

    /// <summary>Ends when a socket is heard for the first time.</summary>
    public Task Initialized => initializationTask.Task;

    /// <summary>For a follower that is made after the sign-in.</summary>
    public async Task InitializeNotificationListener()
    {
        _cancelInit?.Cancel();
        _cancelInit = new();
        var token = _cancelInit.Token;
        var socket = await client.NewSocket();
        if (token.IsCancellationRequested)
            return;
        Leave();
        join(socket);
        socket.Closed += OnClosed;
        socket.Connected += OnConnected;
        Socket = socket;
        initializationTask.TrySetResult(true);
    }

    /// <summary>Hears nothing until the next <see cref="InitializeNotificationListener"/> or sign-in.</summary>
    public void Leave()
    {
        if (Socket is null)
            return;
        leave(Socket);
        Socket.Closed -= OnClosed;
        Socket.Connected -= OnConnected;
    }

    public void TearDown()
    {
        _cancelInit?.Cancel();
        client.SessionChanged -= ClientOnSessionChanged;
        Leave();
    }

    void OnClosed() => wasCutOff = true;

    void OnConnected()
    {
        if (wasCutOff)
            cameBack?.Invoke();
        wasCutOff = false;
    }

    void ClientOnSessionChanged(Session session)
    {
        if (!string.IsNullOrEmpty(session.UserId))
            InitializeNotificationListener().Forget();
    }
}
