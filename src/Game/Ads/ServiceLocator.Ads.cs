using Harbinet.Ads;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class AdsLocator
{
    extension(ServiceLocator)
    {
        public static IAdMediationPlatform AdPlatform => Attached<HouseAdPlatform>();
        public static ZivazoAdController ZivazoAdController => Attached<ZivazoAdController>();
        public static ExpressTicketDataModel ExpressTicketDataModel => Kept<ExpressTicketDataModel>();
        public static TelevisionDataModel TelevisionDataModel => Kept<TelevisionDataModel>();
        public static TelevisionTimeModel TelevisionTimeModel => Attached<TelevisionTimeModel>();

        [AtStart] public static AfterMatchRunner AfterMatchRunner => Attached<AfterMatchRunner>();
    }
}
