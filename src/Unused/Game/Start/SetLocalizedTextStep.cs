namespace Harbinet.App;

/// <summary>A step of a <see cref="StepSequencePlayer"/> that gives a label its text.</summary>
public sealed record SetLocalizedTextStep(
    TextLabel targetRichText, string phraseName, string fallbackText = "", double delay = 0, bool joins = false)
{
    public AnimationStep ToStep() => new("", _ => new Sequence().AppendInterval(delay).AppendCallback(SetText), joins);

    public void ResetToInitialState() => targetRichText.Text = "";

    void SetText() => targetRichText.Text = PhraseLocalization.GetTranslationText(phraseName) ?? fallbackText;
}
