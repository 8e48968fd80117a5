namespace Harbinet.Club;

/// <summary>
/// What the points of a club's week mean. All thresholds are for one member, and the bar shows them for all who take part.
/// </summary>
public static class ClubChestRules
{
    const string PreviousOpened = "previousClubChestRedeemed", CurrentOpened = "currentClubChestRedeemed";

    static ClubChestsConfig? Config => ServiceLocator.MainConfig.clubChestsConfigs;

    extension(LeaderboardContributionList list)
    {
        public int TotalScore => list.ownerRecords.Sum(static record => record.score);

        public int ChestMembersCount => (int)(ServiceLocator.ClubManager.clubData?.ChestParticipatingMembers ?? 1);

        public int NumOfSegments => Config?.Segments.Count ?? 0;

        /// <summary>Below 0 for a member who has no part in the chest.</summary>
        public int GetMemberContribution(string memberId) =>
            Array.Find(list.ownerRecords, record => record.ownerId == memberId)?.score ?? 0;

        public ClubChestSegment? GetFirstSegment() => list.ForAll(Config?.Segments.FirstOrDefault());

        public ClubChestSegment? GetLastSegment() => list.ForAll(Config?.Segments.LastOrDefault());

        public ClubChestSegment? GetSegmentByIndex(int index) => list.ForAll(Config?.Segments[index]);

        /// <summary>The next to be reached, and the last when all are.</summary>
        /// <param name="isRedeem">The highest that is reached instead.</param>
        public ClubChestSegment? GetCurrentSegment(bool isRedeem)
        {
            var points = Share(list.TotalScore, list.ChestMembersCount);
            return list.ForAll((isRedeem ? Config?.RedeemSegment(points) : Config?.CurrentSegment(points))
                ?? Config?.Segments.LastOrDefault());
        }

        /// <summary>-1 before the first.</summary>
        public int GetCurrentSegmentIndex() => list.GetPreviousSegmentIndex(list.TotalScore, list.ChestMembersCount);

        public int GetPreviousSegmentIndex(int totalScore, int memberCount) =>
            Config?.RedeemSegmentIndex(Share(totalScore, memberCount)) ?? -1;

        /// <summary>The last level is reached.</summary>
        public bool CanRedeem() => list.NumOfSegments > 0 && list.GetCurrentSegmentIndex() + 1 == list.NumOfSegments;

        ClubChestSegment? ForAll(ClubChestSegment? segment) => segment is null ? null : new()
        {
            points = segment.points * list.ChestMembersCount, prizeVG = segment.prizeVG, leaguesPrize = segment.leaguesPrize,
        };
    }

    extension(ClubChestContribution contribution)
    {
        public bool IsUserInCurrentChest => contribution.currentWeek is { paticipateInChest: true };

        public bool IsUserInPreviousChest => contribution.previousWeek is { paticipateInChest: true };

        public bool CurrentChestAlreadyRedeemed => IsSet(CurrentOpened);

        public bool CanRedeemPreviousChest(string currentClubId) =>
            !IsSet(PreviousOpened) && contribution.previousWeek is { paticipateInChest: true, yourContribution: >= 1 } week
            && week.startingClub == currentClubId
            && ServiceLocator.ClubManager.clubData?.CurrentChestLeaderboard.GetPreviousSegmentIndex(
                week.totalContribution, Math.Max(1, week.startingClubNumMembers)) >= 0;

        public bool CanRedeemCurrentChest(string currentClubId, LeaderboardContributionList list) =>
            !IsSet(CurrentOpened) && list.CanRedeem() && contribution.currentWeek is { paticipateInChest: true } week
            && week.startingClub == currentClubId && list.GetMemberContribution(ServiceLocator.UserId ?? "") > 0;
    }

    static bool IsSet(string flag) => Services.Get<ISorvelUserdata>().GetDataValue<bool>(flag);

    static int Share(int total, int members) => members == 0 ? 0 : total / members;
}
