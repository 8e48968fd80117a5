namespace Harbinet.Zivazo.Core;

/// <summary>What lies on the table and what has been played: the first things a computer player looks at.</summary>
static class TableReading
{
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
}
