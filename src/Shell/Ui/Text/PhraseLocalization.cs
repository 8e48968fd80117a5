using System.Globalization;

namespace Zivazo;

/// <summary>
/// A set of phrases on a scene object. All enabled sets together make the current tables, in which the set that was
/// enabled first wins; translations of the main configuration win over all of them.
/// </summary>
public sealed class PhraseLocalization : Component
{
    static string currentLanguage = "";
    static readonly List<string> currentLanguages = [];
    static readonly List<string> currentPhrases = [];
    static readonly Dictionary<string, PhraseTranslation> currentTranslations = [];
    static readonly List<PhraseLocalization> localizations = [];

    public string DefaultLanguage = "";
    public List<string>? Languages;
    public List<PhraseCulture>? Cultures;
    public List<PhraseEntry>? Phrases;

    /// <summary>
    /// No server may word phrases that begin like this. It could ask for the password of something else, call an open line encrypted, or put
    /// a command into what friends paste. In a language of its own they show in the default one.
    /// </summary>
    static readonly string[] OwnBeginnings = ["login_", "account_code_", "invitation_text"];

    /// <summary>More than there are to choose from. A server could bring any number, and each new one is compared with all.</summary>
    const int MostLanguages = 50;

    // Found by name here, because a table of a whole language is filled phrase by phrase.
    readonly Dictionary<string, PhraseEntry> known = [];

    /// <summary>Raised after every rebuild of the current tables.</summary>
    public static event Action? OnLocalizationChanged;

    /// <summary>The name of a phrase that was asked for and has no text.</summary>
    public static event Action<string>? PhraseMissed;

    /// <summary>Only a language of an enabled set can become the current one; anything else changes nothing.</summary>
    public static string CurrentLanguage
    {
        get => currentLanguage;
        set
        {
            if (value == currentLanguage || !currentLanguages.Contains(value))
                return;
            Choose(value);
            UpdateTranslations();
        }
    }

    public static IReadOnlyList<string> CurrentLanguages => currentLanguages;

    public static IReadOnlyList<string> CurrentPhrases => currentPhrases;

    /// <summary>The language part of the current culture, such as "en".</summary>
    public string TwoLetterISOLanguageName =>
        (AliasOf(currentLanguage) ?? AliasOf(DefaultLanguage))?.Split('-')[0] ?? "fr";

    public void SetCurrentLanguage(string language) => CurrentLanguage = language;

    /// <summary>The phrase's text in the current language; null when there is none.</summary>
    public static string? GetTranslationText(string phraseName)
    {
        var text = FindConfigured(phraseName) is { } section
            ? ConfiguredText(section)
            : currentTranslations.GetValueOrDefault(phraseName ?? "")?.Text;
        if (text is null && !string.IsNullOrEmpty(phraseName))
            PhraseMissed?.Invoke(phraseName);
        return text;
    }

    public static PhraseTranslation? GetTranslation(string phraseName)
    {
        if (FindConfigured(phraseName) is not { } section)
            return currentTranslations.GetValueOrDefault(phraseName ?? "");
        return ConfiguredText(section) is { } text ? new PhraseTranslation { Language = currentLanguage, Text = text } : null;
    }

    public static EngineObject? GetTranslationObject(string phraseName) => GetTranslation(phraseName)?.Object;

    /// <summary>Brings the current tables, and every label on the screen, in line with the enabled sets.</summary>
    public static void UpdateTranslations()
    {
        currentTranslations.Clear();
        currentLanguages.Clear();
        currentPhrases.Clear();
        var names = new HashSet<string>();
        foreach (var set in localizations)
        {
            for (var i = (set.Phrases?.Count ?? 0) - 1; i >= 0; i--)
            {
                var entry = set.Phrases![i];
                if (names.Add(entry.Name))
                    currentPhrases.Add(entry.Name);
                if (entry.Name.Length > 0 && !currentTranslations.ContainsKey(entry.Name)
                    && (In(currentLanguage, entry) ?? (IsGamesOwn(entry.Name) ? In(set.DefaultLanguage, entry) : null)) is { } current)
                    currentTranslations.Add(entry.Name, current);
            }

            for (var i = (set.Languages?.Count ?? 0) - 1; i >= 0; i--)
                if (!currentLanguages.Contains(set.Languages![i]))
                    currentLanguages.Add(set.Languages[i]);
        }

        OnLocalizationChanged?.Invoke();
    }

    public void AddLanguage(string language, string[]? cultures = null)
    {
        Languages ??= [];
        if (!Languages.Contains(language))
            Languages.Add(language);
        foreach (var alias in cultures ?? [])
            AddCulture(language, alias);
    }

    public PhraseCulture AddCulture(string language, string alias)
    {
        Cultures ??= [];
        var culture = Cultures.Find(culture => culture.Language == language && culture.Alias == alias);
        if (culture is null)
            Cultures.Add(culture = new PhraseCulture { Language = language, Alias = alias });
        return culture;
    }

    public PhraseEntry AddPhrase(string name)
    {
        Phrases ??= [];
        if (known.Count != Phrases.Count)
        {
            known.Clear();
            foreach (var phrase in Phrases)
                known.TryAdd(phrase.Name, phrase);
        }

        if (known.TryGetValue(name, out var entry))
            return entry;
        entry = new PhraseEntry { Name = name };
        Phrases.Add(entry);
        known.Add(name, entry);
        return entry;
    }

    /// <summary>
    /// The phrase's place in a language, to write the text into. Call <see cref="UpdateTranslations"/> after the last one.
    /// </summary>
    public PhraseTranslation AddTranslation(string language, string phraseName)
    {
        AddLanguage(language);
        var translations = AddPhrase(phraseName).Translations;
        var translation = translations.Find(translation => translation.Language == language);
        if (translation is null)
            translations.Add(translation = new PhraseTranslation { Language = language });
        return translation;
    }

    /// <summary>The same for a server's text, by culture; null when no language is spoken there, or the phrase isn't the server's.</summary>
    public PhraseTranslation? AddTranslationWithCulture(string alias, string phraseName) =>
        !IsGamesOwn(phraseName) && Cultures?.Find(culture => culture.Alias == alias) is { Language.Length: > 0 } culture
            ? AddTranslation(culture.Language, phraseName)
            : null;

    /// <summary>What a server words, perhaps in a language of its own.</summary>
    public void AddServersTexts(IEnumerable<(string Phrase, ZivazoLanguageTranslation[] Values)> texts)
    {
        foreach (var (phrase, values) in texts.Where(static text => !IsGamesOwn(text.Phrase)))
            foreach (var value in values)
                if (Languages is not { Count: >= MostLanguages } || Languages.Contains(value.language))
                    AddTranslation(value.language, phrase).Text = value.translation;
        UpdateTranslations();
    }

    public void DeleteKeys()
    {
        Phrases = [];
        known.Clear();
    }

    protected override void OnEnable()
    {
        DontDestroyOnLoadManager.DontDestroyOnLoad(SceneObject);
        localizations.Add(this);
        if (currentLanguage.Length == 0)
        {
            currentLanguage = DefaultLanguage;
            var culture = CultureInfo.CurrentCulture.Name;
            if (Cultures?.FindLast(each => each.Alias == culture && currentLanguages.Contains(each.Language)) is { } spoken)
                Choose(spoken.Language);
            Log.Info("currentLanguage: " + currentLanguage);
        }

        UpdateTranslations();
    }

    protected override void OnDisable()
    {
        localizations.Remove(this);
        UpdateTranslations();
    }

    static void Choose(string language)
    {
        currentLanguage = language;
        Log.Info("New currentLanguage: " + language);
    }

    static PhraseTranslation? In(string language, PhraseEntry entry) =>
        entry.Translations.Find(translation => translation.Language == language);

    string? AliasOf(string language) => Cultures?.Find(culture => culture.Language == language)?.Alias;

    static bool IsGamesOwn(string? phraseName) =>
        phraseName is not null && Array.Exists(OwnBeginnings, beginning => phraseName.StartsWith(beginning, StringComparison.Ordinal));

    static SerializationTranslationsConfig? FindConfigured(string phraseName) =>
        IsGamesOwn(phraseName) ? null : ServiceLocator.Features.Config.translations.GetByID(phraseName);

    static string? ConfiguredText(SerializationTranslationsConfig section) => section.TextIn(currentLanguage);
}
