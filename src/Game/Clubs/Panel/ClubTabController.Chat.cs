namespace Harbinet.Club;

// The chat of the player's club.
public sealed partial class ClubTabController
{
    /// <summary>After each reload of the club: whether there is one has been shown already.</summary>
    void ShowClub() { }

    void FollowChat(ClubReloadEvent.Type type) { }
}
