namespace Harbinet.Zivazo.Bots;

/// <summary>What every computer player reads first: the trick on the table, and which cards the rules allow.</summary>
public static class TableReading
{
    /// <summary>The suit led in the trick in progress; none while the table is empty.</summary>
    public static SuitType? LedSuit(this GameState gameState) =>
        gameState.CurrentSuit is { } suit ? (SuitType)suit : null;

    /// <summary>The card that the seat has put on the table in the trick in progress.</summary>
    public static Card? TableCardOf(this GameState gameState, int seat)
    {
        var cards = gameState.players[seat].Game.cardList;
        return cards.Count == 0 ? null : GameUtils.GetCardById(cards[0]);
    }

    /// <summary>The cards on the table in seat order, which is not the order in which they were played.</summary>
    public static List<Card> CardsOnTable(this GameState gameState)
    {
        var cards = new List<Card>(4);
        for (var seat = 0; seat < gameState.players.Count; seat++)
        {
            if (gameState.TableCardOf(seat) is { } card)
                cards.Add(card);
        }

        return cards;
    }

    /// <summary>The cards of the completed tricks, in the order in which they were played.</summary>
    public static List<Card> PlayedCards(this GameState gameState)
    {
        var cards = new List<Card>(32);
        foreach (var trick in gameState.gameTricks)
        {
            foreach (var discard in trick.Discards)
                cards.Add(discard.card!);
        }

        return cards;
    }

    public static bool IsLegal(this GameAction move, GameState gameState, IActionValidator actionValidator) =>
        move.Accept(actionValidator, gameState) == ActionValidity.Ok;

    /// <summary>The move that plays the card, or none when the rules refuse it.</summary>
    public static PlayCard? LegalPlay(this GameState gameState, int playerId, int cardId, IActionValidator actionValidator)
    {
        var move = new PlayCard { PlayerId = playerId, SelectedCard = cardId };
        return move.IsLegal(gameState, actionValidator) ? move : null;
    }
}
