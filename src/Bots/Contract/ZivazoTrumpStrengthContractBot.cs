namespace AIContract.Bots;

/// <summary>Counts trumps alone. A partner who holds more of them than the bidder counts for half.</summary>
public sealed class ZivazoTrumpStrengthContractBot(int targetScore) : AbstractZivazoContractBot(targetScore)
{
    public override int EvaluateContractScore(SuitType trumpSuit, List<Card> playerHand, List<Card> companionHand)
    {
        var own = CalcTrumpScore(trumpSuit, playerHand);
        var companion = CalcTrumpScore(trumpSuit, companionHand);
        return own + (own < companion ? companion / 2 : companion);
    }
}
