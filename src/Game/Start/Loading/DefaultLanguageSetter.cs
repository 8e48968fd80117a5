namespace Harbinet.App;

/// <summary>Chooses the language: at once from what the device knows, and as a step once the server has had its say.</summary>
public sealed class DefaultLanguageSetter : AppLoadingOperation
{
    readonly record struct LanguageData(string Description, string? Language);

    static readonly LanguageData BuiltIn = new("Hardcoded language", "French");

    /// <summary>On this server, which may have chosen it.</summary>
    static PersistentString PreviousSessionLanguage => new(ChosenServer.PreferenceKey("[DefaultLanguageSetter] Language"), "");

    static LanguageData Device => new("Application language", Application.Language.ToString());

    public override void Run()
    {
        if (ServiceLocator.MainConfig.languageConfig is { FeatureEnabled: true } config)
        {
            PreviousSessionLanguage.Value = Apply(
                new("User language", Services.Get<ISorvelUserdata>().GetDataValue("language")),
                new("Mapped language", Array.Find(config.Maps, static map => map.from == Device.Language)?.to),
                Device,
                new("Default language", config.DefaultLanguage));
        }
        else if (PreviousSessionLanguage.Value.Length > 0)
        {
            PreviousSessionLanguage.Value = "";
            Apply(Device);
        }

        Completed = true;
    }

    /// <summary>A device's language without texts leaves the one in which the first questions were asked.</summary>
    protected override void OnStart() => Apply(
        new("Player pref language", PreviousSessionLanguage.Value), Device, new("Spoken language", PhraseLocalization.CurrentLanguage));

    /// <summary>The first that the game has texts for.</summary>
    static string Apply(params LanguageData[] candidates) =>
        PhraseLocalization.CurrentLanguage = candidates.FirstOrDefault(IsOffered, BuiltIn).Language!;

    static bool IsOffered(LanguageData candidate)
    {
        var (description, language) = candidate;
        var isBlank = string.IsNullOrWhiteSpace(language);
        var isValid = !isBlank && LanguageConfig.IsLanguageValid(language) && PhraseLocalization.CurrentLanguages.Contains(language);
        if (isBlank || isValid)
            Log.Info($"[DefaultLanguageSetter] {description}: {(isBlank ? "nothing" : language)} found");
        else
            ExceptionHandler.HandleException(new LanguageException($"[DefaultLanguageSetter] {description}: {language} is invalid!"));
        return isValid;
    }
}
