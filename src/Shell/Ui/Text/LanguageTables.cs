using System.Text.Json;
using Harbinet.Foundation;

namespace Zivazo;

/// <summary>
/// The game's own texts: assets/texts has a folder for each language, whose files are tables from phrase to text.
/// languages.json lists the languages and the cultures that speak them; the first one is the default.
/// </summary>
public static class LanguageTables
{
    static string Folder => Path.Combine(AppContext.BaseDirectory, "assets", "texts");

    /// <summary>Whoever changes the files forgets a comma at times. The game ends then: it would go on with blank buttons.</summary>
    public static void Fill(PhraseLocalization localization)
    {
        try
        {
            ReadAll(localization);
            FillGaps(localization);
        }
        catch (Exception error)
        {
            // Without the folder that they were copied to, as whoever writes them knows the files.
            Application.Quit($"Zivazo can't start without its texts.\n{error.Message.Replace(AppContext.BaseDirectory, "")}");
            throw;
        }
    }

    /// <summary>As the files have them, with a gap for each text that isn't translated.</summary>
    internal static void ReadAll(PhraseLocalization localization)
    {
        foreach (var (language, cultures) in Read<Dictionary<string, string[]>>(Path.Combine(Folder, "languages.json")))
        {
            localization.AddLanguage(language, cultures);
            if (localization.DefaultLanguage.Length == 0)
                localization.DefaultLanguage = language;
            AddTexts(localization, language, DataFiles.In(Path.Combine(Folder, language), "*.json")
                .Select(static file => (file, Read<Dictionary<string, string>>(file))));
        }
    }

    /// <exception cref="InvalidDataException">Two files have the same phrase.</exception>
    internal static void AddTexts(
        PhraseLocalization localization, string language, IEnumerable<(string File, Dictionary<string, string> Texts)> files)
    {
        var homes = new Dictionary<string, string>();
        foreach (var (file, texts) in files)
            foreach (var (phrase, text) in texts)
            {
                if (!homes.TryAdd(phrase, file))
                    throw new InvalidDataException($"The phrase \"{phrase}\" stands both in {homes[phrase]} and in {file}.");
                localization.AddTranslation(language, phrase).Text = text;
            }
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

    internal static T Read<T>(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(File.ReadAllBytes(path), Options)!;
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"The table '{path}' can't be read at {error.Path}: {error.Message}", error);
        }
    }

    static readonly JsonSerializerOptions Options =
        new() { AllowTrailingCommas = true, ReadCommentHandling = JsonCommentHandling.Skip, AllowDuplicateProperties = false };
}
