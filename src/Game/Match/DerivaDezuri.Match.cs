namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public TableConfig[] tables = [];

    /// <summary>One for each game mode.</summary>
    public SuperTableConfig[] superTableConfigs = [];

    public ZivazoMultiplayerConfig multiplayerConfig = new();
    public MatchRejoinConfig matchRejoinConfig = new();
}
