using Harbinet.Home;

namespace Harbinet.Events.Adventure;

/// <summary>The adventure's tables, which take the look that its content pack gives them.</summary>
public sealed class TableData
{
    readonly GameTable _zivazoTableConfig;
    readonly GameTable _coincheTableConfig;

    public TableData(TableLook? table, GameTable zivazoTable, GameTable coincheTable)
    {
        (_zivazoTableConfig, _coincheTableConfig) = (zivazoTable, coincheTable);
        zivazoTable.TableTemplate = coincheTable.TableTemplate = table;
    }

    /// <summary>The table of the game mode that the player has picked.</summary>
    public GameTable TableConfig => SettingsController.ZivazoGameMode.Value ? _zivazoTableConfig : _coincheTableConfig;
}
