namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static FoodPalaceManager FoodPalaceManager => Kept<FoodPalaceManager>();
}
