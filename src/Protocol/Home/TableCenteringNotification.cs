namespace Harbinet.Home;

/// <summary>The tables that the chooser should put in the middle. Empty lists leave the choice to the chooser.</summary>
public sealed class TableCenteringNotification
{
    public TableCenteringForMode? zivazo = new();
    public TableCenteringForMode? coinche = new();

    public TableCenteringForMode? Zivazo => zivazo;
    public TableCenteringForMode? Coinche => coinche;
}

/// <summary>Short codes of tables, the preferred one first.</summary>
public sealed class TableCenteringForMode
{
    public string[]? standard = [];
    public string[]? priority = [];

    public string[]? Standard => standard;
    public string[]? Priority => priority;
}
