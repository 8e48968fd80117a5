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

/// <summary>One argument of the localized text on the same object, for events and animations to write into.</summary>
public sealed class PhraseLocalizedArgBinding : Component
{
    public int index;

    public object? Arg
    {
        get => GetComponent<PhraseLocalizedTextArgs>()!.Args?.ElementAtOrDefault(index);
        set => GetComponent<PhraseLocalizedTextArgs>()!.SetArg(value, index);
    }
}

/// <summary>A step of a <see cref="StepSequencePlayer"/> that gives a label its text.</summary>
public sealed record SetLocalizedTextStep(TextLabel targetRichText, string phraseName, string fallbackText = "", double delay = 0, bool joins = false)
{
    public AnimationStep ToStep() => new("", _ => new Sequence().AppendInterval(delay).AppendCallback(SetText), joins);

    public void ResetToInitialState() => targetRichText.Text = "";

    void SetText() => targetRichText.Text = PhraseLocalization.GetTranslationText(phraseName) ?? fallbackText;
}
