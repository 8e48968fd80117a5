namespace Harbinet.Sorvel.Friends;

/// <summary>The player's friends on the server.</summary>
public interface ISorvelFriends
{
    Task<FriendList> GetAllFriends();

    /// <summary>Those who wait for the player's answer.</summary>
    Task<List<Friend>> GetPendingFriendRequests();

    /// <summary>Whether a request to that player still waits for an answer.</summary>
    bool IsAlreadyInvited(string playerId);

    /// <exception cref="TooManyFriendsException"/>
    /// <exception cref="TooManyInvitesException"/>
    Task SendFriendRequest(string userId);

    Task AcceptFriendRequest(string userId);

    /// <summary>Ends a friendship, or a request of either side.</summary>
    Task RemoveFriend(string userId);
}

public interface ISorvelChat
{
    Task JoinDirectChat(string userId, bool persistence, bool hidden);
}

public sealed record FriendList(IReadOnlyList<Friend> friends, IReadOnlyList<Friend> invited);

public sealed class TooManyFriendsException() : Exception("The list of friends is full.");

public sealed class TooManyInvitesException() : Exception("Too many requests wait for an answer.");

/// <summary>Stands in while no friends service is registered: nobody is a friend, and nobody can become one.</summary>
sealed class NoFriends : ISorvelFriends
{
    static Task Refused => Task.FromException(new NotSupportedException("There is no friends service."));

    public Task<FriendList> GetAllFriends() => Task.FromResult(new FriendList([], []));
    public Task<List<Friend>> GetPendingFriendRequests() => Task.FromResult<List<Friend>>([]);
    public bool IsAlreadyInvited(string playerId) => false;
    public Task SendFriendRequest(string userId) => Refused;
    public Task AcceptFriendRequest(string userId) => Refused;
    public Task RemoveFriend(string userId) => Refused;
}
