namespace Zivazo;

/// <summary>The look of a time table.</summary>
public sealed class TimeTableAssetBundle
{
    public TableLook? tableTemplate;

    /// <summary>Names one of the game's own looks instead.</summary>
    public string tableTemplateId = "";
}

/// <summary>Fetches the looks of the time tables.</summary>
public sealed class TimeTableBundleDownloader
{
    public TimeTableAssetBundle? GetAsset(string skin) => null;
}
