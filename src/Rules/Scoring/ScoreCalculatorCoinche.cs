using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>Adds the cards of an all-trump and a no-trump contract, where no suit beats the suit that was led.</summary>
public sealed class ScoreCalculatorCoinche : ScoreCalculatorBase
{
#pragma warning disable format // One rank below the other.
    // Indexed by rank:                           7  8  9  10   J  Q  K   A
    static readonly int[] AllTrumpPoints =       [0, 0, 9,  5, 14, 2, 3,  7];
    static readonly int[] NoTrumpPoints =        [0, 0, 0, 10,  2, 3, 4, 19];
#pragma warning restore format

    public override int GetCardScore(Card? card, Contract contract)
    {
        if (card is null)
            return 0;
        if (contract.AllTrump)
            return AllTrumpPoints[(int)card.Rank];
        return contract.NoTrump ? NoTrumpPoints[(int)card.Rank] : base.GetCardScore(card, contract);
    }

    public override int GetCardRank(Card? card, Contract contract)
    {
        if (card is null)
            return 0;
        if (contract.AllTrump)
            return TrumpSuitStrength[(int)card.Rank];
        return contract.NoTrump ? PlainSuitStrength[(int)card.Rank] : GetCardRank(card, contract.Trump);
    }

    public override int CalculateWinnerID(Trick trick, Contract contract)
    {
        RequireTrick(trick);
        return contract.AllTrump || contract.NoTrump ? StrongestOfLedSuit(trick, contract) : base.CalculateWinnerID(trick, contract);
    }
}
