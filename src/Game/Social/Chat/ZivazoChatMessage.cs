using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Clubs;

namespace Harbinet.Social;

/// <summary>A message as a conversation shows it.</summary>
public class ZivazoChatMessage : ChatMessage
{
    /// <summary>It has been seen before; a new one makes an entrance.</summary>
    public bool shown;

    public ZivazoChatMessage(ChatMessage message, bool shown)
    {
        this.shown = shown;
        (channelId, channelType, messageId, messageType) = (message.channelId, message.channelType, message.messageId, message.messageType);
        (senderId, senderName, createTime, code) = (message.senderId, message.senderName, message.createTime, message.code);
        (clubId, roomName, userIdOne, userIdTwo, content) =
            (message.clubId, message.roomName, message.userIdOne, message.userIdTwo, message.content);
    }
}

/// <summary>Stands before the first message of a day.</summary>
public sealed class ChatDateMessage : ZivazoChatMessage
{
    public readonly DateTime date;

    public ChatDateMessage(ChatMessage message, bool shown, DateTime date) : base(message, shown: false)
    {
        this.date = date;
        channelId = messageId = senderId = senderName = clubId = roomName = userIdOne = userIdTwo = content = "";
        messageType = nameof(MessageType.date);
        createTime = date.ToString("yyyy-MM-dd", System.Globalization.CultureInfo.InvariantCulture);
        code = 0;
    }
}

/// <summary>The club's own words about its members.</summary>
public sealed class ClubChatSystemMessage(ChatMessage message, bool shown) : ZivazoChatMessage(message, shown)
{
    public ClubChatMessageSystemContent systemContent { get; } = message.GetContent<ClubChatMessageSystemContent>();

    /// <summary>What can't be read counts as a daily message.</summary>
    public ClubsConstants.SystemMessageChatType Subtype =>
        Enum.TryParse<ClubsConstants.SystemMessageChatType>(systemContent.systemMessageType, out var type) && Enum.IsDefined(type)
            ? type
            : ClubsConstants.SystemMessageChatType.CLUB_MOTD;
}

public sealed class ClubChatSpecialMessage(ChatMessage message, bool shown) : ZivazoChatMessage(message, shown)
{
    public ChatSpecialMessageContent specialContent { get; } = message.GetContent<ChatSpecialMessageContent>();

    public Action? onDonatePressed { get; set; }

    public string Subtype => specialContent.subtype;
}
