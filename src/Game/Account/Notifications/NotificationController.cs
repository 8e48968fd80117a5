using System.Globalization;
using Harbinet.Foundation.Async;
using Harbinet.Sorvel.CloudMessages;

namespace Harbinet.Account;

/// <summary>Reads the notification by which the player came, and tells the server how this device is reached.</summary>
public sealed class NotificationController
{
    public const string LinkKey = "link", PanelKey = "panelID", SectionKey = "sectionID";

    static readonly string[] LaunchKeys = ["notificationID", "campaign", "alert", "title", "type", LinkKey, "delay"];

    readonly INotificationManager notificationManager;
    readonly Dictionary<string, string> localNotificationInfo = [];
    bool retrievedLocal, retrievedRemote;
    string? linkValue, sectionValue;

    public NotificationController(INotificationManager notificationManager)
    {
        this.notificationManager = notificationManager;
        OpenFromLocalNotification();
        Register().Forget();
    }

    public string? Campaign => GetInfo("campaign");
    public string? NotificationID => GetInfo("notificationID");
    public string? Message => GetInfo("alert");
    public string? Title => GetInfo("title");
    public string? Type => GetInfo("type");
    public string? Data => GetInfo(LinkKey);

    /// <summary>Whole minutes.</summary>
    public int Delay => int.TryParse(GetInfo("delay"), NumberStyles.Integer, CultureInfo.InvariantCulture, out var milliseconds)
        ? milliseconds / 60_000
        : 0;

    /// <summary>The screen to which a message leads.</summary>
    public string? Link => string.IsNullOrEmpty(linkValue) ? linkValue = GetLinkData() : linkValue;

    public string? Section => string.IsNullOrEmpty(sectionValue) ? sectionValue = GetSectionData() : sectionValue;

    public string? GetInfo(string key) => retrievedLocal ? GetLocalInfo(key) : retrievedRemote ? GetRemoteInfo(key) : null;

    public string? GetLocalInfo(string key) => localNotificationInfo.GetValueOrDefault(key);

    public string? GetRemoteInfo(string key) => notificationManager.Notification?.GetValueOrDefault(key);

    public string? GetLinkData() => Panel(LinkKey);

    public string? GetSectionData() => Panel(SectionKey);

    public static string? ParseLink(string? link) => (link ?? "").Split('&', StringSplitOptions.RemoveEmptyEntries)
        .Select(static piece => piece.Split('=')).FirstOrDefault(static parts => parts.Length >= 2 && parts[0] == PanelKey)?[1];

    public void ResetLink() => linkValue = null;

    public void ResetSection() => sectionValue = null;

    /// <summary>Only makes sure that there is a controller.</summary>
    public void RequestLink() { }

    /// <summary>Takes what the reminder carried by which the game was opened.</summary>
    public void OpenFromLocalNotification()
    {
        var extras = Reminders.LaunchExtras;
        Reminders.LaunchExtras = null;
        foreach (var key in LaunchKeys)
        {
            if (extras?.TryGetValue(key, out var value) != true)
                continue;
            (retrievedLocal, localNotificationInfo[key]) = (true, value!);
        }
    }

    public static void SendTokenBackend(string token) =>
        Services.Get<ISorvelCloudMessages>().SendToken(ServiceLocator.RuzuraDeze!.AnalyticsId, token).Forget();

    string? Panel(string key)
    {
        if (notificationManager.Notification is null)
            return null;
        retrievedRemote = true;
        return ParseLink(GetRemoteInfo(key));
    }

    async Task Register()
    {
        try
        {
            if (notificationManager.RegisterPromise() is not { } registered)
                return;
            await registered.AsTask();
            await ServiceLocator.RuzuraDezeLoaded;
            // After a restart meanwhile, the next registration tells the server.
            if (Services.IsRegistered<ISorvelCloudMessages>())
                SendTokenBackend(notificationManager.Token!);
        }
        catch (Exception error)
        {
            Log.Info($"[NotificationController] NotificationController failed notificationManager.RegisterPromise() {error.Message}");
            ExceptionHandler.HandleException(error);
        }
    }
}
