namespace ZivazoV2;

/// <summary>A panel in front of the darkened table.</summary>
public abstract class TablePopup : TablePanel
{
    protected Popup? Popup { get; private set; }

    public override bool IsOpen => Popup.OrNull() is { IsOpen: true };

    /// <param name="isCalm">The game rests meanwhile; otherwise the table stays in sight.</param>
    protected Popup Open(string name, Func<PopupShape> shape, Element content, Action? dismissed = null, bool isCalm = false)
    {
        Close();
        return Popup = Popup.Open(Table.Popups, name, shape, content, dismissed, isCalm);
    }

    public override void Close()
    {
        Popup.OrNull()?.Close();
        Popup = null;
    }
}
