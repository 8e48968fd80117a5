using Harbinet.Foundation;

namespace Harbinet.CloudOps;

public sealed class AddFriend<TUser> : ServerCallData, IDeltaQuery<AddFriendResult<TUser>>
{
    public string friendId = "";

    public AddFriendResult<TUser> DeltaBase { get; set; } = null!;
}

public sealed class AddFriendResult<TUser> : UserDeltaResponse<TUser>;

public sealed class RemoveFriend<TUser> : ServerCallData, IDeltaQuery<RemoveFriendResult<TUser>>
{
    public string friendId = "";

    public RemoveFriendResult<TUser> DeltaBase { get; set; } = null!;
}

public sealed class RemoveFriendResult<TUser> : UserDeltaResponse<TUser>;

public sealed class SetOnlineStatus<TUser> : ServerCallData, IDeltaQuery<SetOnlineStatusResult<TUser>>
{
    public string status = "";

    public SetOnlineStatusResult<TUser> DeltaBase { get; set; } = null!;
}

public sealed class SetOnlineStatusResult<TUser> : UserDeltaResponse<TUser>;

public sealed class SendCoins<TUser> : ServerCallData, IDeltaQuery<SendCoinsResult<TUser>>
{
    public string targetUserId = "";
    public long amount;
    public string currency = "";

    public SendCoinsResult<TUser> DeltaBase { get; set; } = null!;
}

public sealed class SendCoinsResult<TUser> : UserDeltaResponse<TUser>;

public sealed class ReceiveCoins<TUser> : ServerCallData, IDeltaQuery<ReceiveCoinsResult<TUser>>
{
    public string transferId = "";
    public string accept = "false";

    public bool Accept { get => accept.Equals("true", StringComparison.OrdinalIgnoreCase); set => accept = value ? "true" : "false"; }

    public ReceiveCoinsResult<TUser> DeltaBase { get; set; } = null!;
}

public sealed class ReceiveCoinsResult<TUser> : UserDeltaResponse<TUser>;

public sealed class FindPlayer<TUser> : ServerCallData, IQuery<FindPlayerResult<TUser>>
{
    public string displayName = "";
    public int entryCount;
    public int offset;
}

public sealed class FindPlayerResult<TUser> : ServerCallResponse
{
    public TUser[] player = [];
}

public sealed class GetUserProfile<TUser> : ServerCallData, IQuery<GetUserProfileResult<TUser>>
{
    public string targetUserId = "";
}

public sealed class GetUserProfileResult<TUser> : ServerCallResponse
{
    public TUser? profile;
}

public sealed class AcceptFriendRequest : ServerCallData, IQuery<AcceptFriendRequestResult>
{
    public string friendRequestId = "";
}

public sealed class AcceptFriendRequestResult : ServerCallResponse;

public sealed class DeclineFriendRequest : ServerCallData, IQuery<DeclineFriendRequestResult>
{
    public string friendRequestId = "";
}

public sealed class DeclineFriendRequestResult : ServerCallResponse;

public sealed class RemoveMyFriendRequest : ServerCallData, IQuery<RemoveMyFriendRequestResult>
{
    public string otherUserID = "";
}

public sealed class RemoveMyFriendRequestResult : ServerCallResponse;

public sealed class GetNotifications<TResponse> : ServerCallData, IQuery<TResponse>;

public sealed class GetNotificationsResponse<TFriendRequest, TReceivedCurrency> : ServerCallResponse
{
    public TFriendRequest[] friendRequests = [];
    public TReceivedCurrency[] receivedCurrency = [];
}

public class ReceivedCurrencyNotification<TUser> : Notification<TUser>
{
    public long amount;
    public string type = "";
}

public sealed class ZivazoReceivedCurrencyNotification : ReceivedCurrencyNotification<RuzuraDeze>;

public class Conversation<TUser>
{
    public TUser? friend;
    public Message? lastMessage;
}

public sealed class Conversation : Conversation<RuzuraDeze>;

public class Message
{
    public string dateTime = "";
    public string content = "";
    public string from = "";
    public string to = "";
}
