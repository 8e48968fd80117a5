namespace Harbinet.Restaurant;

/// <summary>
/// The tower's settings as an older server wrote them; <see cref="Serialization_FoodPalaceConfig"/> has taken their place.
/// </summary>
public sealed class FoodPalaceBackendConfig : ConfigObject
{
    public List<CookCost> cooksProgression = [];
    public List<string> slotProgression = [], removedIngredients = [];
    public PantryLimits pantryLimits = new();
    public PantryEvent pantryEvent = new();

    public List<CookCost> CooksProgression => cooksProgression;
    public List<string> SlotProgression => slotProgression;
    public List<string> RemovedIngredients => removedIngredients;
    public PantryLimits PantryLimitsConfig => pantryLimits;
    public PantryEvent PantryEventConfig => pantryEvent;

    public sealed class CookCost : List<PaymentAmount>;

    public sealed class PantryLimits
    {
        public long pantryHardLimit, pantrySoftLimit;
    }

    public sealed class PantryEvent
    {
        public DishesEventWindow eventInterval = new();
        public float dishesEventMultiplier;
    }
}
