using System.Collections;
using static Harbinet.Account.TermsAndConditions;

namespace Harbinet.Account;

/// <summary>The screen on which the player accepts the terms. Whatever becomes of the answer, the game goes on.</summary>
public sealed class TermsAndConditionsPopup : Component
{
    public TermsAndConditionsSettings? settings;
    public TextLabel title = null!, description = null!, terms = null!, policy = null!, accept = null!;
    public SceneObject content = null!, spinner = null!;

    string urlTerms = "", urlPolicy = "";
    Settings currentSettings = null!;
    PersistentSettings persistentSettings = null!;
    DeviceLanguage language = DeviceLanguage.English;

    public void Link1ButtonClicked() => LegalReader.Open(urlTerms);

    public void Link2ButtonClicked() => LegalReader.Open(urlPolicy);

    public void AcceptButtonClicked()
    {
        (persistentSettings.Seen, persistentSettings.Accepted) = (true, false);
        persistentSettings.Keep(urlTerms, urlPolicy);
        StartRoutine(CallApi());
    }

    public IEnumerator CallApi()
    {
        content.SetActive(false);
        spinner.SetActive(true);
        var consent = new PostConsentArgs(currentSettings.EndPoint, language, urlTerms, urlPolicy, currentSettings.DeveloperMode);
        yield return new TermsAPI(this).PostConsent(consent, (isKept, _) => persistentSettings.Accepted = isKept);
        GoOn(currentSettings);
    }

    protected override void OnStart()
    {
        content.SetActive(true);
        spinner.SetActive(false);
        (settings ?? throw new InvalidOperationException("Missing Settings")).ValidateInternal();
        currentSettings = TermsAndConditions.settings
            ?? throw new InvalidOperationException("You need to load this scene with 'TermsAndConditions.Show(settings)'");
        persistentSettings = new(currentSettings.preferencesKey);
        if (!settings.Languages.SetEquals(currentSettings.Languages))
            throw new InvalidOperationException(
                $"Languages don't match. must be exactly [{string.Join(", ", settings.translations.Select(static pair => pair.language))}]");

        language = settings.GetLanguage(Application.Language);
        var entry = currentSettings.Translations[language];
        (urlTerms, urlPolicy) = LegalReader.AddressesOr(entry);
        CheckNotEmpty(urlTerms, "Terms and Conditions URL");
        CheckNotEmpty(urlPolicy, "Privacy Policy URL");
        var words = entry.overrideTranslation ?? settings[language];
        (title.Text, description.Text, terms.Text, policy.Text, accept.Text) =
            (words.title, words.description, words.terms, words.policy, words.accept);
        if (persistentSettings.Accepted)
            (title.Text, description.Text) = TermsAndConditionsSettings.WordsForChange(language);
        // The player has accepted these texts, but the server didn't hear of it, or has forgotten it with a restored backup, or knows
        // this copy of the profile by another name.
        if (persistentSettings.Covers(urlTerms, urlPolicy))
            AcceptButtonClicked();
    }

    static void CheckNotEmpty(string address, string what)
    {
        if (string.IsNullOrEmpty(address))
            Log.Error($"Missing {what}");
    }
}

/// <summary>The links to both documents in the settings.</summary>
public sealed class TermsAndConditionsSettingsPanel : Component
{
    public TermsAndConditionsSettings settings = null!;
    public Settings translationSettings = null!;
    public TextLabel terms = null!, policy = null!;

    string urlTerms = "", urlPolicy = "";

    public void Link1ButtonClicked() => LegalReader.Open(urlTerms);

    public void Link2ButtonClicked() => LegalReader.Open(urlPolicy);

    protected override void OnEnable()
    {
        var language = settings.GetLanguage(Application.Language);
        var entry = translationSettings.Translations[language];
        (urlTerms, urlPolicy) = LegalReader.AddressesOr(entry);
        var words = entry.overrideTranslation ?? settings[language];
        (terms.Text, policy.Text) = (words.terms, words.policy);
    }
}

/// <summary>Turns its object evenly.</summary>
public sealed class TermsAndConditionsRotate : Component
{
    /// <summary>Degrees a second.</summary>
    public float speed = -180;

    protected override void OnUpdate() => Transform.LocalRotation += speed * (float)Time.DeltaTime;
}
