using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Protocol;
using Harbinet.Sorvel.Chat;
using static Harbinet.Social.FriendReloadEvent.Type;

namespace Harbinet.Social;

/// <summary>
/// Keeps the open conversation with a friend, what is unread, and who asks for friendship. The channel is always the friend's id.
/// It lasts as long as the game.
/// </summary>
public sealed partial class FriendChatManager : ChatManager
{
    const int MostShown = 60;

    string? _lastChannelId;

    public FriendReloadEvent reloadEvent { get; } = ServiceLocator.FriendReloadEvent;

    public ChatDataGetter chatDataGetter { get; } = ServiceLocator.ChatDataGetter;

    static ISorvelClient Client => Services.Get<ISorvelClient>();

    public override async Task Init()
    {
        await LoadFriends(forceReload: false);
        await LoadFriendRequests();
        await LoadChatNotifications();
    }

    public async Task<List<RuzuraDeze>> LoadFriends(bool forceReload)
    {
        await Frames.Until(static () => ServiceLocator.UserManager is not null, this);
        return await ServiceLocator.UserManager!.GetFriends(forceReload) ?? [];
    }

    public override void SubscribeToSorvelChatEvents()
    {
        UnsubscribeToSorvelChatEvents();
        ServiceLocator.Chat.UserNewMessage += OnMessageReceived;
        ServiceLocator.Friends.FriendRequestAccepted += OnFriendAccepted;
        ServiceLocator.Friends.FriendRequestReceived += OnFriendRequestReceived;
        FollowNews();
    }

    public override void UnsubscribeToSorvelChatEvents()
    {
        if (Services.GetIfExists<ISorvelChat>() is { } chat)
            chat.UserNewMessage -= OnMessageReceived;
        if (Services.GetIfExists<Sorvel.Friends.ISorvelFriends>() is { } friends)
        {
            friends.FriendRequestAccepted -= OnFriendAccepted;
            friends.FriendRequestReceived -= OnFriendRequestReceived;
        }

        news?.TearDown();
    }

    public override async Task SubscribeToChat()
    {
        // The window can be looked at before the game has started.
        if (Services.GetIfExists<ISorvelChat>() is not { } chat)
            return;
        await chat.Initialized;
        await LoadFriends(forceReload: false);
        foreach (var known in cachedLastChat.ToArray())
            await Join(known.friendId, persistence: false);
    }

    /// <summary>The friendship may have ended since the list was loaded.</summary>
    public static async Task Join(string friendId, bool persistence)
    {
        try
        {
            await ServiceLocator.Chat.JoinDirectChat(friendId, persistence, hidden: false);
        }
        catch (RpcException refused) when (refused.StatusCode == CallFailure.Forbidden)
        {
            Log.Info($"{friendId} is a friend no more.");
        }
    }

    public override async Task GetAllChatMessages(string channelId)
    {
        _lastChannelId = channelId;
        var page = await ServiceLocator.Chat.GetDirectMessages(channelId, MostShown, forward: false, cursor: null);
        // Another conversation may have been opened meanwhile.
        if (_lastChannelId != channelId)
            return;
        var known = page.messages.Select(static message => message.messageId).ToHashSet();
        var last = page.messages.Count == 0 ? DateTime.MinValue : page.messages.Max(static message => message.GetCreateTime);
        // What came live after the page was written is on neither side of it.
        var later = chatMessages.Where(message =>
            (message.userIdOne == channelId || message.userIdTwo == channelId)
            && message.GetCreateTime > last && !known.Contains(message.messageId));
        page.messages.ForEach(NormalizeEmojiMessage);
        chatMessages = [.. page.messages.Select(static message => ChatMessageUtils.ProcessChatMessage(message, shown: true))
            .OrderBy(static message => message.GetCreateTime), .. later];
        SetChatMessages(channelId);
    }

    public override void OnMessageReceived(string channelId, ChatMessage message)
    {
        // The unread ones of other friends are counted by their notifications.
        if (channelId != _lastChannelId || chatMessages.Exists(known => known.messageId == message.messageId))
            return;
        NormalizeEmojiMessage(message);
        chatMessages.Add(ChatMessageUtils.ProcessChatMessage(message, shown: false));
        SetChatMessages(channelId);
        reloadEvent.RaiseEvent(ChatReceived);
    }

    public static void NormalizeEmojiMessage(ChatMessage message)
    {
        if (message.content.Contains(ChatMessageUtils.oldEmojiPattern, StringComparison.Ordinal))
            message.messageType = nameof(MessageType.emoji);
        else if (message.content.Contains(ChatMessageUtils.newEmojiPattern, StringComparison.Ordinal))
            message.messageType = nameof(MessageType.new_emoji);
    }

    public override void SetChatMessages(string channelId)
    {
        var since = chatDataGetter.ChatDictionary.GetValueOrDefault(channelId);
        ChatMessages = AddChatDates(chatMessages.FindAll(message => DateTimeUtils.ParseStringToDate(message.createTime, "O") >= since));
    }

    public override void SendChatAnalytics(string channelId, MessageType messageType, string? other) =>
        ServiceLocator.Analytics.SendEvent(SocialSendmessage.GetWith(channelId), Feature.Social);

    public override Task<ChatSendMessageResponse> SendChatMessage(string channelId, string message, MessageType messageType)
    {
        SendChatAnalytics(channelId, messageType, null);
        var text = messageType switch
        {
            MessageType.emoji => ChatMessageUtils.oldEmojiPattern
                + ClassicEmoji.Find(int.Parse(message, System.Globalization.CultureInfo.InvariantCulture))?.Character,
            MessageType.new_emoji => ChatMessageUtils.newEmojiPattern + message,
            _ => message,
        };
        return ServiceLocator.Chat.SendDirectMessage(
            channelId, messageType.ToString(), new ChatTextMessage { message = text }, User?.Username);
    }

    /// <summary>Only the player's own side of it.</summary>
    public async Task Delete(string friendId)
    {
        await chatDataGetter.DeleteChatPlayer(friendId);
        SetRead(friendId);
    }
}
