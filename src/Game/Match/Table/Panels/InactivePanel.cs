namespace ZivazoV2;

/// <summary>Tells the player that the computer plays for them, and lets them come back with a tap anywhere.</summary>
public sealed class InactivePanel : TablePopup
{
    Action? comeBack;

    public void Show(Action comeBack)
    {
        this.comeBack = comeBack;
        Open("inactive", static () => new PopupShape(new Vector2(860, 690), 0), DarkPlate(
            Picture("ui/glow").Size(480, 480).At(new Vector2(0.5f, 1), 0, -186),
            Icon("icons/clock", 270).At(new Vector2(0.5f, 1), 0, -186),
            WhiteText("inactive_title".GetLocalization(), Theme.ResultText).Top(96, 330),
            WhiteText("inactive_text".GetLocalization(), 34, FontWeight.SemiBold, color: Theme.Mist).Top(50, 436, 32),
            SunButton("inactive_come_back".GetLocalization(), ComeBack).Named("come-back").Size(460, 104).At(new Vector2(0.5f, 0), 0, 108)),
            ComeBack);
    }

    public void ComeBack() => Answer(comeBack);
}
