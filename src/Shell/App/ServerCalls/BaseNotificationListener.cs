using Harbinet.Foundation;

namespace Harbinet.App;

/// <summary>A component that hears one kind of the server's pushes, read as a <typeparamref name="T"/>.</summary>
public abstract class BaseNotificationListener<T> : Component
{
    /// <summary>Listens whenever it is enabled; otherwise only after <see cref="InitializeNotificationListener"/>.</summary>
    public bool autoInit = true;

    readonly CancellationTokenSource destroyed = new();
    SocketFollower? follower;

    protected abstract NotificationCodeId NotificationId { get; }

    protected abstract void ProcessNotification(T notification);

    /// <summary>The line was down, and what the server had to say meanwhile is lost.</summary>
    protected virtual void CatchUp() { }

    protected void InitializeNotificationListener() => Listen().Forget();

    protected override void OnEnable()
    {
        if (autoInit)
            InitializeNotificationListener();
    }

    protected override void OnDisable() => follower?.Leave();

    protected override void OnDestroy()
    {
        destroyed.Cancel();
        follower?.TearDown();
    }

    async Task Listen()
    {
        var client = await ServicesUtility.AwaitCanGet<ISorvelClient>(destroyed.Token);
        follower ??= new(client, socket => socket.ReceivedNotification += OnNotification,
            socket => socket.ReceivedNotification -= OnNotification, CatchUp);
        await follower.InitializeNotificationListener();
    }

    /// <summary>The socket logs what fails here.</summary>
    void OnNotification(SorvelNotification notification)
    {
        if (notification.Code == (int)NotificationId)
            ProcessNotification(RecordJson.Read<T>(notification.Content));
    }
}
