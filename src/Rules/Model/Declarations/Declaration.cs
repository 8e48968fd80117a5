using Harbinet.Foundation;

namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>A sequence in one suit, lowest card first, or four cards of one rank, announced by a seat.</summary>
public sealed class Declaration : IComparable
{
    public Declaration() { }

    public Declaration(IEnumerable<Card> cards, DeclarationType type, int declarator)
    {
        Cards = [.. cards];
        DeclarationType = type;
        Declarator = declarator;
    }

    public DeclarationType DeclarationType { get; set; }
    public List<Card> Cards { get; set; } = [];

    /// <summary>The seat that declares.</summary>
    public int Declarator { get; set; }

    public int Score => (int)DeclarationType;

    public override bool Equals(object? obj) =>
        obj is Declaration other && DeclarationType == other.DeclarationType && Cards.SequenceEqual(other.Cards);

    public override int GetHashCode()
    {
        if (Cards.Count == 0)
            return (int)DeclarationType;
        return unchecked(((((int)Cards[0].Rank * 397) ^ (int)Cards[0].Suit) * 397) ^ (int)DeclarationType);
    }

    /// <summary>Declarations have no order of their own; which one is stronger depends on the contract.</summary>
    public int CompareTo(object? obj) => obj is Declaration ? 0 : -1;

    public override string ToString() => $"[Declaration: DeclaratorId={Declarator}, Type={DeclarationType}, Cards={Cards.JoinToString()}]";
}
