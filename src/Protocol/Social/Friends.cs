namespace Harbinet.Sorvel.Friends;

/// <summary>The names of the friends' calls.</summary>
public static class FriendOps
{
    public const string GetAll = "Friends_GetAllFriends";
    public const string GetPage = "Friends_GetFriends";
    public const string GetById = "Friends_GetFriendById";
    public const string GetPending = "Friends_GetPendingFriendRequests";
    public const string CanAdd = "Friends_CanAddFriends";

    /// <summary>
    /// Asks, or accepts whoever has asked. Takes an <see cref="AddFriendsRequest"/>, and answers with a
    /// <see cref="CanAddFriendsResponse"/>.
    /// </summary>
    public const string Add = "Friends_Add";

    /// <summary>Declines, withdraws or ends. Takes <see cref="FriendIds"/>.</summary>
    public const string Delete = "Friends_Delete";

    /// <summary>Takes <see cref="FriendIds"/>.</summary>
    public const string Block = "Friends_Block";

    public const int RequestReceived = -2, RequestAccepted = -3;
}

/// <summary>A player, with the data that anybody may know as a JSON object inside a text.</summary>
public sealed record Friend(string userId, string userData)
{
    public Dictionary<string, object?> UserData => string.IsNullOrEmpty(userData) ? [] : Foundation.RecordJson.ParseMap(userData);
}

public static class FriendExtension
{
    /// <summary>Nested, without the first part of each key.</summary>
    public static Dictionary<string, object?> SorvelUserData(this Friend friend) =>
        string.IsNullOrEmpty(friend.userData) ? [] : SorvelJsonUtility.ToNestedDictionary(friend.userData, includeFirstLevel: false);
}

/// <summary>Why somebody can't become a friend.</summary>
public enum FriendsError
{
    TOO_MANY_FRIENDS = 100,
    TOO_MANY_INVITES = 101,
    USER_NOT_FRIEND = 102,
    GENERIC = 999,
}

public sealed record FriendIds(string[] userIds);

/// <param name="onlyAccept">Refuses with <see cref="FriendsError.USER_NOT_FRIEND"/> where no request waits for the player's answer.</param>
public sealed record AddFriendsRequest(string[] userIds, bool onlyAccept);

public sealed class GetAllFriendRequest;

public sealed class GetFriendsRequest
{
    public string? cursor;
}

public sealed class GetFriendsResponse
{
    public Friend[] friends = [];

    /// <summary>Those who haven't answered the player's request yet.</summary>
    public Friend[] invited = [];

    /// <summary>Empty after the last page.</summary>
    public string friendsCursor = "";
}

public sealed class GetFriendRequest
{
    public string userId = "";
}

public sealed class GetFriendResponse
{
    public Friend? friend;
}

public sealed class GetPendingRequest;

public sealed class GetPendingResponse
{
    public Friend[] pending = [];
}

public sealed class CanAddFriendsRequest
{
    public string[] userIds = [];
    public bool checkFriends, checkInvited;
}

public sealed class CanAddFriendsResponse
{
    public bool result;

    /// <summary>A <see cref="FriendsError"/>, or 0.</summary>
    public int errorCode;

    public string errorMessage = "";
}
