using Harbinet.Events;
using Harbinet.Sorvel.Purchasing;

namespace Zivazo;

/// <summary>Pays the entry of a match. Asked again for the same match, it answers the same and charges nothing.</summary>
public sealed class StartMatchEventDataInput : BaseDataInput
{
    /// <summary>The table's short code.</summary>
    public string matchConfigKey = "";

    public string matchId = "";
    public string tournamentId = "-";
    public string eventId = "";
    public float tableMultiplier = 1;

    /// <summary>The id of the player's device. One that the player has left begins no match.</summary>
    public string device = "";

    /// <summary>The table's costs as the game has shown them, not yet raised.</summary>
    public PaymentAmount[]? shownCosts;

    /// <summary>The coins of a victory as the game has shown them, without any bonus. Earlier games name none.</summary>
    public long shownPrize;

    /// <summary>The points to which the game plays. Earlier games name none.</summary>
    public int targetScore;

    public override string EventName => "StartMatch";
}

public sealed class StartMatchEventDataOutput : BaseDataOutput
{
    public bool confirm;

    /// <summary>Nothing was begun, since it would have been another match than was shown: the game has to learn the new tables.</summary>
    public bool hasTableChanged;

    public CurrentMatchPrize? outcomeRewards;
    public SafeData? safe;
    public TransactionResult? transaction;
}

/// <summary>Asks for the prize. The server pays what it promised at the start, whatever multiplier this names.</summary>
public sealed class EndMatchEventDataInput<TResult> : BaseDataInput
{
    public string matchConfigKey = "";
    public string matchId = "";
    public string eventId = "-";
    public string tournamentId = "-";
    public TResult? matchResult;
    public float tableMultiplier = 1;

    /// <summary>The game has had no answer to its start, so nobody has played it.</summary>
    public bool hasNotBegun;

    public override string EventName => "EndMatch";
}

public sealed class EndMatchEventDataOutput : BaseDataOutput
{
    /// <summary>Only the list of the outcome is filled.</summary>
    public CurrentMatchPrize? outcomeRewards;

    /// <summary>Not fatal: says why a victory counts for nothing.</summary>
    public ServerError? error;

    public CurrentMatchPrize? CurrentMatchPrize => outcomeRewards;
}

/// <summary>Doubles the coins of the next match, for a video.</summary>
public sealed class Match_DoubleCoinsEventDataInput : BaseDataInput
{
    public override string EventName => "Match_DoubleCoins";
}

public sealed class Match_DoubleCoinsEventDataOutput : BaseDataOutput;

public sealed class SuperTable_RedeemEventDataInput : BaseDataInput
{
    public int index;
    public string mode = "";

    public override string EventName => "SuperTable_Redeem";
}

public sealed class SuperTable_RedeemEventDataOutput : BaseDataOutput
{
    public SuperTablesData? data;
    public RewardAmount[] rewards = [];
}
