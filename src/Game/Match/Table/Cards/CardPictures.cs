using Harbinet.Zivazo.Core.DataModel;
using Zivazo;

namespace ZivazoV2;

/// <summary>The pictures of the cards.</summary>
public static class CardPictures
{
    static readonly string[] Ranks = ["7", "8", "9", "10", "jack", "queen", "king", "ace"];

    /// <summary>What French players read for J, Q and K.</summary>
    static readonly Dictionary<string, string> FrenchLetters = new() { ["J"] = "V", ["Q"] = "D", ["K"] = "R" };

    static bool IsFrench => ServiceLocator.PhraseLocalization?.TwoLetterISOLanguageName == "fr";

    public static string KeyOf(int id)
    {
        var hasOwnLetter = IsFrench && FrenchLetters.ContainsKey(Card.ranks[id % 8]);
        return $"cards/{Ranks[id % 8]}-{SuitKey(Card.SuitOf(id))}{(hasOwnLetter ? "-french" : "")}";
    }

    /// <summary>The rank as it stands in the card's corner.</summary>
    public static string LetterOf(Card card) =>
        IsFrench ? FrenchLetters.GetValueOrDefault(card.PrintableRank, card.PrintableRank) : card.PrintableRank;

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
