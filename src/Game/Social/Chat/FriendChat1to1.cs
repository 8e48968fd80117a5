using Harbinet.Foundation;

namespace Harbinet.Chat;

/// <summary>What the device knows of a friend's unread messages.</summary>
public sealed class FriendChat1to1(string friendId, int unreadMessages, string lastMessageCursor)
{
    public string friendId = friendId;

    /// <summary>Unread messages that a former version has taken over from the server.</summary>
    public int unreadMessages = unreadMessages;

    public string lastMessageCursor = lastMessageCursor;

    /// <summary>Unread messages whose news the server holds, so that the next start counts them again.</summary>
    [NotStored] public int heldByServer;

    public FriendChat1to1() : this("", 0, "") { }

    public int Unread => unreadMessages + heldByServer;

    public void SetRead() => unreadMessages = heldByServer = 0;
}
