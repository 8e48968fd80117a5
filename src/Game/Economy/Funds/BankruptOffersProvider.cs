using Harbinet.Engine;
using Harbinet.Sorvel.Offers;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.OfferTool.Display;
using R3;

namespace Harbinet.Zivazo.InsufficientFunds;

/// <summary>The offers for a player who is short of something.</summary>
public sealed class BankruptOffersFilter : ScriptableOffersFilter
{
    static readonly string[] Keys = ["bankrupcySceneNames", "bankrupcyTimeShowDistance"];

    public override IEnumerable<ContainerInstance> ApplyFilter(IEnumerable<ContainerInstance> containers) =>
    [
        .. containers.Where(container =>
            container.GetProperties<BankruptOfferData>()?.Properties.Any(entry => Keys.Contains(entry.key, StringComparer.OrdinalIgnoreCase)) == true),
    ];
}

/// <summary>A shortfall is answered in the same frame, so its offers are kept ready.</summary>
public sealed class BankruptOffersProvider : IDisposable
{
    readonly BankruptOfferDataModel source = new();
    ContainerInstance[] _cachedOffers = [];
    IDisposable? _subscription;

    /// <summary>The highest priority first. Never waits.</summary>
    public ContainerInstance[] GetCachedBankruptOffers() => _cachedOffers;

    /// <summary>Once the store's templates are there.</summary>
    public void Follow() => _subscription ??= new OffersDataModel(source, new BankruptOffersFilter()).Data.Subscribe(
        offers =>
        {
            _cachedOffers = [.. offers.offerInstances.OrderByDescending(container => container.GetProperties<BankruptOfferData>()!.Priority)];
            Log.Info($"[BankruptOffersProvider] Cached {_cachedOffers.Length} bankrupt offers");
        },
        error =>
        {
            _cachedOffers = [];
            Log.Warning($"[BankruptOffersProvider] Error loading bankrupt offers: {error.Message}");
        },
        static _ => { });

    public void Dispose()
    {
        _subscription?.Dispose();
        source.Dispose();
    }
}
