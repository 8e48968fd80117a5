/*
 * Judges a hand's trumps for bidding and turns a decision into a checked bid. One test looks at
 * the hand alone; its PK twin then weighs the trumps of the other team, found through the current
 * player, against it. Both strengths come from one weight table, so they compare directly.
 */
namespace AIDecisionTree.Core;

/// <summary>Whether a hand is strong enough to take the contract in Zivazo, and how strong its trumps are.</summary>
public static partial class GameStateExtensions
{
    // By CardRank.
    static readonly float[] TrumpWeights = [1f, 2f, 14f, 10f, 20f, 3f, 4f, 11f];

    public static bool ZivazoShouldTakeContract(this GameState gameState, SuitType trumpSeed, List<Card> playerHand) =>
        ZivazoTake.IsStrongEnough(trumpSeed, playerHand);

    /// <summary>The same, unless the opponents' trumps are clearly better than ours.</summary>
    public static bool PKZivazoShouldTakeContract(this GameState gameState, SuitType trumpSeed, List<Card> playerHand)
    {
        if (!gameState.ZivazoShouldTakeContract(trumpSeed, playerHand))
            return false;
        // The opponents may be up to 30 percent stronger: with 20 on our side, 25 against us still
        // passes and 27 does not. Four trumps, or jack and nine together, pass whatever the others
        // hold. The opponents are those of the current player, so the hand has to come from that
        // player's side.
        return gameState.CalculateOpponentTrumpStrength(trumpSeed) <= CalculatePlayerTrumpStrength(playerHand, trumpSeed) * 1.3f
            || playerHand.Count(card => card.Suit == trumpSeed) > 3
            || HoldsJackAndNine(playerHand, trumpSeed);
    }

    /// <summary>
    /// Jack and nine give 20 + 14 = 34; a hand without the suit gives 0.
    /// </summary>
    public static float CalculatePlayerTrumpStrength(List<Card> playerHand, SuitType trumpSuit) =>
        playerHand.Where(card => card.Suit == trumpSuit).Sum(card => TrumpWeights[(int)card.Rank]);

    /// <summary>The trumps held against the player whose turn it is.</summary>
    public static float CalculateOpponentTrumpStrength(this GameState gameState, SuitType trumpSuit) =>
        gameState.OpposingHands(gameState.currentPlayerId).Sum(hand => CalculatePlayerTrumpStrength(hand, trumpSuit));

    public static ContractProposalZivazo? CreateValidZivazoContractProposal(
        this GameState gameState, int playerId, bool pass, SuitType trump, int cardId, IActionValidator actionValidator)
    {
        // A pass goes through the validator like any other bid, and every verdict but Ok becomes
        // null.
        var bid = new ContractProposalZivazo { Subscriber = playerId, TargetScore = 0, Trump = trump, CardId = cardId, isPassed = pass };
        return bid.Accept(actionValidator, gameState) == ActionValidity.Ok ? bid : null;
    }

    static bool HoldsJackAndNine(List<Card> hand, SuitType suit) => HoldsPair(hand, suit, CardRank.Jack, CardRank.Nine);

    static bool HoldsPair(List<Card> cards, SuitType suit, CardRank first, CardRank second) =>
        cards.Exists(card => card.Suit == suit && card.Rank == first) && cards.Exists(card => card.Suit == suit && card.Rank == second);

    static IEnumerable<List<Card>> OpposingHands(this GameState gameState, int playerId) => gameState.players
        .Where(player => player.TeamId != gameState.players[playerId].TeamId)
        .Select(player => Seats.CardsOf(gameState, player.Id));
}
