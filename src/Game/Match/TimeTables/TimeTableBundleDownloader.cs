namespace Zivazo;

/// <summary>The look of a time table.</summary>
public sealed class TimeTableAssetBundle : BaseBundleConfig
{
    /// <summary>Its card in the chooser.</summary>
    public SceneTemplate buttonController = null!;

    /// <summary>Stands in the waiting room where other tables have their shield.</summary>
    public SceneTemplate? waitingRoomRibbon;

    public Sprite? waitingRoomRibbonSprite;
    public TableLook? tableTemplate;

    /// <summary>Names one of the game's own looks instead.</summary>
    public string tableTemplateId = "";

    public bool explicitJackpotWord;
}

/// <summary>Fetches the looks of the time tables that are visible at the start, each from a pack of its own.</summary>
public sealed class TimeTableBundleDownloader : BaseMultiBundleDownloader<TimeTableAssetBundle>
{
    public override string BundleAssetName => "";

    public override List<string> AdditionalAssetNames =>
        [.. ServiceLocator.TimeTableDataModel.GetTimeTablesSkinNames(ServiceLocator.NowProvider.UtcNow)];

    public override bool IsBundleDownloadNecessary => AdditionalAssetNames.Count > 0;

    public TimeTableAssetBundle? GetAsset(string skin) => Array.Find(configs, config => config?.Name == skin);
}
