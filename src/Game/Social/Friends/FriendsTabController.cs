using Harbinet.NewHome.Friends;
using Harbinet.Players;
using Harbinet.Sorvel.Friends;
using static Harbinet.Players.ProfilePages;

namespace Harbinet.Social;

/// <summary>The player's friends: those who have written first.</summary>
public sealed class FriendsTabController : BaseTabController
{
    public FriendReloadEvent reloadEvent = ServiceLocator.FriendReloadEvent;
    public LocalizationData noFriends = new("friends_none");

    readonly UserButtonClickedEvent clicked = new();
    TextLabel online = null!;
    UserMenuBaloon menu = null!;

    RuzuraDeze[] Friends => [.. scrollDataList.OfType<UserData>().Select(static row => row.user)];

    public static Element Build() => Driven<FriendsTabController>(static tab => Page(
        Title("friends_yours"), Count().Out<TextLabel>(label => tab.online = label),
        Area(
            tab.RowList(
                (typeof(UserData), UserViewCell.Build(tab.clicked)),
                (typeof(FaceBookData), FacebookViewCell.Build()),
                (typeof(EmptyListData), EmptyListViewCell.Build(
                    SunButton("friends_find_somebody".GetLocalization(), tab.OpenSearch, "glyphs/search")
                        .Named("find somebody").Size(620, 126).At(new Vector2(0.5f, 0), 0, 70))),
                (typeof(EmptyData), EmptyViewCell.Build())),
            UserMenuBaloon.Build<UserMenuBaloon>(tab.clicked, () => tab.recyclingList).Out<UserMenuBaloon>(menu => tab.menu = menu))));

    public override async Task Load()
    {
        initialized = false;
        var users = ServiceLocator.UserManager!;
        // The friends who are known already are shown before the answer.
        if (users.CachedFriendsList is { } known)
            Show(known);
        var friends = await users.GetFriends(forceReload: true);
        if (!this.IsPresent())
            return;
        var before = Friends;
        Show(friends);
        // Beside the open menu may stand somebody else by now.
        if (!Friends.SequenceEqual(before))
            menu.CloseBaloon();
        initialized = true;
    }

    public void OnInvitePressed() => PlayerToast.Info("feature_temporary_blocked");

    protected override void OnEnable()
    {
        ListenWhileEnabled(reloadEvent, OnReloadEvent);
        ServiceLocator.Friends.FriendStatusChanged += OnFriendStatusChanged;
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        if (Services.GetIfExists<ISorvelFriends>() is { } friends)
            friends.FriendStatusChanged -= OnFriendStatusChanged;
    }

    void OnReloadEvent(FriendReloadEvent.Type type)
    {
        if (type is FriendReloadEvent.Type.Friends or FriendReloadEvent.Type.FriendRequests)
            Load().Forget();
        else if (type == FriendReloadEvent.Type.ChatNotification)
        {
            RefreshMessageData();
            ReorderList();
            SetupScroll();
        }
    }

    void Show(List<RuzuraDeze>? friends)
    {
        if (friends is not null)
            PopulateList(friends);
        ReorderList();
        SetupScroll();
        CountOnline();
    }

    void PopulateList(List<RuzuraDeze> friends)
    {
        scrollDataList.Clear();
        scrollDataList.AddRange(friends.Select(static friend => new UserData { user = friend, option = UserMenuBaloon.Options.Friend }));
        RefreshMessageData();
    }

    void RefreshMessageData()
    {
        foreach (var row in scrollDataList.OfType<UserData>())
            row.messageReceived = ServiceLocator.FriendChatManager.UnreadCount(row.user.UserId);
    }

    void ReorderList()
    {
        Log.Info("[FTC] REORDER TO LIST");
        scrollDataList =
        [
            .. scrollDataList.OfType<UserData>().OrderByDescending(static row => row.messageReceived)
                .ThenBy(static row => row.user.Username, StringComparer.CurrentCulture),
        ];
        if (scrollDataList.Count == 0)
            scrollDataList.Add(new EmptyListData
            {
                key = noFriends.Key, fallback = noFriends.Fallback, fontSize = 44,
                picture = "no-friends", descriptionKey = "friends_none_hint",
            });
        if (ServiceLocator.RuzuraDeze is { SocialNetwork: null } me)
            scrollDataList.Add(new FaceBookData { user = me, snManager = ServiceLocator.SocialManager });
        // Below the hint alone there is nothing to scroll to.
        if (scrollDataList is not [EmptyListData])
            scrollDataList.Add(new EmptyData());
    }

    void CountOnline()
    {
        var friends = Friends;
        var there = friends.Count(static friend =>
            ServiceLocator.Friends.GetStatus(friend.UserId) is nameof(OnlineStatus.Ready) or nameof(OnlineStatus.Playing));
        online.Text = friends.Length == 0 ? "" : "friends_online".GetLocalization(there, friends.Length);
    }

    void OnFriendStatusChanged(string userId, string status) => CountOnline();

    void OpenSearch() => GetComponentInParent<TabController>()!.SetTab(1);
}
