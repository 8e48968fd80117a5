using Harbinet.Restaurant;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class RestaurantLocator
{
    extension(ServiceLocator)
    {
        [AtStart]
        public static FoodPalaceManager FoodPalaceManager =>
            Downloader<FoodPalaceManager>(static it => it.bundleGroup = BundleGroup.FoodPalace);

        public static InterFloorStateChanged InterFloorStateChanged => Kept<InterFloorStateChanged>();

        public static OnRecipeRedeemedGameEvent OnRecipeRedeemed => Kept<OnRecipeRedeemedGameEvent>();
    }
}
