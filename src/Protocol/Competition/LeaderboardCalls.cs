using Harbinet.ClubWars.CloudOps;
using Harbinet.DataModel.Implementation;
using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Competition;

public sealed class Leaderboard_GetPositionsEventDataInput : BaseDataInput
{
    public override string EventName => "Leaderboard_GetPositions";
}

public sealed class Leaderboard_GetPositionsEventDataOutput : BaseDataOutput
{
    [Stored("leaderboardsStats")] public LeaderboardsStats? LeaderboardsStats { get; set; }
}

public sealed class Leaderboard_GetLeaderboardEventDataInput : BaseDataInput
{
    [Stored("leaderboard_id")] public string LeaderboardId { get; set; } = "";

    public override string EventName => "Leaderboard_GetLeaderboard";
}

public sealed class Leaderboard_GetLeaderboardEventDataOutput : BaseDataOutput
{
    [Stored("leaderboardData")] public LeaderboardResponse? LeaderboardData { get; set; }
}

/// <summary>The player's place in each leaderboard.</summary>
public sealed class LeaderboardsStats
{
    [Stored("leaderboardsStats")] public LeaderboardsStat[] LeaderboardsStatsValue { get; set; } = [];
}

/// <summary>Without a score the rank is 0.</summary>
public sealed class LeaderboardsStat
{
    public string leaderboardId = "";
    public int rank;
    public int score;
    public bool not_found;
}

/// <summary>The clubs or players of one leaderboard, the best first.</summary>
public sealed class LeaderboardResponse
{
    [Stored("clubData")] public List<ClubWarGlobalLbEntry> ClubData { get; set; } = [];
    [Stored("personalData")] public List<PersonalLbEntry> PersonalData { get; set; } = [];
}

public sealed class PersonalLbEntry
{
    public const string NotInClub = "not_in_club";

    public int rank;
    public string id = "";
    public string userName = "";
    public long score;
    public string clubName = NotInClub;
    public int division;

    /// <summary>The grade.</summary>
    public int league;
    public ExternalIds social = new();
    public string monthlyPassEndDate = "";
    public string extraMonthlyPassEndDate = "";
    public string avatarId = "";
}
