using Harbinet.Account;

namespace Harbinet.App;

/// <summary>Passes the player's choices on to the advertising platform.</summary>
public static class ConsentHelper
{
    public const string AdMediationServiceId = "5rtyoO435";

    public static void Initialize()
    {
        var consent = Services.Get<IConsentService>();
        consent.OnConsentChanged -= NoteChange;
        consent.OnConsentChanged += NoteChange;
    }

    /// <param name="consents">By the id of the service that may or may not use the player's data.</param>
    public static void ApplyConsent(IReadOnlyDictionary<string, bool> consents, bool isUserAction)
    {
        if (consents.TryGetValue(AdMediationServiceId, out var isGiven))
            ServiceLocator.AdPlatform.SetMetadata("consent", isGiven ? "true" : "false");
        if (isUserAction)
            ToastManager.ShowLocalized("settings_saved", ToastType.Info);
    }

    static void NoteChange(IReadOnlyDictionary<string, bool> consents) => Log.Info("[ADV] The player's consent has changed.");
}
