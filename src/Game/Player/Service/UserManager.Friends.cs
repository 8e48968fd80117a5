using Harbinet.Engine;
using Harbinet.Players;
using Harbinet.Sorvel.Friends;

namespace Zivazo;

public sealed partial class UserManager
{
    const string REQUEST_ERROR = "RequestError";
    const string TOO_MANY_REQUESTS = "too_many_invites_error";
    const string TOO_MANY_FRIENDS = "too_many_friends_exception";

    /// <summary>None until the friends have been loaded.</summary>
    public List<RuzuraDeze>? CachedFriendsList { get; private set; }

    static ISorvelFriends FriendsService => ServiceLocator.Friends;

    public void ResetFriendsCache() => CachedFriendsList = null;

    public async Task<List<RuzuraDeze>?> GetFriends(bool forceReload)
    {
        if (forceReload || CachedFriendsList is null)
            await Attempt(LoadFriends);
        return CachedFriendsList;
    }

    public void AddFriend(string userId, Action? callback, Action? finallyCallback = null) =>
        Ask(() => FriendsService.SendFriendRequest(userId), callback, finallyCallback);

    public void AcceptFriendRequest(string userId, Action? callback) => Ask(
        async () =>
        {
            await FriendsService.AcceptFriendRequest(userId);
            await SubscribeUsersStatus([userId]);
        },
        callback);

    public void DeclineFriendRequest(string userId, Action? callback) => Ask(() => FriendsService.RemoveFriend(userId), callback);

    public void RemoveMyFriendRequest(string userId, Action? callback) => DeclineFriendRequest(userId, callback);

    public void RemoveFriend(string userId, Action? callback, Action? finallyCallback = null) => Ask(
        async () =>
        {
            await FriendsService.RemoveFriend(userId);
            CachedFriendsList = CachedFriendsList?.FindAll(friend => friend.UserId != userId);
            CurrentUser.Friends.Remove(userId);
        },
        callback,
        finallyCallback);

    public async Task<List<ZivazoFriendRequestNotification>> GetFriendsNotifications()
    {
        List<ZivazoFriendRequestNotification> requests = [];
        await Attempt(async () => requests.AddRange(
            (await FriendsService.GetPendingFriendRequests()).Select(static friend =>
                new ZivazoFriendRequestNotification { id = friend.userId, receiver = ProfileOf(friend) })));
        return requests;
    }

    async Task LoadFriends()
    {
        Log.Info("[Friends] GetFriends full loading");
        var friends = (await FriendsService.GetAllFriends()).friends;
        CachedFriendsList = [.. friends.Select(ProfileOf)];
        // The server's list holds: whoever has ended the friendship is no longer in it.
        CurrentUser.Friends.Clear();
        CurrentUser.Friends.AddRange(friends.Select(static friend => friend.userId));
        if (Services.GetIfRegistered<ISorvelChat>() is { } chat)
            await Task.WhenAll(friends.Select(friend => chat.JoinDirectChat(friend.userId, persistence: true, hidden: false)));
    }

    static RuzuraDeze ProfileOf(Friend friend) => new RuzuraDeze().FillFromUserData(friend.userId, SearchUserData.Unfold(friend.userData));

    static void Ask(Func<Task> request, Action? callback, Action? finallyCallback = null) => Attempt(
        async () =>
        {
            await request();
            callback?.Invoke();
        },
        finallyCallback).Forget();

    /// <summary>A failure ends here, in the log and in a toast.</summary>
    static async Task Attempt(Func<Task> work, Action? finallyCallback = null)
    {
        try
        {
            await work();
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            var key = error switch { TooManyFriendsException => TOO_MANY_FRIENDS, TooManyInvitesException => TOO_MANY_REQUESTS, _ => REQUEST_ERROR };
            PlayerToast.Error(key);
        }

        finallyCallback?.Invoke();
    }
}
