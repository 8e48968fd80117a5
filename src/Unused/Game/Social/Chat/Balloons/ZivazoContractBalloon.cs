namespace Zivazo.ChatPacks.UI.Balloon;

/// <summary>What was taken in the classic game.</summary>
public sealed class ZivazoContractBalloon : Component
{
    public PhraseLocalizedText text = null!;

    public static Element Build() =>
        Driven<ZivazoContractBalloon>(static view => Text("", 40).With<PhraseLocalizedText>(phrase => view.text = phrase));

    public void Setup(BalloonStyle style, BalloonContents contents) => text.PhraseName = contents.phrase ?? "";
}
