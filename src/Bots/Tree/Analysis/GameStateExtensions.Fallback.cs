/*
 * Chooses a card when the rules of the tree have given none. Both methods start from LegalCards
 * and return null only if that list is empty. One narrows it to the weakest card of each suit and
 * prefers to shed from a long suit; the other sorts by points and looks at the opponents' suit
 * lengths.
 */
using AIDecisionTree.PKSimpleBot;

namespace AIDecisionTree.Core;

/// <summary>The card to play when no rule applied: in principle the cheapest. There is one as long as any card is legal.</summary>
public static partial class GameStateExtensions
{
    public static PlayCard? EnhancedFallbackMove(this GameState gameState, int playerId, PlayerHand playerHand,
        IActionValidator actionValidator, IScoreCalculator scoreCalculator, int winningSuit)
    {
        // Sorting must come before grouping: GroupBy keeps the order within a group, so First is
        // the weakest card of its suit.
        var lowestCards = gameState.LegalCards(playerId, playerHand, actionValidator)
            .Select(card => new ZivazoComparableCard(card, gameState.contract!, gameState.gameMode, winningSuit))
            .Order()
            .GroupBy(comparable => comparable.card.Suit)
            .OrderBy(suit => suit.Key)
            .Select(suit => suit.First())
            .ToList();
        if (lowestCards.Count == 0)
            return null;

        var worthless = lowestCards.ConvertAll(comparable => comparable.card)
            .FindAll(card => scoreCalculator.GetCardScore(card, gameState.contract!) == 0);
        // One worthless plain card is enough to let suit length decide among all worthless
        // candidates. At least one id is then present with a length above zero, so the -1 of
        // LookForCardWithMoreCards cannot win. Otherwise the weakest card as ranked inside the
        // trick goes.
        var cardId = worthless.Exists(card => card.Suit != gameState.Trump())
            ? gameState.LookForCardWithMoreCards(playerHand,
                OfSuit(SuitType.Hearts), OfSuit(SuitType.Diamonds), OfSuit(SuitType.Clubs), OfSuit(SuitType.Spades))
            : lowestCards.Min()!.card.Id;
        return new PlayCard { PlayerId = playerId, SelectedCard = cardId };

        int? OfSuit(SuitType suit) => worthless.Find(card => card.Suit == suit)?.Id;
    }

    /// <summary>The cheapest card, of the suit in which the opponents hold least.</summary>
    public static PlayCard? PKEnhancedFallbackMove(this GameState gameState, int playerId, PlayerHand playerHand,
        IActionValidator actionValidator, IScoreCalculator scoreCalculator, int winningSuit)
    {
        // Points decide first; the opponents' count matters only between equal points, and after
        // that the order in the hand.
        var cheapest = gameState.LegalCards(playerId, playerHand, actionValidator)
            .OrderBy(card => ZivazoCardEvaluationUtilities.GetCardPointValue(card, gameState.Trump()))
            .ThenBy(card => gameState.GetOpponentCardCountInSuit(playerId, card.Suit))
            .FirstOrDefault();
        return cheapest is null ? null : new PlayCard { PlayerId = playerId, SelectedCard = cheapest.Id };
    }

    static List<Card> LegalCards(this GameState gameState, int playerId, PlayerHand playerHand, IActionValidator actionValidator) =>
        gameState.GetCards(playerHand.cardList).FindAll(card => Seats.LegalPlay(gameState, playerId, card.Id, actionValidator) is not null);
}
