namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>What a Coinche bid may name: a trump suit, all trump or no trump.</summary>
public enum ContractSuit : byte
{
    Hearts = 0,
    Diamonds = 1,
    Clubs = 2,
    Spades = 3,
    AllTrump = 4,
    NoTrump = 5,
}
