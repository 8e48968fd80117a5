using Harbinet.Sorvel.Chat;

namespace Harbinet.Social;

/// <summary>Feeds the screen of a conversation: keeps its messages, and sends the player's.</summary>
public abstract class ChatManager : Component
{
    /// <summary>The messages of the open conversation, the oldest first.</summary>
    protected List<ZivazoChatMessage> chatMessages = [];

    /// <summary>What the screen shows, with a line before the first message of each day.</summary>
    public List<ZivazoChatMessage>? ChatMessages { get; set; }

    protected static RuzuraDeze? User => ServiceLocator.RuzuraDeze;

    /// <summary>Loads what must be there before the first screen.</summary>
    public abstract Task Init();

    public abstract void SubscribeToSorvelChatEvents();

    public abstract void UnsubscribeToSorvelChatEvents();

    public abstract Task SubscribeToChat();

    public abstract void OnMessageReceived(string channelId, ChatMessage message);

    /// <summary>Opens a conversation.</summary>
    public abstract Task GetAllChatMessages(string channelId);

    public abstract void SendChatAnalytics(string channelId, MessageType messageType, string? other);

    /// <param name="message">Of an emoji, its id.</param>
    public abstract Task<ChatSendMessageResponse> SendChatMessage(string channelId, string message, MessageType messageType);

    public abstract void SetChatMessages(string channelId);

    /// <summary>The same list with a line before the first message of each day.</summary>
    public static List<ZivazoChatMessage> AddChatDates(IReadOnlyList<ZivazoChatMessage> messages)
    {
        var dated = new List<ZivazoChatMessage>();
        var days = new HashSet<DateTime>();
        foreach (var message in messages)
        {
            var date = DateTimeUtils.ParseStringToDate(message.createTime, "O");
            // The line tells the player's own day.
            if (days.Add(date.ToLocalTime().Date))
                dated.Add(new ChatDateMessage(message, shown: false, date));
            dated.Add(message);
        }

        return dated;
    }

    protected override void OnFocus(bool focused)
    {
        if (focused)
            SubscribeToChat().Forget();
    }

    protected override void OnPause(bool paused) => OnFocus(!paused);

    protected override void OnDestroy() => UnsubscribeToSorvelChatEvents();
}

/// <summary>The start-up step that wakes the chats, one after the other.</summary>
public sealed class ChatsControllerInitializer : AppLoadingOperation
{
    public List<ChatManager> chatManagers = [];

    public override void Run() => Begin().Forget();

    async Task Begin()
    {
        foreach (var manager in chatManagers)
        {
            await manager.Init();
            manager.SubscribeToSorvelChatEvents();
        }

        Completed = true;
    }
}
