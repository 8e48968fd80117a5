using System.Collections.ObjectModel;

namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>
/// One of the 32 cards. A card is its <see cref="Id"/>; everything takes its cards from <see cref="AllCards"/>,
/// so two references to the same card are the same object.
/// </summary>
public sealed class Card(int id) : IComparable<Card>
{
    const int RanksPerSuit = 8;

    public static readonly ReadOnlyCollection<string> ranks = new(["7", "8", "9", "10", "J", "Q", "K", "A"]);

    // Looked into for every card that is judged: the plain array is several times faster than the view of it.
    internal static readonly Card[] Table = Enumerable.Range(0, 32).Select(id => new Card(id)).ToArray();

    /// <summary>The 32 cards; the card at index i has the id i.</summary>
    public static readonly ReadOnlyCollection<Card> AllCards = new(Table);

    public int Id { get; } = id;
    public CardRank Rank { get; } = RankOf(id);
    public SuitType Suit { get; } = SuitOf(id);
    public string PrintableRank => ranks[(int)Rank];

    /// <summary>Rank and suit are arithmetic on the id, for code that works on ids alone.</summary>
    public static CardRank RankOf(int id) => (CardRank)(id & (RanksPerSuit - 1));

    public static SuitType SuitOf(int id) => (SuitType)(id / RanksPerSuit & 3);

    public static Card? FindCard(CardRank rank, SuitType suit) =>
        suit < SuitType.Undefined && rank is >= CardRank.Seven and <= CardRank.Ace
            ? Table[(int)suit * RanksPerSuit + (int)rank]
            : null;

    /// <summary>Compares by rank alone; the suits take no part.</summary>
    public int CompareTo(Card? other) => other is null ? 1 : Rank.CompareTo(other.Rank);

    public override string ToString() => $"{PrintableRank} of {Suit} ({Id})";
}
