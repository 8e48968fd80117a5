using Harbinet.Ads;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Sorvel.Purchasing.Engine;
using Harbinet.Store.Backend;
using Harbinet.Store.OfferTool;
using Harbinet.Store.OfferTool.Display;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.Store;

static class StoreServices
{
    public static object[] Providers() =>
    [
        new SorvelPurchasingServiceProvider(new global::Zivazo.TimeProvider().Get()),
        new AssetLoaderServiceProvider { offerButtonContainer = SceneTemplate.Find(OffersHome.ButtonTemplate) },
        new DefaultServiceProvider<IBankruptOffersProvider>(static () => new BankruptOffersProvider(), static offers => offers.Dispose()),
    ];
}

/// <summary>The start-up step that fills the store's caches and starts the billing. The game starts whatever comes of it.</summary>
public sealed class StoreInitializer : AppLoadingOperation
{
    public override void Run() => Prepare().Forget();

    async Task Prepare()
    {
        try
        {
            ServiceLocator.TelevisionDataModel.ClearCache();
            ServiceLocator.PurchasingOffers.Invalidate();
            var service = Services.Get<ISorvelPurchasing>();
            // The store's first visit asks for it, and then needn't wait.
            RvSkipTicketUtility.FetchData().Forget();
            // They travel beside the billing's calls and cost no time; the first screen can then count on them.
            await Task.WhenAll(service.LoadDefaultContainers(), service.LoadDefaultPurchasables(), service.Initialized);
        }
        catch (Exception error) when (!IsDestroyed)
        {
            SendError(error);
        }

        await Frames.Until(static () => ServiceLocator.StoreDirector.Completed, this);
        // Asking for it makes it, and its offers are ready before the first shortfall.
        Services.Get<IBankruptOffersProvider>();
        ServiceLocator.PurchaseAnalytics.Enabled = true;
        ServiceLocator.StoreManager.TellInitialized();
        Completed = true;
    }
}
