using Harbinet.Notifications;

namespace Harbinet.Support;

/// <summary>Marks a way to the help desk while there is an answer that the player hasn't read.</summary>
public sealed class HelpDeskNews : Component, INotificationSource
{
    HelpDeskConfig desk = null!;

    public event NotificationChanged? OnNotificationChanged;

    public NotificationType NotificationType => NotificationType.OnOff;

    public long NotificationCount => ServiceLocator.HelpDeskConfig.UnreadMessageCount;

    protected override void OnEnable()
    {
        desk = ServiceLocator.HelpDeskConfig;
        desk.UnreadChanged += Tell;
    }

    protected override void OnDisable() => desk.UnreadChanged -= Tell;

    void Tell() => OnNotificationChanged?.Invoke(NotificationType, NotificationCount);
}
