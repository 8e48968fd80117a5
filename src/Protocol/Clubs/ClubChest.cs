using Harbinet.Sorvel.Purchasing;
using Zivazo;

namespace Harbinet.Club;

public sealed class ClubChestContributionRequest
{
    public const string Call = "ClubChest_GetContribution";
}

/// <summary>The chest that the player's club is filling.</summary>
public sealed class ClubChestContributionResponse
{
    public bool operationCompleted;
    public LeaderboardContributionList leaderboard = new();
    public ClubChestContribution contribution = new();
    public ClubChestContributionResponseError? error;

    /// <summary>The ends of this week's chest and of the last one, in seconds since 1970.</summary>
    public long clubChestEndDate, previousClubChestEndDate;

    public long chestParticipatingMembers;
}

public sealed class ClubChestContributionResponseError
{
    public string code = "", message = "";
}

/// <summary>Who has brought how many points this week. The game adds up all the scores.</summary>
public sealed class LeaderboardContributionList
{
    public LeaderboardContribution[] records = [];
    public LeaderboardContribution[] ownerRecords = [];
}

/// <summary>
/// One member's points; -1 for whoever has no part in the chest. What isn't of a member any more stands in one without an owner.
/// </summary>
public sealed class LeaderboardContribution
{
    public string leaderboardId = "", ownerId = "", username = "";
    public int score, subscore, numScore, createTime;
    public long updateTime, expiryTime;
    public int rank;
}

/// <summary>The player's part in this week's chest, and in the last one that the player brought points to.</summary>
public sealed class ClubChestContribution
{
    public WeeklyChestContribution? previousWeek, currentWeek;

    public WeeklyChestContribution? PreviousWeek => previousWeek;
    public WeeklyChestContribution? CurrentWeek => currentWeek;
}

public sealed class WeeklyChestContribution
{
    public string startingClub = "";
    public int startingClubLeague;
    public bool paticipateInChest;
    public int startingClubNumMembers, totalContribution, yourContribution;

    public string ClubId => startingClub;
    public int ClubLeague => startingClubLeague;
    public bool PaticipateInChest => paticipateInChest;
    public int StartingClubNumMembers => startingClubNumMembers;
    public int TotalContribution => totalContribution;
    public int YourContribution => yourContribution;
}

/// <summary>Opens last week's chest if it is still to be opened, else the full one of this week.</summary>
public sealed class ClubChestRedeemRequest : BaseDataInput
{
    public override string EventName => "ClubChest_Redeem";
}

public sealed class ClubChestRedeemResponse : BaseDataOutput
{
    public RewardAmount[] rewards = [];
    public ClubChestContribution? contribution;
    public bool operationCompleted;
    public TransactionResult? transaction;
    public string clubId = "";
    public int clubChestSegment;

    /// <summary>In seconds since 1970.</summary>
    public long clubChestStartDate;
}
