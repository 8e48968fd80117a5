using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace ZivazoV2;

/// <summary>Tells the player that the computer plays for them, and lets them come back with a tap anywhere.</summary>
public sealed class InactivePanel : TablePopup
{
    Action? comeBack;

    public void Show(Action comeBack)
    {
        this.comeBack = comeBack;
        Open("inactive", static () => new PopupShape(new Vector2(900, 620), 0), Area(
            Picture("ui/glow").Size(900, 900).At(new Vector2(0.5f, 1), 0, -170),
            Icon("icons/clock", 270).At(new Vector2(0.5f, 1), 0, -170),
            WhiteText("inactive_title".GetLocalization(), Theme.ResultText).Top(96, 330),
            WhiteText("inactive_text".GetLocalization(), 34, FontWeight.SemiBold, color: Theme.Mist).Top(50, 440),
            Pill("sun", Text("inactive_come_back".GetLocalization(), 36, Theme.OnSun, FontWeight.ExtraBold)).Size(460, 80).At(new Vector2(0.5f, 0), 0, 50)),
            ComeBack);
    }

    public void ComeBack() => Answer(comeBack);
}

/// <summary>A small sign at the top of the table while the connection is down. The game stays in sight and usable.</summary>
public sealed class ConnectionPanel : TablePanel
{
    public void Show(bool isConnected, bool isOnlineRoom)
    {
        if (isConnected || !isOnlineRoom)
        {
            Close();
            return;
        }

        if (IsOpen)
            return;
        Open(Area(
                Around("ui/shadow-button", 0.5f, 0.7f),
                Picture("ui/pill-dark").Fill(),
                Icon("glyphs/refresh", 38, Theme.Sun).At(new Vector2(0, 0.5f), 48).With<RotateLoop>(arrows => arrows.speed = -160),
                WhiteText("connection_lost".GetLocalization(), 30, FontWeight.Bold).Fill(84, 0, 30, 0))
            .Size(376, 70).In(new(0.5f, 1, -320, -256), new(0.5f, 1, 470, -70)).Named("connection-sign"), Table.Overlay);
    }
}
