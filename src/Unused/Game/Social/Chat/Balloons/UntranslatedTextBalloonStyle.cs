namespace Zivazo.ChatPacks.UI.Balloon;

/// <summary>A text as it stands, such as a name.</summary>
public sealed class UntranslatedTextBalloonStyle : BalloonStyle
{
    public override void Fill(PlayerBalloon balloon, BalloonContents contents) =>
        balloon.ModeSelector.Select<UntranslatedTextBalloon>()?.Setup(this, contents);
}
