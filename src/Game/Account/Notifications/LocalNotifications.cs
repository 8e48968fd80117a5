using System.Globalization;

namespace Harbinet.Account;

/// <summary>Hands reminders to the device, under a hundred numbers by which all can be taken back.</summary>
public sealed class LocalNotificationsAndroid : ILocalNotification
{
    public const string ND_Type = "type", ND_Data = "link", ND_Title = "title", ND_Message = "alert", ND_NotificaitonID = "notificationID",
        ND_Campaign = "campaign", ND_Delay = "delay";

    const int FirstIndex = 700, Indexes = 100;

    public static int[] GetSchedulingIndexes() => [.. Enumerable.Range(FirstIndex, Indexes)];

    public void ScheduleLocalNotification(NotificationData notification, DateTime when) =>
        ScheduleNotification(notification, when, FirstIndex + Chance.Shared.Next(Indexes));

    public void ClearAllNotifications() => Reminders.Clear(GetSchedulingIndexes());

    static void ScheduleNotification(NotificationData notification, DateTime atTime, int scheduleIndex)
    {
        var now = DateTime.Now;
        Reminders.Schedule(new(scheduleIndex, atTime, notification.Title, notification.Message, new Dictionary<string, string>
        {
            [ND_Type] = notification.Type.ToString(), [ND_Data] = notification.Data, [ND_Title] = notification.Title,
            [ND_Message] = notification.Message, [ND_NotificaitonID] = notification.NotificationID, [ND_Campaign] = notification.Campaign,
            [ND_Delay] = ((long)(atTime - now).TotalMilliseconds).ToString(CultureInfo.InvariantCulture),
        }), now);
    }
}

/// <summary>Asks the system once for permission to show notifications, at the first home.</summary>
public sealed class AndroidNotificationPermissionRequest : Component
{
    static readonly PersistentBool DontAsk = new(Preferences.Everywhere("AndroidNotificationPermissionRequest_DontAsk"), false);

    public static void SendAnalytic(bool isAllowed) =>
        ServiceLocator.Analytics.SendEvent(Analytics.Events.NotificationConsent.GetWith(isAllowed));

    protected override void OnStart()
    {
        if (DontAsk.Value)
            return;
        ExceptionHandler.Guard(static () => SendAnalytic(Reminders.AskPermission()));
        DontAsk.Value = true;
    }
}
