using Harbinet.Sorvel.Offers;
using Harbinet.Store;
using Harbinet.Store.StoreV3;
using Zivazo.StoreV2;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class StoreLocator
{
    extension(ServiceLocator)
    {
        public static StoreManager StoreManager => Kept<StoreManager>();

        [AtStart]
        public static StoreDirector StoreDirector => Downloader<StoreDirector>(static it => it.bundleGroup = BundleGroup.StoreConfig);

        public static PurchasingOffersDataModel PurchasingOffers =>
            Kept(static () => new PurchasingOffersDataModel { maxRefreshDelaySeconds = 10 });

        /// <summary>The offers that can stand on the home screen.</summary>
        public static OffersDataModel HomeOffers =>
            Kept(static () => new OffersDataModel(
                ServiceLocator.PurchasingOffers, new TagBasedOfferFilter { allowedTags = ["Button1", "Button2", "CoinsFever"] }));

        /// <summary>Enabled once the purchasing service is there.</summary>
        internal static RavozaVadiridaVerudider PurchaseAnalytics => Attached<RavozaVadiridaVerudider>(static it => it.Enabled = false);
    }
}
