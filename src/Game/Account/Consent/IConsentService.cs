namespace Harbinet.Account;

/// <summary>What the player's data may be used for: a flag for each service that would use them, by its id.</summary>
public interface IConsentService
{
    /// <summary>Raised each time that the consents are read or given, also when none has changed.</summary>
    event Action<IReadOnlyDictionary<string, bool>>? OnConsentChanged;

    IReadOnlyDictionary<string, bool> Consents { get; }

    /// <summary>Completes when the player's choices are known, which may mean to ask first.</summary>
    Task<IReadOnlyDictionary<string, bool>> Initialize();

    /// <exception cref="InvalidOperationException">The player lets nobody follow them, so there is nothing to choose.</exception>
    Task<IReadOnlyDictionary<string, bool>> ShowConsentPopup();

    /// <summary>The choices in the form that advertisers share.</summary>
    Task<string> GetTcString();

    void ResetConsent();
}
