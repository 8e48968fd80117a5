using Harbinet.Home;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.Players;

namespace Zivazo;

public sealed partial class UserManager
{
    /// <summary>Seconds. Whoever is quick opens a chest and sits down again in fifteen.</summary>
    const double LongestChestBreak = 25;

    /// <summary>As the server has last echoed it; "offline" needs no echo.</summary>
    OnlineStatus _cachedStatus = OnlineStatus.Ready;

    OnlineStatus lastSent = OnlineStatus.Ready;

    public ISorvelSocket? StatusSocket { get; private set; }

    public Dictionary<string, UserStatus> UserStatusDictionary { get; set; } = [];

    public OnlineStatus Status
    {
        get => _cachedStatus;
        set
        {
            // Behind a minimised window screens still open and the line comes back, but the player doesn't.
            if (World.IsPaused)
                value = OnlineStatus.Offline;
            else if (value == OnlineStatus.Ready && IsStillInChestBreak())
                value = OnlineStatus.Playing;
            // The echo of what was sent last may still be on its way, so the known status alone can't tell that nothing changes.
            if (value == _cachedStatus && value == lastSent)
                return;
            if (value == OnlineStatus.Offline)
                _cachedStatus = value;
            lastSent = value;
            Log.Info($"[UserManager] Setting presence to: {value}");
            StatusSocket?.UpdateStatusAsync(value.ToString());
        }
    }

    public bool IsInChestBreak { get; private set; }

    public async Task BeginChestBreak()
    {
        IsInChestBreak = true;
        await Frames.RealDelay(LongestChestBreak);
        IsInChestBreak = false;
        PublishSceneStatus();
    }

    public OnlineStatus GetActiveSceneStatus() =>
        SceneManager.ActiveScene.Roots.Select(static root => root.GetComponent<BaseSceneController>())
            .FirstOrDefault(static found => found is not null)?.userStateToSet ?? OnlineStatus.Ready;

    public Task SubscribeFriendsAndClubMembers() =>
        SubscribeUsersStatus([.. (ServiceLocator.ClubManager.clubData?.MemberIds ?? []).Union(CurrentUser.Friends)]);

    public async Task SubscribeUsersStatus(List<string> userIds)
    {
        var socket = await client.NewSocket();
        foreach (var batch in userIds.Chunk(PresenceOps.MostFollowedAtOnce).DefaultIfEmpty([]))
        {
            // This service follows each player once, however often it is asked to.
            var fresh = batch.Where(id => !UserStatusDictionary.ContainsKey(id)).ToArray();
            var presences = (await socket.FollowUsersAsync(fresh)).Presences;
            foreach (var id in fresh)
                UserStatusDictionary.TryAdd(id, new(StatusOf(presences.FirstOrDefault(presence => presence.UserId == id)?.Status)));
        }
    }

    public async Task UnsubscribeUsersStatus()
    {
        await (await client.NewSocket()).UnfollowUsersAsync([.. UserStatusDictionary.Keys]);
        UserStatusDictionary = [];
    }

    public void SubscribeToStatusChanged(string userId, Action<OnlineStatus> handler, bool removeOthers)
    {
        if (UserStatusDictionary.TryGetValue(userId, out var followed))
            followed.StatusChangedAction = removeOthers ? handler : followed.StatusChangedAction + handler;
    }

    public void UnsubscribeUserStatusChanged(string userId) => UserStatusDictionary.GetValueOrDefault(userId)?.StatusChangedAction = null;

    /// <summary>Whatever names no status counts as offline.</summary>
    static OnlineStatus StatusOf(string? text) =>
        text is [>= 'A', ..] && Enum.TryParse<OnlineStatus>(text, ignoreCase: true, out var status) && Enum.IsDefined(status)
            ? status
            : OnlineStatus.Offline;

    void OnSessionChanged(Session? session) => BeginPresence().Forget();

    async Task BeginPresence()
    {
        AttachPresence(await client.NewSocket());
        PublishSceneStatus();
        await SubscribeFriendsAndClubMembers();
    }

    void AttachPresence(ISorvelSocket? socket)
    {
        StatusSocket?.ReceivedStatusPresence -= OnPresence;
        StatusSocket?.Closed -= PublishOffline;
        StatusSocket?.Connected -= PublishSceneStatus;
        StatusSocket = socket;
        StatusSocket?.ReceivedStatusPresence += OnPresence;
        StatusSocket?.Closed += PublishOffline;
        StatusSocket?.Connected += PublishSceneStatus;
    }

    /// <summary>Whoever goes anywhere else has thought better of it.</summary>
    bool IsStillInChestBreak() => IsInChestBreak &= SceneManager.ActiveScene.IsPopup()
        || NavigationSystem.GetActiveSceneController() is ChooseTablePanelSceneControllerBase or ChestV3PanelController;

    void PublishOffline() => Status = OnlineStatus.Offline;

    void PublishSceneStatus() => Status = GetActiveSceneStatus();

    void OnPresence(StatusPresenceEvent change)
    {
        Log.Info($"[Status] Socket presence joins: {string.Join<StatusPresence>(", ", change.joins)}");
        Log.Info($"[Status] Socket presence leaves: {string.Join<StatusPresence>(", ", change.leaves)}");
        foreach (var join in change.joins)
            SetStatusOf(join.UserId, StatusOf(join.Status));
        foreach (var leave in change.leaves.ExceptBy(change.joins.Select(static join => join.UserId), static leave => leave.UserId))
            SetStatusOf(leave.UserId, OnlineStatus.Offline);
    }

    void SetStatusOf(string userId, OnlineStatus status)
    {
        if (userId == CurrentUser.UserId)
            _cachedStatus = status;
        UserStatusDictionary.GetValueOrDefault(userId)?.Status = status;
    }
}
