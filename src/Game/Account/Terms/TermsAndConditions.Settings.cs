namespace Harbinet.Account;

public enum ApiDeveloperMode
{
    FromDebugBuild = 0,
    ForceDev = 1,
    ForceLive = 2,
}

/// <summary>The words of the terms screen, as they stand.</summary>
public sealed record TermsAndConditionsTranslation(string title, string description, string terms, string policy, string accept);

public static partial class TermsAndConditions
{
    public static void Add(
        Dictionary<DeviceLanguage, Settings.Language> translations, DeviceLanguage language, string terms, string policy,
        TermsAndConditionsTranslation? overrideTranslation)
    {
        if (!translations.TryGetValue(language, out var entry))
            translations[language] = entry = new() { key = language };
        (entry.terms, entry.policy, entry.overrideTranslation) = (terms, policy, overrideTranslation);
    }

    public sealed class Settings
    {
        /// <summary>In the order of the engine's languages.</summary>
        static readonly string[] Codes =
        [
            "af", "ar", "eu", "be", "bg", "ca", "zh", "cs", "da", "nl", "en", "et", "fo", "fi", "fr", "de",
            "el", "he", "hu", "is", "id", "it", "ja", "ko", "lv", "lt", "no", "pl", "pt", "ro", "ru", "hr",
            "sk", "sl", "es", "sv", "th", "tr", "uk", "vi", "zh-CHS", "zh-CHT",
        ];

        /// <summary>The names of the stored flags begin with it.</summary>
        public string preferencesKey = "";
        public string termsAndConditionsScene = TermsScene.Name;
        public string nextScene = "";

        /// <summary>The first one is the default.</summary>
        public List<Language> translations =
            [new() { key = DeviceLanguage.Italian }, new() { key = DeviceLanguage.English }, new() { key = DeviceLanguage.French }];

        public string liveEndpointUrl = "", devEndpointUrl = "";
        public ApiDeveloperMode developerMode;

        Dictionary<DeviceLanguage, Language>? c_Translations;

        /// <exception cref="ArgumentException">Two entries have the same language.</exception>
        public Dictionary<DeviceLanguage, Language> Translations =>
            c_Translations ??= (translations ?? []).ToDictionary(static entry => entry.key);

        public DeviceLanguage DefaultLanguage => translations[0].key;

        public IReadOnlyCollection<DeviceLanguage> Languages => Translations.Keys;

        public bool DeveloperMode
        {
            get => developerMode == ApiDeveloperMode.ForceDev || (developerMode == ApiDeveloperMode.FromDebugBuild && IsDebugBuild);
            set => developerMode = value ? ApiDeveloperMode.ForceDev : ApiDeveloperMode.ForceLive;
        }

        public string EndPoint => DeveloperMode ? devEndpointUrl : liveEndpointUrl;

#if DEBUG
        static bool IsDebugBuild => true;
#else
        static bool IsDebugBuild => false;
#endif

        public DeviceLanguage GetLanguage(DeviceLanguage language) => Translations.ContainsKey(language) ? language : DefaultLanguage;

        public string GetLanguageCode(DeviceLanguage language) =>
            Codes.ElementAtOrDefault((int)GetLanguage(language)) ?? $"{GetLanguage(language)}";

        /// <summary>Where the documents are in one language, should the server not say.</summary>
        public sealed class Language
        {
            public DeviceLanguage key;
            public string terms = "", policy = "";
            public TermsAndConditionsTranslation? overrideTranslation;
        }
    }
}
