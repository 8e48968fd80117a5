using Harbinet.Analytics.Events;
using Harbinet.Foundation;
using Harbinet.Foundation.Async;

namespace Harbinet.Account;

/// <summary>
/// The start-up step after which messages and links come. Both come from this game's own server and device, so nothing has to be checked or
/// mended before.
/// </summary>
public sealed class CloudInitializer : AppLoadingOperation
{
    Action? _actions;
    bool isReady;

    public override void Run() => Initialize().Forget();

    /// <summary>Now, or when the start has come so far.</summary>
    public void ExecuteWhenReady(Action? action)
    {
        if (isReady)
            action?.Invoke();
        else
            _actions += action;
    }

    async Task Initialize()
    {
        await Services.Get<Ads.IAttributionService>().Initialized;
        (isReady, Completed) = (true, true);
        _actions?.Invoke();
        _actions = null;
    }
}

/// <summary>Hears the server's messages for this player, on the game's own socket.</summary>
public sealed class CloudMessageListener
{
    /// <summary>In letters. What comes while the player is away is kept for their return.</summary>
    const int LongestMessage = 64 << 10;

    readonly SocketFollower socket;

    public CloudMessageListener(ISorvelClient client)
    {
        socket = new(client, it => it.ReceivedNotification += OnMessageReceived, it => it.ReceivedNotification -= OnMessageReceived);
        socket.InitializeNotificationListener().Forget();
    }

    public event EventHandler<NotificationEventArgs>? GotNotification;

    public void Destroy() => socket.TearDown();

    void OnMessageReceived(SorvelNotification message)
    {
        if (message.Code != (int)NotificationCodeId.PlatformMessage)
            return;
        if (message.Content.Length > LongestMessage)
        {
            Log.Warning($"A message of {message.Content.Length} letters isn't shown.");
            return;
        }

        var data = RecordJson.Read<Dictionary<string, string>>(message.Content);
        GotNotification?.Invoke(this, new(data));
        if (data.GetValueOrDefault("notificationID") is { Length: > 0 } id)
            ServiceLocator.Analytics.SendEvent(GlobalNotification.GetWith(id, Known("campaign"), Known("type")));

        string? Known(string key) => data.GetValueOrDefault(key) is { Length: > 0 } value ? value : null;
    }
}

/// <summary>The address of this device for messages: a random word, another for each server.</summary>
public sealed class CloudMessagingAdapter : Component, INotificationService, INotificationReceiver, IPushNotificationPlugin
{
    CloudMessageListener? ml;

    public event EventHandler<NotificationEventArgs>? GotNotification;

    public string PushToken
    {
        get => Preferences.GetString(Key);
        set => Preferences.SetString(Key, value);
    }

    /// <summary>Somebody wants to know the address.</summary>
    public bool Registered { get; private set; }

    static string Key => ChosenServer.PreferenceKey("TokenFcm");

    public Promise<string> RegisterDevice()
    {
        // A screen that is shown on its own has no server that could write.
        if (Services.GetIfExists<ISorvelClient>() is not { } client)
            return new(static (_, _) => { });
        ml?.Destroy();
        ml = new(client);
        ml.GotNotification += NotificationReceived;
        if (PushToken == "")
            PushToken = Guid.NewGuid().ToString("N");
        return Promise<string>.Fulfilled(PushToken);
    }

    public bool UnregisterDevice()
    {
        ml?.Destroy();
        ml = null;
        return true;
    }

    public void Register(string token) => Registered = true;

    public void Unregister() => Registered = false;

    /// <summary>The server has no topics.</summary>
    public Promise<string> Subscribe(string topic) => Promise<string>.Fulfilled("");

    public void Unsubscribe(string topic) { }

    public void NotificationReceived(object? sender, NotificationEventArgs message)
    {
        GotNotification?.Invoke(this, message);
        var reminder = new Reminder(0, DateTime.Now, message.Notification.GetValueOrDefault("title", ""),
            message.Notification.GetValueOrDefault("alert", ""), message.Notification);
        if (!Reminders.IsInFront)
        {
            Reminders.Schedule(reminder, DateTime.MinValue);
            return;
        }

        Reminders.Miss(reminder);
        ServiceLocator.LocalNotificationManager.ShowMissed();
    }

    protected override void OnDestroy() => ml?.Destroy();
}
