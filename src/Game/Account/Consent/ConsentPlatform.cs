using Harbinet.Home;

namespace Harbinet.Account;

public sealed record ServiceConsent(string templateId, bool status);

public sealed record ConsentReadyStatus(bool shouldCollectConsent, ServiceConsent[] consents);

/// <summary>
/// The privacy choices of this device on this server. Another person's server is asked about once; at home nobody but the player can
/// read the statistics.
/// </summary>
public sealed class ConsentPlatform : Component
{
    public void Initialize(Action<ConsentReadyStatus> ready, Action<string> failed) =>
        ready(new(UsageStatistics.IsAllowed is null, Current()));

    /// <summary>The game keeps no string for advertisers.</summary>
    public void GetTCFData(Action<string> answer) => answer("");

    /// <summary>One question after the other: the terms come first, and a server that isn't there asks nothing.</summary>
    public void ShowFirstLayer(Action<ServiceConsent[]> dismissed) => Ask(dismissed).Forget();

    static ServiceConsent[] Current() =>
    [
        new(UsageStatistics.ServiceId, UsageStatistics.IsAllowed ?? false),
        .. Ads.AdControllerInitializer.IsWanted
            ? [new ServiceConsent(ConsentHelper.AdMediationServiceId, AdChoice.Value)]
            : Array.Empty<ServiceConsent>(),
    ];

    static FoundationEngine.PersistentBool AdChoice { get; } = new(Preferences.Everywhere("consent.personalisedAds"), false);

    async Task Ask(Action<ServiceConsent[]> dismissed)
    {
        await Frames.Until(static () =>
            TermsAndConditions.IsSettled && Services.GetIfExists<ISorvelClientV2>() is { CurrentSession.IsCompleted: true }, this);
        var choices = Current();
        FrontDialog.Open("Privacy choices", () => PopupShape.OfHeight(900 + 112 * choices.Length), close => PopupPanel(
            "consent_title".GetLocalization(), null, false,
            Icon("notices/privacy", 330).At(new Vector2(0.5f, 1), 0, -272),
            NoticeText((ChosenServer.Address is null ? "consent_text_home" : "consent_text").GetLocalization()).Top(230, 456, 72),
            Column(12, [.. choices.Select((choice, i) =>
                SettingsLook.Setting(TextOf(choice.templateId), choice.status, isOn => choices[i] = choice with { status = isOn }))])
                .Top(112 * choices.Length, 706, 56),
            SunButton("consent_save".GetLocalization(), () =>
            {
                close();
                Keep(choices);
                dismissed(choices);
            }).Named("save").Bottom(126, 52, 56)), canDismiss: false);
    }

    static string TextOf(string service) => service == UsageStatistics.ServiceId ? "consent_statistics" : "consent_ads";

    static void Keep(ServiceConsent[] choices)
    {
        foreach (var (service, isGiven) in choices)
            if (service == UsageStatistics.ServiceId)
                UsageStatistics.Allow(isGiven);
            else
                AdChoice.Value = isGiven;
    }
}
