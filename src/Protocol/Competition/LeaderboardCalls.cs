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
public sealed class LeaderboardsStats;

/// <summary>The clubs and players of one leaderboard.</summary>
public sealed class LeaderboardResponse;
