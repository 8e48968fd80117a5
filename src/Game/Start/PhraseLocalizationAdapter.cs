using Harbinet.Localization;

namespace Harbinet.App;

public sealed class PhraseLocalizationAdapter : ScriptableService<ILocalization>, ILocalization
{
    public event Action? LocalizationChanged
    {
        add => PhraseLocalization.OnLocalizationChanged += value;
        remove => PhraseLocalization.OnLocalizationChanged -= value;
    }

    public Locale CurrentLocale => PhraseLocalization.CurrentLanguage.ToUpperInvariant() switch
    {
        "ITALIAN" => Locale.IT,
        "FRENCH" => Locale.FR,
        _ => Locale.EN,
    };

    public override ILocalization Get() => this;

    /// <summary>A text whose places don't fit the arguments comes back unfilled.</summary>
    public string? GetLocalizationFor(string key, params object?[] args)
    {
        var text = PhraseLocalization.GetTranslationText(key) ?? "";
        return text.FillIn(text, args);
    }
}
