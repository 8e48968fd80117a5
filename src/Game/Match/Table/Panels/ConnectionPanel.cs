namespace ZivazoV2;

/// <summary>A small sign at the top of the table while the connection is down. The game stays in sight and usable.</summary>
public sealed class ConnectionPanel : TablePanel
{
    public void Show(bool isConnected)
    {
        if (isConnected)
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
            .Size(376, 70).In(new(0.5f, 1, 320, -256), new(0.5f, 1, 400, -42)).Named("connection-sign"), Table.Overlay);
    }
}
