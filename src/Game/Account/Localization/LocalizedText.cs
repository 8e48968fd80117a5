namespace Harbinet.Localization;

/// <summary>Keeps a label at a phrase's text, whatever the language.</summary>
public sealed class LocalizedText : Component
{
    public TextLabel? textField;
    public Phrase phrase = new();

    /// <summary>Kept for the farewell: when the game ends, the services go first.</summary>
    ILocalization? followed;

    protected override void OnStart()
    {
        if (textField is null)
        {
            Log.Error("Cannot Initialize. Missing text component");
            return;
        }

        if (!Services.CanGet<ILocalization>())
        {
            Log.Error("Cannot Initialize. Missing LocalizationGetter");
            return;
        }

        followed = Phrase.Localization;
        followed.LocalizationChanged += ApplyLocalization;
        ApplyLocalization();
    }

    protected override void OnDestroy() => followed?.LocalizationChanged -= ApplyLocalization;

    /// <summary>A phrase without a text leaves the label as it is, and so does the end of the game.</summary>
    void ApplyLocalization()
    {
        if (Services.CanGet<ILocalization>() && phrase.ToString() is { } text && !string.IsNullOrWhiteSpace(text))
            textField!.Text = text;
    }
}
