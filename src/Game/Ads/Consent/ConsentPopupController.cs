using Harbinet.Account;
using Harbinet.Analytics.Events;

namespace Harbinet.Ads;

/// <summary>Asks whether advertisements may be personalised. It reports the answer, and stores nothing.</summary>
public sealed class ConsentPopupController
{
    const string ads_enabled_key = "personalized_ads_enabled", ads_disabled_key = "personalized_ads_disabled";

    Action? _callback;

    public void Initialize(Action callback) => _callback = callback;

    public void RegisterConsent(bool consent)
    {
        _callback?.Invoke();
        ToastManager.ShowLocalized(consent ? ads_enabled_key : ads_disabled_key, ToastType.Info);
        ServiceLocator.Analytics.SendEvent(new GlobalAdvconsent(consent, minimum_required: true));
        if (consent)
            ServiceLocator.AnalyticsWrapper.GoogleAdvConsentYes();
    }

    public Element Panel() => NoticePanel("terms", "ads_consent_title".GetLocalization(), null,
        NoticeText("ads_consent_text".GetLocalization()),
        CreamButton("ads_consent_no".GetLocalization(), () => RegisterConsent(false)).Named("consent no"),
        SunButton("ads_consent_yes".GetLocalization(), () => RegisterConsent(true)).Named("consent yes"));
}

/// <summary>
/// The start-up step that asks for consent, once on a device. The game's own clips aren't personalised, so it runs only where
/// the environment sets <see cref="Setting"/> to 1.
/// </summary>
public sealed class AdControllerInitializer : AppLoadingOperation
{
    public const string Setting = "ZIVAZO_ASK_AD_CONSENT";

    static readonly string ConsentKey = Preferences.Everywhere("AdsConsentShown");

    public static bool IsWanted => Environment.GetEnvironmentVariable(Setting) == "1";

    public override void Run()
    {
        var mayAsk = Services.GetIfRegistered<IATTService>()?.IsStatusAuthorized() != false;
        if (!ZivazoAdController.HasEnoughMemory || !mayAsk || Preferences.GetInt(ConsentKey) != 0)
        {
            Completed = true;
            return;
        }

        StopTimeOut();
        Preferences.SetInt(ConsentKey, 1);
        var (consentPopup, consentContainer) = (new ConsentPopupController(), SharedParts.Layer("Consent", SharedParts.ClipOrder, Area()));
        Popup.Open(consentContainer.Transform, "Ad consent", static () => NoticeShape, consentPopup.Panel());
        consentPopup.Initialize(() =>
        {
            Destroy(consentContainer);
            Completed = true;
        });
    }
}
