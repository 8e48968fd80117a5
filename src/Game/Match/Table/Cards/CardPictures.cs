using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>The pictures of the cards.</summary>
public static class CardPictures
{
    static readonly string[] Ranks = ["7", "8", "9", "10", "jack", "queen", "king", "ace"];

    public static string KeyOf(int id) => $"cards/{Ranks[id % 8]}-{SuitKey(Card.SuitOf(id))}";

    /// <summary>The suit as the pictures name it.</summary>
    public static string SuitKey(SuitType suit) => suit switch
    {
        SuitType.Hearts => "hearts",
        SuitType.Diamonds => "diamonds",
        SuitType.Clubs => "clubs",
        SuitType.Spades => "spades",
        _ => throw new ArgumentOutOfRangeException(nameof(suit), suit, "Only the four suits have pictures."),
    };
}
