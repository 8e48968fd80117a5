namespace Harbinet.Account;

public sealed record TranslationPair(DeviceLanguage language, TermsAndConditionsTranslation? translation);

/// <summary>The words of the terms screen, in each language that it speaks.</summary>
public sealed class TermsAndConditionsSettings
{
    public TranslationPair[] translations =
        [new(DeviceLanguage.Italian, null), new(DeviceLanguage.English, null), new(DeviceLanguage.French, null)];
    public TermsAndConditionsTranslation? defaultTranslation;

    public DeviceLanguage DefaultLanguage => translations.First(pair => ReferenceEquals(pair.translation, defaultTranslation)).language;

    public HashSet<DeviceLanguage> Languages => [.. translations.Select(static pair => pair.language)];

    public TermsAndConditionsTranslation this[DeviceLanguage language] =>
        Array.Find(translations, pair => pair.language == language)?.translation ?? defaultTranslation!;

    /// <summary>From the game's own tables.</summary>
    public static TermsAndConditionsSettings FromTables()
    {
        TranslationPair[] pairs =
            [.. LegalReader.Languages.Select(static language => new TranslationPair(language, new(
                Text(language, "legal_title"), Text(language, "legal_text"), Text(language, "legal_terms"),
                Text(language, "legal_privacy"), Text(language, "legal_accept"))))];
        return new() { translations = pairs, defaultTranslation = pairs[0].translation };
    }

    /// <summary>The words for a player who has accepted earlier terms.</summary>
    public static (string Title, string Text) WordsForChange(DeviceLanguage language) =>
        (Text(language, "legal_changed_title"), Text(language, "legal_changed_text"));

    public DeviceLanguage GetLanguage(DeviceLanguage language) => Languages.Contains(language) ? language : DefaultLanguage;

    /// <exception cref="InvalidOperationException">With what is wrong.</exception>
    public void ValidateInternal()
    {
        if (defaultTranslation is null)
            throw new InvalidOperationException("Default Translation not set");
        if (!Array.Exists(translations, pair => ReferenceEquals(pair.translation, defaultTranslation)))
            throw new InvalidOperationException("Invalid Default Translation. must be one of the defined languages");
        if (Languages.Count < translations.Length)
            throw new InvalidOperationException("Duplicate Language in translation");
        if (Array.Find(translations, static pair => pair.translation is null) is { } missing)
            throw new InvalidOperationException($"Missing translation for language {missing.language}");
    }

    static string Text(DeviceLanguage language, string phrase) =>
        SharedParts.Localization.AddTranslation($"{language}", phrase).Text ?? "";
}
