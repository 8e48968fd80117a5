namespace Zivazo;

/// <summary>The pictures that players choose for themselves. An avatar's id is its picture's name without the folder.</summary>
public sealed class AvatarsBundleConfig : GenericObjectBundleConfig<Texture>
{
    readonly Dictionary<Texture, Sprite> ringed = [];

    /// <summary>The picture in a ring, as it is shown where it is won.</summary>
    public Sprite InRing(Texture picture)
    {
        if (!ringed.TryGetValue(picture, out var sprite))
            ringed[picture] = sprite = PictureLayer.Join(
                picture.Name, picture.Width, picture.Height, new(new Sprite(picture)), new(Sprites.Get("portraits/edge")));
        return sprite;
    }

    public string TitleOf(Texture picture) => $"portrait_{NameOf(picture)}".GetLocalization();

    protected override string NameOf(Texture entry) => entry.Name[(entry.Name.LastIndexOf('/') + 1)..];
}

public sealed class AvatarsBundleDownloader : BaseBundleDownloader<AvatarsBundleConfig>
{
    public override string BundleAssetName => "avatars_config";
}
