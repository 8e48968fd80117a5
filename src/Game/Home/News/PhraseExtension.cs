using Locale = Harbinet.Localization.Locale;

namespace Zivazo;

public static class PhraseExtension
{
    /// <summary>None when the game speaks a language that phrases don't.</summary>
    public static Locale? CurrentLocale => ServiceLocator.PhraseLocalization?.TwoLetterISOLanguageName.ToEnum<Locale>(ignoreCase: true);

    /// <summary>In the player's language; empty when the phrase lacks it.</summary>
    public static string Text(this Phrase? phrase) => phrase?.In(CurrentLocale) ?? "";
}
