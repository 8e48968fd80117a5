namespace AIDecisionTree.Core;

/// <summary>Second thoughts about a card that has been picked: could an opponent still take the trick over it?</summary>
public static partial class GameStateExtensions
{
    /// <summary>
    /// True when an unseen card of the suit in play beats the card and the partner's. The player's own other cards
    /// count as unseen.
    /// </summary>
    public static bool AreCardsOfLeadingSuitStillInGame(
        this GameState gameState, List<Card> cardsPlayedOfLeadingSuit, PlayCard? playCard, int playerId) =>
        playCard is not null
        && gameState.contract is not null
        && gameState.UnseenInPlay(cardsPlayedOfLeadingSuit, playCard.ToCard())
            .Exists(other => gameState.BeatsUs(other, playCard.ToCard(), playerId));

    /// <summary>True when an opponent holds a card of the suit in play that beats the card and the partner's.</summary>
    public static bool PKAreCardsOfLeadingSuitStillInGame(
        this GameState gameState, List<Card>? cardsPlayedOfLeadingSuit, PlayCard? playCard, int playerId) =>
        playCard is not null
        && Array.Exists(OpponentsOf(playerId), opponent => gameState.Holds(opponent, other =>
            other.Suit == gameState.SuitInPlay(playCard.ToCard()) && gameState.BeatsUs(other, playCard.ToCard(), playerId)));

    /// <summary>The card, unless an unseen one of its suit is worth more points than it and the partner's card.</summary>
    public static PlayCard? ValidateWithLeadingSuitSafety(this GameState gameState, PlayCard? playCard,
        List<Card> cardsPlayedOfLeadingSuit, int playerId, IScoreCalculator scoreCalculator)
    {
        if (playCard is null || gameState.IsLastPlayerInTrick(playerId))
            return playCard;
        int Points(Card? card) => scoreCalculator.GetCardScore(card, gameState.contract!);
        var toBeat = Math.Max(Points(playCard.ToCard()), Points(gameState.GetTeammateCardOnTable(playCard.PlayerId)));
        return gameState.UnseenInPlay(cardsPlayedOfLeadingSuit, playCard.ToCard()).Exists(other => Points(other) > toBeat)
            ? null
            : playCard;
    }

    public static PlayCard? PKValidateWithLeadingSuitSafety(
        this GameState gameState, PlayCard? playCard, List<Card>? cardsPlayedOfLeadingSuit, int playerId) =>
        gameState.PKAreCardsOfLeadingSuitStillInGame(null, playCard, playerId) ? null : playCard;

    /// <summary>
    /// Whether it is sound to add a strong card to the partner's trick: the led suit still goes round, all trumps are
    /// accounted for, or nobody plays after us.
    /// </summary>
    public static bool ValidateTeammateWinningSafety(this GameState gameState, PlayCard? playCard, int playerId)
    {
        if (playCard is null || gameState.CurrentSuit is not { } ledSuit)
            return false;
        var accounted = gameState.PlayedCards().Concat(Seats.CardsOf(gameState, playerId)).ToList();
        return accounted.Count(card => card.Suit == ledSuit) < 7
            || accounted.Count(card => card.Suit == gameState.Trump()) > 7
            || gameState.ClosesRound(playerId);
    }

    /// <summary>Whether no opponent still to play can beat the card in the led suit, or trump it.</summary>
    public static bool PKValidateTeammateWinningSafety(this GameState gameState, PlayCard? playCard, int playerId)
    {
        if (playCard is null || gameState.CurrentSuit is not { } ledSuit)
            return false;
        var card = playCard.ToCard();
        return gameState.OpponentsStillToPlay(playerId).All(opponent => gameState.Holds(opponent, other => other.Suit == ledSuit)
            ? !gameState.Holds(opponent, other => other.Suit == ledSuit && IsCardStrongerThan(other, card, gameState.contract!))
            : card.Suit == gameState.Trump() || !gameState.Holds(opponent, other => other.Suit == gameState.Trump()));
    }

    static SuitType SuitInPlay(this GameState gameState, Card card) => gameState.CurrentSuit ?? card.Suit;

    static List<Card> UnseenInPlay(this GameState gameState, List<Card> playedCards, Card card)
    {
        var table = gameState.CardsOnTable();
        var suit = gameState.SuitInPlay(card);
        return gameState.allCards.FindAll(other =>
            other.Suit == suit && other != card && !playedCards.Contains(other) && !table.Contains(other));
    }

    static bool BeatsUs(this GameState gameState, Card other, Card card, int playerId) =>
        IsCardStrongerThan(other, card, gameState.contract!)
        && (gameState.GetTeammateCardOnTable(playerId) is not { } partnerCard
            || IsCardStrongerThan(other, partnerCard, gameState.contract!));
}
