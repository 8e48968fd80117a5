using Harbinet.Economy;
using Harbinet.Sorvel.Purchasing;
using R3;

namespace Harbinet.Sorvel.Offers;

public readonly record struct PurchasingOffersData(ContainerInstance[] containerInstances)
{
    /// <summary>When the first thing ends that is on sale now; the latest date there is when nothing does.</summary>
    public DateTime GetClosestExpiration(DateTime now) => containerInstances
        .Where(container => container.IsActive(now) && !container.AllBought())
        .SelectMany(container => container.Purchasables.Append<SaleInstance>(container))
        .Select(sale => sale.GetExpiration())
        .Where(end => end > now)
        .DefaultIfEmpty(DateTime.MaxValue)
        .Min();
}

public static class PurchasingExt
{
    /// <summary>So long after a sale's end, the server agrees that it is over.</summary>
    const int GraceSeconds = 5;

    /// <summary>The end of its period or of its window, whichever comes first.</summary>
    public static DateTime GetExpiration(this SaleInstance sale) =>
        (sale.Window is { } window && window.End != default && window.EndUtc() < sale.Expire ? window.EndUtc() : sale.Expire)
            .SafeAddSeconds(GraceSeconds);

    public static bool IsExpired(this SaleInstance sale, DateTime now) => now >= sale.GetExpiration();

    public static DateTime SafeAddSeconds(this DateTime date, double seconds) =>
        (DateTime.MaxValue - date).TotalSeconds <= seconds ? DateTime.MaxValue : date.AddSeconds(seconds);
}

/// <summary>All containers as a stream, told again whenever one ends or a purchasable changes.</summary>
public class PurchasingOffersDataModel : IDisposable
{
    public int cacheValidityDurationMinutes = 60;

    /// <summary>Spreads the fetches of many games after an offer's end over so many seconds.</summary>
    public float maxRefreshDelaySeconds;

    CachingObservable<PurchasingOffersData>? _data;

    /// <summary>What has ended is left out at once while the fetch waits for its turn.</summary>
    public virtual Observable<PurchasingOffersData> Data => GetData().Select(data => maxRefreshDelaySeconds <= 0
        ? data
        : new(Array.FindAll(data.containerInstances, container => IsValidContainer(container, Now))));

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    static ISorvelPurchasing Service => Services.Get<ISorvelPurchasing>();

    double RandomDelay => Chance.Shared.NextDouble() * Math.Max(0, maxRefreshDelaySeconds);

    public virtual void Invalidate() => _data?.Invalidate();

    public virtual Observable<PurchasingOffersData> GetData() =>
        _data ??= CachingObservable.FromAsyncCached(GetDataAsync, IsValid, GetInvalidation);

    public virtual async Task<PurchasingOffersData> GetDataAsync()
    {
        ContainerInstance[] cached = [.. Service.GetContainersCached()];
        return new(
            cached.Length > 0 && IsValid(cached, Now, randomizeExpiration: true) ? cached : [.. await Service.GetActiveContainers()]);
    }

    public void Dispose()
    {
        _data?.Dispose();
        _data = null;
    }

    protected virtual bool IsValid(Timestamped<PurchasingOffersData> data) =>
        Now < data.Timestamp.AddMinutes(cacheValidityDurationMinutes)
        && IsValid(data.Value.containerInstances, Now, randomizeExpiration: true);

    protected virtual bool IsValid(ContainerInstance[] containers, DateTime now, bool randomizeExpiration)
    {
        var then = randomizeExpiration ? now.AddSeconds(-RandomDelay) : now;
        return containers.All(container => IsValidContainer(container, then));
    }

    protected virtual bool IsValidContainer(ContainerInstance container, DateTime now) =>
        !container.IsExpired(now) && !container.Purchasables.Any(purchasable => purchasable.IsExpired(now));

    protected virtual Observable<Unit> GetInvalidation(PurchasingOffersData data)
    {
        var service = Service;
        var due = data.GetClosestExpiration(Now).SafeAddSeconds(RandomDelay);
        return Observable.Merge(
            ObservableExt.At(due),
            Observable.FromEvent<PurchasableInstance>(hear => service.PurchasingUpdated += hear, hear => service.PurchasingUpdated -= hear)
                .AsUnitObservable().DelayFrame(1),
            GetCustomInvalidationObservable(data).SelectAwait(async (signal, _) =>
            {
                await service.GetActiveContainers();
                return signal;
            }));
    }

    /// <summary>Signals when the server may have other offers for the player.</summary>
    protected virtual Observable<Unit> GetCustomInvalidationObservable(PurchasingOffersData data) => Observable.Never<Unit>();
}
