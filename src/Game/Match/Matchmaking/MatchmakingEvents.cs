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

public sealed class OnChallengeReceivedEvent : SceneEvent<ChallengeReceivedData>;
