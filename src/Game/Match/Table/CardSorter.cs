using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>
/// Puts a hand in order: suit by suit, red and black in turn where the suits allow it, the trump suit first and the
/// strongest card first within each suit.
/// </summary>
public static class CardSorter
{
    /// <summary>Red and black in turn; trumps move to the front of the round.</summary>
    static readonly SuitType[] Round = [SuitType.Spades, SuitType.Hearts, SuitType.Clubs, SuitType.Diamonds];

    /// <summary>The position in the hand of each card id, from the left.</summary>
    public static Dictionary<int, int> Sort(IReadOnlyList<int> cards, GameMode gameMode, Contract contract)
    {
        var positions = new Dictionary<int, int>(cards.Count);
        foreach (var suit in Order(cards, contract.Trump))
            foreach (var card in cards.Where(card => Card.SuitOf(card) == suit)
                         .Select(card => new ZivazoComparableCard(GameUtils.GetCardById(card), contract, gameMode, -1))
                         .OrderByDescending(card => card))
                positions[card.card.Id] = positions.Count;
        return positions;
    }

    static List<SuitType> Order(IReadOnlyList<int> cards, SuitType trump)
    {
        var start = Math.Max(0, Array.IndexOf(Round, trump));
        var suits = Enumerable.Range(0, 4).Select(i => Round[(start + i) % 4])
            .Where(suit => cards.Any(card => Card.SuitOf(card) == suit)).ToList();
        // Of three suits two have the same colour: the odd one goes between them, unless trumps must lead.
        if (suits.Count != 3)
            return suits;
        var odd = suits.Find(suit => suits.Count(other => IsRed(other) == IsRed(suit)) == 1);
        if (odd != trump)
        {
            suits.Remove(odd);
            suits.Insert(1, odd);
        }

        return suits;
    }

    static bool IsRed(SuitType suit) => suit is SuitType.Hearts or SuitType.Diamonds;
}
