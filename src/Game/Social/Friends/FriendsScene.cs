using Harbinet.FTUE;
using Harbinet.Home;
using Harbinet.Notifications;
using Harbinet.Players;
using static Harbinet.Players.ProfilePages;

namespace Harbinet.Social;

/// <summary>Friends, players who may become some, and those who ask to be.</summary>
[Scene(SceneName)]
sealed class FriendsScene : PanelScene<ProfilePanelController>
{
    public const string SceneName = "FriendsPanel";

    protected override Element Content(ProfilePanelController screen) => TitledScreen(
        "friends_title",
        TabbedPaper(
            ("friends list", "glyphs/friends", "friends_tab_list".GetLocalization(), FriendsTabController.Build()),
            ("find", "glyphs/search", "friends_tab_find".GetLocalization(), FindFriendController.Build()),
            ("requests", "glyphs/add-friend", "friends_tab_requests".GetLocalization(), NotificationsTabController.Build()))
            .Out<TabController>(LetTitlesGrow)
            .With<BadgesController>(static badges =>
            {
                badges.messageFromFriend = BadgesController.On(badges.SceneObject.Find("friends list")!);
                badges.notification = BadgesController.On(badges.SceneObject.Find("requests")!);
            }));

    static void LetTitlesGrow(TabController pages)
    {
        pages.onTabChenged = new();
        pages.onTabChenged.RaiseEvent(pages.tabs[0]);
        foreach (var tab in pages.tabs)
            foreach (var title in tab.ToggleP.GetComponentsInChildren<TextLabel>(includeInactive: true))
                title.Transform.Parent!.SceneObject.AddComponent<TabTextSizeController>(it =>
                    (it.tabChangedEvent, it.tabIndex) = (pages.onTabChenged, tab.TabIndex));
    }
}

/// <summary>
/// The way to the friends. Until the first steps are done, it is there only if somebody else is, or may be expected on a chosen server.
/// </summary>
sealed class FriendsHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddSideButton(HomeSide.Right, 30,
        HomeLook.SideButton("home/side-friends", "friends_title".GetLocalization(),
            static () => ServiceLocator.NavigationSystem.NavigateImmediate(FriendsScene.SceneName))
            .Named("friends").With<FriendsHomeNotificatonController>().WithBadge(Vector2.One, -24, -16));
}

/// <summary>Counts unread messages and requests for the button on the home.</summary>
public sealed class FriendsHomeNotificatonController : Component, INotificationSource
{
    public FriendReloadEvent reloadEvent = ServiceLocator.FriendReloadEvent;
    public FriendReloadEvent.Type[] reloadType =
        [FriendReloadEvent.Type.ChatNotification, FriendReloadEvent.Type.FriendRequests, FriendReloadEvent.Type.Friends];

    FTUEManager? firstSteps;
    long notificationCount;

    public event NotificationChanged? OnNotificationChanged;

    public Notifications.NotificationType NotificationType => Notifications.NotificationType.Count;

    public long NotificationCount => notificationCount;

    protected override void OnEnable()
    {
        ListenWhileEnabled(reloadEvent, OnReload);
        firstSteps = ServiceLocator.ftueManager;
        firstSteps?.tutorialElementChanged += GetAndShowNotifications;
        GetAndShowNotifications();
    }

    protected override void OnDisable() => firstSteps?.tutorialElementChanged -= GetAndShowNotifications;

    void OnReload(FriendReloadEvent.Type type)
    {
        if (reloadType.Contains(type))
            GetAndShowNotifications();
    }

    void GetAndShowNotifications()
    {
        var chats = ServiceLocator.FriendChatManager;
        notificationCount = chats.UnreadCount() + chats.Notifications.Count;
        Log.Info($"HOMENOTIFICATIONCONTROLLER {notificationCount}");
        GetComponent<HomeSlot>()!.IsShown = firstSteps is not { completed: false } || ServiceLocator.HasCompany
            || ChosenServer.Address is not null || notificationCount > 0 || ServiceLocator.RuzuraDeze?.Friends.Count > 0;
        OnNotificationChanged?.Invoke(NotificationType, notificationCount);
    }
}
