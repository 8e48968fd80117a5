namespace Harbinet.Localization;

/// <summary>A text's key, with texts of its own for where the game's tables lack it. There is no fallback to another language.</summary>
public sealed class Phrase(string key, LocalizationValue[]? values = null)
{
    public Phrase() : this("") { }

    public static ILocalization Localization => Services.Get<ILocalization>();

    public string Key => key;

    public override string ToString() => ToString([]);

    /// <exception cref="FormatException">One of its own texts has places that the arguments don't fill.</exception>
    public string ToString(params object?[] args)
    {
        if (Localization.GetLocalizationFor(key, args) is { } text && !string.IsNullOrWhiteSpace(text))
            return text;
        return values?.FirstOrDefault(static value => value.Locale == Localization.CurrentLocale) is { } own
            ? string.Format(own.LocalizedValue, args)
            : "";
    }
}

/// <param name="localizedValue">With places for arguments: "{0}".</param>
public sealed class LocalizationValue(Locale locale, string localizedValue)
{
    public LocalizationValue() : this(default, "") { }

    public Locale Locale => locale;

    public string LocalizedValue => localizedValue;
}
