namespace Zivazo.ChatPacks.UI.Balloon;

public sealed class CoincheContractBalloonStyle : BalloonStyle
{
    public override void Fill(PlayerBalloon balloon, BalloonContents contents) =>
        balloon.ModeSelector.Select<CoincheContractBalloon>()?.Setup(this, contents);
}
