namespace Harbinet.Protocol.Social;

/// <summary>Notifications that the server keeps until the player deletes them.</summary>
public static class NotificationCalls
{
    /// <summary>A <see cref="ListNotificationsRequest"/>, for a <see cref="NotificationList"/>.</summary>
    public const string List = "Notifications_List";

    /// <summary>A <see cref="DeleteNotificationsRequest"/>.</summary>
    public const string Delete = "Notifications_Delete";
}

public sealed record ListNotificationsRequest(int limit, string? cacheableCursor);

/// <param name="notifications">The oldest first.</param>
public sealed record NotificationList(Notification[] notifications, string cacheableCursor);

public sealed record DeleteNotificationsRequest(string[] ids);
