namespace Harbinet.App;

/// <summary>How many missions run at once, their gifts, and what a swap costs. The server reckons with a catalogue of its own.</summary>
public sealed class Serialization_MissionsConfig
{
    public int numNormalMissions;
    public MissionChestConfig[] chests = [];
    public int changeMissionCost;
}

/// <summary>A gift of the daily missions.</summary>
public sealed class MissionChestConfig
{
    public string id = "";
    public int target;
    public float weight;

    /// <summary>Names the prize.</summary>
    public string vgPrize = "";

    public int star;
}

/// <summary>The days in which a season dresses the game.</summary>
public sealed class Serialization_SeasonThemeConfig
{
    public string name = "";
    public int dayTo, monthTo, yearTo;
    public int dayFrom, monthFrom, yearFrom;
}
