namespace Harbinet.Account;

/// <summary>
/// The check at each start that this device has accepted the current terms and privacy notice. Whoever can't be asked goes on.
/// </summary>
public static partial class TermsAndConditions
{
    /// <summary>What the terms were opened with.</summary>
    public static Settings? settings { get => Current.Settings; private set => Current.Settings = value; }

    /// <summary>What the server has said at this start; empty until then.</summary>
    public static ConsentStatusResponse consentStatus { get => Current.Status; private set => Current.Status = value; }

    /// <summary>The player has accepted, or wasn't asked.</summary>
    public static bool IsSettled => Current.IsSettled;

    static State Current => ServiceLocator.Kept<State>(nameof(TermsAndConditions));

    /// <param name="callback">Gets whether the terms are shown.</param>
    public static void Show(Settings settings, Component context, Action<bool>? callback)
    {
        var question = new PostConsentStatusArgs(settings.EndPoint, settings.GetLanguageCode(Application.Language), settings.DeveloperMode);
        new TermsAPI(context).PostConsentStatus(question, (isAnswered, status) =>
        {
            if (isAnswered)
                consentStatus = status;
            var isNeeded = isAnswered && !(status.privacyPolicy.accepted && status.termsConditions.accepted);
            if (isNeeded)
            {
                TermsAndConditions.settings = settings;
                SceneManager.Load(settings.termsAndConditionsScene);
            }
            else
                GoOn(settings);
            callback?.Invoke(isNeeded);
        });
    }

    internal static void GoOn(Settings settings)
    {
        Current.IsSettled = true;
        SceneManager.Load(settings.nextScene);
    }

    sealed class State
    {
        public Settings? Settings { get; set; }
        public ConsentStatusResponse Status { get; set; } = new();
        public bool IsSettled { get; set; }
    }

    /// <summary>Whether the player has tapped "accept", and whether the server has heard of it.</summary>
    public sealed class PersistentSettings(string preferencesKey)
    {
        public bool Seen { get => Read(nameof(Seen)); set => Write(nameof(Seen), value); }

        public bool Accepted { get => Read(nameof(Accepted)); set => Write(nameof(Accepted), value); }

        /// <summary>
        /// Notes which texts the player accepts. An address ends with its text's version, which is the same in every language.
        /// </summary>
        public void Keep(string terms, string policy) => Preferences.SetString(ShownKey, VersionIn(terms) + VersionIn(policy));

        /// <summary>Whether the player has accepted these very texts.</summary>
        public bool Covers(string terms, string policy) =>
            // Earlier games have noted the whole addresses.
            Seen && Preferences.GetString(ShownKey) is var shown
            && (shown == VersionIn(terms) + VersionIn(policy) || shown == terms + policy);

        string ShownKey => KeyOf("Shown");

        static string VersionIn(string address) => address[Math.Max(0, address.IndexOf('#'))..];

        string KeyOf(string flag) => $"{preferencesKey}/{flag}";

        bool Read(string flag) => Preferences.GetInt(KeyOf(flag)) != 0;

        void Write(string flag, bool value) => Preferences.SetInt(KeyOf(flag), value ? 1 : 0);
    }
}
