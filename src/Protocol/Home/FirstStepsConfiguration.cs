namespace Harbinet.FTUE;

/// <summary>One of the first steps as the catalogue has it.</summary>
public sealed class FTUEProgressionItemConfig
{
    public string id = "";
    public int target = 1;
    public string type = "";

    /// <summary>The id of the prize that completing it gives.</summary>
    public string vgPrize = "";

    public string bundleScene = "";
    public string projectScene = "";
}

/// <summary>A step's card on the missions screen.</summary>
public sealed class FTUERoadmapItemConfig
{
    public string id = "";
    public string locKey = "";
    public string icon = "";

    /// <summary>Where the card leads while its step is in progress.</summary>
    public string scene = "";
}
