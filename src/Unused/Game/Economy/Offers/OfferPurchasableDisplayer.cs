using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Sorvel.Offers;

/// <summary>Shows one purchasable of a container.</summary>
public abstract class OfferPurchasableDisplayer : Component
{
    public abstract Task<bool> IsDisplayable(ContainerInstance container, PurchasableInstance instance, CancellationToken cancel = default);

    public abstract Task Fill(ContainerInstance container, PurchasableInstance instance, CancellationToken cancel = default);
}
