namespace ZivazoV2;

/// <summary>The menu at the table: sound, music, and leaving.</summary>
public sealed class PausePanel : TablePopup
{
    public void Setup(Action leave) { }

    public void Open() { }
}
