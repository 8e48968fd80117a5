using System.Text.Json;

namespace Zivazo;

/// <summary>
/// The game's own texts: assets/texts has a folder for each language, whose files are tables from phrase to text.
/// languages.json lists the languages and the cultures that speak them; the first one is the default.
/// </summary>
public static class LanguageTables
{
    static string Folder => Path.Combine(AppContext.BaseDirectory, "assets", "texts");

    public static void Fill(PhraseLocalization localization)
    {
        foreach (var (language, cultures) in Read<Dictionary<string, string[]>>(Path.Combine(Folder, "languages.json")))
        {
            localization.AddLanguage(language, cultures);
            if (localization.DefaultLanguage.Length == 0)
                localization.DefaultLanguage = language;
            foreach (var file in Directory.EnumerateFiles(Path.Combine(Folder, language), "*.json"))
                foreach (var (phrase, text) in Read<Dictionary<string, string>>(file))
                    localization.AddTranslation(language, phrase).Text = text;
        }

        FillGaps(localization);
    }

    /// <summary>A phrase that isn't translated yet shows in the default language, not as nothing.</summary>
    static void FillGaps(PhraseLocalization localization)
    {
        foreach (var phrase in localization.Phrases!)
        {
            var text = phrase.Translations.Find(translation => translation.Language == localization.DefaultLanguage)?.Text;
            foreach (var language in localization.Languages!)
                localization.AddTranslation(language, phrase.Name).Text ??= text;
        }
    }

    static T Read<T>(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(File.ReadAllBytes(path), Options)!;
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"The table '{path}' can't be read: {error.Message}", error);
        }
    }

    static readonly JsonSerializerOptions Options = new() { AllowTrailingCommas = true, ReadCommentHandling = JsonCommentHandling.Skip };
}
