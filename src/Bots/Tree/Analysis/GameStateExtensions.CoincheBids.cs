/*
 * Turns a hand into a bid, or into null when it supports none. No trump and all trump are rated by
 * counting top cards and suits that hold both top ranks. A trump suit goes down a ladder of three
 * methods, from General to 80, each handing the hand on when none of its rules match, so the first
 * match is the highest level. The PK methods start from the same bids and drop a modest one when
 * the opponents' cards look too strong for it.
 */
namespace AIDecisionTree.Core;

/// <summary>
/// The highest Coinche contract a hand supports without trumps, with every suit as trump, and in each suit.
/// A declaration raises a bid by one step.
/// </summary>
public static partial class GameStateExtensions
{
    public static JePrendsContractCoinche? CalcCoincheSAContract(
        this GameState gameState, int playerID, List<Card> playerHand, bool hasDeclaration) =>
        BidOnMasters(playerID, playerHand, CardRank.Ace, CardRank.Ten, ContractSuit.NoTrump, hasDeclaration);

    public static JePrendsContractCoinche? CalcCoincheTAContract(
        this GameState gameState, int playerID, List<Card> playerHand, bool hasDeclaration) =>
        BidOnMasters(playerID, playerHand, CardRank.Jack, CardRank.Nine, ContractSuit.AllTrump, hasDeclaration);

    /// <summary>
    /// Each suit is rated on its own and the bids are folded in the order of Seats.Suits. Of equal
    /// bids the later suit wins, and the result is null only if no suit gives a bid.
    /// </summary>
    public static JePrendsContractCoinche? CalcCoincheTrumpContract(
        this GameState gameState, int playerID, List<Card> playerHand, bool hasDeclaration) =>
        Seats.Suits.Select(suit => gameState.CalcCoincheTrumpContractForSuit(playerID, playerHand, suit, hasDeclaration))
            .Aggregate(ChooseCoincheContract);

    public static JePrendsContractCoinche? CalcCoincheTrumpContractForSuit(
        this GameState gameState, int playerID, List<Card> playerHand, SuitType trump, bool hasDeclaration)
    {
        var trumps = playerHand.FindAll(card => card.Suit == trump);
        // Holds an entry for every rank, true or false, so the ladder can index it without
        // checking for a missing key.
        var ownedTrumps = Enum.GetValues<CardRank>().ToDictionary(rank => rank, rank => trumps.Exists(card => card.Rank == rank));
        var aces = playerHand.Count(card => card.Suit != trump && card.Rank == CardRank.Ace);
        // A ten counts as guarded only beside a card of its suit other than the ace. Ace and ten
        // alone give one ace and no guarded ten; ace, ten and eight give one of each, which
        // already makes a strong side.
        var guardedTens = playerHand.Count(card => card.Suit != trump && card.Rank == CardRank.Ten
            && playerHand.Exists(guard => guard.Suit == card.Suit && guard.Rank is not (CardRank.Ten or CardRank.Ace)));
        return gameState.EvaluateTrumpContractLevels(playerID, trump, trumps.Count, ownedTrumps, aces, guardedTens, hasDeclaration);
    }

    public static JePrendsContractCoinche? EvaluateTrumpContractLevels(this GameState gameState, int playerID, SuitType trump,
        int trumpCount, Dictionary<CardRank, bool> ownedTrumps, int noTrumpAcesCount, int noTrump10OthersCount, bool hasDeclaration)
    {
        // The two top levels come first and ignore a declaration. Past this test the next one can
        // only mean seven trumps, with the jack and an ace beside them.
        if (trumpCount == 8)
            return Bid(playerID, TargetScoreZivazoCoinche.General, trump);
        if (noTrumpAcesCount >= 1 && trumpCount >= 7 && ownedTrumps[CardRank.Jack])
            return Bid(playerID, TargetScoreZivazoCoinche.Capot, trump);

        var hasStrongSide = noTrumpAcesCount + noTrump10OthersCount >= 2;
        // Jack and nine together are required, and the fewer the trumps, the more must come with
        // them. Jack, nine and ace of trumps with one side ace and one guarded ten make 1 + 1 = 2,
        // a strong side, hence 110, or 120 with a declaration. Take away the ten and the hand
        // drops to the next method, which gives 90.
        if (ownedTrumps[CardRank.Jack] && ownedTrumps[CardRank.Nine]
            && (trumpCount >= 5
                || (trumpCount >= 4 && (ownedTrumps[CardRank.Ace] || ownedTrumps[CardRank.Ten]))
                || (ownedTrumps[CardRank.Ace] && hasStrongSide)))
            return Bid(playerID, hasDeclaration ? TargetScoreZivazoCoinche.A120 : TargetScoreZivazoCoinche.A110, trump);

        return gameState.EvaluateTrumpContract100And90Levels(
            playerID, trump, trumpCount, ownedTrumps, noTrumpAcesCount, noTrump10OthersCount, hasDeclaration);
    }

    public static JePrendsContractCoinche? EvaluateTrumpContract100And90Levels(this GameState gameState, int playerID, SuitType trump,
        int trumpCount, Dictionary<CardRank, bool> ownedTrumps, int noTrumpAcesCount, int noTrump10OthersCount, bool hasDeclaration)
    {
        var (jack, nine, ace, ten) = Masters(ownedTrumps);
        var hasSide = noTrumpAcesCount >= 1 || noTrump10OthersCount >= 1;
        // Four trumps need help from a side suit, whereas five with king and queen need none.
        if ((trumpCount >= 4 && hasSide && ((jack && (nine || ace || ten)) || (nine && ace && ten)))
            || (trumpCount >= 5 && ownedTrumps[CardRank.King] && ownedTrumps[CardRank.Queen]))
            return Bid(playerID, hasDeclaration ? TargetScoreZivazoCoinche.A110 : TargetScoreZivazoCoinche.A100, trump);
        // The second alternative asks for no side card: nine, ten, eight and seven of trumps are
        // enough for 90. This must stay below the test for 100, which many of the same hands also
        // meet.
        if ((jack && nine && ace && hasSide) || (nine && (ace || ten) && trumpCount >= 4))
            return Bid(playerID, hasDeclaration ? TargetScoreZivazoCoinche.A100 : TargetScoreZivazoCoinche.A90, trump);

        return gameState.EvaluateTrumpContract80Level(
            playerID, trump, trumpCount, ownedTrumps, noTrumpAcesCount, noTrump10OthersCount, hasDeclaration);
    }

    public static JePrendsContractCoinche? EvaluateTrumpContract80Level(this GameState gameState, int playerID, SuitType trump,
        int trumpCount, Dictionary<CardRank, bool> ownedTrumps, int noTrumpAcesCount, int noTrump10OthersCount, bool hasDeclaration)
    {
        var (jack, nine, ace, ten) = Masters(ownedTrumps);
        var (king, queen) = (ownedTrumps[CardRank.King], ownedTrumps[CardRank.Queen]);
        var hasSide = noTrumpAcesCount >= 1 || noTrump10OthersCount >= 1;
        var hasStrongSide = noTrumpAcesCount + noTrump10OthersCount >= 2;
        // The whole chain of alternatives is the condition of the ?: below it. Jack, ten and seven
        // of trumps with one side ace reach 80 by the second alternative. This is the bottom of
        // the ladder, so a hand that fails here gets null for this suit.
        return (jack && trumpCount >= 4 && hasStrongSide)
            || (trumpCount >= 3 && hasSide && ((jack && (nine || ace || ten)) || (nine && ace)))
            || (ace && ten && king && trumpCount >= 4 && hasStrongSide)
            || (ace && king && queen && trumpCount >= 5)
            ? Bid(playerID, hasDeclaration ? TargetScoreZivazoCoinche.A90 : TargetScoreZivazoCoinche.A80, trump)
            : null;
    }

    /// <summary>The higher bid, the second of two equal ones, or the one there is.</summary>
    public static JePrendsContractCoinche? ChooseCoincheContract(JePrendsContractCoinche? c1, JePrendsContractCoinche? c2) =>
        c1 is null ? c2
        : c2 is null || c1.Value > c2.Value ? c1
        : c2;

    /// <summary>
    /// A bid above 90 stands untested, including one that a declaration has lifted there. A lower
    /// one survives if the opponents have at most one ace and no ace-ten pair, or fewer aces than
    /// the player: two against three will do.
    /// </summary>
    public static JePrendsContractCoinche? PKCalcCoincheSAContract(
        this GameState gameState, int playerID, List<Card> playerHand, bool hasDeclaration) =>
        gameState.CalcCoincheSAContract(playerID, playerHand, hasDeclaration) is { } bid
        && (bid.Value > TargetScoreZivazoCoinche.A90
            || (gameState.CountOpponentAces(playerID) <= 1 && gameState.CountOpponentAceTenPairs(playerID) == 0)
            || gameState.CountOpponentAces(playerID) < Count(playerHand, CardRank.Ace))
            ? bid
            : null;

    /// <summary>
    /// The same test as for no trump, with jacks in place of aces and the nine in place of the ten.
    /// </summary>
    public static JePrendsContractCoinche? PKCalcCoincheTAContract(
        this GameState gameState, int playerID, List<Card> playerHand, bool hasDeclaration) =>
        gameState.CalcCoincheTAContract(playerID, playerHand, hasDeclaration) is { } bid
        && (bid.Value > TargetScoreZivazoCoinche.A90
            || (gameState.CountOpponentJacks(playerID) <= 1 && gameState.CountOpponentJackNinePairs(playerID) == 0)
            || gameState.CountOpponentJacks(playerID) < Count(playerHand, CardRank.Jack))
            ? bid
            : null;

    public static JePrendsContractCoinche? PKCalcCoincheTrumpContract(
        this GameState gameState, int playerID, List<Card> playerHand, bool hasDeclaration)
    {
        if (gameState.CalcCoincheTrumpContract(playerID, playerHand, hasDeclaration) is not { } bid)
            return null;
        // Reverses the cast in Bid, so SuitType and ContractSuit must keep the same numbers for
        // the four suits. The bid comes from the suit ladder and therefore names a real suit.
        var trump = (SuitType)bid.Trump;
        // The opponents may be up to a fifth stronger in trumps: against 10 for the player, 12
        // still passes and 13 does not. Holding both jack and nine overrides the comparison.
        return bid.Value > TargetScoreZivazoCoinche.A90
            || gameState.CalculateOpponentTrumpStrength(trump) <= 1.2f * CalculatePlayerTrumpStrength(playerHand, trump)
            || HoldsJackAndNine(playerHand, trump)
            ? bid
            : null;
    }

    public static int CountOpponentAces(this GameState gameState, int playerID) => Count(gameState.OpposingCards(playerID), CardRank.Ace);

    public static int CountOpponentJacks(this GameState gameState, int playerID) => Count(gameState.OpposingCards(playerID), CardRank.Jack);

    /// <summary>
    /// The opponents' cards are pooled before pairs are counted, so an ace in one hand and the ten
    /// of that suit in the other count as a pair.
    /// </summary>
    public static int CountOpponentAceTenPairs(this GameState gameState, int playerID) =>
        CountPairs(gameState.OpposingCards(playerID), CardRank.Ace, CardRank.Ten);

    public static int CountOpponentJackNinePairs(this GameState gameState, int playerID) =>
        CountPairs(gameState.OpposingCards(playerID), CardRank.Jack, CardRank.Nine);

    /// <summary>No trump and all trump are judged alike, by their two highest ranks.</summary>
    static JePrendsContractCoinche? BidOnMasters(
        int playerID, List<Card> hand, CardRank highest, CardRank second, ContractSuit suit, bool hasDeclaration) =>
        CoincheBids.RatePairs(Count(hand, highest), CountPairs(hand, highest, second)) is { } rating
            ? new() { PlayerId = playerID, Value = CoincheBids.WithDeclaration(rating, hasDeclaration), Trump = suit }
            : null;

    static JePrendsContractCoinche Bid(int playerID, TargetScoreZivazoCoinche value, SuitType trump) =>
        new() { PlayerId = playerID, Value = value, Trump = (ContractSuit)trump };

    static (bool Jack, bool Nine, bool Ace, bool Ten) Masters(Dictionary<CardRank, bool> ownedTrumps) =>
        (ownedTrumps[CardRank.Jack], ownedTrumps[CardRank.Nine], ownedTrumps[CardRank.Ace], ownedTrumps[CardRank.Ten]);

    static List<Card> OpposingCards(this GameState gameState, int playerID) =>
        [.. gameState.OpposingHands(playerID).SelectMany(hand => hand)];

    static int Count(List<Card> cards, CardRank rank) => cards.Count(card => card.Rank == rank);

    /// <summary>
    /// Counts suits, so each adds at most one and the result lies between zero and the number of
    /// suits.
    /// </summary>
    internal static int CountPairs(List<Card> cards, CardRank first, CardRank second) =>
        Seats.Suits.Count(suit => HoldsPair(cards, suit, first, second));
}
