using System.Text.Json;
using Harbinet.Chat;
using Harbinet.Protocol.Social;
using Harbinet.Server.Players;
using Harbinet.Social;
using Harbinet.Sorvel.Chat;
using Harbinet.Support;
using ChatConfig = Harbinet.Sorvel.Chat.ChatConfig;

namespace Harbinet.Server.Social;

/// <summary>What players say to each other. The games check next to nothing, so every rule is here; no message reaches the log.</summary>
sealed class Chat : Feature
{
    static readonly ChatSendMessageResponse Refused = new();

    Paces<string> paces = null!;
    ChatFile rules = null!;

    /// <summary>
    /// For clubs, whose special lines only the server writes: the line that stands already for what a member's game sends; null when
    /// there is none.
    /// </summary>
    public Func<Caller, string, ChatSpecialMessageContent, ChatSendMessageDetails?> Special { get; set; } = static (_, _, _) => null;

    protected internal override void SetUp(Setup setup)
    {
        rules = Server.Catalogue.Read<ChatFile>("chat");
        paces = new(rules.messagesAtOnce, TimeSpan.FromSeconds(rules.secondsBetweenMessages));
        setup.Config("chat", "default", rules.chats);
        setup.Module(PlayerChatData.Module, player => new PlayerChatData
        {
            chatList = [.. Server.Feature<Channels>().HiddenOf(player).Select(static chat => Deletion(chat.Friend, chat.Since))],
        });
        setup.Hourly(() => paces.Tidy(Server.Now));
    }

    [Call(ChatSendMessageRequest.Call)]
    ChatSendMessageResponse Send(Caller player, ChatSendMessageRequest request)
    {
        if (request is { messageType: nameof(MessageType.special), channelType: ChannelKind.Group })
            return SpecialLine(player, request) is { } line ? new() { success = true, messageDetails = line } : Refused;
        if (player.IsBannedFrom(BanType.Chat) || !IsOpen(request.channelType)
            || Server.Feature<Channels>().Find(player, request.channelType, request.channelId) is not { } channel
            || Checked(player, request) is not { } content || !paces.Take(player.Id, Server.Now))
            return Refused;

        // The friend's game counts the notification before an open chat marks the message as read.
        if (request.channelType == ChannelKind.DirectMessage)
            Server.Player(request.channelId).Notify(StoredNotifications.DirectMessage, new { username = player.Name }, from: player);
        var message = Server.Feature<Channels>().Write(channel, player, new { request.messageType, content = RecordJson.Write(content) });
        return new()
        {
            success = true,
            messageDetails = new()
            {
                channelId = message.channelId, messageId = message.messageId, username = message.username,
                createTime = (long)(Server.Now - DateTime.UnixEpoch).TotalSeconds,
            },
        };
    }

    [Call("Chat_DeletePlayerChat")]
    Chat_DeleteChatDataOutput Delete(Caller player, Chat_DeleteChatDataInput request)
    {
        var channel = Server.Feature<Channels>().Find(player, ChannelKind.DirectMessage, request.FriendId)
            ?? throw new Refusal("notYourFriend");
        return new() { DeletedChat = Deletion(request.FriendId, Server.Feature<Channels>().HideBefore(player, channel, request.FriendId)) };
    }

    static PlayerChat Deletion(string friend, DateTime since) => new() { FriendId = friend, DeletionDate = since.ToString("O") };

    bool IsOpen(ChannelKind kind) => kind switch
    {
        ChannelKind.DirectMessage => rules.chats.userChatEnabled,
        ChannelKind.Group => rules.chats.clubChatEnabled,
        _ => false,
    };

    /// <summary>The content written anew from what passed; null when the message may not be sent.</summary>
    ChatMessageContent? Checked(Caller player, ChatSendMessageRequest request)
    {
        try
        {
            var isDirect = request.channelType == ChannelKind.DirectMessage;
            return request.messageType switch
            {
                nameof(MessageType.textual) => Text(Content<ChatTextMessage>().message.Trim()),
                nameof(MessageType.emoji) when isDirect =>
                    Prefixed(EmojiPrefix.Classic, static emoji => ClassicEmoji.Find(emoji) is not null),
                nameof(MessageType.emoji) =>
                    Content<ChatEmojiMessage>() is var emoji && ClassicEmoji.Find(emoji.emojiId) is not null ? emoji : null,
                nameof(MessageType.new_emoji) =>
                    Prefixed(isDirect ? EmojiPrefix.Animated : "", id => Server.Feature<EmojiCollections>().Owns(player, id)),
                _ => null,
            };
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            return null;
        }

        T Content<T>() => RecordJson.Read<T>(request.messageContent);

        ChatTextMessage? Prefixed(string prefix, Func<string, bool> isKnown) =>
            Content<ChatTextMessage>() is var text && text.message.StartsWith(prefix, StringComparison.Ordinal)
            && isKnown(text.message[prefix.Length..])
                ? new() { message = text.message }
                : null;
    }

    ChatSendMessageDetails? SpecialLine(Caller player, ChatSendMessageRequest request)
    {
        try
        {
            return Special(player, request.channelId, RecordJson.Read<ChatSpecialMessageContent>(request.messageContent));
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            return null;
        }
    }

    ChatTextMessage? Text(string text) =>
        text.Length <= rules.longestText && PlainText.IsShowable(text)
        && !text.Contains(EmojiPrefix.Classic, StringComparison.Ordinal) && !text.Contains(EmojiPrefix.Animated, StringComparison.Ordinal)
            ? new() { message = text }
            : null;

    sealed record ChatFile(ChatConfig chats, int longestText, int messagesAtOnce, double secondsBetweenMessages);
}
