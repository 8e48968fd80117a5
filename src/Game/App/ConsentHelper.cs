using Harbinet.Account;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.App;

/// <summary>Passes the player's choices on to the advertising platform.</summary>
public static class ConsentHelper
{
    const string AdMediationServiceId = "5rtyoO435";

    public static void Initialize()
    {
        var consent = Services.Get<IConsentService>();
        consent.ConsentChanged -= NoteChange;
        consent.ConsentChanged += NoteChange;
    }

    /// <param name="consents">By the id of the service that may or may not use the player's data.</param>
    public static void ApplyConsent(IReadOnlyDictionary<string, bool> consents, bool isUserAction)
    {
        if (consents.TryGetValue(AdMediationServiceId, out var isGiven))
            ServiceLocator.AdPlatform.SetMetadata("consent", isGiven ? "true" : "false");
        if (isUserAction)
            ToastManager.ShowLocalized("settings_saved", ToastType.Info);
    }

    static void NoteChange() => Log.Info("[ADV] The player's consent has changed.");
}
