/*
 * Carries facts about a deal for other code to fill in and read; it checks nothing and does not
 * keep its properties consistent with each other.
 */
using Harbinet.Zivazo.Core.DataModel;

namespace AIDecisionTree.PKSimpleBot;

/// <summary>A summary of a deal with all hands open.</summary>
public sealed class PerfectInfoContext
{
    public Dictionary<int, List<Card>> AllPlayerHands { get; set; } = [];
    public Dictionary<SuitType, int> TrumpDistribution { get; set; } = [];
    public Dictionary<int, Dictionary<SuitType, int>> PlayerSuitCounts { get; set; } = [];
    public List<Card> RemainingHighValueCards { get; set; } = [];
    public bool[] PlayersOutOfSuit { get; set; } = new bool[4];
    public int TrickPosition { get; set; }
    public int PartnerPosition { get; set; }
    public Card? PartnerCard { get; set; }
    public bool IsTeamSubscriber { get; set; }
    public int EstimatedTricksRemaining { get; set; }
    /// <summary>
    /// Computed on each read, so it is also true on a new instance, where the estimate is still 0.
    /// </summary>
    public bool IsLastTrick => EstimatedTricksRemaining < 2;
}
