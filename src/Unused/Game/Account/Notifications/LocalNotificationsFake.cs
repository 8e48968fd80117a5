using Harbinet.Foundation;

namespace Harbinet.Account;

/// <summary>Writes down what would be shown.</summary>
public sealed class LocalNotificationsFake : ILocalNotification
{
    static readonly ILogger Log = LogManager.GetLogger<LocalNotificationsFake>();

    public void ScheduleLocalNotification(NotificationData notification, DateTime when) =>
        Log.Info($"ScheduleLocalNotification {notification} {when}");

    public void ClearAllNotifications() => Log.Info("ClearAllNotifications");
}
