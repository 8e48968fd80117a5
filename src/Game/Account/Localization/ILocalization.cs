namespace Harbinet.Localization;

/// <summary>The game's texts as a service, for what doesn't know its tables.</summary>
public interface ILocalization
{
    /// <summary>The language or the tables have changed.</summary>
    event Action? LocalizationChanged;

    Locale CurrentLocale { get; }

    /// <summary>Empty or none where the tables lack the key.</summary>
    string? GetLocalizationFor(string key, params object?[] args);
}
