using Harbinet.Multiplayer;
using Harbinet.Players;

namespace Zivazo;

public sealed class MatchmakingProgressEvent : SceneEvent<JoinOperationProgress>;

public sealed class MatchmakingCompleteEvent : SceneEvent<WaitableResult>;

public sealed class ChallengeEvent : SceneEvent<ChallengeData>;

public sealed class MatchmakingFailureEvent : SceneEvent<FailureReason>;

public enum FailureReason
{
    Failed,
    Cancelled,
    Error,
    NotEnoughFunds,
    Refused,
}

/// <summary>What a match is started for, whichever operation finds its players.</summary>
public readonly record struct JoinOperationArgs(bool isAccessFlowGame, GameTable table, string? specialEventId);

public sealed class ChallengeAFriendFromChooseTableEvent : SceneEvent<(RuzuraDeze Friend, GameTable? Table)>;

public sealed class ChallengeAFriendFromFriendListEvent : SceneEvent<RuzuraDeze>;

public sealed class OnChallengeReceivedEvent : SceneEvent<ChallengeReceivedData>;

/// <summary>Lets a developer challenge a player from a screen that has no chooser.</summary>
public sealed class CTPopupTestController : Component
{
    public ChallengeAFriendFromFriendListEvent fromFriendList = new();
    public ChallengeAFriendFromChooseTableEvent fromChooseTable = new();

    public void ChallengeAFriendFromChooseTable(RuzuraDeze friend) => fromChooseTable.Invoke((friend, null));
}
