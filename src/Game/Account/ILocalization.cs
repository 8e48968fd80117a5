using Zivazo;

namespace Harbinet.Account;

/// <summary>The game's texts as a service, for libraries that don't know its tables.</summary>
public interface ILocalization
{
    event Action? LocalizationChanged;

    Locale CurrentLocale { get; }

    string? GetLocalizationFor(string key, params object?[] args);
}
