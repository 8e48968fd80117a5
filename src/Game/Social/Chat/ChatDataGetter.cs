using Harbinet.Chat;

namespace Harbinet.Social;

/// <summary>Since when the player wants to see the messages of each friend whose chat was deleted.</summary>
public sealed class ChatDataGetter() : BaseRunTimeTypedDataGetter<PlayerChatData>(PlayerChatData.Module)
{
    public Dictionary<string, DateTime> ChatDictionary { get; private set; } = [];

    /// <summary>The friend keeps the messages.</summary>
    public async Task DeleteChatPlayer(string friendId)
    {
        var answer = await ServerEventHandler.CallEventAsync<Chat_DeleteChatDataInput, Chat_DeleteChatDataOutput>(new(friendId));
        var deleted = answer.DeletedChat
            ?? throw new InvalidOperationException($"The server has not deleted the chat: {answer.Error?.Message}");
        Log.Info($"[DELETE CHAT PLAYER] FriendId {deleted.FriendId} ");
        Log.Info($"[DELETE CHAT PLAYER] Deletion Date {deleted.DeletionDate} ");
        ChatDictionary[friendId] = deleted.DeletionDate.ToDateTime();
    }

    protected override void OnDataReceived(PlayerChatData data)
    {
        ChatDictionary = [];
        foreach (var chat in data.chatList)
            ChatDictionary[chat.FriendId] = chat.DeletionDate.ToDateTime();
        Log.Info($"[DELETE CHAT PLAYER] ChatDictionary {ChatDictionary.Count} ");
    }
}
