using Harbinet.Foundation;

namespace Harbinet.Social;

public sealed class AddFriendEventDataInput : BaseDataInput
{
    [Stored("friendId")] public string FriendId { get; set; } = "";

    public override string EventName => "AddFriend";
}

public sealed class AddFriendEventDataOutput : BaseDataOutput;

public sealed class DeclineFriendRequestEventDataInput : BaseDataInput
{
    [Stored("friendRequestId")] public string FriendRequestId { get; set; } = "";

    public override string EventName => "DeclineFriendRequest";
}

public sealed class DeclineFriendRequestEventDataOutput : BaseDataOutput;

public sealed class FindPlayerEventDataInput : BaseDataInput
{
    [Stored("displayName")] public string DisplayName { get; set; } = "";
    [Stored("entryCount")] public int EntryCount { get; set; }
    [Stored("offset")] public int Offset { get; set; }

    public override string EventName => "FindPlayer";
}

public sealed class GetFriendsEventDataInput : BaseDataInput
{
    [Stored("friendIds")] public List<string> FriendIds { get; set; } = [];

    public override string EventName => "GetFriends";
}

public sealed class GetNotificationsEventDataInput : BaseDataInput
{
    public override string EventName => "GetNotifications";
}

public sealed class GetUserProfileEventDataInput : BaseDataInput
{
    [Stored("targetUserId")] public string TargetUserId { get; set; } = "";

    public override string EventName => "GetUserProfile";
}

public sealed class GetUsersInformationEventDataInput : BaseDataInput
{
    [Stored("userIds")] public List<string> UserIds { get; set; } = [];
    [Stored("dataModelFields")] public List<string> DataModelFields { get; set; } = [];

    public override string EventName => "GetUsersInformation";
}

public sealed class RemoveFriendEventDataInput : BaseDataInput
{
    [Stored("friendId")] public string FriendId { get; set; } = "";

    public override string EventName => "RemoveFriend";
}

public sealed class RemoveFriendEventDataOutput : BaseDataOutput;

public sealed class RemoveMyFriendRequestEventDataInput : BaseDataInput
{
    [Stored("otherUserID")] public string OtherUserID { get; set; } = "";

    public override string EventName => "RemoveMyFriendRequest";
}

public sealed class RemoveMyFriendRequestEventDataOutput : BaseDataOutput;

public sealed class RemoveFromChallengeEventDataInput : BaseDataInput
{
    [Stored("challengeInstanceId")] public string ChallengeInstanceId { get; set; } = "";

    public override string EventName => "RemoveFromChallenge";
}

public sealed class RemoveFromChallengeEventDataOutput : BaseDataOutput;

public sealed class Settings_PNFriendsEventDataInput : BaseDataInput
{
    /// <summary>1 when push notifications of friends are wanted, else 0.</summary>
    [Stored("enabled")] public int Enabled { get; set; }

    public override string EventName => "Settings_PNFriends";
}

public sealed class Settings_PNFriendsEventDataOutput : BaseDataOutput;
