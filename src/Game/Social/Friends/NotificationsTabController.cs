using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Club;
using Harbinet.Players;
using static Harbinet.Engine.TextAlignment;

namespace Harbinet.Social;

public enum NotificationType
{
    FriendRequest = 0,
    ClubRequest = 1,
}

/// <summary>Somebody's request.</summary>
public sealed class NotificationData : BaseScrollData
{
    public RuzuraDeze user = new();
    public NotificationType notificationType;
    public string friendRequestID = "";
}

/// <summary>Those who want to be friends, or the news of clubs.</summary>
public sealed class NotificationsTabController : BaseTabController
{
    public enum NotificationTabType
    {
        Club = 0,
        Friend = 1,
    }

    public FriendReloadEvent friendReloadEvent = ServiceLocator.FriendReloadEvent;
    public ClubReloadEvent clubReloadEvent = ServiceLocator.ClubReloadEvent;
    public LocalizationData noNotifications = new("friend_requests_none"), friendRequests = new("friend_requests"),
        clubNotifications = new("club_news");
    public string noNotificationsHint = "friend_requests_none_hint", buttonLocalization = "club_news_delete_all";
    public NotificationTabType notificationTabType = NotificationTabType.Friend;

    /// <summary>Whoever asks during a visit comes last, so that no row moves away from under the pointer.</summary>
    readonly List<string> order = [];

    public static Element Build(NotificationTabType type = NotificationTabType.Friend) =>
        Driven<NotificationsTabController>(tab => Templates(tab, type));

    static Element Templates(NotificationsTabController tab, NotificationTabType type)
    {
        tab.notificationTabType = type;
        if (type == NotificationTabType.Club)
            (tab.noNotifications, tab.noNotificationsHint) = (new("club_news_none"), "club_news_none_hint");
        return tab.RowList(
            (typeof(HeaderData), HeaderViewCell.Build()),
            (typeof(HeaderWithButtonData), HeaderWithButtonViewCell.Build()),
            (typeof(NotificationData), NotificationViewCell.Build()),
            (typeof(NotificationShareClubData), NotificationShareClubViewCell.Build()),
            (typeof(NotificationClubRequestJoinData), NotificationClubRequestJoinViewCell.Build()),
            (typeof(NotificationAdvData), NotificationAdvViewCell.Build()),
            (typeof(EmptyListData), EmptyListViewCell.Build()),
            (typeof(EmptyData), EmptyViewCell.Build(24)));
    }

    public override async Task Load()
    {
        if (notificationTabType == NotificationTabType.Club)
            await ServiceLocator.ClubChatManager.LoadClubNotifications();
        else
            await ServiceLocator.FriendChatManager.LoadFriendRequests();
        if (this.IsPresent())
            LoadInternal();
    }

    public void LoadInternal()
    {
        scrollDataList = notificationTabType == NotificationTabType.Club ? ClubRows() : FriendRows();
        if (scrollDataList.Count == 0)
            scrollDataList.AddRange(
            [
                new EmptyData(),
                new EmptyListData
                {
                    key = noNotifications.Key, fallback = noNotifications.Fallback, fontSize = 44,
                    picture = "no-messages", descriptionKey = noNotificationsHint,
                },
            ]);
        scrollDataList.Add(new EmptyData());
        initialized = true;
        SetupScroll();
    }

    public void DeleteAllClubNotifications()
    {
        ServiceLocator.ClubChatManager.RemoveAllNotifications();
        LoadInternal();
    }

    List<BaseScrollData> FriendRows()
    {
        var requests = ServiceLocator.FriendChatManager.Notifications;
        order.RemoveAll(id => !requests.Exists(request => request.requestId == id));
        order.AddRange(requests.Select(static request => request.requestId).Except(order));
        return requests.Count == 0 ? [] :
        [
            new HeaderData { key = friendRequests.Key, fallback = friendRequests.Fallback, fontSize = 34 },
            .. requests.OrderBy(request => order.IndexOf(request.requestId))
                .Select(static request => new NotificationData { user = request.user, friendRequestID = request.requestId }),
        ];
    }

    List<BaseScrollData> ClubRows()
    {
        var mayAnswer = ServiceLocator.ClubManager.clubData is not { } club
            || club.GetMemberRole(ServiceLocator.UserId ?? "") != ClubTitle.member;
        BaseScrollData[] rows =
            [.. ServiceLocator.ClubChatManager.Notifications.Select(news => RowOf(news, mayAnswer)).OfType<BaseScrollData>()];
        return rows is [] ? [] :
        [
            new HeaderWithButtonData
            {
                key = clubNotifications.Key, fallback = clubNotifications.Fallback, fontSize = 34,
                buttonKey = buttonLocalization, buttonAction = DeleteAllClubNotifications,
            },
            .. rows,
        ];
    }

    static BaseScrollData? RowOf(ClubNotification news, bool mayAnswer) => news.TypeEnum switch
    {
        ClubNotificationType.SHARE => new NotificationShareClubData(news),
        ClubNotificationType.JOIN_REQUEST => mayAnswer ? new NotificationClubRequestJoinData(news) : null,
        ClubNotificationType.UNKNOWN => null,
        _ => new NotificationAdvData(news),
    };

    protected override void OnEnable()
    {
        // Each visit begins with the newest.
        order.Clear();
        recyclingList.ScrollPosition = 0;
        base.OnEnable();
        if (notificationTabType == NotificationTabType.Club)
            ListenWhileEnabled(clubReloadEvent, OnClubReloadEvent);
        else
            ListenWhileEnabled(friendReloadEvent, OnFriendReloadEvent);
    }

    void OnClubReloadEvent(ClubReloadEvent.Type type)
    {
        if (type is ClubReloadEvent.Type.ClubNotification or ClubReloadEvent.Type.ClubStatus)
            Load().Forget();
    }

    void OnFriendReloadEvent(FriendReloadEvent.Type type)
    {
        // Messages change nothing here.
        if (type is FriendReloadEvent.Type.Friends or FriendReloadEvent.Type.FriendRequests)
            Load().Forget();
    }
}

/// <summary>A request for friendship, which can be accepted and declined.</summary>
public sealed class NotificationViewCell : BaseScrollViewCell
{
    public ProfileFillerV2 profileFiller = null!;
    public TextLabel notificationText = null!;
    public BaseTabController.LocalizationData friendAccepted = new("friend_request_accepted"),
        friendDeclined = new("friend_request_declined");

    NotificationData? cachedData;

    static FriendReloadEvent ReloadEvent => ServiceLocator.FriendReloadEvent;

    public static Element Build() => Driven<NotificationViewCell>(static cell => UserViewCell.PersonRow(
        cell.ToProfileNavigation, portrait => cell.profileFiller = portrait, null,
        Text("", 32, weight: FontWeight.Bold, align: CapitalLeft).Fill(136, 14, 230, 14)
            .Out<TextLabel>(label => cell.notificationText = label),
        RoundButton("teal", "glyphs/check", () => cell.AcceptFriend().Forget(), 84)
            .AsSwitch().Named("accept").At(new Vector2(1, 0.5f), -160, -4),
        RoundButton("cream", "glyphs/close", cell.DenyResponse, 84).AsSwitch().Named("decline").At(new Vector2(1, 0.5f), -62, -4)))
        .Layout(height: UserViewCell.RowHeight);

    public override void SetData(BaseScrollData data)
    {
        if (data is not NotificationData request)
            return;
        cachedData = request;
        Name = request.user.Username;
        profileFiller.Show(request.user);
        notificationText.ShowName(request.user, Theme.Ink);
        if (request.notificationType != NotificationType.FriendRequest)
            ExceptionHandler.HandleException(new InvalidOperationException("This notification type is not handled"));
    }

    public async Task AcceptFriend()
    {
        if (FriendActions.AreBlocked() || cachedData is not { notificationType: NotificationType.FriendRequest } request)
            return;
        if (!await FriendActions.HasRoom())
            return;
        ServiceLocator.UserManager!.AcceptFriendRequest(
            request.user.UserId, () => End(request, SocialFriendaccept.GetWith(request.user.UserId), friendAccepted));
    }

    public void DenyResponse()
    {
        if (!FriendActions.AreBlocked() && cachedData is { notificationType: NotificationType.FriendRequest } request)
            ServiceLocator.UserManager!.DeclineFriendRequest(
                request.friendRequestID, () => End(request, SocialFrienddecline.GetWith(request.user.UserId), friendDeclined));
    }

    public void ToProfileNavigation() => UserViewCell.OpenProfile(cachedData!.user);

    static void End(NotificationData request, AnalyticsEvent happened, BaseTabController.LocalizationData text)
    {
        ServiceLocator.Analytics.SendEvent(happened, Feature.Social);
        ServiceLocator.FriendChatManager.OnFriendRequestHandled(request.friendRequestID);
        ReloadEvent.RaiseEvent(FriendReloadEvent.Type.FriendRequests);
        ReloadEvent.RaiseEvent(FriendReloadEvent.Type.Friends);
        PlayerToast.Info(text.Key);
    }
}
