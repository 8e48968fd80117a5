using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>
/// Finds the declarations that a hand allows. The results gather in the manager: take a new one for each hand.
/// </summary>
public sealed class DeclarationManager
{
    const int ShortestSequence = 3;
    const int LongestSequence = 5;

    readonly List<Declaration> declarations = [];

    /// <summary>
    /// The fours of a kind first, then the sequences by suit. A card serves one declaration only.
    /// With <paramref name="skipNines"/>, as in a no-trump contract, four nines are worth nothing and aren't declared.
    /// </summary>
    public List<Declaration> GetPossibleDeclarations(IReadOnlyList<Card> cards, int playerId, bool skipNines)
    {
        // By suit, in the order in which the suits lie in the hand; rising within a suit.
        var ordered = cards.GroupBy(card => card.Suit).SelectMany(suit => suit.OrderBy(card => card.Rank)).ToList();
        var free = new List<Card>(ordered);

        FindFoursOfAKind(ordered, free, playerId, skipNines);
        for (var suit = SuitType.Hearts; suit < SuitType.Undefined; suit++)
            FindSequences(free.FindAll(card => card.Suit == suit), playerId);
        return declarations;
    }

    void FindFoursOfAKind(List<Card> hand, List<Card> free, int playerId, bool skipNines)
    {
        foreach (var first in hand)
        {
            var rank = first.Rank;
            if (rank < CardRank.Nine || (rank == CardRank.Nine && skipNines) || declarations.Exists(made => made.Cards[0].Rank == rank))
                continue;
            var four = hand.FindAll(card => card.Rank == rank);
            if (four.Count != 4)
                continue;
            declarations.Add(new(four, TypeOfFour(rank), playerId));
            free.RemoveAll(card => card.Rank == rank);
        }
    }

    static DeclarationType TypeOfFour(CardRank rank) => rank switch
    {
        CardRank.Nine => DeclarationType.FourOfNines,
        CardRank.Jack => DeclarationType.FourOfJacks,
        _ => DeclarationType.FourOfAKind,
    };

    void FindSequences(List<Card> suit, int playerId)
    {
        var start = 0;
        for (var i = 1; i <= suit.Count; i++)
        {
            if (i < suit.Count && suit[i].Rank == suit[i - 1].Rank + 1)
                continue;
            AddDeclaration(playerId, suit.GetRange(start, i - start));
            start = i;
        }
    }

    /// <summary>Declares a run of cards by its length: nothing below three, its five highest cards above five.</summary>
    public void AddDeclaration(int playerId, List<Card> run)
    {
        if (run.Count is < ShortestSequence or > 8)
            return;
        var type = run.Count switch { 3 => DeclarationType.Third, 4 => DeclarationType.Fourth, _ => DeclarationType.Fifth };
        declarations.Add(new(run.TakeLast(LongestSequence), type, playerId));
    }
}
