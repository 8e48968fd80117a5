/*
 * Connects a component to the server's pushes and passes on those with its NotificationId. Listen
 * waits for the client and a socket, then subscribes to both; a session change with a user id
 * starts it again, as does enabling the component when autoInit is set. Subclasses supply the id
 * and ProcessNotification.
 */
using Harbinet.Engine;
using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.App;

/// <summary>A component that hears one kind of the server's pushes, read as a <typeparamref name="T"/>.</summary>
public abstract class BaseNotificationListener<T> : Component
{
    /// <summary>Listens whenever it is enabled; otherwise only after <see cref="InitializeNotificationListener"/>.</summary>
    public bool autoInit = true;

    CancellationTokenSource? _cancelInit;
    ISorvelSocket? _notificationSocket;
    ISorvelClient? listenedClient;

    protected abstract NotificationCodeId NotificationId { get; }

    protected abstract void ProcessNotification(T notification);

    protected void InitializeNotificationListener()
    {
        // Cancels a Listen that is still waiting, so that of several quick starts only the last
        // one subscribes.
        _cancelInit?.Cancel();
        _cancelInit = new();
        Listen(_cancelInit.Token).Forget();
    }

    protected override void OnEnable()
    {
        if (autoInit)
            InitializeNotificationListener();
    }

    protected override void OnDisable() => _notificationSocket?.ReceivedNotification -= OnNotification;

    protected override void OnDestroy()
    {
        _cancelInit?.Cancel();
        _notificationSocket?.ReceivedNotification -= OnNotification;
        // The session handler is removed here and not in OnDisable, which detaches the socket
        // alone.
        listenedClient?.SessionChanged -= OnSessionChanged;
    }

    async Task Listen(CancellationToken cancellation)
    {
        var client = await ServicesUtility.AwaitCanGet<ISorvelClient>(cancellation);
        var socket = await client.NewSocket();
        // Checked after both waits, because the component may have been destroyed or started anew
        // meanwhile; subscribing then would leave handlers that the newer run doesn't know of.
        if (cancellation.IsCancellationRequested)
            return;
        // Removing first keeps a single handler when the same socket comes back; otherwise one
        // push would be processed twice. The client's event below follows the same rule.
        socket.ReceivedNotification -= OnNotification;
        socket.ReceivedNotification += OnNotification;
        client.SessionChanged -= OnSessionChanged;
        client.SessionChanged += OnSessionChanged;
        (_notificationSocket, listenedClient) = (socket, client);
    }

    void OnSessionChanged(Session session)
    {
        // A session without a user id is ignored, and the present subscription stays.
        if (!string.IsNullOrEmpty(session.UserId))
            InitializeNotificationListener();
    }

    /// <summary>The socket logs what fails here.</summary>
    void OnNotification(SorvelNotification notification)
    {
        // The content is parsed only after the code matches, since pushes of other kinds needn't
        // have the shape of T.
        if (notification.Code == (int)NotificationId)
            ProcessNotification(RecordJson.Read<T>(notification.Content));
    }
}
