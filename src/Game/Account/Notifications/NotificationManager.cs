using Harbinet.Foundation.Async;

namespace Harbinet.Account;

/// <summary>Knows the address by which this device is reached.</summary>
public interface INotificationService
{
    Promise<string> RegisterDevice();

    bool UnregisterDevice();
}

public interface INotificationReceiver
{
    event EventHandler<NotificationEventArgs>? GotNotification;
}

/// <summary>Wants to know the device's address.</summary>
public interface IPushNotificationPlugin
{
    void Register(string token);

    void Unregister();

    Promise<string> Subscribe(string topic);

    void Unsubscribe(string topic);
}

/// <summary>Shows notifications that need no server.</summary>
public interface ILocalNotification
{
    void ScheduleLocalNotification(NotificationData notification, DateTime when);

    void ClearAllNotifications();
}

public interface INotificationManager
{
    event EventHandler<NotificationEventArgs>? OnNotificationReceived;

    /// <summary>The latest message of this run.</summary>
    Dictionary<string, string>? Notification { get; set; }

    string? Token { get; }

    void Register();

    Promise? RegisterPromise();

    bool Unregister();

    void SubscribeToChannel(string channelID);

    void UnsubscribeToChannel(string channelID);

    void ScheduleLocalNotifications(NotificationData notification, DateTime when);

    void ClearLocalNotifications();
}

/// <summary>The one place through which messages come and reminders go.</summary>
public sealed class NotificationManager : INotificationManager
{
    readonly INotificationService? native;
    readonly INotificationReceiver receiver;
    readonly ILocalNotification? localNotification;
    readonly IReadOnlyList<IPushNotificationPlugin> plugins;

    public NotificationManager(
        INotificationService? native, INotificationReceiver receiver, ILocalNotification? localNotification,
        IReadOnlyList<IPushNotificationPlugin>? plugins)
    {
        (this.native, this.receiver, this.localNotification, this.plugins) = (native, receiver, localNotification, plugins ?? []);
        this.receiver.GotNotification += GotNotification;
    }

    public event EventHandler<NotificationEventArgs>? OnNotificationReceived;

    public Dictionary<string, string>? Notification { get; set; }

    public string? Token { get; private set; }

    public void Register() => RegisterPromise()?.Done(() =>
    {
        foreach (var plugin in plugins)
            plugin.Register(Token!);
    });

    public Promise? RegisterPromise()
    {
        if (native is not null)
            return native.RegisterDevice().Then(token => Token = token).Then(static _ => { });
        Log.Info("INotificationService is NULL in NotificationManager.Register()");
        return null;
    }

    public bool Unregister()
    {
        if (native is null)
            return false;
        Token = null;
        foreach (var plugin in plugins)
            plugin.Unregister();
        return native.UnregisterDevice();
    }

    public void SubscribeToChannel(string channelID)
    {
        foreach (var plugin in plugins)
            plugin.Subscribe(channelID);
    }

    public void UnsubscribeToChannel(string channelID)
    {
        foreach (var plugin in plugins)
            plugin.Unsubscribe(channelID);
    }

    public void ScheduleLocalNotifications(NotificationData notification, DateTime when) =>
        localNotification?.ScheduleLocalNotification(notification, when);

    public void ClearLocalNotifications() => localNotification?.ClearAllNotifications();

    void GotNotification(object? sender, NotificationEventArgs message)
    {
        Notification = message.Notification;
        OnNotificationReceived?.Invoke(this, message);
    }
}
