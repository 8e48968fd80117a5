using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Competition;

public sealed class XR_ClubLeaderboardEventDataInput : BaseDataInput
{
    public override string EventName => "XR_ClubLeaderboard";
}

public sealed class XR_ClubLeaderboardEventDataOutput : BaseDataOutput
{
    [Stored("error")] public GSData_Error? RaceError { get; set; }
    [Stored("matchmakingState")] public HorseRaceMatchmakingState MatchmakingState { get; set; }

    /// <summary>To be sent when the club has no group yet.</summary>
    [Stored("matchmaking")] public HorseRace_JoinEventDataInput? Matchmaking { get; set; }
    [Stored("horseRaceStatus")] public ClubLeaderboardResponse? HorseRaceStatus { get; set; }
    [Stored("configName")] public string ConfigName { get; set; } = "";
    [Stored("specialIngredientEvent")] public SpecialIngredientEventData? SpecialIngredientEvent { get; set; }
}

public sealed class HorseRace_JoinEventDataInput : GenericJoinEventDataInput<HorseRaceMatchMakingMetadata>;

public sealed class HorseRace_JoinEventDataOutput : BaseDataOutput
{
    [Stored("segment_id")] public string SegmentId { get; set; } = "";
    [Stored("leaderboard_id")] public string LeaderboardId { get; set; } = "";
    [Stored("expiry_time")] public long ExpiryTime { get; set; }
    [Stored("max_participants")] public long MaxParticipants { get; set; }
    [Stored("process_time")] public long ProcessTime { get; set; }
    [Stored("participant_type")] public SegmentParticipantType ParticipantType { get; set; }
    [Stored("metadata")] public HorseRaceMatchMakingMetadata? Metadata { get; set; }
    [Stored("participants")] public HorseRaceSegmentParticipant[] Participants { get; set; } = [];
}

public sealed class XR_RegisterRaceEventDataInput(HorseRace_JoinEventDataOutput segment) : BaseDataInput
{
    [Stored("segment")] public HorseRace_JoinEventDataOutput Segment { get; set; } = segment;

    public override string EventName => "XR_RegisterRace";
}

public sealed class XR_RegisterRaceEventDataOutput : BaseDataOutput;

public sealed class XR_FeedEventDataInput : BaseDataInput
{
    [Stored("amount")] public int Amount { get; set; }
    [Stored("ingredientId")] public string IngredientId { get; set; } = "";

    public override string EventName => "XR_Feed";
}

public sealed class XR_FeedEventDataOutput : BaseDataOutput;

public sealed class XR_RedeemEventDataInput : BaseDataInput
{
    public override string EventName => "XR_Redeem";
}

public sealed class XR_RedeemEventDataOutput : BaseDataOutput
{
    [Stored("result")] public XR_RedeemResult? Result { get; set; }
}

public enum HorseRaceMatchmakingState
{
    Invalid = 0,
    Matched = 1,
    ToMatch = 2,
    ToRematch = 3,
}

public enum HorseRaceState
{
    Invalid = 0,
    Unstarted = 1,
    Play = 2,
    Redeem = 3,
}

public sealed class HorseRaceMatchMakingMetadata
{
    [Stored("league")] public int League { get; set; }
    [Stored("members")] public int Members { get; set; }
    [Stored("highestScore")] public int HighestScore { get; set; }
}

public sealed class HorseRaceSegmentParticipant
{
    [Stored("participant_id")] public string ParticipantId { get; set; } = "";
    [Stored("metadata")] public HorseRaceMatchMakingMetadata? Metadata { get; set; }
}

public sealed class ClubLeaderboardResponse
{
    [Stored("current")] public HorseRaceLeaderboard? Current { get; set; }
    [Stored("previous")] public HorseRaceLeaderboard? Previous { get; set; }
    [Stored("redeemed")] public bool Redeemed { get; set; }
    [Stored("ingredientId")] public string IngredientId { get; set; } = "";
    [Stored("raceCount")] public int RaceCount { get; set; }
    [Stored("canDonateRaceDate")] public string CanDonateRace { get; set; } = "";
    [Stored("allowedIngredientsList")] public string[] AllowedIngredientsList { get; set; } = [];
    [Stored("personalGoals")] public PersonalGoalsContainer? PersonalGoals { get; set; }
}

public sealed class HorseRaceLeaderboard
{
    [Stored("clubLeaderboard")] public GSData_ClubLeaderboardEntry[] ClubLeaderboard { get; set; } = [];
    [Stored("playersLeaderboard")] public GSData_PlayerLeaderboardEntry[] PlayersLeaderboard { get; set; } = [];
    [Stored("timeWindow")] public HorseRaceTimetable? TimeWindow { get; set; }
    [Stored("league")] public int League { get; set; }
    [Stored("id")] public string Id { get; set; } = "";
}

public sealed class HorseRaceTimetable
{
    [Stored("start")] public string Start { get; set; } = "";
    [Stored("end")] public string End { get; set; } = "";
    [Stored("state")] public HorseRaceState State { get; set; }
}

public sealed class SpecialIngredientEventData
{
    [Stored("from")] public string FromText { get; set; } = "";
    [Stored("to")] public string ToText { get; set; } = "";
    [Stored("skin")] public string Skin { get; set; } = "";

    public DateTime From => DateRange.ParseStringToDate(FromText).ToUniversalTime();
    public DateTime To => DateRange.ParseStringToDate(ToText).ToUniversalTime();
}

/// <summary>How a race ended for the player's club, and what the player has got for it.</summary>
public sealed class XR_RedeemResult
{
    public int rank;

    /// <summary>Whether the prize was paid by this call.</summary>
    public bool redeemed;

    /// <summary>The club's stars before and after the race.</summary>
    public int xr_old_stars, xr_new_stars;

    public RewardAmount[] rewards = [];

    public int Rank => rank;
    public bool Redeemed => redeemed;
    public int OldStars => xr_old_stars;
    public int NewStars => xr_new_stars;
    public RewardAmount[] Rewards => rewards;
    public bool StarsChanged => xr_old_stars != xr_new_stars;
}
