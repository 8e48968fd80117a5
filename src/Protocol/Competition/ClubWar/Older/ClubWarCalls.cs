using Harbinet.Foundation;
using Harbinet.TowerClubWar.Server;
using Zivazo;

namespace Harbinet.Competition;

public sealed class TowerClubWarModule_AttackTowerEventDataInput(int towerIndex, int attackOptionIndex) : BaseDataInput
{
    [Stored("towerIndex")] public int TowerIndex { get; set; } = towerIndex;
    [Stored("attackOptionIndex")] public int AttackOptionIndex { get; set; } = attackOptionIndex;

    public override string EventName => "TowerClubWarModule_AttackTower";
}

public sealed class TowerClubWarModule_AttackTowerEventDataOutput : BaseDataOutput;

public sealed class TowerClubWarModule_PurchaseShieldsEventDataInput : BaseDataInput
{
    public override string EventName => "TowerClubWarModule_PurchaseShields";
}

public sealed class TowerClubWarModule_PurchaseShieldsEventDataOutput : BaseDataOutput
{
    [Stored("response")] public TowerClubWarShieldsPurchaseResponse? Response { get; set; }
}

public sealed class TowerClubWarModule_RedeemGoalPrizeEventDataInput : PersonalGoals_RedeemPrizeEventDataInput
{
    public override string EventName => "TowerClubWarModule_RedeemGoalPrize";
}

public sealed class TowerClubWarModule_RedeemGoalPrizeEventDataOutput : BaseDataOutput
{
    [Stored("response")] public RedeemPersonalGoalPrizeResponse? Response { get; set; }
}

public sealed class TowerClubWarModule_RedeemAllAvailableGoalPrizesEventDataInput : BaseDataInput
{
    public override string EventName => "TowerClubWarModule_RedeemAllAvailableGoalPrizes";
}

public sealed class TowerClubWarModule_RedeemAllAvailableGoalPrizesEventDataOutput : BaseDataOutput
{
    [Stored("response")] public RedeemAllAvailablePersonalGoalPrizesResponse? Response { get; set; }
}

public sealed class TowerClubWarModule_RedeemWarPrizeEventDataInput : BaseDataInput
{
    public override string EventName => "TowerClubWarModule_RedeemWarPrize";
}

public sealed class TowerClubWarModule_RedeemWarPrizeEventDataOutput : BaseDataOutput
{
    [Stored("response")] public RedeemTowerClubWarPrizeResponse? Response { get; set; }
}

public sealed class TowerClubWarModule_SetLastBattleUpdateSeenEventDataInput : BaseDataInput
{
    public override string EventName => "TowerClubWarModule_SetLastBattleUpdateSeen";
}

public sealed class TowerClubWarModule_SetLastBattleUpdateSeenEventDataOutput : BaseDataOutput;

public sealed class TowerClubWarModule_SetMatchmakingSeenEventDataInput : BaseDataInput
{
    public override string EventName => "TowerClubWarModule_SetMatchmakingSeen";
}

public sealed class TowerClubWarModule_SetMatchmakingSeenEventDataOutput : BaseDataOutput;

public sealed class TowerClubWarModule_SetTutorialDoneEventDataInput : BaseDataInput
{
    public override string EventName => "TowerClubWarModule_SetTutorialDone";
}

public sealed class TowerClubWarModule_SetTutorialDoneEventDataOutput : BaseDataOutput;

/// <summary>Answered like the other tutorial's.</summary>
public sealed class TowerClubWarModule_SetShadowTutorialDoneEventDataInput : BaseDataInput
{
    public override string EventName => "TowerClubWarModule_SetShadowTutorialDone";
}

public sealed class TowerClubWarModule_GetDataEventDataInput : BaseDataInput
{
    public override string EventName => "TowerClubWarModule_GetData";
}

public sealed class TowerClubWarModule_GetDataEventDataOutput : BaseDataOutput
{
    [Stored("towerClubWarResponse")] public TowerClubWarResponse? TowerClubWarResponse { get; set; }
}

public sealed class TowerClubWar_JoinEventDataInput : GenericJoinEventDataInput<TowerClubWarMatchmakingMetadata>
{
    public TowerClubWar_JoinEventDataInput(TowerClubWarAsyncMatchmakingRequest request) =>
        RecordJson.ReadInto(RecordJson.WriteSet(request), this);
}

public sealed class TowerClubWar_JoinEventDataOutput : BaseDataOutput
{
    [Stored("segment_id")] public string SegmentId { get; set; } = "";
    [Stored("leaderboard_id")] public string LeaderboardId { get; set; } = "";
    [Stored("expiry_time")] public int ExpiryTime { get; set; }
    [Stored("process_time")] public int ProcessTime { get; set; }
    [Stored("metadata")] public TowerClubWarMatchmakingMedatadata? Metadata { get; set; }
    [Stored("participant_type")] public SegmentParticipantType ParticipantType { get; set; }
    [Stored("max_participants")] public int MaxParticipants { get; set; }
    [Stored("participants")] public TowerClubWarSegmentParticipant[] Participants { get; set; } = [];
}

public sealed class TowerClubWarAsyncMatchmakingRequest : AsyncMatchmakingRequest<TowerClubWarMatchmakingMetadata>;

public sealed class TowerClubWarSegmentParticipant
{
    [Stored("participant_id")] public string ParticipantId { get; set; } = "";
    [Stored("metadata")] public TowerClubWarMatchmakingMedatadata? Metadata { get; set; }
}

/// <summary>The same as the answer carries it.</summary>
public sealed class TowerClubWarMatchmakingMedatadata : TowerClubWarMatchmakingMetadata;
