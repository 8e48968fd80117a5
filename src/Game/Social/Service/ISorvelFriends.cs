namespace Harbinet.Sorvel.Friends;

/// <summary>The player's friends on the server.</summary>
public interface ISorvelFriends
{
    event Action? FriendsInitialized;

    event Action<Friend>? FriendRequestReceived;

    event Action<Friend>? FriendRequestAccepted;

    /// <summary>One page more, with all that were loaded before.</summary>
    Task<FriendList> GetFriends();

    /// <param name="forceReload">Asks the server again, whose list then holds.</param>
    Task<FriendList> GetAllFriends(bool forceReload = false);

    /// <summary>Whether a request to that player still waits for an answer.</summary>
    bool IsAlreadyInvited(string userId);

    bool HasMoreFriends { get; }

    /// <summary>Those who wait for the player's answer.</summary>
    Task<Friend[]> GetPendingFriendRequests();

    /// <exception cref="TooManyFriendsException"/>
    /// <exception cref="TooManyInvitesException"/>
    Task SendFriendRequest(string userId);

    Task SendFriendRequests(string[] userIds);

    /// <exception cref="TooManyFriendsException"/>
    /// <exception cref="FriendRequestGoneException"/>
    Task AcceptFriendRequest(string userId);

    Task AcceptFriendRequests(string[] userIds);

    /// <summary>Ends a friendship, or a request of either side.</summary>
    Task RemoveFriend(string userId);

    Task RemoveFriends(string[] userIds);

    /// <summary>Also ends what was between the two. Nothing comes from that player until the player asks for friendship.</summary>
    Task BlockFriend(string userId);

    /// <summary>With the friend's id and the new status, which is empty for one who has gone.</summary>
    event Action<string, string>? FriendStatusChanged;

    void SetStatus(string status);

    string GetStatus(string userId);

    /// <summary>Forgets all that was loaded.</summary>
    void Reset();
}

public sealed record FriendList(IReadOnlyList<Friend> friends, IReadOnlyList<Friend> invited, bool hasMoreFriends = false);

public sealed class TooManyFriendsException(string? message = null, Exception? inner = null)
    : Exception(string.IsNullOrEmpty(message) ? "Too many friends" : message, inner);

public sealed class TooManyInvitesException(string? message = null, Exception? inner = null)
    : Exception(string.IsNullOrEmpty(message) ? "Too many invites" : message, inner);

/// <summary>Whoever has asked for friendship has taken the request back meanwhile.</summary>
public sealed class FriendRequestGoneException() : Exception("The request was withdrawn");
