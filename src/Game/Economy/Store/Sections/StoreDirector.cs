namespace Zivazo.StoreV2;

/// <summary>The start-up step that loads the store's templates.</summary>
public sealed partial class StoreDirector : BaseBundleDownloader<StoreCellTemplatesConfig>
{
    public override string BundleAssetName => "store_prefab_config";

    public override string DefaultBundleAssetName => "store_default_config";
}
