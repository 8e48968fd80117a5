using Harbinet.Players;
using Harbinet.Social;
using Harbinet.Sorvel.Friends;
using static Harbinet.Social.FriendReloadEvent.Type;

namespace Zivazo;

public sealed partial class UserManager
{
    const string REQUEST_ERROR = "RequestError";
    const string TOO_MANY_REQUESTS = "too_many_invites_error";
    const string TOO_MANY_FRIENDS = "too_many_friends_exception";
    const string REQUEST_GONE = "friend_request_gone";

    public List<RuzuraDeze>? CachedFriendsList { get; private set; }

    static ISorvelFriends FriendsService => ServiceLocator.Friends;

    public void ResetFriendsCache() => CachedFriendsList = null;

    public async Task<List<RuzuraDeze>?> GetFriends(bool forceReload)
    {
        if (forceReload || CachedFriendsList is null)
            await Attempt(() => LoadFriends(forceReload));
        return CachedFriendsList;
    }

    public Task AddFriend(string userId, Action? callback, Action? finallyCallback = null) =>
        Ask(
            async () =>
            {
                await FriendsService.SendFriendRequest(userId);
                // Two who ask each other are friends at once.
                await LoadFriends(forceReload: false);
            },
            callback,
            finallyCallback);

    public void AcceptFriendRequest(string userId, Action? callback) => Ask(
        async () =>
        {
            try
            {
                await FriendsService.AcceptFriendRequest(userId);
            }
            catch (FriendRequestGoneException)
            {
                ServiceLocator.FriendReloadEvent.RaiseEvent(FriendRequests);
                throw;
            }

            await LoadFriends(forceReload: false);
        },
        callback).Forget();

    public void DeclineFriendRequest(string userId, Action? callback) => Ask(() => FriendsService.RemoveFriend(userId), callback).Forget();

    public void RemoveMyFriendRequest(string userId, Action? callback) => DeclineFriendRequest(userId, callback);

    public Task RemoveFriend(string userId, Action? callback, Action? finallyCallback = null) => Ask(
        async () =>
        {
            await FriendsService.RemoveFriend(userId);
            await LoadFriends(forceReload: false);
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

    async Task LoadFriends(bool forceReload)
    {
        Log.Info("[Friends] GetFriends full loading");
        var friends = (await FriendsService.GetAllFriends(forceReload)).friends;
        // Whoever was known stays the same object: a menu may be open for it.
        CachedFriendsList =
            [.. friends.Select(friend => Fill(CachedFriendsList?.Find(known => known.UserId == friend.userId) ?? new(), friend))];
        // Profiles are kept for an hour, and mustn't differ from their rows in the list.
        if (forceReload)
            foreach (var friend in friends)
                cachedUserProfiles.GetValueOrDefault(friend.userId)?.ruzuraDeze.FillFromUserData(friend.userId, friend.SorvelUserData());
        // The server's list holds: whoever has ended the friendship is no longer in it.
        CurrentUser.Friends.Clear();
        CurrentUser.Friends.AddRange(friends.Select(static friend => friend.userId));
        ServiceLocator.FriendChatManager.OnFriendsLoaded(CurrentUser.Friends);
        await SubscribeUsersStatus([.. CurrentUser.Friends]);
        await Task.WhenAll(friends.Select(static friend => FriendChatManager.Join(friend.userId, persistence: true)));
    }

    static RuzuraDeze ProfileOf(Friend friend) => Fill(new(), friend);

    static RuzuraDeze Fill(RuzuraDeze profile, Friend friend) => profile.FillFromUserData(friend.userId, friend.SorvelUserData());

    static Task Ask(Func<Task> request, Action? callback, Action? finallyCallback = null) => Attempt(
        async () =>
        {
            await request();
            callback?.Invoke();
        },
        finallyCallback);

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
            PlayerToast.Error(error switch
            {
                TooManyFriendsException => TOO_MANY_FRIENDS,
                TooManyInvitesException => TOO_MANY_REQUESTS,
                FriendRequestGoneException => REQUEST_GONE,
                _ => CallFailures.TextOf(error, REQUEST_ERROR),
            });
        }

        finallyCallback?.Invoke();
    }
}
