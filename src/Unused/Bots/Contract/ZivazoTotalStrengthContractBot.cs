using Harbinet.Zivazo.Core.DataModel;

namespace AIContract.Bots;

/// <summary>Counts trumps in full and the other suits for a quarter, in both hands alike.</summary>
public sealed class ZivazoTotalStrengthContractBot(int targetScore) : AbstractZivazoContractBot(targetScore)
{
    const float SideSuitWeight = 0.25f;

    public override int EvaluateContractScore(SuitType trumpSuit, List<Card> playerHand, List<Card> companionHand) =>
        CalcTotalScore(trumpSuit, playerHand) + CalcTotalScore(trumpSuit, companionHand);

    public int CalcTotalScore(SuitType trumpSuit, List<Card> hand) =>
        Round(CalcTrumpScore(trumpSuit, hand) + SideSuitWeight * CalcNonTrumpScore(trumpSuit, hand));
}
