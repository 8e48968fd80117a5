using Harbinet.Sorvel.Purchasing;
using R3;

namespace Harbinet.Economy;

/// <summary>The purchasing service as streams.</summary>
public static class PurchasingExtension
{
    const double PollingPause = 0.2;

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    public static Observable<Unit> ObservePurchasingInitialized(this ISorvelPurchasing purchasing) =>
        ((Task)purchasing.Initialized).ToObservable();

    /// <summary>Begins with the cached state, when there is one.</summary>
    public static Observable<PurchasableInstance> ObservePurchasableUpdate(this ISorvelPurchasing purchasing, string purchasableId)
    {
        var updates = purchasing.ObservePurchasablesUpdate().Where(purchasable => purchasable.id == purchasableId);
        return purchasing.GetPurchasableCached(purchasableId) is { } cached ? updates.Prepend(cached) : updates;
    }

    /// <summary>The purchasables with one of the tags; all without tags.</summary>
    public static Observable<PurchasableInstance> ObservePurchasablesUpdate(
        this ISorvelPurchasing purchasing, params string[]? tags) => Observable
            .FromEvent<PurchasableInstance>(handler => purchasing.PurchasingUpdated += handler,
                handler => purchasing.PurchasingUpdated -= handler)
            .Where(purchasable => tags is null or [] || purchasable.Tags.Intersect(tags).Any());

    /// <summary>What is cached; while that is nothing, an empty list first.</summary>
    public static Observable<PurchasableInstance[]> ObservePurchasablesCache(this ISorvelPurchasing purchasing, params string[]? tags) =>
        purchasing.GetPurchasablesCached(tags).ToArray() is [_, ..] cached
            ? Observable.Return(cached)
            : purchasing.GetPurchasablesCache(tags).ToObservable().Prepend(Array.Empty<PurchasableInstance>);

    /// <summary>Waits until the cache holds any.</summary>
    public static async Task<PurchasableInstance[]> GetPurchasablesCache(this ISorvelPurchasing purchasing, params string[]? tags)
    {
        while (!purchasing.GetPurchasablesCached(tags).Any())
            await Frames.Delay(PollingPause);
        return [.. purchasing.GetPurchasablesCached(tags)];
    }

    /// <summary>From the cache while nothing in it has expired, else from the server.</summary>
    public static async Task<ContainerInstance[]> GetContainerDataAsync(this ISorvelPurchasing purchasing, params string[]? tags) =>
        purchasing.GetContainersCached(tags).ToArray() is [_, ..] cached && cached.IsValid(Now)
            ? cached
            : [.. await purchasing.GetActiveContainers(tags)];

    /// <summary>There is one such stream in a run, with the tags of whoever asked first.</summary>
    public static CachingObservable<ContainerInstance[]> ObserveContainersCache(this ISorvelPurchasing purchasing, params string[]? tags) =>
        ServiceLocator.Kept(() => CachingObservable.FromAsyncCached(
            () => purchasing.GetContainerDataAsync(tags), IsContainerDataValid, purchasing.GetInvalidation));

    public static bool IsContainerDataValid(Timestamped<ContainerInstance[]> containers) => containers.Value.IsValid(Now);

    public static bool IsValid(this IEnumerable<ContainerInstance> containers, DateTime now) => FirstExpiry(containers) > now;

    /// <summary>Signals when the first period ends, and a frame after any container has changed.</summary>
    public static Observable<Unit> GetInvalidation(this ISorvelPurchasing purchasing, IEnumerable<ContainerInstance> data)
    {
        var updates = Observable
            .FromEvent<ContainerInstance>(handler => purchasing.ContainerUpdated += handler,
                handler => purchasing.ContainerUpdated -= handler).AsUnitObservable().DelayFrame(1);
        var expiry = FirstExpiry(data);
        return expiry.Year == DateTime.MaxValue.Year ? updates : updates.Merge(ObservableExt.At(expiry));
    }

    static DateTime FirstExpiry(IEnumerable<ContainerInstance> containers) => containers
        .SelectMany(container => container.Purchasables.Select(purchasable => purchasable.Expire).Append(container.Expire))
        .DefaultIfEmpty(DateTime.MaxValue)
        .Min();
}
