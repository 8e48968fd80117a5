/*
 * Answers questions about spent cards from two sources. The plain methods infer from completed
 * tricks and lists of played cards, while their PK counterparts look into the hands held in the
 * game state. The two validators join EvaluateIfPlayATrump to one or the other check and turn a
 * trump that should be kept into null, so a caller can go on to another rule. The private helpers
 * at the end carry the shared tests.
 */
using AIDecisionTree.PKSimpleBot;

namespace AIDecisionTree.Core;

/// <summary>What has been played, and what that leaves of the trumps.</summary>
public static partial class GameStateExtensions
{
    /// <summary>
    /// True once a trick led by the player's side has shown both opponents without the led suit and without a trump.
    /// </summary>
    public static bool CheckIfOpponentsFinishedTrumps(this GameState gameState, int playerId) =>
        gameState.gameTricks.Exists(trick =>
            trick.Discards.Count == 4
            && Seats.AreTeam(trick.Discards[0].PlayerID, playerId)
            && gameState.ShowsOutOfTrumps(trick, 1)
            && gameState.ShowsOutOfTrumps(trick, 3));

    /// <summary>
    /// Without a contract the answer is false, so no trump is held back on that account.
    /// </summary>
    public static bool PKCheckIfOpponentsFinishedTrumps(this GameState gameState, int playerId) =>
        gameState.contract is { } contract
        && Array.TrueForAll(OpponentsOf(playerId), opponent => !gameState.Holds(opponent, card => card.Suit == contract.Trump));

    /// <summary>Trumps are kept once the opponents have none; every other card may go.</summary>
    public static bool EvaluateIfPlayATrump(this GameState gameState, PlayCard? playCard, bool opponentsHaveFinishedTrumps) =>
        playCard is not null && !(opponentsHaveFinishedTrumps && playCard.ToCard().Suit == gameState.Trump());

    public static PlayCard? ValidateWithTrumpConservation(this GameState gameState, PlayCard? playCard, int playerId) =>
        gameState.EvaluateIfPlayATrump(playCard, gameState.CheckIfOpponentsFinishedTrumps(playerId)) ? playCard : null;

    public static PlayCard? PKValidateWithTrumpConservation(this GameState gameState, PlayCard? playCard, int playerId) =>
        gameState.EvaluateIfPlayATrump(playCard, gameState.PKCheckIfOpponentsFinishedTrumps(playerId)) ? playCard : null;

    /// <summary>
    /// Every suit gets an entry, zero if none of it was played, so callers can index without a
    /// check.
    /// </summary>
    public static Dictionary<SuitType, int> GetPlayedCardsCounters(this GameState gameState, List<Card> playedCards) =>
        Seats.Suits.ToDictionary(suit => suit, suit => playedCards.Count(card => card.Suit == suit));

    /// <summary>
    /// The plain suits worth leading after several rounds. The second list holds every suit of which three cards or
    /// more have gone and the player still has one; the first, those in which its single card has outlived the ace.
    /// </summary>
    public static (List<SuitType> SingleCardSuits, List<SuitType> Suits) AnalyzeSuitRounds(
        this GameState gameState, int playerId, int winningSuit)
    {
        var playedCards = gameState.PlayedCards();
        var counters = gameState.GetPlayedCardsCounters(playedCards);
        var hand = Seats.CardsOf(gameState, playerId);
        var (singleCardSuits, suits) = (new List<SuitType>(), new List<SuitType>());
        foreach (var suit in Seats.Suits)
        {
            var inHand = ZivazoCardEvaluationUtilities.GetSuitLength(hand, suit);
            // Trumps, suits with fewer than three cards gone and suits the player lacks are left
            // out of both lists.
            if (suit == gameState.Trump() || counters[suit] <= 2 || inHand == 0)
                continue;
            suits.Add(suit);
            // With four hearts gone, the ace among them, a lone king of hearts puts the suit in
            // both lists. The upper limit of five leaves at least two of the eight cards
            // elsewhere; with six gone the suit stays in the second list only.
            if (inHand == 1 && counters[suit] <= 5 && playedCards.Exists(card => card.Suit == suit && card.Rank == CardRank.Ace))
                singleCardSuits.Add(suit);
        }

        return (singleCardSuits, suits);
    }

    /// <summary>Whether every trump above the played one has gone.</summary>
    public static bool CheckIfIsTheStrongestTrump(
        this GameState gameState, List<Card> playedCards, PlayCard playCard, IScoreCalculator scoreCalculator)
    {
        var card = playCard.ToCard();
        if (card.Suit != gameState.Trump())
            return false;
        var rank = scoreCalculator.GetCardRank(card, gameState.contract!);
        // Nothing outranks the trump jack, so it needs no search. For another trump, each higher
        // one must be in playedCards; one still in the player's own hand counts as not gone. The
        // nine qualifies once the jack has been played, but not while the player keeps the jack.
        return card.Rank == CardRank.Jack || gameState.AllPlayed(playedCards,
            other => other.Suit == card.Suit && scoreCalculator.GetCardRank(other, gameState.contract!) > rank);
    }

    public static bool ImPlayingTheBestTrump(this GameState gameState, PlayCard? playCard, List<Card> playedCards) =>
        playCard is not null
        && playCard.ToCard().Suit == gameState.Trump()
        && gameState.AllPlayed(playedCards, other => gameState.IsHigherTrump(other, playCard.ToCard()));

    /// <summary>
    /// Looks through the hand of every player, the one to move included, so a higher trump of its
    /// own also makes this false.
    /// </summary>
    public static bool PKImPlayingTheBestTrump(this GameState gameState, PlayCard? playCard, List<Card> playedCards) =>
        playCard is not null
        && playCard.ToCard().Suit == gameState.Trump()
        && gameState.players.TrueForAll(player => !gameState.Holds(player.Id, other => gameState.IsHigherTrump(other, playCard.ToCard())));

    public static int GetOpponentCardCountInSuit(this GameState gameState, int playerId, SuitType suit) =>
        OpponentsOf(playerId).Sum(opponent => ZivazoCardEvaluationUtilities.GetSuitLength(Seats.CardsOf(gameState, opponent), suit));

    static bool ShowsOutOfTrumps(this GameState gameState, Trick trick, int index)
    {
        // Index 0 is the lead. With hearts as trumps and clubs led, a diamond counts as a sign of
        // having no trump; a club or a heart does not.
        var suit = trick.Discards[index].card!.Suit;
        return suit != gameState.Trump() && suit != trick.Discards[0].card!.Suit;
    }

    static bool IsHigherTrump(this GameState gameState, Card card, Card than) =>
        ZivazoCardEvaluationUtilities.GetTrumpRank(card, gameState.Trump())
            > ZivazoCardEvaluationUtilities.GetTrumpRank(than, gameState.Trump());

    /// <summary>
    /// Reads as "whatever matches has been played", hence true when no card matches at all.
    /// </summary>
    static bool AllPlayed(this GameState gameState, List<Card> playedCards, Predicate<Card> filter) =>
        gameState.allCards.TrueForAll(card => !filter(card) || playedCards.Contains(card));

    /// <summary>
    /// The player id serves directly as an index into players, so ids must match list positions.
    /// </summary>
    static bool Holds(this GameState gameState, int playerId, Predicate<Card> filter) =>
        gameState.players[playerId].Hand.cardList.Exists(cardId => filter(GameUtils.GetCardById(cardId)));
}
