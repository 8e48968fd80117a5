using System.Globalization;
using Harbinet.Foundation;
using Harbinet.Protocol.Social;
using Zivazo;

namespace Harbinet.Sorvel.Chat;

/// <summary>One message of any chat. Its content is a record of its type, as JSON text.</summary>
public class ChatMessage
{
    public string channelId = "";
    public ChannelKind channelType;
    public string messageId = "";
    public string messageType = "";
    public string senderId = "";
    public string senderName = "";
    public string createTime = "";
    public long code;
    public string clubId = "";
    public string roomName = "";
    public string userIdOne = "", userIdTwo = "";
    public string content = "";

    public DateTime GetCreateTime => DateTime.TryParse(createTime, CultureInfo.CurrentCulture, DateTimeStyles.RoundtripKind, out var date)
        ? date
        : DateTime.MinValue;

    public T GetContent<T>() where T : ChatMessageContent, new() => content.Length == 0 ? new() : RecordJson.Read<T>(content);

    public void SetContent(ChatMessageContent record) => content = RecordJson.Write(record);

    public override string ToString() =>
        $"-ChannelId: {channelId}\n-ChannelType: {channelType}\n-messageId: {messageId}\n-messageType: {messageType}\n-senderId: {senderId}"
        + $"\n-senderName: {senderName}\n-createTime: {createTime}\n-code: {code}\n-content: {content}\n-GetCreateTime: {GetCreateTime}";
}

public class ChatMessageContent
{
    public const string CHAT_EMOJI_MESSAGE = "ChatEmojiMessage";
    public const string CHAT_TEXT_MESSAGE = "ChatTextMessage";
}

/// <summary>A text, an animated emoji, or any emoji of a direct chat.</summary>
public sealed class ChatTextMessage : ChatMessageContent
{
    public string message = "";
}

/// <summary>A classic emoji in a club's chat.</summary>
public sealed class ChatEmojiMessage : ChatMessageContent
{
    public int emojiId;
}

/// <summary>Something that the chat shows in a form of its own, such as a request for an ingredient.</summary>
public sealed class ChatSpecialMessageContent : ChatMessageContent
{
    public const string IngredientRequest = "ingredient_request";
    public const string PassPurchase = "pass_purchase";
    public const string EventExtension = "short_event_extension_purchase";

    public string subtype = "", donationId = "", who_id = "", who_name = "";
}

/// <summary>What a message is; travels as its name.</summary>
public enum MessageType
{
    ClubSystemMessage = 0,
    textual = 1,
    emoji = 2,
    new_emoji = 3,
    special = 4,

    /// <summary>Never sent: a chat puts one before the first message of each day.</summary>
    date = 5,
}

/// <summary>How emoji stand in the text of a direct message.</summary>
public static class EmojiPrefix
{
    public const string Classic = "3m0j1:";
    public const string Animated = "n3w_3m0t3:";
}

public sealed class ChatSendMessageRequest
{
    public const string Call = "Chat_SendMessage";

    /// <summary>The friend, the club or the room, not the channel's own id.</summary>
    public string channelId = "";

    public ChannelKind channelType;
    public string messageType = "";
    [Bound(2000)] public string messageContent = "";

    /// <summary>Claims, which the server doesn't read.</summary>
    public string senderId = "", senderName = "";
}

public sealed class ChatSendMessageResponse
{
    public bool success;
    public ChatSendMessageDetails? messageDetails;

    /// <summary>Never sent: the game fills it in.</summary>
    public ChatMessage? message;
}

public sealed class ChatSendMessageDetails
{
    public string channelId = "", messageId = "";
    public long code;
    public string username = "";

    /// <summary>Seconds since 1970.</summary>
    public long createTime;

    public string CreateTime => DateTime.SpecifyKind(DateTime.UnixEpoch.AddSeconds(createTime), DateTimeKind.Unspecified)
        .ToString("o", CultureInfo.InvariantCulture);
}

/// <summary>Which chats there are.</summary>
[ConfigType("chat")]
public sealed class ChatConfig : ConfigObject
{
    public bool clubChatEnabled, roomChatEnabled, userChatEnabled;

    public bool ClubChatEnabled => clubChatEnabled;
    public bool RoomChatEnabled => roomChatEnabled;
    public bool UserChatEnabled => userChatEnabled;
}
