namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static FoodPalaceManager FoodPalaceManager => Kept<FoodPalaceManager>();
    public static CouponsDataGetter CouponsDataGetter => Kept<CouponsDataGetter>();
    public static Harbinet.Events.CollectiblesDataGetter CollectiblesDataGetter => Kept<Harbinet.Events.CollectiblesDataGetter>();
    public static SafeDataModel SafeDataModel => Kept<SafeDataModel>();
    public static RaceManager RaceManager => Kept<RaceManager>();
    public static MonthlyPassDataGetter MonthlyPassDataGetter => Kept<MonthlyPassDataGetter>();
    public static AdventureDataGetter AdventureDataGetter => Kept<AdventureDataGetter>();
    public static ShortEventDataGetter ShortEventDataGetter => Kept<ShortEventDataGetter>();
    public static Harbinet.Events.CoinsFeverDataModel CoinsFeverDataModel => Kept<Harbinet.Events.CoinsFeverDataModel>();
}
