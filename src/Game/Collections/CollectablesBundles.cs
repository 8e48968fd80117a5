namespace Harbinet.Collections;

/// <summary>The pack with the stickers' pictures.</summary>
public sealed class CollectablesBundles : BaseBundleConfig
{
    public List<CollectionBundleData> collectionData = [];
    public Sprite? defaultSticker;
    public Sprite? randomSticker;
}

/// <summary>An album's pictures. The pack has them bare; here they get their paper, and the album its cover.</summary>
/// <param name="collectionName">The album's id.</param>
/// <param name="collectionStickers">Each is called by its sticker's id, after a folder.</param>
/// <param name="color">The album's, and that of the paper behind its stickers.</param>
/// <param name="margin">Around a picture; below 0 for pictures that have more than enough of their own.</param>
public sealed record CollectionBundleData(string collectionName, List<Sprite> collectionStickers, Color color, float margin = 14)
{
    static readonly Rect StickerWindow = new(16, 16, 168, 204), CoverWindow = new(72, 44, 180, 216);

    readonly Dictionary<string, Sprite> stickers = [], covers = [];

    public Sprite? StickerOf(string id) => Made(stickers, id, picture => PictureLayer.Join(id, 200, 240,
        new PictureLayer(Sprites.Get("albums/sticker-ground"), color), new(picture, Window: StickerWindow, Margin: margin),
        new(Sprites.Get("albums/sticker-frame"))));

    /// <summary>The album's cover with the picture of that sticker.</summary>
    public Sprite? CoverOf(string id) => Made(covers, id, picture => PictureLayer.Join($"{collectionName} cover", 300, 380,
        new PictureLayer(Sprites.Get("albums/book"), color), new(Sprites.Get("albums/sticker-ground"), color, CoverWindow),
        new(picture, Window: CoverWindow, Margin: margin), new(Sprites.Get("albums/book-trim"))));

    Sprite? Made(Dictionary<string, Sprite> known, string id, Func<Sprite, Sprite> make)
    {
        if (known.TryGetValue(id, out var sprite))
            return sprite;
        var bare = collectionStickers.Find(picture => picture.Name[(picture.Name.LastIndexOf('/') + 1)..] == id);
        if (bare is null)
            return null;
        return known[id] = make(bare);
    }
}

/// <summary>The start-up step that loads the stickers' pictures.</summary>
public sealed class CollectablesManager : BaseBundleDownloader<CollectablesBundles>
{
    public override string BundleAssetName => "collectables_config";

    protected override void OnConfigLoaded() => ServiceLocator.CollectiblesDataGetter.OnBundleDataReceived(BundleConfig!);
}
