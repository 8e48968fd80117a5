using Harbinet.Sorvel.Offers;
using Zivazo.StoreV2;

namespace Harbinet.Store.OfferTool.AssetLoaders;

/// <summary>Loads one kind of asset. Nothing is counted, so nothing has to be released.</summary>
public abstract class AssetLoader : IAssetLoader, ICacheAssetLoader
{
    public abstract AssetLoaderType AssetLoaderType { get; }

    protected static StoreCellTemplatesConfig? Templates => ServiceLocator.StoreDirector.BundleConfig;

    public abstract bool IsInCache(string assetId);

    public abstract IAssetHandle<T> LoadAssetAsync<T>(string assetId) where T : class;

    public void Release<T>(IAssetHandle<T> handle) where T : class { }
}

public sealed class OfferTemplateAssetLoader : AssetLoader
{
    public override AssetLoaderType AssetLoaderType => AssetLoaderType.Template;

    public override bool IsInCache(string assetId) => Find(assetId) is not null;

    public override IAssetHandle<T> LoadAssetAsync<T>(string assetId)
    {
        if (!IsInCache(assetId))
            ExceptionHandler.HandleException(new KeyNotFoundException("[AssetLoader] Missing template " + assetId));
        return new OfferTemplateAssetHandle<T>((T?)(object?)Find(assetId));
    }

    static SceneTemplate? Find(string id) => Templates?.GetOfferTemplate(id) ?? Templates?.GetStoreTemplate(id);
}

/// <summary>Every icon loads as the same button, which fetches its picture when it is filled.</summary>
public sealed class OfferIconAssetLoader(SceneTemplate? offerButtonContainer) : AssetLoader
{
    public override AssetLoaderType AssetLoaderType => AssetLoaderType.Icon;

    public override bool IsInCache(string assetId) => Templates?.GetHomeOfferIcon(assetId) is not null;

    public override IAssetHandle<T> LoadAssetAsync<T>(string assetId)
    {
        if (!IsInCache(assetId))
            ExceptionHandler.HandleException(new KeyNotFoundException("[AssetLoader] Missing icon " + assetId));
        return new OfferIconAssetLoaderHandle<T>((T?)(object?)offerButtonContainer);
    }
}

/// <summary>A template is there at once, or never.</summary>
public class OfferTemplateAssetHandle<T>(T? asset) : IAssetHandle<T> where T : class
{
    public AssetHandleStatus Status => asset is null ? AssetHandleStatus.Failed : AssetHandleStatus.Succeeded;

    public T? Asset => asset;

    public Exception? Exception => asset is null ? new KeyNotFoundException("Missing template") : null;

    public Task<T?> Task =>
        Exception is { } error ? System.Threading.Tasks.Task.FromException<T?>(error) : System.Threading.Tasks.Task.FromResult(asset);
}

public sealed class OfferIconAssetLoaderHandle<T>(T? asset) : OfferTemplateAssetHandle<T>(asset) where T : class;
