using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Sorvel.Offers;

/// <summary>Shows a whole container. The one on a template's root speaks for the template.</summary>
public abstract class OfferContainerDisplayer : Component
{
    public abstract Task<bool> IsDisplayable(ContainerInstance container, CancellationToken cancel = default);

    public abstract Task Fill(ContainerInstance container, CancellationToken cancel = default);
}
