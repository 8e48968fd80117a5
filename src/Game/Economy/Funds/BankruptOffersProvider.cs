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
            container.GetProperties<BankruptOfferData>()
                ?.Properties.Any(entry => Keys.Contains(entry.key, StringComparer.OrdinalIgnoreCase)) == true),
    ];
}

/// <summary>A shortfall is answered in the same frame, so its offers are kept ready.</summary>
public interface IBankruptOffersProvider : IDisposable
{
    /// <summary>The highest priority first. Never waits.</summary>
    ContainerInstance[] GetCachedBankruptOffers();

    /// <summary>The first on sale that gives something missing, unless this scene has shown it lately. It then counts as shown.</summary>
    ContainerInstance? TakeOffer(string[] missing, string sceneName);
}

/// <summary>Follows the offers from the moment it is made, for which the store's templates must be there.</summary>
public sealed class BankruptOffersProvider : IBankruptOffersProvider
{
    readonly BankruptOfferDataModel source = new();

    /// <summary>When each offer was last shown on each scene, in seconds since the start.</summary>
    readonly Dictionary<(string Offer, string Scene), double> shownAt = [];
    readonly IDisposable _subscription;
    ContainerInstance[] _cachedOffers = [];

    public BankruptOffersProvider() => _subscription = new OffersDataModel(source, new BankruptOffersFilter()).Data.Subscribe(
        offers =>
        {
            _cachedOffers =
                [.. offers.offerInstances.OrderByDescending(container => container.GetProperties<BankruptOfferData>()!.Priority)];
            Log.Info($"[BankruptOffersProvider] Cached {_cachedOffers.Length} bankrupt offers");
        },
        error =>
        {
            _cachedOffers = [];
            Log.Warning($"[BankruptOffersProvider] Error loading bankrupt offers: {error.Message}");
        },
        static _ => { });

    public ContainerInstance[] GetCachedBankruptOffers() => _cachedOffers;

    public ContainerInstance? TakeOffer(string[] missing, string sceneName)
    {
        var offer = Array.Find(GetCachedBankruptOffers(), container =>
            container.GetProperties<BankruptOfferData>()!.SceneNames.Contains(sceneName)
            && container.IsOnSale()
            && container.Purchasables[0] is var first && first.IsAvailable() && first.Rewards.Any(reward => missing.Contains(reward.id)));
        if (offer is null)
            return null;
        var pause = offer.GetProperties<BankruptOfferData>()!.TimeShowDistance.TotalSeconds;
        if (shownAt.TryGetValue((offer.id, sceneName), out var last) && Time.RealtimeSinceStartup - last <= pause)
            return null;
        shownAt[(offer.id, sceneName)] = Time.RealtimeSinceStartup;
        return offer;
    }

    public void Dispose()
    {
        _subscription.Dispose();
        source.Dispose();
    }
}
