using Zivazo;

namespace Harbinet.Events;

/// <summary>What a mission asks and pays. Daily missions, the adventure and the fire all name theirs by <see cref="Id"/>.</summary>
[ConfigType("mission")]
public sealed class MissionNormalConfig : ConfigObject
{
    public string text = "";
    public string type = "";
    public int target;
    public int attempts;

    /// <summary>The counters of a match's result that add up; "win" and "play" need none.</summary>
    public string[] endMatchValues = [];

    /// <summary>What a daily mission adds to the weekly chest.</summary>
    public int points;

    public string vgPrize = "";

    public string Id => ConfigName;

    /// <summary>A text that takes the target: as {target} in the daily missions, else as {0}.</summary>
    public string LocKey => text;

    public string Type => type;
    public int Target => target;
    public int Attempts => attempts;
}

public static class MissionNormalConfigArrayExtension
{
    public static MissionNormalConfig? GetByID(this MissionNormalConfig[] missions, string id) =>
        Array.Find(missions, mission => mission.Id == id);
}
