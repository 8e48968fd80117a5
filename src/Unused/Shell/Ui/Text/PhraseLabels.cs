namespace Zivazo;

/// <summary>A phrase on a canvas that brings its own texts for languages whose tables lack it.</summary>
public sealed class PhraseLocalizationRichTextUIWithLocalizedFallback : PhraseLocalizationRichTextUI
{
    public SerializationTranslationsConfig? localization;

    public override void UpdateTranslation(string? translation)
    {
        if (localization?.TextIn(PhraseLocalization.CurrentLanguage) is { Length: > 0 } own)
            Show(translation ?? own);
        else
            base.UpdateTranslation(translation);
    }
}

/// <summary>A phrase in the world.</summary>
public sealed class PhraseLocalizationRichText : PhraseLocalizedLabel<TextRenderer>;

/// <summary>A phrase in the world with a fixed text behind it, such as a name.</summary>
public sealed class PhraseLocalizationRichTextWithFixedText : PhraseLocalizedLabel<TextRenderer>
{
    public string fixedText = "";

    public override void UpdateTranslation(string? translation) =>
        base.UpdateTranslation(translation is null ? null : $"{translation} {fixedText}");
}

public sealed class PhraseLocalizedRichTextArgs : PhraseLocalizedLabelWithArgs<TextRenderer>;

/// <summary>Shows the value of a slider in a phrase. Its handler is wired to the slider's change.</summary>
public sealed class PhraseSliderToArg : Component
{
    public Slider? slider;
    public PhraseLocalizedTextArgs? text;

    public void OnValueChanged(float value) => text.OrNull()?.SetArg(value, 0);

    protected override void OnWakeUp()
    {
        if (slider.IsPresent())
            OnValueChanged(slider.Value);
    }
}
