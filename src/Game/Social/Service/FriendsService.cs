namespace Harbinet.Sorvel.Friends;

/// <inheritdoc/>
public sealed partial class FriendsService : ISorvelFriends
{
    const int FRIEND_REQUEST_RECEIVED_NOTIFICATION_CODE = FriendOps.RequestReceived;
    const int FRIEND_REQUEST_ACCEPTED_NOTIFICATION_CODE = FriendOps.RequestAccepted;
    const int NotificationsLookedThrough = 10;

    readonly ISorvelClient _client;
    readonly SocketFollower news;
    readonly Dictionary<string, Friend> cache = [];
    readonly Dictionary<string, Friend> friends = [];
    readonly Dictionary<string, Friend> invited = [];
    readonly Dictionary<string, Friend> pending = [];
    bool gotAllFriends;
    string? cursor;

    public FriendsService(ISorvelClient client)
    {
        _client = client;
        news = new(client, Listen, StopListening);
    }

    /// <summary>Nothing raises it.</summary>
    public event Action? FriendsInitialized { add { } remove { } }

    public event Action<Friend>? FriendRequestReceived;
    public event Action<Friend>? FriendRequestAccepted;
    public event Action<string, string>? FriendStatusChanged;

    public bool HasMoreFriends => !gotAllFriends;

    FriendList Known => new([.. friends.Values], [.. invited.Values], HasMoreFriends);

    public async Task<FriendList> GetFriends()
    {
        if (gotAllFriends)
            return Known;
        var page = await _client.RpcAsync<GetFriendsRequest, GetFriendsResponse>(FriendOps.GetPage, new() { cursor = cursor });
        Store(friends, page.friends);
        Store(invited, page.invited);
        (cursor, gotAllFriends) = (page.friendsCursor, page.friendsCursor.Length == 0);
        await FollowUsers([.. friends.Keys], notify: false);
        return Known;
    }

    public async Task<FriendList> GetAllFriends(bool forceReload = false)
    {
        if (gotAllFriends && !forceReload)
            return Known;
        var all = await _client.RpcAsync<GetAllFriendRequest, GetFriendsResponse>(FriendOps.GetAll, new());
        // The server's list holds: whoever has ended the friendship is no longer in it.
        friends.Clear();
        invited.Clear();
        Store(friends, all.friends);
        Store(invited, all.invited);
        (cursor, gotAllFriends) = (null, true);
        await UnfollowUsers([.. followed], notify: false);
        followed.Clear();
        await FollowUsers([.. friends.Keys], notify: false);
        return Known;
    }

    public async Task<Friend?> GetFriendById(string userId)
    {
        foreach (var table in (Dictionary<string, Friend>[])[cache, friends, invited, pending])
            if (table.TryGetValue(userId, out var known))
                return known;
        var found = (await _client.RpcAsync<GetFriendRequest, GetFriendResponse>(FriendOps.GetById, new() { userId = userId })).friend;
        if (found is not null)
            cache[userId] = found;
        return found;
    }

    public bool IsAlreadyInvited(string userId) => invited.ContainsKey(userId);

    public async Task<Friend[]> GetPendingFriendRequests()
    {
        var answer = await _client.RpcAsync<GetPendingRequest, GetPendingResponse>(FriendOps.GetPending, new());
        pending.Clear();
        Store(pending, answer.pending);
        return answer.pending;
    }

    public Task SendFriendRequest(string userId) => SendFriendRequests([userId]);

    public async Task SendFriendRequests(string[] userIds)
    {
        if (WithoutKnown(userIds) is not { Length: > 0 } asked)
            return;
        await Check(asked, checkInvited: true);
        ThrowIfRefused(await _client.AddFriendsAsync(asked), forInvites: true);
        // One who had asked at the same time is a friend by now.
        await GetAllFriends(forceReload: true);
        Remove(pending, asked);
    }

    public Task AcceptFriendRequest(string userId) => AcceptFriendRequests([userId]);

    public async Task AcceptFriendRequests(string[] userIds)
    {
        if (WithoutKnown(userIds) is not { Length: > 0 } accepted)
            return;
        await Check(accepted, checkInvited: false);
        ThrowIfRefused(await _client.AddFriendsAsync(accepted, onlyAccept: true), forInvites: false);
        RemoveNotifications(accepted, FRIEND_REQUEST_RECEIVED_NOTIFICATION_CODE).Forget();
        Remove(pending, accepted);
        await GetAllFriends(forceReload: true);
    }

    public Task RemoveFriend(string userId) => RemoveFriends([userId]);

    public async Task RemoveFriends(string[] userIds)
    {
        await _client.DeleteFriendsAsync(userIds);
        RemoveNotifications(userIds, FRIEND_REQUEST_RECEIVED_NOTIFICATION_CODE).Forget();
        await LetGoOf(userIds);
    }

    public async Task BlockFriend(string userId)
    {
        await _client.BlockFriendsAsync([userId]);
        await LetGoOf([userId]);
    }

    public void Reset()
    {
        (gotAllFriends, cursor) = (false, null);
        foreach (var table in (Dictionary<string, Friend>[])[cache, friends, invited, pending])
            table.Clear();
        statuses.Clear();
    }

    public void TearDown() => news.TearDown();

    static void Store(Dictionary<string, Friend> table, Friend[] found)
    {
        foreach (var friend in found)
            table[friend.userId] = friend;
    }

    static void Remove(Dictionary<string, Friend> table, string[] userIds)
    {
        foreach (var id in userIds)
            table.Remove(id);
    }

    static void ThrowIfRefused(CanAddFriendsResponse answer, bool forInvites)
    {
        if (answer.result)
            return;
        throw (FriendsError)answer.errorCode switch
        {
            FriendsError.TOO_MANY_FRIENDS => new TooManyFriendsException(),
            FriendsError.TOO_MANY_INVITES when forInvites => new TooManyInvitesException(),
            FriendsError.USER_NOT_FRIEND => new FriendRequestGoneException(),
            _ => new InvalidOperationException($"The server refuses the friendship: {answer.errorMessage}"),
        };
    }

    string[] WithoutKnown(string[] userIds) => [.. userIds.Where(id => !friends.ContainsKey(id) && !invited.ContainsKey(id))];

    async Task Check(string[] userIds, bool checkInvited) => ThrowIfRefused(
        await _client.RpcAsync<CanAddFriendsRequest, CanAddFriendsResponse>(
            FriendOps.CanAdd, new() { userIds = userIds, checkFriends = true, checkInvited = checkInvited }),
        forInvites: checkInvited);

    async Task LetGoOf(string[] userIds)
    {
        foreach (var table in (Dictionary<string, Friend>[])[pending, friends, invited])
            Remove(table, userIds);
        await UnfollowUsers(userIds, notify: true);
    }

    async Task RemoveNotifications(string[] userIds, int notificationCode)
    {
        var listed = await _client.ListNotificationsAsync(NotificationsLookedThrough);
        await _client.DeleteNotificationsAsync(
            listed.notifications.Where(entry => entry.code == notificationCode && userIds.Contains(entry.senderId))
                .Select(static entry => entry.id));
    }

    void Listen(ISorvelSocket socket)
    {
        socket.ReceivedNotification += ReceivedNotification;
        socket.ReceivedStatusPresence += ReceivedStatusPresence;
    }

    void StopListening(ISorvelSocket socket)
    {
        socket.ReceivedNotification -= ReceivedNotification;
        socket.ReceivedStatusPresence -= ReceivedStatusPresence;
    }

    void ReceivedNotification(SorvelNotification notification)
    {
        if (notification.Code is FRIEND_REQUEST_RECEIVED_NOTIFICATION_CODE or FRIEND_REQUEST_ACCEPTED_NOTIFICATION_CODE)
            Take(notification).Forget();
    }

    async Task Take(SorvelNotification notification)
    {
        try
        {
            if (await GetFriendById(notification.SenderId) is not { } sender)
                return;
            if (notification.Code == FRIEND_REQUEST_RECEIVED_NOTIFICATION_CODE)
            {
                pending[sender.userId] = sender;
                FriendRequestReceived?.Invoke(sender);
                Log.Info($"{sender.userId} wants to be your friend");
                return;
            }

            invited.Remove(sender.userId);
            friends[sender.userId] = sender;
            await FollowUsers([sender.userId], notify: false);
            FriendRequestAccepted?.Invoke(sender);
            Log.Info($"{sender.userId} has accepted your friend request");
        }
        catch (Exception error)
        {
            Log.Exception(error, "News of a friend");
        }
    }
}
