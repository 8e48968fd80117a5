namespace Zivazo;

/// <summary>A phrase on a canvas.</summary>
public class PhraseLocalizationRichTextUI : PhraseLocalizedLabel<TextLabel>
{
    /// <summary>Without a fallback, a missing phrase shows its key.</summary>
    public void SetAndUpdate(string key, string? fallback = null)
    {
        PhraseName = key;
        FallbackText = fallback ?? key;
        UpdateLocalization();
    }

    public override void UpdateTranslation(string? translation)
    {
        if (FallbackText is not null && Application.IsPlaying)
            base.UpdateTranslation(translation);
    }
}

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

/// <summary>A phrase on any label.</summary>
public sealed class PhraseLocalizedText : PhraseLocalizedLabel<IText>;

/// <summary>A phrase in the world with a fixed text behind it, such as a name.</summary>
public sealed class PhraseLocalizationRichTextWithFixedText : PhraseLocalizedLabel<TextRenderer>
{
    public string fixedText = "";

    public override void UpdateTranslation(string? translation) =>
        base.UpdateTranslation(translation is null ? null : $"{translation} {fixedText}");
}

/// <summary>A phrase with places for values.</summary>
public abstract class PhraseLocalizedLabelWithArgs<TLabel> : PhraseLocalizedLabel<TLabel> where TLabel : class, IText
{
    public object?[]? Args;

    public void SetArg(object? arg, int index)
    {
        if (index < 0)
            return;
        var isLonger = Args is null || Args.Length <= index;
        if (!isLonger && ReferenceEquals(Args![index], arg))
            return;
        if (isLonger)
            Array.Resize(ref Args, index + 1);
        Args![index] = arg;
        UpdateLocalization();
    }

    public override void UpdateTranslation(string? translation)
    {
        var text = translation ?? FallbackText ?? "";
        Show(Args is null ? text : text.FillIn(text, Args));
    }
}

public sealed class PhraseLocalizedTextArgs : PhraseLocalizedLabelWithArgs<IText>;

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
