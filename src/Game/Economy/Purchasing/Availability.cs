namespace Harbinet.Sorvel.Purchasing;

/// <summary>What is on sale at this moment, by the game's trusted clock.</summary>
public static class Availability
{
    public static bool IsAvailable(this PurchasableInstance purchasable) => purchasable.IsAvailable(ServiceLocator.NowProvider.UtcNow);

    public static bool IsActive(this ContainerInstance container) => container.IsActive(ServiceLocator.NowProvider.UtcNow);

    /// <summary>Open, priced, and with something left to buy. The cache keeps the others, too.</summary>
    public static bool IsOnSale(this ContainerInstance container) =>
        container.IsActive() && container.remaining != 0 && !container.AllBought() && Services.Get<ISorvelPurchasing>().CanPrice(container);

    /// <summary>Whether it may be brought up unasked: what is left for tokens only is for whoever looks for it.</summary>
    public static bool OpensByItself(this ContainerInstance container) =>
        container.Purchasables.Any(static purchasable => purchasable.IsIap() || purchasable.IsFree() && purchasable.IsAvailable());

    /// <summary>The billing has answered, and with prices.</summary>
    public static bool TakesMoney(this ISorvelPurchasing service) => service.Initialized is { IsCompletedSuccessfully: true, Result: true };

    /// <summary>False where one of its prices would stay empty.</summary>
    public static bool CanPrice(this ISorvelPurchasing service, ContainerInstance container) =>
        service.TakesMoney() || !container.Purchasables.Any(purchasable => purchasable.IsIap());
}
