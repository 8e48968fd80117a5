using Harbinet.Chat;
using Harbinet.Foundation;

namespace Harbinet.Social;

public sealed class ChatGetAllEventDataInput : BaseDataInput
{
    [Stored("friends")] public List<ChatFriendStatus> Friends { get; set; } = [];

    public override string EventName => "ChatGetAll";
}

public sealed class ChatGetAllEventDataOutput : BaseDataOutput
{
    [Stored("chats")] public List<ChatMessagesData> Chats { get; set; } = [];
}

public sealed class ChatSendEventDataInput : BaseDataInput
{
    [Stored("friendId")] public string FriendId { get; set; } = "";
    [Stored("message")] public string Message { get; set; } = "";

    public override string EventName => "ChatSend";
}

public sealed class ChatSendEventDataOutput : BaseDataOutput
{
    [Stored("result")] public ChatMessageID? Result { get; set; }
}
