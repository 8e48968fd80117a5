using Harbinet.Analytics.Events;

namespace ZivazoV2;

// The people at the table, and what they say to each other.
public sealed partial class Marshall
{
    Action<PlayerID>? profileTapped;

    public void InitPlayers(
        string[] ids, string[] names, int[] levels, long coins, long coinsAfterCost, long tokens, long tokensAfterCost, float turnCountdown,
        Action<PlayerID> playerTimeout, Action<PlayerID> profileTapped, string[] monthlyPassEndDates,
        string[] extraPassEndDates, string[] avatarIds)
    {
        this.profileTapped = profileTapped;
        balloons.PlayerIds = ids;
        foreach (var player in Seats)
        {
            table.Seat(player).ShowName(names[(int)player], monthlyPassEndDates[(int)player], extraPassEndDates[(int)player]);
            if (Sprites.Find($"portraits/{avatarIds[(int)player]}") is { } portrait)
                table.Seat(player).ShowPicture(portrait);
        }
    }

    public void SetPlayerPicture(PlayerID player, IRankingGraphic? rank, Texture? picture)
    {
        // In the first lesson nobody has heard of ranks.
        table.Seat(player).ShowRank(guide is Lesson ? null : rank?.SmallShield);
        if (picture.IsPresent())
            table.Seat(player).ShowPicture(new Sprite(picture));
    }

    public void ShowComputer(PlayerID player, bool isPlaying) => table.Seat(player).IsPlayedByComputer = isPlaying;

    public void SetRaceVanityHat(List<PlayerID> players, Element? hat)
    {
        if (hat is null)
            return;
        foreach (var player in players)
            hat(table.Seat(player).Transform);
    }

    /// <summary>The panel finds out for itself how the two players stand, and acts through the same services as the match would.</summary>
    public void ShowOtherProfile(
        Texture? picture, string name, bool isFriend, bool isRequestPending, bool isMuted,
        Action addFriend, Action removeFriend, Action report, Action mute, Action unmute, RuzuraDeze profile)
    {
        // A profile may arrive when the player has left the table.
        if (this.IsPresent())
            profiles.Show(picture, name, profile);
    }

    public void SetOtherProfileButtons(bool isFriend, bool isRequestPending, bool isMuted) => profiles.RefreshButtons();

    public void EnableChatButton(bool isEnabled, bool forceOpen, string? disabledMessageKey)
    {
        chat.SetEnabled(isEnabled, disabledMessageKey);
        if (forceOpen)
            chat.Open();
    }

    public void ReceiveChat(PlayerID player, int elementId) => chat.Receive(player, elementId);

    public void ReceiveChat(PlayerID player, string text) => balloons.Say(player, text, seconds: 3.5f);

    public void PlayerIsInactive(Action answer)
    {
        inactive.Show(answer);
        ServiceLocator.Analytics.SendEvent(GameplayShowbotpopup.GetWith("inactive"));
    }

    /// <summary>A match on the device waits for the server too, which will pay its prize.</summary>
    public void ConnectionStatus(bool isConnected, bool isOnlineRoom) => connection.Show(isConnected);
}
