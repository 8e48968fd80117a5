using Harbinet.Players;

namespace Zivazo;

public sealed partial class RuzuraDeze
{
    /// <summary>How many characters of a one-word name are shown.</summary>
    public const int MAX_LENGTH = 20;

    /// <summary>The display form, safe to be filled into a sentence.</summary>
    public string NameInText => FormatUserName(Username).EscapeMarkup();

    /// <summary>
    /// A name as labels show it: in capitals, with the second of two words, or the third of more, cut to its first letter.
    /// </summary>
    public static string FormatUserName(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return "";
        if (name.Contains(PlayerNames.GuestMarker))
            return ReplaceGuestUserName(name);
        var shown = name.Split(' ') switch
        {
            [var first, var second] => $"{first} {PlayerNames.Cut(second, 1)}.",
            [var first, var second, var third, ..] => $"{first} {second} {PlayerNames.Cut(third, 1)}.",
            _ => PlayerNames.Cut(name, MAX_LENGTH, "."),
        };
        // Only Turkish rules know this letter's capital.
        return shown.Replace('ı', 'I').ToUpperInvariant();
    }

    /// <summary>Puts the word of the player's language in place of the guest marker; other names stay as they are.</summary>
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(name))]
    public static string? ReplaceGuestUserName(string? name) => name is null || !name.Contains(PlayerNames.GuestMarker)
        ? name
        : name.Replace(PlayerNames.GuestMarker, PhraseLocalization.GetTranslationText("Guest") ?? "OSPITE").ToUpperInvariant();
}
