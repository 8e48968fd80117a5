using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Localization;

/// <summary>Keeps a label at a phrase's text, whatever the language.</summary>
public sealed class LocalizedText : Component
{
    public TextLabel? textField;
    public Phrase phrase = new();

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

        Phrase.Localization.LocalizationChanged += ApplyLocalization;
        ApplyLocalization();
    }

    protected override void OnDestroy()
    {
        if (Services.GetIfExists<ILocalization>() is { } localization)
            localization.LocalizationChanged -= ApplyLocalization;
    }

    /// <summary>A phrase without a text leaves the label as it is.</summary>
    void ApplyLocalization()
    {
        if (phrase.ToString() is { } text && !string.IsNullOrWhiteSpace(text))
            textField!.Text = text;
    }
}
