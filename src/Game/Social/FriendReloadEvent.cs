namespace Harbinet.Social;

/// <summary>Tells the friends' screens what has changed.</summary>
public sealed class FriendReloadEvent : BaseScriptableEvent<FriendReloadEvent.Type>
{
    public enum Type
    {
        Friends = 0,
        FriendRequests = 1,

        /// <summary>The open conversation has another message.</summary>
        ChatReceived = 2,

        /// <summary>The number of unread messages has changed.</summary>
        ChatNotification = 3,

        /// <summary>Nothing raises it.</summary>
        LastPlayers = 4,
    }
}
