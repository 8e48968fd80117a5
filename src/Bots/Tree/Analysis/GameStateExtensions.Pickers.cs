using AIDecisionTree.PKSimpleBot;

namespace AIDecisionTree.Core;

/// <summary>
/// Pickers: each takes one card from the hand by a simple criterion. When the rules refuse that card the answer is
/// none, even if another would have been allowed. Of equal cards the first in the hand is taken.
/// </summary>
public static partial class GameStateExtensions
{
    public static PlayCard? LookForMaxTrump(
        this GameState gameState, int playerId, IActionValidator actionValidator, IScoreCalculator scoreCalculator) =>
        gameState.Find(playerId, actionValidator, gameState.TrumpsOf(playerId).MaxBy(gameState.RankBy(scoreCalculator)));

    public static PlayCard? LookForMinTrump(
        this GameState gameState, int playerId, IActionValidator actionValidator, IScoreCalculator scoreCalculator) =>
        gameState.Find(playerId, actionValidator, gameState.TrumpsOf(playerId).MinBy(gameState.RankBy(scoreCalculator)));

    /// <summary>The lowest trump that beats the trump now winning the trick.</summary>
    public static PlayCard? Overtrump(
        this GameState gameState, int playerId, IActionValidator actionValidator, IScoreCalculator scoreCalculator) =>
        gameState.Find(playerId, actionValidator, gameState.Overtrumps(playerId, scoreCalculator).FirstOrDefault());

    /// <summary>The lowest overtrump that no opponent still to play can beat.</summary>
    public static PlayCard? PKOvertrump(
        this GameState gameState, int playerId, IActionValidator actionValidator, IScoreCalculator scoreCalculator)
    {
        var rank = gameState.RankBy(scoreCalculator);
        var safe = gameState.Overtrumps(playerId, scoreCalculator).FirstOrDefault(card => gameState.OpponentsStillToPlay(playerId)
            .All(opponent => !gameState.Holds(opponent, other => other.Suit == card.Suit && rank(other) > rank(card))));
        return gameState.Find(playerId, actionValidator, safe);
    }

    /// <summary>The plain ace of the longest suit.</summary>
    public static PlayCard? LookForNotTrumpAces(this GameState gameState, int playerId, IActionValidator actionValidator)
    {
        if (gameState.contract!.AllTrump)
            return null;
        var hand = Seats.CardsOf(gameState, playerId);
        var ace = hand.FindAll(card => card.Rank == CardRank.Ace && card.Suit != gameState.Trump())
            .MaxBy(card => ZivazoCardEvaluationUtilities.GetSuitLength(hand, card.Suit));
        return gameState.Find(playerId, actionValidator, ace);
    }

    public static PlayCard? LookForMaxOnSameSuit(
        this GameState gameState, int playerId, IActionValidator actionValidator, IScoreCalculator scoreCalculator) =>
        gameState.CurrentSuit is { } ledSuit
            ? gameState.Find(playerId, actionValidator, Seats.CardsOf(gameState, playerId)
                .FindAll(card => card.Suit == ledSuit).MaxBy(gameState.RankBy(scoreCalculator)))
            : null;

    /// <summary>The highest card of the led suit, if it ranks above the card now winning the trick.</summary>
    public static PlayCard? LookIfAnyMaxOnSameSuit(
        this GameState gameState, int playerId, IActionValidator actionValidator, IScoreCalculator scoreCalculator)
    {
        var rank = gameState.RankBy(scoreCalculator);
        return gameState.LookForMaxOnSameSuit(playerId, actionValidator, scoreCalculator) is { } found
            && gameState.GetCurrentWinningCard() is { } winning && rank(found.ToCard()) > rank(winning) ? found : null;
    }

    /// <summary>The highest card of the led suit, if no opponent still to play holds a higher one.</summary>
    public static PlayCard? PKLookIfAnyMaxOnSameSuit(
        this GameState gameState, int playerId, IActionValidator actionValidator, IScoreCalculator scoreCalculator)
    {
        if (gameState.LookForMaxOnSameSuit(playerId, actionValidator, scoreCalculator) is not { } found)
            return null;
        var rank = gameState.RankBy(scoreCalculator);
        var card = found.ToCard();
        return gameState.OpponentsStillToPlay(playerId).Any(opponent =>
            gameState.Holds(opponent, other => other.Suit == card.Suit && rank(other) > rank(card))) ? null : found;
    }

    /// <summary>The richest plain card outside the excluded suit.</summary>
    public static PlayCard? LookForMaxPointsOnAnotherSuitNotTrump(
        this GameState gameState, int playerId, IActionValidator actionValidator, SuitType excludeSuit)
    {
        var trump = gameState.Trump();
        return gameState.Find(playerId, actionValidator, Seats.CardsOf(gameState, playerId)
            .FindAll(card => card.Suit != excludeSuit && card.Suit != trump)
            .MaxBy(card => ZivazoCardEvaluationUtilities.GetCardPointValue(card, trump)));
    }

    /// <summary>The same card, if no opponent still to play could trump it.</summary>
    public static PlayCard? PKLookForMaxPointsOnAnotherSuitNotTrump(
        this GameState gameState, int playerId, IActionValidator actionValidator, SuitType excludeSuit)
    {
        if (gameState.LookForMaxPointsOnAnotherSuitNotTrump(playerId, actionValidator, excludeSuit) is not { } found)
            return null;
        return gameState.OpponentsStillToPlay(playerId).Any(opponent =>
            !gameState.Holds(opponent, card => card.Suit == found.ToCard().Suit)
            && gameState.Holds(opponent, card => card.Suit == gameState.Trump())) ? null : found;
    }

    /// <summary>For each plain suit the card of highest <see cref="CardRank"/>, in which the ten stands below the jack.</summary>
    public static List<Card> GetStrongestCardsInHand(
        this GameState gameState, List<Card> playedCards, PlayerHand playerHand, List<CardRank>? excludedRanks) =>
        [.. gameState.GetCards(playerHand.cardList)
            .Where(card => card.Suit != gameState.Trump() && excludedRanks?.Contains(card.Rank) != true && !playedCards.Contains(card))
            .GroupBy(card => card.Suit)
            .OrderBy(suit => suit.Key)
            .Select(suit => suit.MaxBy(card => card.Rank)!)];

    /// <summary>Of the cards that may be played, the one whose suit has been played most.</summary>
    public static PlayCard? LookForStrongestCardWithLessCards(this GameState gameState, int playerId,
        List<Card> strongestCards, Dictionary<SuitType, int> playedCardsCounters, IActionValidator actionValidator) =>
        strongestCards.Select(card => Seats.LegalPlay(gameState, playerId, card.Id, actionValidator))
            .OfType<PlayCard>()
            .MaxBy(move => playedCardsCounters[move.ToCard().Suit]);

    /// <summary>Of one card id for each suit, the one of the longest suit in the hand, the later on equal length; else -1.</summary>
    public static int LookForCardWithMoreCards(
        this GameState gameState, PlayerHand playerHand, int? hearts, int? diamonds, int? clubs, int? spades)
    {
        var hand = gameState.GetCards(playerHand.cardList);
        int?[] candidates = [hearts, diamonds, clubs, spades];
        return Enumerable.Reverse(Seats.Suits)
            .Select(suit => candidates[(int)suit] is { } cardId
                ? (cardId, length: ZivazoCardEvaluationUtilities.GetSuitLength(hand, suit))
                : (cardId: -1, length: 0))
            .MaxBy(candidate => candidate.length).cardId;
    }

    public static int? GetMaxCardInHandOnASuit(
        this GameState gameState, PlayerHand playerHand, SuitType suit, IScoreCalculator scoreCalculator) =>
        gameState.GetCards(playerHand.cardList).FindAll(card => card.Suit == suit).MaxBy(gameState.RankBy(scoreCalculator))?.Id;

    public static int? GetMinCardInHandOnASuit(
        this GameState gameState, PlayerHand playerHand, SuitType suit, IScoreCalculator scoreCalculator) =>
        gameState.GetCards(playerHand.cardList).FindAll(card => card.Suit == suit).MinBy(gameState.RankBy(scoreCalculator))?.Id;

    static PlayCard? Find(this GameState gameState, int playerId, IActionValidator actionValidator, Card? card) =>
        card is null ? null : Seats.LegalPlay(gameState, playerId, card.Id, actionValidator);

    static List<Card> TrumpsOf(this GameState gameState, int playerId) =>
        Seats.CardsOf(gameState, playerId).FindAll(card => card.Suit == gameState.Trump());

    static Func<Card, int> RankBy(this GameState gameState, IScoreCalculator scoreCalculator) =>
        card => scoreCalculator.GetCardRank(card, gameState.contract!);

    static IEnumerable<Card> Overtrumps(this GameState gameState, int playerId, IScoreCalculator scoreCalculator)
    {
        var rank = gameState.RankBy(scoreCalculator);
        return gameState.GetCurrentWinningCard() is { } winning && winning.Suit == gameState.Trump()
            ? gameState.TrumpsOf(playerId).FindAll(card => rank(card) > rank(winning)).OrderBy(rank)
            : [];
    }
}
