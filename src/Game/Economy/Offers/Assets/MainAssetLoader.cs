using Harbinet.Foundation;
using Harbinet.Sorvel.Offers;
using Harbinet.Store.OfferTool.AssetLoaders;

namespace Harbinet.Store.OfferTool;

/// <summary>Hands each asset id to the loader for its form. Templates and icons load as a <see cref="SceneTemplate"/>.</summary>
public sealed class MainAssetLoader(INowProvider clock, string textureDurationExpire, SceneTemplate? offerButtonContainer)
    : IAssetLoader, ICacheAssetLoader
{
    readonly Dictionary<AssetLoaderType, AssetLoader> _assetLoaderMap = new AssetLoader[]
    {
        new OfferTemplateAssetLoader(), new OfferIconAssetLoader(offerButtonContainer),
        new TextureAssetLoader(clock, textureDurationExpire),
    }.ToDictionary(loader => loader.AssetLoaderType);

    /// <summary>An address that begins with a slash is one of our own server.</summary>
    public static AssetLoaderType GetAssetLoaderType(string? assetId) =>
        string.IsNullOrEmpty(assetId) ? throw new ArgumentException("[MainAssetLoader] Asset id is null or empty")
        : assetId.StartsWith("icon_", StringComparison.Ordinal) ? AssetLoaderType.Icon
        : assetId.StartsWith("http", StringComparison.Ordinal) || assetId[0] == '/' ? AssetLoaderType.Texture
        : AssetLoaderType.Template;

    public bool IsInCache(string assetId) => _assetLoaderMap[GetAssetLoaderType(assetId)].IsInCache(assetId);

    public IAssetHandle<T> LoadAssetAsync<T>(string assetId) where T : class =>
        _assetLoaderMap[GetAssetLoaderType(assetId)].LoadAssetAsync<T>(assetId);

    public void Release<T>(IAssetHandle<T> handle) where T : class { }
}

public sealed class AssetLoaderServiceProvider : LazyScriptableService<IAssetLoader>
{
    /// <summary>Downloaded pictures that weren't used for so long are deleted.</summary>
    public string textureDurationExpire = "30d";

    /// <summary>The button that every offer's icon stands in.</summary>
    public SceneTemplate? offerButtonContainer;

    protected override IAssetLoader CreateInstance() =>
        new MainAssetLoader(ServiceLocator.NowProvider, textureDurationExpire, offerButtonContainer);
}
