namespace Zivazo;

/// <summary>Follows a phrase through changes of the language.</summary>
public abstract class PhraseLocalizedBehaviour : Component
{
    string phraseName = "";

    public string PhraseName
    {
        get => phraseName;
        set
        {
            if (phraseName == value)
                return;
            phraseName = value;
            UpdateLocalization();
        }
    }

    public void UpdateLocalization() => UpdateTranslation(PhraseLocalization.GetTranslationText(phraseName));

    /// <param name="translation">Null when the phrase has no text in the current language.</param>
    public abstract void UpdateTranslation(string? translation);

    protected override void OnEnable()
    {
        PhraseLocalization.OnLocalizationChanged += UpdateLocalization;
        UpdateLocalization();
    }

    protected override void OnDisable() => PhraseLocalization.OnLocalizationChanged -= UpdateLocalization;
}

/// <summary>Shows a phrase on the label of its own object; without a translation, what the label was laid out with.</summary>
public abstract class PhraseLocalizedLabel<TLabel> : PhraseLocalizedBehaviour where TLabel : class, IText
{
    TLabel? label;

    /// <summary>"\n" in it, as typed into a field of one line, breaks the line.</summary>
    public string? FallbackText { get; set; } = "";

    protected TLabel? Label => label ??= FindLabel();

    protected string? FallbackAsTyped => FallbackText?.Replace("\\n", "\n", StringComparison.Ordinal);

    public override void UpdateTranslation(string? translation) => Show(translation ?? FallbackAsTyped);

    protected void Show(string? text)
    {
        if (Label is { } shown)
            shown.Text = text ?? "";
    }

    // Before the first phrase replaces it, the label still shows what it was laid out with.
    TLabel? FindLabel()
    {
        var found = GetComponent<TLabel>();
        if (string.IsNullOrEmpty(FallbackText) && found is not null)
            FallbackText = found.Text;
        return found;
    }

    protected override void OnWakeUp() => _ = Label;
}
