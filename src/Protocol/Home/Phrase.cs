using Harbinet.Localization;

namespace Zivazo;

/// <summary>A text of the server's, in each language that it has it in. There is no fallback.</summary>
public class Phrase
{
    public Translation[]? values = [];

    public static Phrase Of(Locale language, string? text) =>
        new() { values = [new Translation { locale = language, localizedValue = text }] };

    public string In(Locale? language) => values?.FirstOrDefault(translation => translation.Language == language)?.localizedValue ?? "";
}

public sealed class Translation
{
    /// <summary>Two letters; where they name none of ours, <see cref="locale"/> counts.</summary>
    public string? language;

    public Locale locale;
    public string? localizedValue;

    public Locale Language => Enum.TryParse<Locale>(language, ignoreCase: true, out var named) ? named : locale;
}
