namespace Harbinet.Backend;

/// <summary>A copy of something that the server owns and pushes. It hears only logins that come after it was made.</summary>
public abstract class ServerMirror
{
    readonly ISorvelClient _client;
    ISorvelSocket? notificationSocket;
    CancellationTokenSource? _cancelInit;

    protected ServerMirror(ISorvelClient client)
    {
        _client = client;
        _client.SessionChanged += OnSessionChanged;
    }

    /// <summary>Completes with the first whole copy, and stays so.</summary>
    public Task Initialized => initializationTask.Task;

    protected TaskCompletionSource<bool> initializationTask { get; } = new();

    public void TearDown()
    {
        _cancelInit?.Cancel();
        _client.SessionChanged -= OnSessionChanged;
        notificationSocket?.ReceivedNotification -= OnNotification;
    }

    /// <summary>Builds what is new before it changes anything: a push that fails leaves the copy as it was.</summary>
    protected abstract void Apply(SorvelNotification notification);

    void OnSessionChanged(Session session)
    {
        if (string.IsNullOrEmpty(session.UserId))
            return;
        _cancelInit?.Cancel();
        _cancelInit = new();
        Listen(_cancelInit.Token).Forget();
    }

    async Task Listen(CancellationToken cancellation)
    {
        var socket = await _client.NewSocket();
        if (cancellation.IsCancellationRequested)
            return;
        socket.ReceivedNotification -= OnNotification;
        socket.ReceivedNotification += OnNotification;
        notificationSocket = socket;
    }

    void OnNotification(SorvelNotification notification)
    {
        try
        {
            Apply(notification);
        }
        catch (Exception error)
        {
            Log.Exception(error, $"{GetType().Name} with the push {notification.Code}");
        }
    }
}
