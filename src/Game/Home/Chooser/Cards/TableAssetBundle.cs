namespace Zivazo;

/// <summary>The cards of the chooser as a content pack names them.</summary>
public sealed class TableAssetBundle : BaseBundleConfig
{
    public SceneTemplate defaultButton = null!;
    public SceneTemplate defaultExpertButton = null!;
    public SceneTemplate monthlyButton = null!;
    public SceneTemplate monthlyExpertButton = null!;
}

public sealed class TableBundleDownloader : BaseBundleDownloader<TableAssetBundle>
{
    public override string BundleAssetName => "table_prefab_config";
}
