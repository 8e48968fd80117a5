using Harbinet.Chat;
using Harbinet.Foundation;
using Harbinet.Protocol;
using Harbinet.Sorvel.Friends;
using static Harbinet.Social.FriendReloadEvent.Type;

namespace Harbinet.Social;

/// <summary>What waits for the player: unread messages and requests for friendship.</summary>
public sealed partial class FriendChatManager
{
    /// <summary>The changes of user data have the same code, but come from the server itself.</summary>
    const int MessageCode = 200;

    const string NobodysId = "00000000-0000-0000-0000-000000000000";
    const int MostNotifications = 100;

    readonly List<FriendChat1to1> cachedLastChat = [];
    SocketFollower? news;
    TaskCompletionSource<List<ZivazoFriendRequest>>? reloadingSource;

    public List<ZivazoFriendRequest> Notifications { get; } = [];

    /// <summary>The profiles of those whom the player has met in matches lately.</summary>
    public List<RuzuraDeze> CachedLastPlayers { get; } = [];

    public int UnreadCount() => cachedLastChat.Sum(static chat => chat.Unread);

    public int UnreadCount(string userId) => cachedLastChat.Find(chat => chat.friendId == userId)?.Unread ?? 0;

    public FriendChat1to1 GetCachedChat(string friendId)
    {
        if (cachedLastChat.Find(chat => chat.friendId == friendId) is { } known)
            return known;
        cachedLastChat.Add(CreateFriendChat1to1(friendId));
        return cachedLastChat[^1];
    }

    public void SetRead(string friendId)
    {
        var chat = GetCachedChat(friendId);
        // What comes while the player leaves the chat stays unread.
        if (chat.Unread == 0)
            return;
        chat.SetRead();
        SaveChat(chat);
        reloadEvent.RaiseEvent(ChatNotification);
        DeleteUserChatNotification(friendId).Forget();
    }

    /// <summary>Concurrent callers share one reload.</summary>
    public Task<List<ZivazoFriendRequest>> LoadFriendRequests()
    {
        if (reloadingSource is null or { Task.IsCompleted: true })
        {
            reloadingSource = new();
            Reload(reloadingSource).Forget();
        }

        return reloadingSource.Task;

        async Task Reload(TaskCompletionSource<List<ZivazoFriendRequest>> done)
        {
            try
            {
                var friends = await LoadFriends(forceReload: false);
                var waiting = await ServiceLocator.UserManager!.GetFriendsNotifications();
                Notifications.Clear();
                Notifications.AddRange(waiting.Where(request => !friends.Exists(friend => friend.UserId == request.id))
                    .Select(static request => new ZivazoFriendRequest(request.receiver!, request.id)));
                done.SetResult(Notifications);
            }
            catch (Exception error)
            {
                ExceptionHandler.HandleException(error);
                done.SetResult([]);
            }
        }
    }

    public void OnFriendRequestHandled(string requestId)
    {
        if (Notifications.FindIndex(request => request.requestId == requestId) is >= 0 and var index)
            Notifications.RemoveAt(index);
    }

    public void LoadLastPlayers(Action? onLoadEndedCallback)
    {
        CachedLastPlayers.Clear();
        List<string> met = [.. LastPlayersHandler.GetLastPlayerList(ServiceLocator.UserId ?? "").Where(static player => !player.isBot)
            .Select(static player => player.userID).Distinct()];
        string[] order = [.. met];
        ServiceLocator.UserManager!.GetUsersProfiles(met, profiles =>
        {
            CachedLastPlayers.Clear();
            CachedLastPlayers.AddRange(profiles.OrderBy(profile => Array.IndexOf(order, profile.UserId)));
            onLoadEndedCallback?.Invoke();
        }, static error => Log.Warning($"The recent players can't be loaded: {error.Message}"));
    }

    /// <summary>
    /// What is held for former friends goes, or the badge would stay lit for good. So do the requests of those who are friends by now.
    /// </summary>
    public void OnFriendsLoaded(IReadOnlyCollection<string> friendIds)
    {
        var former = cachedLastChat.FindAll(chat => !friendIds.Contains(chat.friendId));
        foreach (var chat in former)
        {
            Preferences.Delete(ChatMessageUtils.ChatKey(chat.friendId));
            cachedLastChat.Remove(chat);
        }

        if (former.Exists(static chat => chat.Unread > 0))
            reloadEvent.RaiseEvent(ChatNotification);
        if (Notifications.RemoveAll(request => friendIds.Contains(request.requestId)) > 0)
            reloadEvent.RaiseEvent(FriendRequests);
    }

    public async Task LoadChatNotifications()
    {
        var friends = await LoadFriends(forceReload: false);
        var held = await GetChatNotifications();
        foreach (var friend in friends)
        {
            if (!cachedLastChat.Exists(chat => chat.friendId == friend.UserId))
                cachedLastChat.Add(LoadChat(friend.UserId));
            GetCachedChat(friend.UserId).heldByServer = held.Count(news => news.senderId == friend.UserId);
        }
    }

    /// <summary>The notifications of messages. Those of the friends service have been dealt with, and are deleted.</summary>
    async Task<List<Notification>> GetChatNotifications()
    {
        try
        {
            var all = (await Client.ListNotificationsAsync(MostNotifications)).notifications;
            Log.Info($"[NOT] Notifications Listed: {all.Length}");
            string[] done = [.. all.Where(static news => news.code <= 0).Select(static news => news.id)];
            Log.Info($"[NOT] Notifications Deleted: {done.Length}");
            if (done.Length > 0)
                Client.DeleteNotificationsAsync(done).Forget();
            return [.. all.Where(static news => news.code == MessageCode)];
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            return [];
        }
    }

    async Task DeleteUserChatNotification(string otherUserId)
    {
        var all = (await Client.ListNotificationsAsync(MostNotifications)).notifications;
        string[] read = [.. all.Where(news => news.code == MessageCode && news.senderId == otherUserId).Select(static news => news.id)];
        if (read.Length > 0)
            await Client.DeleteNotificationsAsync(read);
    }

    static FriendChat1to1 LoadChat(string friendId)
    {
        var key = ChatMessageUtils.ChatKey(friendId);
        try
        {
            if (Preferences.GetString(key) is { Length: > 0 } json)
                return RecordJson.Read<FriendChat1to1>(json);
        }
        catch (System.Text.Json.JsonException)
        {
            Preferences.Delete(key);
        }

        return CreateFriendChat1to1(friendId);
    }

    static FriendChat1to1 CreateFriendChat1to1(string friendId) => new(friendId, 0, "");

    void SaveChat(FriendChat1to1 chat)
    {
        if (cachedLastChat.Contains(chat))
            Preferences.SetString(ChatMessageUtils.ChatKey(chat.friendId), RecordJson.Write(chat));
    }

    void FollowNews()
    {
        news = new(Client, socket => socket.ReceivedNotification += OnNotificationReceived,
            socket => socket.ReceivedNotification -= OnNotificationReceived, () => CatchUp().Forget());
        if (Client.CurrentSession is not null)
            news.InitializeNotificationListener().Forget();
    }

    /// <summary>What friends have written, asked and answered while the line was down.</summary>
    async Task CatchUp()
    {
        var friends = await LoadFriends(forceReload: true);
        reloadEvent.RaiseEvent(Friends);
        await LoadFriendRequests();
        reloadEvent.RaiseEvent(FriendRequests);
        await LoadChatNotifications();
        reloadEvent.RaiseEvent(ChatNotification);
        // With a friend of earlier there is nothing to be read any more.
        if (_lastChannelId is not { } open || ChatMessages is null || !friends.Exists(friend => friend.UserId == open))
            return;
        await GetAllChatMessages(open);
        reloadEvent.RaiseEvent(ChatReceived);
    }

    void OnNotificationReceived(SorvelNotification notification)
    {
        if (notification.SenderId is "" or NobodysId)
            return;
        Log.Info($"NOTIFICATION {notification.Code} RECEIVED");
        if (notification.Code != MessageCode)
            return;
        // The server holds it until it is read, at whichever computer that is.
        GetCachedChat(notification.SenderId).heldByServer++;
        reloadEvent.RaiseEvent(ChatNotification);
    }

    void OnFriendAccepted(Friend friend)
    {
        Log.Info("REQUEST ACCEPTED");
        Welcome().Forget();

        async Task Welcome()
        {
            await LoadFriends(forceReload: true);
            await ServiceLocator.UserManager!.SubscribeUsersStatus([friend.userId]);
            reloadEvent.RaiseEvent(Friends);
        }
    }

    void OnFriendRequestReceived(Friend friend)
    {
        Log.Info("REQUEST RECEIVED");
        Notifications.RemoveAll(request => request.requestId == friend.userId);
        Notifications.Add(new(new RuzuraDeze().FillFromUserData(friend.userId, friend.SorvelUserData()), friend.userId));
        Show().Forget();

        async Task Show()
        {
            // Nobody is told that a friendship has ended or that a request was refused, and whoever counts as a friend or
            // as asked couldn't be accepted.
            if (User?.Friends.Contains(friend.userId) == true || ServiceLocator.Friends.IsAlreadyInvited(friend.userId))
                await LoadFriends(forceReload: true);
            reloadEvent.RaiseEvent(FriendRequests);
        }
    }
}
