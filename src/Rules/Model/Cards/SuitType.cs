namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>The suit of a card. <see cref="Undefined"/> stands for "no trump suit" in a contract and is never a card's suit.</summary>
public enum SuitType : byte
{
    Hearts = 0,
    Diamonds = 1,
    Clubs = 2,
    Spades = 3,
    Undefined = 4,
}
