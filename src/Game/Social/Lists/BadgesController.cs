using System.Globalization;
using Harbinet.Club;

namespace Harbinet.Social;

/// <summary>The numbers on the tabs of the friends' screen and of the club's.</summary>
public sealed class BadgesController : Component
{
    public readonly record struct TabBadge(SceneObject BadgeP, TextLabel BadgeCounterP);

    /// <summary>The club's screen has no unread messages.</summary>
    public TabBadge messageFromFriend, notification;

    /// <summary>Whose notifications are counted.</summary>
    public NotificationsTabController.NotificationTabType notificationTabType = NotificationsTabController.NotificationTabType.Friend;

    static FriendChatManager Chats => ServiceLocator.FriendChatManager;

    /// <summary>A badge on the upper right corner of a tab.</summary>
    public static TabBadge On(SceneObject tab)
    {
        var badge = Kit.Badge("").At(Vector2.One, -26, -12).Hidden()(tab.Transform);
        return new(badge, badge.GetComponentInChildren<TextLabel>(includeInactive: true)!);
    }

    bool IsOfClub => notificationTabType == NotificationsTabController.NotificationTabType.Club;

    protected override void OnEnable()
    {
        if (IsOfClub)
        {
            ListenWhileEnabled(ServiceLocator.ClubReloadEvent, OnClubReload);
            CountNews().Forget();
            return;
        }

        ListenWhileEnabled(ServiceLocator.FriendReloadEvent, OnFriendReload);
        Show(messageFromFriend, Chats.UnreadCount());
        Show(notification, Chats.Notifications.Count);
    }

    void OnClubReload(ClubReloadEvent.Type type)
    {
        if (type == ClubReloadEvent.Type.ClubNotification)
            Show(notification, ServiceLocator.ClubChatManager.Notifications.Count);
    }

    async Task CountNews()
    {
        var news = await ServiceLocator.ClubChatManager.LoadClubNotifications();
        if (this.IsPresent())
            Show(notification, news.Count);
    }

    void OnFriendReload(FriendReloadEvent.Type type)
    {
        if (type == FriendReloadEvent.Type.ChatNotification)
            Show(messageFromFriend, Chats.UnreadCount());
        else if (type == FriendReloadEvent.Type.FriendRequests)
            Show(notification, Chats.Notifications.Count);
    }

    static void Show(TabBadge badge, int count)
    {
        badge.BadgeP.SetActive(count > 0);
        badge.BadgeCounterP.Text = count.ToString(CultureInfo.InvariantCulture);
    }
}
