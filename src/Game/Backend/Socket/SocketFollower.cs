using Zivazo;

namespace Harbinet.Backend;

/// <summary>Keeps a listener on the player's socket: after a sign-in it leaves the former one and joins the new.</summary>
public sealed class SocketFollower
{
    readonly ISorvelClient client;
    readonly Action<ISorvelSocket> join, leave;
    readonly TaskCompletionSource<bool> initializationTask = new();
    CancellationTokenSource? _cancelInit;

    public SocketFollower(ISorvelClient client, Action<ISorvelSocket> join, Action<ISorvelSocket> leave)
    {
        (this.client, this.join, this.leave) = (client, join, leave);
        client.SessionChanged += ClientOnSessionChanged;
    }

    /// <summary>Null until the first sign-in.</summary>
    public ISorvelSocket? Socket { get; private set; }

    /// <summary>Ends when a socket is heard for the first time.</summary>
    public Task Initialized => initializationTask.Task;

    /// <summary>For who comes after the sign-in.</summary>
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
        Socket = socket;
        initializationTask.TrySetResult(true);
    }

    /// <summary>Hears nothing until the next <see cref="InitializeNotificationListener"/> or sign-in.</summary>
    public void Leave()
    {
        if (Socket is not null)
            leave(Socket);
    }

    public void TearDown()
    {
        _cancelInit?.Cancel();
        client.SessionChanged -= ClientOnSessionChanged;
        Leave();
    }

    void ClientOnSessionChanged(Session session)
    {
        if (!string.IsNullOrEmpty(session.UserId))
            InitializeNotificationListener().Forget();
    }
}
