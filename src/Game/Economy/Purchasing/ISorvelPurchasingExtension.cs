using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Store.Backend;

/// <summary>Fills the service's caches with what screens read from there. Whatever they read needs one of these tags.</summary>
public static class ISorvelPurchasingExtension
{
    public static Task LoadDefaultContainers(this ISorvelPurchasing service) =>
        service.GetActiveContainers(["Home", "Store", "ExpressTicket"], includeExpired: true);

    public static Task LoadDefaultPurchasables(this ISorvelPurchasing service) =>
        service.GetActivePurchasables(["OpenApp", "Television"], includeExpired: true);
}
