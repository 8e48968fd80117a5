using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>
/// Judges what a player declares. Declarations score, and they come from another player's client: besides their
/// form it is checked that the player on turn makes them, before the first card, with cards that are in the hand.
/// </summary>
static class DeclarationRules
{
    const int FullHand = 8;

    public static ActionValidity Judge(GameState game, List<Declaration>? declarations)
    {
        if (declarations is null or { Count: 0 } || declarations.Exists(made => made?.Cards is null))
            return ActionValidity.DeclarationError;
        var cards = declarations.SelectMany(made => made.Cards).ToList();
        if (cards.Contains(null!))
            return ActionValidity.DeclarationError;
        if (HasRepeats(cards))
            return ActionValidity.DuplicateDeclaration;
        if (!declarations.TrueForAll(IsWellFormed))
            return ActionValidity.DeclarationError;

        if (!declarations.TrueForAll(made => made.Declarator == game.currentPlayerId))
            return ActionValidity.NotYourTurn;
        var hand = game.players[game.currentPlayerId].Hand.cardList;
        if (hand.Count != FullHand || !cards.TrueForAll(card => hand.Contains(card.Id)))
            return ActionValidity.DeclarationError;
        return HasRepeats([.. cards, .. game.setOfDeclarations?.declarations.SelectMany(made => made.Cards) ?? []])
            ? ActionValidity.DuplicateDeclaration
            : ActionValidity.Ok;
    }

    static bool HasRepeats(List<Card> cards) => cards.DistinctBy(card => card.Id).Count() != cards.Count;

    static bool IsWellFormed(Declaration made)
    {
        if (made.DeclarationType == DeclarationType.Eight || !Enum.IsDefined(made.DeclarationType))
            return false;
        return made.DeclarationType.Flatten() == DeclarationType.Sequence ? IsSequence(made.Cards) : IsFourOfAKind(made.Cards);
    }

    static bool IsFourOfAKind(List<Card> cards) =>
        cards.Count == 4 && cards[0].Rank >= CardRank.Nine && cards.TrueForAll(card => card.Rank == cards[0].Rank);

    static bool IsSequence(List<Card> cards)
    {
        if (cards.Count is < 3 or > 5 || !cards.TrueForAll(card => card.Suit == cards[0].Suit))
            return false;
        // The cards differ, so a run of one suit spans exactly its length.
        return cards.Max(card => card.Rank) - cards.Min(card => card.Rank) == cards.Count - 1;
    }
}
