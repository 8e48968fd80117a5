using Zivazo;

namespace Harbinet.Sorvel.Purchasing;

/// <summary>What is on sale at this moment, by the game's trusted clock.</summary>
public static class Availability
{
    public static bool IsAvailable(this PurchasableInstance purchasable) => purchasable.IsAvailable(ServiceLocator.NowProvider.UtcNow);

    public static bool IsActive(this ContainerInstance container) => container.IsActive(ServiceLocator.NowProvider.UtcNow);
}
