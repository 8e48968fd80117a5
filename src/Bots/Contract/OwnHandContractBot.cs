namespace AIContract.Bots;

/// <summary>
/// Bids in Zivazo by its own cards alone. It takes whatever the rule bot would, and also a suit of three in which it has the
/// jack or the nine, if that and its aces are worth it; else every third deal would find nobody.
/// </summary>
public sealed class OwnHandContractBot(int targetScore = OwnHandContractBot.UsualTarget) : AbstractZivazoContractBot(targetScore)
{
    /// <summary>From here on one deal in eight is thrown in, and one taker in six fails. `bench arena company` measures both.</summary>
    public const int UsualTarget = 30;

    const int LeastTrumps = 3;
    const int WorthOfTrump = 3;
    const int WorthOfAce = 6;

    public override int EvaluateContractScore(SuitType trumpSuit, List<Card> playerHand, List<Card> companionHand)
    {
        var trumps = SuitAnalysis.Of(playerHand, trumpSuit);
        var plainAces = playerHand.Count(card => card.Rank == CardRank.Ace && card.Suit != trumpSuit);
        var worth = CalcTrumpScore(trumpSuit, playerHand) + WorthOfTrump * trumps.CardCount + WorthOfAce * plainAces;
        if (ZivazoTake.IsStrongEnough(trumpSuit, playerHand))
            return Math.Max(worth, _targetScore);
        return trumps.CardCount >= LeastTrumps && (trumps.HasJack || trumps.HasNine) ? worth : 0;
    }
}
