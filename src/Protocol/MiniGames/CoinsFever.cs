using Zivazo;

namespace Harbinet.MiniGames;

/// <summary>Deruv Ezodu, the time in which tables pay more coins.</summary>
[ConfigType("coinsFever")]
public sealed class CoinsFeverConfig : ConfigObject
{
    public float multiplier = 1;

    /// <summary>How often one event can be prolonged.</summary>
    public int maxExtensions;

    /// <summary>The tag of the offer that prolongs the event.</summary>
    public string offerTag = "";

    /// <summary>Its size is the number of decimals to which an amount is rounded before it is cut to whole coins.</summary>
    public int coinsRounding;

    /// <summary>What a victory at that table adds to its jackpot. Server and games reckon alike.</summary>
    public long IncreaseOf(TableConfig table)
    {
        var factor = table.coinsFeverMultiplierOverride > 0 ? table.coinsFeverMultiplierOverride : Math.Round((double)multiplier, 1);
        return (long)Math.Round(factor * table.CoinJackpot, Math.Abs(coinsRounding), MidpointRounding.AwayFromZero) - table.CoinJackpot;
    }
}

public enum CoinsFeverState
{
    /// <summary>The player hasn't got so far yet.</summary>
    Inactive = 0,

    Playable = 1,

    /// <summary>Between two events.</summary>
    Waiting = 2,

    /// <summary>It is over, and can be prolonged.</summary>
    Extendable = 3,

    Extended = 4,

    /// <summary>A fever of the player's own, beside the events.</summary>
    Custom = 5,
}

public sealed class CoinsFeverDataInput : BaseDataInput
{
    public override string EventName => "CoinsFever_GetData";
}

/// <summary>How the event stands for the player. It also comes as push 1010.</summary>
public sealed class CoinsFeverDataOutput : BaseDataOutput
{
    /// <summary>The name of a <see cref="CoinsFeverState"/>.</summary>
    public string state = "";

    public string eventId = "";

    /// <summary>The span of this state, not of the event.</summary>
    public TimeWindowPhase? window;

    public int extensionCounter;

    /// <summary>The player's bracket, for analytics.</summary>
    public int coinsSpentSegment;

    /// <summary>Only while it is extended.</summary>
    public string extensionEndDate = "";

    /// <summary>Only for a fever of the player's own.</summary>
    public string endDate = "";

    public override string ToString() => $"state: {state}, eventId: {eventId}, window: {window?.start} - {window?.end}, "
        + $"extensionCounter: {extensionCounter}, coinsSpentSegment: {coinsSpentSegment}, extensionEndDate: {extensionEndDate}, endDate: {endDate}";
}
