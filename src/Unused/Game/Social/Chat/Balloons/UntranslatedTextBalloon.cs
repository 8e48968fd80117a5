namespace Zivazo.ChatPacks.UI.Balloon;

/// <summary>A text that may be a player's own, and so is shown as typed.</summary>
public sealed class UntranslatedTextBalloon : Component
{
    public TextLabel text = null!;

    public static Element Build() => Driven<UntranslatedTextBalloon>(static view =>
        Text("", 40).Out<TextLabel>(label => (view.text, label.RichText) = (label, false)));

    public void Setup(BalloonStyle style, BalloonContents contents) => text.Text = contents.phrase ?? "";
}
