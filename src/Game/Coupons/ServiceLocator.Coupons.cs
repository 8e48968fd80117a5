namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static CouponsDataGetter CouponsDataGetter => Kept<CouponsDataGetter>();

    public static CouponFactoryDataGetter CouponsFactoryDataGetter => Kept<CouponFactoryDataGetter>();
}
