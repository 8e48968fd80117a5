using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

public static class CardPictures
{
    static readonly string[] Ranks = ["7", "8", "9", "10", "jack", "queen", "king", "ace"];
    static readonly string[] Courts = ["jack-", "queen-", "king-"];

    /// <summary>What French players read for J, Q and K.</summary>
    static readonly Dictionary<string, string> FrenchLetters = new() { ["J"] = "V", ["Q"] = "D", ["K"] = "R" };

    static bool IsFrench => ServiceLocator.PhraseLocalization?.TwoLetterISOLanguageName == "fr";

    public static string KeyOf(int id) => KeyOf($"{Ranks[id % 8]}-{SuitKey(Card.SuitOf(id))}");

    /// <param name="card">Such as "king-spades".</param>
    public static string KeyOf(string card) =>
        Array.Exists(Courts, court => card.StartsWith(court, StringComparison.Ordinal)) ? Lettered($"cards/{card}") : $"cards/{card}";

    /// <summary>A picture on which court cards are seen, with the letters that the player reads.</summary>
    public static string Lettered(string picture) => IsFrench ? picture + "-french" : picture;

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
