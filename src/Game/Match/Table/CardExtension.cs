using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>Cards as short texts.</summary>
public static class CardExtension
{
    /// <summary>The suit's sign; nothing for a value that is no suit.</summary>
    public static string? SuitSymbol(this SuitType suit) => suit switch
    {
        SuitType.Hearts => "♥",
        SuitType.Diamonds => "♦",
        SuitType.Clubs => "♣",
        SuitType.Spades => "♠",
        _ => null,
    };

    public static string PrintableValueAndSymbol(this Card card) => card.PrintableRank + card.Suit.SuitSymbol();
}

public static class CardUtils
{
    /// <summary>A card's points by its printed rank. The nines and jacks are worth more as trumps.</summary>
    public static int CardPoint(string rank, bool isTrump) => rank switch
    {
        "10" => 10,
        "9" => isTrump ? 14 : 0,
        "A" => 11,
        "K" => 4,
        "J" => isTrump ? 20 : 2,
        "Q" => 3,
        _ => 0,
    };
}
