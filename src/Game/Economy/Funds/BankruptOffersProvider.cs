using Harbinet.Sorvel.Offers;
using Harbinet.Sorvel.Purchasing;
using Zivazo;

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

/// <summary>A shortfall is answered in the same frame, so its offers come from the store's cache, which the server keeps up to date.</summary>
public sealed class BankruptOffersProvider
{
    readonly BankruptOffersFilter filter = new();

    /// <summary>The highest priority first. Never waits.</summary>
    public ContainerInstance[] GetCachedBankruptOffers() =>
    [
        .. filter.ApplyFilter(Services.GetIfExists<ISorvelPurchasing>()?.GetContainersCached() ?? [])
            .OrderByDescending(container => container.GetProperties<BankruptOfferData>()!.Priority),
    ];
}
