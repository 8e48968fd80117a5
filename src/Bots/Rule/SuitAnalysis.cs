namespace Harbinet.Zivazo.Core;

/// <summary>Which honours of one suit a hand holds, and how many cards of it.</summary>
public readonly record struct SuitAnalysis(
    bool HasJack, bool HasNine, bool HasAce, bool HasTen, bool HasKing, bool HasQueen, int CardCount)
{
    public static SuitAnalysis Of(List<Card> hand, SuitType suit)
    {
        var (ranks, count) = (0, 0);
        foreach (var card in hand)
        {
            if (card.Suit != suit)
                continue;
            ranks |= 1 << (int)card.Rank;
            count++;
        }

        return new(
            Has(CardRank.Jack), Has(CardRank.Nine), Has(CardRank.Ace), Has(CardRank.Ten), Has(CardRank.King), Has(CardRank.Queen), count);

        bool Has(CardRank rank) => (ranks & 1 << (int)rank) != 0;
    }

    /// <summary>The four suits in the order hearts, diamonds, clubs, spades.</summary>
    public static SuitAnalysis[] OfAll(List<Card> hand) => Array.ConvertAll(Seats.Suits, suit => Of(hand, suit));
}
