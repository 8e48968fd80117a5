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
