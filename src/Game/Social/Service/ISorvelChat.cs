using Harbinet.Protocol.Social;

namespace Harbinet.Sorvel.Chat;

/// <summary>The chats on the server: of a club by its id, with a friend by the friend's id, and of a room by its name.</summary>
public interface ISorvelChat
{
    /// <summary>Ends when the service hears the server.</summary>
    Task Initialized { get; }

    event Action<string, ChatMessage>? ClubNewMessage;

    /// <summary>With the id of the other, whoever has written.</summary>
    event Action<string, ChatMessage>? UserNewMessage;

    event Action<string, ChatMessage>? RoomNewMessage;

    /// <summary>Nothing before there is a socket.</summary>
    Task<Channel?> JoinClubChat(string clubId, bool persistence, bool hidden);

    Task<Channel?> JoinDirectChat(string userId, bool persistence, bool hidden);

    Task<Channel?> JoinRoomChat(string roomName, bool persistence, bool hidden);

    Task LeaveClubChat(string clubId);

    Task LeaveDirectChat(string userId);

    Task LeaveRoomChat(string roomName);

    /// <summary>A refusal is an answer without success.</summary>
    Task<ChatSendMessageResponse> SendClubMessage(
        string clubId, string messageType, ChatMessageContent messageContent, string? senderName = null);

    Task<ChatSendMessageResponse> SendDirectMessage(
        string userId, string messageType, ChatMessageContent messageContent, string? senderName = null);

    Task<ChatSendMessageResponse> SendRoomMessage(
        string roomName, string messageType, ChatMessageContent messageContent, string? senderName = null);

    Task<ChatMessageList> GetClubMessages(string clubId, int limit, bool forward, string? cursor);

    Task<ChatMessageList> GetDirectMessages(string userId, int limit, bool forward, string? cursor);

    Task<ChatMessageList> GetRoomMessages(string roomName, int limit, bool forward, string? cursor);
}

/// <summary>One page of a channel's history, with the server's cursors.</summary>
public sealed record ChatMessageList(List<ChatMessage> messages, string cacheableCursor, string prevCursor, string nextCursor);
