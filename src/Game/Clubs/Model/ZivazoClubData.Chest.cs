namespace Harbinet.Club;

// The weekly chest.
public sealed partial class ZivazoClubData
{
    public ClubChestContribution? clubChestContribution;
    public LeaderboardContributionList? currentChestLeaderboard;

    /// <summary>In seconds since 1970.</summary>
    public long clubChestEndDate, previousClubChestEndDate;

    public long chestParticipatingMembers;

    public long ChestParticipatingMembers => Math.Max(1, chestParticipatingMembers);

    public ClubChestContribution ClubChestContribution => clubChestContribution ?? new();

    public LeaderboardContributionList CurrentChestLeaderboard => currentChestLeaderboard ?? new();

    /// <summary>Both in local time.</summary>
    public DateTime ClubChestEndDate => UnixTimeStampToDateTime(clubChestEndDate);

    public DateTime PreviousClubChestEndDate => UnixTimeStampToDateTime(previousClubChestEndDate);

    public long CurrentChestTotalPoints => CurrentChestLeaderboard.TotalScore;

    /// <summary>The points of the level that the club is filling.</summary>
    public long? CurrentChestTarget => CurrentChestLeaderboard.GetCurrentSegment(isRedeem: false)?.points;

    /// <summary>The member's victories for this week's chest; negative for whoever has no part in it.</summary>
    public int ContributionOf(string memberId) => CurrentChestLeaderboard.GetMemberContribution(memberId);

    public bool CanRedeemPreviousChest => ClubChestContribution.CanRedeemPreviousChest(id);

    public bool CanRedeemCurrentChest => ClubChestContribution.CanRedeemCurrentChest(id, CurrentChestLeaderboard);

    public static TimeSpan ChestPauseDuration => ServiceLocator.MainConfig.clubChestsConfigs?.ChestPauseDuration ?? TimeSpan.Zero;

    /// <summary>A while after each chest in which the victories are counted.</summary>
    public bool IsInBetweenChestsPause
    {
        get
        {
            var now = ServiceLocator.NowProvider.UtcNow.ToLocalTime();
            return IsPauseAfter(PreviousClubChestEndDate) || IsPauseAfter(ClubChestEndDate);

            bool IsPauseAfter(DateTime end) => end <= now && now <= end + ChestPauseDuration;
        }
    }

    /// <summary>In UTC, as everything that counts down wants it.</summary>
    public DateTime PauseBetweenChestsDate => (PreviousClubChestEndDate + ChestPauseDuration).ToUniversalTime();

    public static DateTime UnixTimeStampToDateTime(double unixTimeStamp) => DateTime.UnixEpoch.AddSeconds(unixTimeStamp).ToLocalTime();

    public void FillCurrentClubChest(ClubChestContributionResponse response)
    {
        (clubChestEndDate, previousClubChestEndDate) = (response.clubChestEndDate, response.previousClubChestEndDate);
        (clubChestContribution, currentChestLeaderboard) = (response.contribution, response.leaderboard);
        chestParticipatingMembers = response.chestParticipatingMembers;
    }

    /// <summary>Adds the player's own points until the server tells the club's new total.</summary>
    public void CountVictory(int points)
    {
        if (Array.Find(CurrentChestLeaderboard.ownerRecords, static record => record.ownerId == ServiceLocator.UserId)
            is { score: >= 0 } own)
            own.score += points;
    }

    public void FillChestContribution(ClubChestContribution contribution) => clubChestContribution = contribution;
}
