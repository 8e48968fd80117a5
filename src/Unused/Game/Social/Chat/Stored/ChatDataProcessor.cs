using System.Text.Json;
using Harbinet.Foundation;

namespace Zivazo.FriendChat.Data;

/// <summary>Keeps conversations on the device, for chats whose server forgets them.</summary>
/// <param name="saveLimit">How many messages of each are kept.</param>
/// <param name="minDate">Older ones aren't.</param>
public sealed class ChatDataProcessor(string userID, int saveLimit, DateTime minDate)
{
    readonly Dictionary<string, ConversationData> conversations = [];

    public int CountConversations() => conversations.Count;

    public ConversationData GetConversation(string friendUserID) =>
        conversations.GetValueOrDefault(friendUserID) ?? AddEmptyConversation(friendUserID);

    public ConversationData AddEmptyConversation(string friendUserID) => conversations[friendUserID] = new() { userId = friendUserID };

    public void LoadConversations(IEnumerable<string> friendUserIDs)
    {
        foreach (var friend in friendUserIDs)
            conversations.TryAdd(friend, LoadConversation(friend));
    }

    public ConversationData LoadConversation(string friendUserID)
    {
        var key = ConversationPlayerPrefKey(friendUserID);
        try
        {
            if (Preferences.GetString(key) is { Length: > 0 } json)
            {
                var stored = RecordJson.Read<ConversationData>(json);
                stored.userId = friendUserID;
                return stored;
            }
        }
        catch (JsonException)
        {
            Preferences.Delete(key);
        }

        return AddEmptyConversation(friendUserID);
    }

    public int UnreadCount(string friendUserID) => GetConversation(friendUserID).UnreadCount();

    public int UnreadCount() => conversations.Values.Sum(static conversation => conversation.UnreadCount());

    public string ConversationPlayerPrefKey(string friendUserID) => $"chat_{userID}_{friendUserID}";

    public void SaveConversation(string friendUserID) =>
        Preferences.SetString(ConversationPlayerPrefKey(friendUserID), RecordJson.Write(PurgeBeforeSave(GetConversation(friendUserID))));

    public void SaveConversations()
    {
        foreach (var friend in conversations.Keys.ToArray())
            SaveConversation(friend);
    }

    /// <summary>What is worth keeping; the conversation itself stays whole.</summary>
    public ConversationData PurgeBeforeSave(ConversationData conversation) => new()
    {
        userId = conversation.userId,
        messages = [.. conversation.messages.Where(message => message.Date >= minDate)
            .OrderBy(static message => message.Date).TakeLast(saveLimit)],
    };
}
