namespace Harbinet.Club;

/// <summary>Tells the clubs' screens what has changed.</summary>
public sealed class ClubReloadEvent : BaseScriptableEvent<ClubReloadEvent.Type>
{
    public enum Type
    {
        /// <summary>The list of news.</summary>
        ClubNotification = 0,

        /// <summary>The player's club, or whether there is one.</summary>
        ClubStatus = 1,
        ClubChatReceived = 2,

        /// <summary>Somebody has joined or left.</summary>
        ClubJoinLeave = 3,

        /// <summary>The player has asked for an ingredient.</summary>
        DonationDone = 4,

        /// <summary>A request is full.</summary>
        DonationFulfilled = 5,

        /// <summary>Another choice of what the chat shows.</summary>
        FilterChanged = 6,
    }
}
