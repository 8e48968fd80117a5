using Harbinet.Foundation;
using Harbinet.Protocol.Social;
using static Harbinet.Protocol.Social.ChannelKind;

namespace Harbinet.Sorvel.Chat;

/// <inheritdoc/>
public sealed class ChatService : ISorvelChat
{
    readonly ISorvelClient _client;
    readonly SocketFollower news;
    readonly List<ChannelStatus> channels = [];

    public ChatService(ISorvelClient client)
    {
        _client = client;
        news = new(client, socket => socket.ReceivedChannelMessage += ReceivedChannelMessage,
            socket => socket.ReceivedChannelMessage -= ReceivedChannelMessage);
    }

    public Task Initialized => news.Initialized;

    public event Action<string, ChatMessage>? ClubNewMessage;
    public event Action<string, ChatMessage>? UserNewMessage;
    public event Action<string, ChatMessage>? RoomNewMessage;

    public Task<Channel?> JoinClubChat(string clubId, bool persistence, bool hidden) => Join(Group, clubId, persistence, hidden);
    public Task<Channel?> JoinDirectChat(string userId, bool persistence, bool hidden) => Join(DirectMessage, userId, persistence, hidden);
    public Task<Channel?> JoinRoomChat(string roomName, bool persistence, bool hidden) => Join(Room, roomName, persistence, hidden);

    public Task LeaveClubChat(string clubId) => Leave(Group, clubId);
    public Task LeaveDirectChat(string userId) => Leave(DirectMessage, userId);
    public Task LeaveRoomChat(string roomName) => Leave(Room, roomName);

    public Task<ChatSendMessageResponse> SendClubMessage(
        string clubId, string messageType, ChatMessageContent messageContent, string? senderName = null) =>
        Send(Group, clubId, messageType, messageContent, senderName);

    public Task<ChatSendMessageResponse> SendDirectMessage(
        string userId, string messageType, ChatMessageContent messageContent, string? senderName = null) =>
        Send(DirectMessage, userId, messageType, messageContent, senderName);

    public Task<ChatSendMessageResponse> SendRoomMessage(
        string roomName, string messageType, ChatMessageContent messageContent, string? senderName = null) =>
        Send(Room, roomName, messageType, messageContent, senderName);

    public Task<ChatMessageList> GetClubMessages(string clubId, int limit, bool forward, string? cursor) =>
        List(Group, clubId, limit, forward, cursor);

    public Task<ChatMessageList> GetDirectMessages(string userId, int limit, bool forward, string? cursor) =>
        List(DirectMessage, userId, limit, forward, cursor);

    public Task<ChatMessageList> GetRoomMessages(string roomName, int limit, bool forward, string? cursor) =>
        List(Room, roomName, limit, forward, cursor);

    public void TearDown() => news.TearDown();

    async Task<Channel?> Join(ChannelKind kind, string target, bool persistence, bool hidden)
    {
        if (news.Socket is null)
            return null;
        var channel = await news.Socket.JoinChatAsync(target, kind, persistence, hidden);
        if (channels.Find(known => known.channel.id == channel.id) is { } former)
            channels[channels.IndexOf(former)] = new(channel, hidden);
        else
            channels.Add(new(channel, hidden));
        return channel;
    }

    async Task Leave(ChannelKind kind, string target)
    {
        if (news.Socket is null || Find(kind, target) is not { } joined)
            return;
        await news.Socket.LeaveChatAsync(joined.channel);
        channels.RemoveAll(known => known.channel.id == joined.channel.id);
    }

    async Task<ChatMessageList> List(ChannelKind kind, string target, int limit, bool forward, string? cursor)
    {
        if (Find(kind, target) is null)
            await Join(kind, target, persistence: true, hidden: true);
        var joined = Find(kind, target) ?? throw new InvalidOperationException("Cannot find channel to send message");
        var page = await _client.ListChannelMessagesAsync(joined.channel.id, limit, forward, cursor);
        return new([.. page.messages.Select(message => CreateNewChatMessage(message, kind)).OfType<ChatMessage>()],
            page.cacheableCursor, page.prevCursor, page.nextCursor);
    }

    async Task<ChatSendMessageResponse> Send(
        ChannelKind kind, string target, string messageType, ChatMessageContent content, string? senderName)
    {
        var joined = Find(kind, target);
        if (joined is { hidden: true })
            await Leave(kind, target);
        if (joined is not { hidden: false })
            await Join(kind, target, persistence: true, hidden: false);

        var request = new ChatSendMessageRequest
        {
            channelId = target, channelType = kind, messageType = messageType, messageContent = RecordJson.Write(content),
            senderId = _client.CurrentSession?.UserId ?? "", senderName = senderName ?? _client.CurrentSession?.Username ?? "",
        };
        var response = await _client.RpcAsync<ChatSendMessageRequest, ChatSendMessageResponse>(ChatSendMessageRequest.Call, request);
        response.message = response is { success: true, messageDetails: { } details } ? Sent(request, details) : null;
        return response;
    }

    static ChatMessage Sent(ChatSendMessageRequest request, ChatSendMessageDetails details)
    {
        var message = new ChatMessage
        {
            code = details.code, messageId = details.messageId, channelId = details.channelId, content = request.messageContent,
            messageType = request.messageType, senderId = request.senderId, senderName = details.username, createTime = details.CreateTime,
            channelType = request.channelType,
        };
        if (request.channelType == Group)
            message.clubId = request.channelId;
        else if (request.channelType == Room)
            message.roomName = request.channelId;
        else
            (message.userIdOne, message.userIdTwo) = (request.senderId, request.channelId);
        return message;
    }

    ChannelStatus? Find(ChannelKind kind, string target) => channels.Find(known => kind switch
    {
        Group => known.channel.groupId == target,
        Room => known.channel.roomName == target,
        _ => known.channel.userIdOne == target || known.channel.userIdTwo == target,
    });

    void ReceivedChannelMessage(ChannelMessage message)
    {
        if (message.groupId.Length > 0)
            Raise(ClubNewMessage, Group, message.groupId);
        else if (message.roomName.Length > 0)
            Raise(RoomNewMessage, Room, message.roomName);
        else if (message.userIdOne.Length > 0)
            Raise(
                UserNewMessage, DirectMessage, message.userIdOne == _client.CurrentSession?.UserId ? message.userIdTwo : message.userIdOne);

        void Raise(Action<string, ChatMessage>? heard, ChannelKind kind, string key)
        {
            if (CreateNewChatMessage(message, kind) is { } read)
                heard?.Invoke(key, read);
        }
    }

    /// <summary>Null when the content is no message.</summary>
    static ChatMessage? CreateNewChatMessage(ChannelMessage source, ChannelKind kind)
    {
        ChatMessage message;
        try
        {
            message = RecordJson.Read<ChatMessage>(source.content);
        }
        catch (System.Text.Json.JsonException)
        {
            return null;
        }

        if (string.IsNullOrEmpty(message.messageType))
            return null;
        (message.channelId, message.channelType, message.createTime) = (source.channelId, kind, source.createTime);
        (message.senderId, message.senderName, message.messageId, message.code) =
            (source.senderId, source.username, source.messageId, source.code);
        if (kind == Room)
            message.roomName = source.roomName;
        else if (kind == Group)
            message.clubId = source.groupId;
        else
            (message.userIdOne, message.userIdTwo) = (source.userIdOne, source.userIdTwo);
        return message;
    }

    /// <param name="hidden">It was joined only to read its history.</param>
    sealed record ChannelStatus(Channel channel, bool hidden);
}
