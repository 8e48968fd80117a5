using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Sorvel.Offers;

/// <summary>The offers that a place can show.</summary>
public sealed class OffersData(IEnumerable<ContainerInstance> offers)
{
    public readonly ContainerInstance[] offerInstances = [.. offers];
}
