namespace Harbinet.Protocol.Social;

public enum ChannelKind : uint
{
    Room = 1,

    /// <summary>Between two friends.</summary>
    DirectMessage = 2,

    /// <summary>A club's.</summary>
    Group = 3,
}

/// <summary>The messages by which players reach a channel.</summary>
public static class ChannelOps
{
    /// <summary>A <see cref="JoinChatRequest"/>, for a <see cref="Channel"/>.</summary>
    public const string Join = "Channel_Join";

    /// <summary>A <see cref="Channel"/>.</summary>
    public const string Leave = "Channel_Leave";

    /// <summary>A <see cref="ListChannelRequest"/>, for a <see cref="ChannelMessageList"/>.</summary>
    public const string List = "Channel_List";

    /// <summary>From the server: a <see cref="ChannelMessage"/>, to everybody who may read it, the sender too.</summary>
    public const string Message = "Channel_Message";

    public const int MostListed = 100;
}

/// <param name="target">A friend's id, a club's id, or the name of a room.</param>
public sealed record JoinChatRequest(string target, ChannelKind type, bool persistence, bool hidden);

/// <summary>A channel that the player may use. The user ids are those of a direct channel.</summary>
public sealed record Channel(string id, string roomName = "", string groupId = "", string userIdOne = "", string userIdTwo = "");

/// <param name="forward">The oldest first.</param>
/// <param name="cursor">From the page before.</param>
public sealed record ListChannelRequest(string channelId, int limit, bool forward, string? cursor);

/// <param name="createTime">In universal time, in the form "O"; later than that of any message before it in the channel.</param>
public sealed record ChannelMessage(
    string channelId, string messageId, int code, string senderId, string username, string content, string createTime,
    string roomName = "", string groupId = "", string userIdOne = "", string userIdTwo = "");

/// <param name="nextCursor">Continues in the same direction; empty after the last page.</param>
/// <param name="prevCursor">Continues from this page's first message in the other direction.</param>
/// <param name="cacheableCursor">The cursor of the page's last message, also when none follows yet.</param>
public sealed record ChannelMessageList(ChannelMessage[] messages, string cacheableCursor, string prevCursor, string nextCursor);
