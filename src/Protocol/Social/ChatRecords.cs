using Harbinet.Foundation;

namespace Harbinet.Chat;

/// <summary>Since when a player wants to see the messages of one friend.</summary>
public sealed class PlayerChat
{
    [Stored("friendId")] public string FriendId { get; set; } = "";
    [Stored("deletionDate")] public string DeletionDate { get; set; } = "";
}

public sealed class PlayerChatData
{
    public const string Module = "playerChats";

    public List<PlayerChat> chatList = [];
}
