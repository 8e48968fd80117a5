using Harbinet.Foundation;

namespace Harbinet.App;

/// <summary>Which of the game's languages a device gets. All names are those of <see cref="DeviceLanguage"/>.</summary>
[ConfigType("language")]
public sealed class LanguageConfig : ConfigObject
{
    public string? defaultLanguage;
    public LanguageMap[]? maps;
    public bool featureEnabled;

    public bool FeatureEnabled => featureEnabled;

    /// <summary>A name that is no language is reported once, and French from then on.</summary>
    public string DefaultLanguage
    {
        get
        {
            if (IsLanguageValid(defaultLanguage))
                return defaultLanguage!;
            ExceptionHandler.HandleException(new LanguageException("Invalid default language " + defaultLanguage));
            return defaultLanguage = nameof(DeviceLanguage.French);
        }
    }

    /// <summary>Those that name no language are reported and left out.</summary>
    public LanguageMap[] Maps
    {
        get
        {
            var byValidity = (maps ?? []).ToLookup(static map => IsLanguageValid(map.from) && IsLanguageValid(map.to));
            foreach (var map in byValidity[false])
                ExceptionHandler.HandleException(new LanguageException("Invalid language in map: " + RecordJson.Write(map)));
            return [.. byValidity[true]];
        }
    }

    public static bool IsLanguageValid(string? name) => Enum.GetNames<DeviceLanguage>().Contains(name, StringComparer.OrdinalIgnoreCase);
}

public sealed class LanguageMap
{
    public string from = "";
    public string to = "";
}

public sealed class LanguageException(string message) : Exception(message);
