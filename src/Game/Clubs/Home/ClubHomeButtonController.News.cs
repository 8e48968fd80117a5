namespace Harbinet.Club;

// What waits in the club.
public sealed partial class ClubHomeButtonController
{
    /// <summary>The chest that can be opened, and the daily message that wasn't read.</summary>
    public long NotificationCount => Clubs.clubData is not { } club ? 0
        : ((club.CanRedeemPreviousChest && !club.IsInBetweenChestsPause) || club.CanRedeemCurrentChest ? 1 : 0)
        + (Clubs.HasDailyMessage && Preferences.GetString(ClubDailyMessageContainer.ReadKey) != club.messageWrittenDate ? 1 : 0);

    /// <summary>The entries in the list of news.</summary>
    static async Task<long> CountNews() => (await ServiceLocator.ClubChatManager.LoadClubNotifications()).Count;
}
