namespace Harbinet.Restaurant;

/// <summary>Keeps a screen's floors together with their manager.</summary>
public sealed class FoodPalaceController : Component
{
    public readonly FoodPalaceManager foodPalaceManager = ServiceLocator.FoodPalaceManager;
    public List<FloorManager> floors = [];
}
