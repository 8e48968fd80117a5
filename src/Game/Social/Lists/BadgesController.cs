using System.Globalization;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;

namespace Harbinet.Social;

/// <summary>The numbers on the tabs of the friends' screen.</summary>
public sealed class BadgesController : Component
{
    public readonly record struct TabBadge(SceneObject BadgeP, TextLabel BadgeCounterP);

    public TabBadge messageFromFriend, notification;

    static FriendChatManager Chats => ServiceLocator.FriendChatManager;

    /// <summary>A badge on the upper right corner of a tab.</summary>
    public static TabBadge On(SceneObject tab)
    {
        var badge = Kit.Badge("").At(System.Numerics.Vector2.One, -26, -12).Hidden()(tab.Transform);
        return new(badge, badge.GetComponentInChildren<TextLabel>(includeInactive: true)!);
    }

    protected override void OnEnable()
    {
        ServiceLocator.FriendReloadEvent.Subscribe(OnFriendReload);
        Show(messageFromFriend, Chats.UnreadCount());
        Show(notification, Chats.Notifications.Count);
    }

    protected override void OnDisable() => ServiceLocator.FriendReloadEvent.UnSubscribe(OnFriendReload);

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
