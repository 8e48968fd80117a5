namespace Zivazo;

/// <summary>The player's progress at the super table.</summary>
public sealed class SuperTableDataGetter
{
    public int Points { get; set; }
    public string CurrentMode { get; set; } = "";

    /// <summary>The progress has to be read again before it is shown.</summary>
    public void SetDataDirty() { }
}
