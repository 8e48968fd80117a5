using System.Globalization;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store;
using Zivazo.StoreV2;

namespace Harbinet.Ads;

public interface IAfterMatchAction
{
    /// <param name="onComplete">Called once, when it is over.</param>
    void Execute(Action onComplete);
}

public sealed class ShowInterstitial : IAfterMatchAction
{
    public void Execute(Action onComplete)
    {
        Run().Forget();

        async Task Run()
        {
            try
            {
                await ServiceLocator.ZivazoAdController.ShowInterstitial();
            }
            finally
            {
                onComplete();
            }
        }
    }
}

public sealed class ShowOffer(string offerId) : IAfterMatchAction
{
    readonly PersistentString _lastTimeShown = new("OfferButtonControllerHome.lastTimeShown", "");

    public void Execute(Action onComplete)
    {
        if (Services.Get<ISorvelPurchasing>().GetContainerCached(offerId) is not { } offer || !offer.IsOnSale())
        {
            Log.Warning($"[ShowOffer] No offer \"{offerId}\" is on sale.");
            onComplete();
            return;
        }

        ServiceLocator.NavigationSystem.EnqueueNavigation(CloseOfferPopup.SceneName, new HomeOfferSceneContext(offer, Closed, Closed));

        void Closed()
        {
            _lastTimeShown.Value = ServiceLocator.NowProvider.UtcNow.ToString("yyyy-MM-ddTHH:mm:ss.sssZ", CultureInfo.InvariantCulture);
            onComplete();
        }
    }
}
