using Harbinet.Sorvel.Purchasing;
using Harbinet.Store;
using R3;

namespace Harbinet.Sorvel.Offers;

/// <summary>A template that is loaded and then built under a parent. It stays hidden until it has something to show.</summary>
public sealed class InstanceHandle : IAssetHandle<SceneObject>
{
    bool isCancelled;

    public InstanceHandle(IAssetHandle<SceneTemplate> loadHandle, Transform parent)
    {
        InternalHandle = loadHandle;
        Task = CreateInstance(parent);
    }

    public IAssetHandle<SceneTemplate> InternalHandle { get; }

    public AssetHandleStatus Status { get; private set; }

    public SceneObject? Asset { get; private set; }

    public Exception? Exception { get; private set; }

    /// <summary>Ends with null after a failure.</summary>
    public Task<SceneObject?> Task { get; }

    /// <summary>Nothing is built if the template hasn't arrived yet.</summary>
    public void Cancel() => isCancelled = true;

    async Task<SceneObject?> CreateInstance(Transform parent)
    {
        var template = await InternalHandle.Settled();
        try
        {
            Asset = isCancelled || parent.IsDestroyed ? throw new OperationCanceledException() : template?.Build(parent);
            Asset?.SetActive(false);
            Exception = InternalHandle.Exception;
        }
        catch (Exception error)
        {
            Exception = error;
        }

        Status = Asset is null ? AssetHandleStatus.Failed : AssetHandleStatus.Succeeded;
        return Asset;
    }
}

public static class Utils
{
    public static InstanceHandle InstantiateAsync(this IAssetLoader assetLoader, string assetId, Transform parent) =>
        new(assetLoader.LoadAssetAsync<SceneTemplate>(assetId), parent);

    public static void ReleaseInstance(this IAssetLoader assetLoader, InstanceHandle handle)
    {
        handle.Cancel();
        handle.Asset.OrNull()?.SetActive(false);
        EngineObject.Destroy(handle.Asset);
        assetLoader.Release(handle.InternalHandle);
    }

    /// <summary>Fills the instance whenever the model has its container, and tells when it has. The caller shows it.</summary>
    public static Observable<(OfferContainerDisplayer Displayer, ContainerInstance Container)> FillContainerDisplayer(
        ContainerInstance container, InstanceHandle handle, OffersDataModel model) =>
        Observable.FromAsync(_ => new ValueTask<OfferContainerDisplayer>(DisplayerOf(handle))).SelectMany(displayer => model.Data
            .Select(data => Array.Find(data.offerInstances, container.Equals))
            .WhereNotNull()
            .SelectAwait(async (current, cancel) =>
            {
                await displayer.Fill(current, cancel);
                return (displayer, container);
            }, AwaitOperation.Switch));

    public static string CleanAnalyticsOfferId(string id) => id.PurchasingAnalyticsId().Split('@')[0];

    public static string GetAnalyticsOfferId(string containerId, string purchasableId) =>
        $"{CleanAnalyticsOfferId(containerId)}/{CleanAnalyticsOfferId(purchasableId)}";

    static async Task<OfferContainerDisplayer> DisplayerOf(InstanceHandle handle) =>
        (await handle.Task ?? throw handle.Exception ?? new KeyNotFoundException("Missing template"))
            .GetComponent<OfferContainerDisplayer>()
            ?? throw new ArgumentException("Template does not contain a component of type OfferContainerDisplayer");
}
