using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Competition;

/// <summary>Answered with a <see cref="HorseRace_JoinEventDataOutput"/>, from which the bucket is made.</summary>
public sealed class UserGrades_JoinEventDataInput : GenericJoinEventDataInput<Metadata>;

public sealed class UserGrades_SetMatchmakingDataInput : BaseDataInput
{
    [Stored("bucket")] public Bucket? Bucket1 { get; set; }

    public override string EventName => "UserLeagues_SetMatchmaking";

    public sealed class Bucket
    {
        [Stored("segment_id")] public string SegmentID { get; set; } = "";
        [Stored("expiry_time")] public long ExpiryTime { get; set; }
    }
}

public sealed class UserGrades_SetMatchmakingDataOutput : ChampionshipAnswer;

public sealed class UserGrades_ContinueDataInput : BaseDataInput
{
    public override string EventName => "UserLeagues_Continue";
}

public sealed class UserGrades_ContinueDataOutput : ChampionshipAnswer;

public sealed class UserGrades_SetTutorialDoneDataInput : BaseDataInput
{
    public override string EventName => "UserLeagues_SetTutorialDone";
}

public sealed class UserGrades_SetTutorialDoneDataOutput : ChampionshipAnswer;

public sealed class UserGrades_FetchGlobalLeaderboardDataInput : BaseDataInput
{
    [Stored("league")] public int League { get; set; }

    public override string EventName => "UserLeagues_FetchGlobalLeaderboard";
}

public sealed class UserGrades_FetchGlobalLeaderboardDataOutput : BaseDataOutput
{
    [Stored("league")] public int League { get; set; }
    [Stored("leaderboard")] public LeaderboardEntry[] Leaderboard { get; set; } = [];
    [Stored("myData")] public MyLeaderboardEntry? MyData { get; set; }
}

public sealed class MyLeaderboardEntry
{
    [Stored("score")] public long Score { get; set; }
    [Stored("rank")] public long Rank { get; set; }
}

public sealed class MatchmakingParams : AsyncMatchmakingRequest<Metadata>;

/// <summary>What the others of a group see of a player.</summary>
public class Metadata
{
    [Stored("displayName")] public string DisplayName { get; set; } = "";
    [Stored("avatarId")] public string AvatarId { get; set; } = "";
    [Stored("hasPurchasedPass")] public bool HasPurchasedPass { get; set; }
    [Stored("social")] public string Social { get; set; } = "";
    [Stored("clubname")] public string Clubname { get; set; } = "";
}

public sealed class LeaderboardEntry : Metadata
{
    [Stored("userId")] public string UserId { get; set; } = "";
    [Stored("score")] public long Score { get; set; }
    [Stored("leagueChange")] public string LeagueChange { get; set; } = "";

    /// <summary>One that can't be read counts as the first of its list.</summary>
    public LeagueChange Change => ChampionshipNames.Read<LeagueChange>(LeagueChange);

    [Stored("monthlyPassEndDate")] public string MonthlyPassEndDate { get; set; } = "";
    [Stored("extraMonthlyPassEndDate")] public string ExtraMonthlyPassEndDate { get; set; } = "";

    public LeaderboardEntry WithLeagueChange(LeagueChange change)
    {
        LeagueChange = change.ToString();
        return this;
    }
}
