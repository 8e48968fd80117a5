namespace ZivazoV2;

/// <summary>Tells the player that the computer plays for them, and lets them come back.</summary>
public sealed class InactivePanel : TablePopup
{
    public void Show(Action comeBack) { }
}

/// <summary>A sign over the table while the connection is down.</summary>
public sealed class ConnectionPanel : TablePopup
{
    public void Show(bool isConnected, bool isOnlineRoom) { }
}
