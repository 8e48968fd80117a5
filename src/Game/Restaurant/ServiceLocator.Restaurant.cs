using Harbinet.Restaurant;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    [AtStart] public static FoodPalaceManager FoodPalaceManager => Downloader<FoodPalaceManager>(static it => it.bundleGroup = BundleGroup.FoodPalace);

    public static InterFloorStateChanged InterFloorStateChanged => Kept<InterFloorStateChanged>();

    public static OnRecipeRedeemedGameEvent OnRecipeRedeemed => Kept<OnRecipeRedeemedGameEvent>();
}
