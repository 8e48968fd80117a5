using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class CouponsLocator
{
    extension(ServiceLocator)
    {
        public static CouponsDataGetter CouponsDataGetter => Kept<CouponsDataGetter>();

        public static CouponFactoryDataGetter CouponsFactoryDataGetter => Kept<CouponFactoryDataGetter>();
    }
}
