/*
 * Rates cards by points and by rank through tables indexed by the numeric value of the card's
 * rank, so the entries must stay in enum order. The trump suit picks the points table, and the
 * trick comparison builds on the two rank functions. Nothing is kept between calls.
 */
namespace AIDecisionTree.PKSimpleBot;

/// <summary>
/// The card tables of the decision-tree bots. They order cards for these bots only: the rules have tables of their
/// own, in which, unlike here, the trump eight beats the trump seven.
/// </summary>
public static class ZivazoCardEvaluationUtilities
{
    // By CardRank.
    static readonly int[] TrumpPoints = [0, 0, 14, 10, 20, 3, 4, 11];
    static readonly int[] PlainPoints = [0, 0, 0, 10, 2, 3, 4, 11];
    /// <summary>
    /// Starts at 1 because a card outside trumps is ranked 0; the two lowest trumps share that 1,
    /// so neither outranks the other.
    /// </summary>
    static readonly int[] TrumpRanks = [1, 1, 14, 10, 20, 3, 4, 11];
    /// <summary>
    /// The ten, at 13, sits between the king at 12 and the ace at 14.
    /// </summary>
    static readonly int[] NormalRanks = [7, 8, 9, 13, 10, 11, 12, 14];

    public static int GetCardPointValue(Card card, SuitType trump) =>
        (card.Suit == trump ? TrumpPoints : PlainPoints)[(int)card.Rank];

    public static int GetTrumpRank(Card card, SuitType trump) => card.Suit == trump ? TrumpRanks[(int)card.Rank] : 0;

    public static int GetNormalRank(Card card) => NormalRanks[(int)card.Rank];

    /// <summary>
    /// The offsets keep three bands apart: trumps 1001 to 1020, the led suit 107 to 114, the rest 7
    /// to 14. The lowest trump therefore still beats the led ace.
    /// </summary>
    public static int GetCardRankForTrickWinning(Card card, SuitType ledSuit, SuitType trump) =>
        card.Suit == trump ? 1000 + GetTrumpRank(card, trump)
        : card.Suit == ledSuit ? 100 + GetNormalRank(card)
        : GetNormalRank(card);

    public static bool CanBeatCard(Card ourCard, Card theirCard, SuitType ledSuit, SuitType trump) =>
        GetCardRankForTrickWinning(ourCard, ledSuit, trump) > GetCardRankForTrickWinning(theirCard, ledSuit, trump);

    public static int CalculateTrickValue(List<Card> currentTrick, Card? additionalCard, SuitType trump) =>
        currentTrick.Sum(card => GetCardPointValue(card, trump))
        + (additionalCard is null ? 0 : GetCardPointValue(additionalCard, trump));

    public static int GetSuitLength(List<Card> hand, SuitType suit) => hand.Count(card => card.Suit == suit);

    /// <summary>
    /// Besides trumps this admits plain aces and tens; no other plain card is worth more than 4.
    /// </summary>
    public static bool IsCardStrategicallyImportant(Card card, SuitType trump) =>
        GetCardPointValue(card, trump) > 9 || card.Rank is CardRank.Ace or CardRank.Ten || card.Suit == trump;

    /// <summary>
    /// Lead and support of the partner tie at 1000, and overtrumping ranks above an ace lead
    /// although it is listed after it.
    /// </summary>
    public static class StrategicPriorities
    {
        public const int GUARANTEED_WIN = 1500;
        public const int HIGH_PRIORITY = 1200;
        public const int TRUMP_LEAD = 1000;
        public const int TEAMMATE_SUPPORT = 1000;
        public const int ACE_LEAD = 800;
        public const int OVERTRUMP = 900;
        public const int MEDIUM_PRIORITY = 600;
        public const int CONSERVATIVE_PLAY = 400;
        public const int LOW_PRIORITY = 200;
        public const int FALLBACK = 100;
    }
}
