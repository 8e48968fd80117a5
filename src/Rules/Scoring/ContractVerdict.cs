namespace Harbinet.Zivazo.Core.Rules;

/// <summary>That a contract was made, or the first of its conditions that the takers missed.</summary>
public enum ContractVerdict
{
    Made,
    GeneralMissed,
    CapotMissed,
    BidMissed,

    /// <summary>Coinche only: declarations don't make up for fewer than 82 points in cards and last trick.</summary>
    TooFewInCards,

    /// <summary>The others have as many points, or more.</summary>
    NotAhead,
}
