using Harbinet.Foundation;

namespace Harbinet.Chat;

// The records of the direct chat's own calls.

public sealed class ChatFriendStatus
{
    [Stored("friendId")] public string FriendId { get; set; } = "";
    [Stored("lastMessageId")] public string LastMessageId { get; set; } = "";
}

public sealed class ChatMessageID
{
    [Stored("messageId")] public string MessageId { get; set; } = "";
}

public sealed class ChatMessagesData
{
    public string friendId = "";
    public ChatMessageData[] messages = [];

    public override string ToString() => $"<color=green>[ChatMessagesData] friendId:{friendId} messages: {messages.Length}</color>";
}

public sealed class ChatMessageData
{
    public string id = "", message = "";
    public long when;
    public string fromId = "";

    public override string ToString() => $"<color=teal>[ChatMessageData] id: {id} message: {message} when: {when} fromId:{fromId}</color>";
}

public sealed class ChatConversationData
{
    public string teamId = "", friendId = "", lastMessageId = "";
}
