namespace Zivazo.ChatPacks.UI.Balloon;

public sealed class ZivazoContractBalloonStyle : BalloonStyle
{
    public override void Fill(PlayerBalloon balloon, BalloonContents contents) =>
        balloon.ModeSelector.Select<ZivazoContractBalloon>()?.Setup(this, contents);
}
