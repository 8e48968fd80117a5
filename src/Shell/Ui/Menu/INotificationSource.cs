namespace Harbinet.Notifications;

public enum NotificationType
{
    /// <summary>A mark.</summary>
    OnOff = 0,

    /// <summary>A number.</summary>
    Count = 1,
}

public delegate void NotificationChanged(NotificationType notificationType, long notificationCount);

/// <summary>Knows how much of a feature waits for the player. A <see cref="NotificationController"/> on the same object shows it.</summary>
public interface INotificationSource
{
    NotificationType NotificationType { get; }
    long NotificationCount { get; }
    event NotificationChanged? OnNotificationChanged;
}
