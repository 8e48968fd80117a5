namespace Zivazo;

/// <summary>The pictures that players choose for themselves. An avatar's id is its picture's name without the folder.</summary>
public sealed class AvatarsBundleConfig : GenericObjectBundleConfig<Texture>
{
    protected override string NameOf(Texture entry) => entry.Name[(entry.Name.LastIndexOf('/') + 1)..];
}

public sealed class AvatarsBundleDownloader : BaseBundleDownloader<AvatarsBundleConfig>
{
    public override string BundleAssetName => "avatars_config";
}
