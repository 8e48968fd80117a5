using Harbinet.Analytics.Events;
using Harbinet.CloudOps;
using Harbinet.Competition;
using Harbinet.Events;
using static Zivazo.TagMultiplierExtensions;

namespace Zivazo;

/// <summary>A match begins.</summary>
public sealed class StartMatch<TUser> : ServerCallData, IDeltaQuery<StartMatchResult<TUser>>
{
    /// <summary>The table's short code.</summary>
    public string? matchConfigKey;
    public string? matchId;
    public string? tournamentId;
    public string? eventId;
    public PlayerStartContainer? playerIdsContainer;
    public float multiplier = 1;
    public string chk = "-";

    public MatchType MatchType { get; set; }
    public TableMultiplier? tableMultiplier { get; set; }
    public StartMatchResult<TUser> DeltaBase { get; set; } = null!;
}

public sealed class StartMatchResult<TUser> : ServerCallResponse
{
    public bool Confirm;
    public TUser? UserDelta;
    public bool TournamentValid;
    public bool EventValid;
    public CurrentMatchPrize? CurrentMatchPrize;
    public PlayerResultContainer? PlayerContainer;
    public EventTransactionInfo? eventCurrency;
    public TransactionCtx? transactionDelta;
    public CouponResponse? coupon;
}

/// <summary>A match is over.</summary>
public class EndMatch<TUser, TMatchResult> : ServerCallData, IDeltaQuery<EndMatchResult<TUser>>
{
    public string? matchConfigKey;
    public string? matchId;
    public string? tournamentId;
    public string? eventId;
    public TMatchResult? matchResult;
    public float multiplier = 1;
    public string chk = "-";

    public MatchType MatchType { get; set; }
    public TableMultiplier? tableMultiplier { get; set; }
    public EndMatchResult<TUser> DeltaBase { get; set; } = null!;
}

public sealed class ZivazoEndMatch : EndMatch<RuzuraDeze, CloudOpsMatchResult>;

public sealed class EndMatchResult<TUser> : UserDeltaResponse<TUser>
{
    public TournamentData? TournamentData;
    public EventData? EventData;
    public CurrentMatchPrize? CurrentMatchPrize;
    public TransactionCtx? transactionDelta;
    public int adventureScore;
}

public sealed class PlayerStartContainer
{
    public string[] playerIds = [];
}

public sealed class PlayerResultContainer
{
    public string[] playerIds = [];
}

public sealed class EventData;

public sealed class EventTransactionInfo;
