using Harbinet.Sorvel.Chat;

namespace Harbinet.Social;

public static partial class ClubsConstants
{
    /// <summary>What a club's chat tells of its members; travels as its name.</summary>
    public enum SystemMessageChatType
    {
        CLUB_CREATE = 0,
        CLUB_UPDATE = 1,
        CLUB_OWNER = 2,
        CLUB_JOIN_REQUEST = 3,
        CLUB_JOIN_ACCEPT = 4,
        CLUB_JOIN_REFUSE = 5,
        CLUB_PROMOTION = 6,
        CLUB_DEMOTION = 7,
        CLUB_LEAVE = 8,
        CLUB_BAN = 9,
        CLUB_KICK = 10,
        CLUB_MOTD = 11,
        CLUB_JOIN_REQUEST_DELETED = 12,
    }
}

/// <summary>The content of a "ClubSystemMessage". The other player is the one whom it is about.</summary>
public sealed class ClubChatMessageSystemContent : ChatMessageContent
{
    public string systemMessageType = "", toUserId = "", toUsername = "", toRoleId = "";
}
