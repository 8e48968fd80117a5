using Harbinet.Sorvel.Chat;

namespace Harbinet.Sorvel.Clubs;

public static partial class ClubsConstants
{
    public const string USERDATA_KEY_CLUB_ROLE = "club.role";
    public const string USERDATA_KEY_CLUB_ID = "club.id";
    public const string USERDATA_KEY_CLUB_LOGO = "club.logo";
    public const string USERDATA_KEY_CLUB_LEVEL = "club.level";
    public const string USERDATA_KEY_CLUB_NAME = "club.name";

    /// <summary>Since when the player is in the club.</summary>
    public const string USERDATA_KEY_CLUB_JOINED = "club.lastJoinDate";

    /// <summary>The type of the club's own words in its chat.</summary>
    public const string CLUB_SYSTEM_MESSAGE = "ClubSystemMessage";

    public static class NotificationCodes
    {
        public const int SHARE = 150, ACCEPTED = 151, BAN = 152, KICK = 153, JOIN_REQUEST = 154, PROMOTE = 155, DEMOTE = 156;
        public const int CHANGE_ROLE = 157, CHANGE_OWNER = 158, UPDATE_DATA = 159, JOIN = 160, LEAVE = 161;
    }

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

    /// <summary>What a role may allow; travels as its name.</summary>
    public enum PermissionType
    {
        changeOwner = 0,
        changeRole = 1,
        promote = 2,
        demote = 3,
        ban = 4,
        unban = 5,
        kick = 6,
        joinRequest = 7,
        updateData = 8,
    }
}

/// <summary>The content of a "ClubSystemMessage". The other player is the one whom it is about.</summary>
public sealed class ClubChatMessageSystemContent : ChatMessageContent
{
    public string systemMessageType = "", toUserId = "", toUsername = "", toRoleId = "";
}
