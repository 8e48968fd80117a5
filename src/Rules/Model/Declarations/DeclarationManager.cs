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
        // One bit for each card id: a suit is eight neighbouring bits, a rank every eighth one.
        var free = 0u;
        foreach (var card in cards)
            free |= 1u << card.Id;

        for (var rank = skipNines ? CardRank.Ten : CardRank.Nine; rank <= CardRank.Ace; rank++)
        {
            var four = 0x01010101u << (int)rank;
            if ((free & four) != four || declarations.Exists(made => made.Cards[0].Rank == rank))
                continue;
            // The four lie as their suits come in the hand.
            var suits = cards.Select(card => card.Suit).Distinct();
            declarations.Add(new(suits.Select(suit => Card.FindCard(rank, suit)!), TypeOfFour(rank), playerId));
            free &= ~four;
        }
        for (var suit = SuitType.Hearts; suit < SuitType.Undefined; suit++)
            FindSequences(suit, (byte)(free >> (int)suit * 8), playerId);
        return declarations;
    }

    static DeclarationType TypeOfFour(CardRank rank) => rank switch
    {
        CardRank.Nine => DeclarationType.FourOfNines,
        CardRank.Jack => DeclarationType.FourOfJacks,
        _ => DeclarationType.FourOfAKind,
    };

    void FindSequences(SuitType suit, byte ranks, int playerId)
    {
        var length = 0;
        for (var rank = 0; rank <= 8; rank++)
        {
            if ((ranks >> rank & 1) != 0)
            {
                length++;
                continue;
            }
            if (length >= ShortestSequence)
                AddDeclaration(playerId, [.. Enumerable.Range(rank - length, length).Select(run => Card.FindCard((CardRank)run, suit)!)]);
            length = 0;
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
