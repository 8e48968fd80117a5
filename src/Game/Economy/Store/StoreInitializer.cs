using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using Zivazo;

namespace Harbinet.Store;

/// <summary>The start-up step that fills the store's caches and starts the billing. The game starts whatever comes of it.</summary>
public sealed class StoreInitializer : AppLoadingOperation
{
    public override void Run() => Prepare().Forget();

    async Task Prepare()
    {
        try
        {
            ServiceLocator.TelevisionDataModel.ClearCache();
            var service = Services.Get<ISorvelPurchasing>();
            // They travel beside the billing's calls and cost no time; the first screen can then count on them.
            await Task.WhenAll(service.LoadDefaultContainers(), service.LoadDefaultPurchasables(), service.Initialized);
        }
        catch (Exception error) when (!IsDestroyed)
        {
            SendError(error);
        }

        if (IsDestroyed)
            return;
        ServiceLocator.PurchaseAnalytics.Enabled = true;
        Completed = true;
    }
}
