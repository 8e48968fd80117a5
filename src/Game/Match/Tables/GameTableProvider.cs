namespace Zivazo;

/// <summary>Holds the table that the player has chosen, or is playing at.</summary>
public sealed class GameTableProvider
{
    public GameTable? Table { get; set; }
}

/// <summary>Opens a screen that is about one table.</summary>
public sealed class GameTableCombinationDataContext : ISceneContext
{
    public GameTable? Table { get; set; }
    public Sprite? OverrideTopHeader { get; set; }
}
