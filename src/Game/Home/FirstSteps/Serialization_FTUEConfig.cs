namespace Harbinet.FTUE;

/// <summary>The first steps of a new player: what each pays, and how the missions screen shows it.</summary>
[ConfigType("progressionSystem")]
public sealed class Serialization_FTUEConfig : ConfigObject
{
    public FTUEProgressionItemConfig[] progression = [];
    public FTUERoadmapItemConfig[] roadmap = [];

    public FTUEProgressionItemConfig? FindProgressionItem(string? id) => Array.Find(progression, item => item.id == id);

    public FTUEProgressionItemConfig? FindPreviousProgressionItem(string? id) =>
        progression.ElementAtOrDefault(Array.FindLastIndex(progression, item => item.id == id) - 1);
}
