namespace Harbinet.Zivazo.Core;

/// <summary>The questions every bot asks about the table: who sits opposite, what a seat holds, what it may play.</summary>
static class Seats
{
    public static readonly SuitType[] Suits = [SuitType.Hearts, SuitType.Diamonds, SuitType.Clubs, SuitType.Spades];

    public static int PartnerOf(int seat) => (seat + 2) % 4;

    public static bool AreTeam(int seat, int other) => seat % 2 == other % 2;

    /// <summary>The seat's hand in hand order.</summary>
    public static List<Card> CardsOf(GameState gameState, int seat) => gameState.GetCards(gameState.players[seat].Hand.cardList);

    /// <summary>The move that plays the card, or null when the rules refuse it.</summary>
    public static PlayCard? LegalPlay(GameState gameState, int seat, int cardId, IActionValidator actionValidator)
    {
        var move = new PlayCard { PlayerId = seat, SelectedCard = cardId };
        return move.Accept(actionValidator, gameState) == ActionValidity.Ok ? move : null;
    }

    /// <summary>The combinations in the seat's hand that it could announce. Four nines are worth nothing without trumps.</summary>
    public static List<Declaration> PossibleDeclarations(GameState gameState, int seat) =>
        new DeclarationManager().GetPossibleDeclarations(CardsOf(gameState, seat), seat, gameState.contract?.NoTrump ?? false);
}
