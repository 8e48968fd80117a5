namespace Harbinet.Restaurant;

/// <summary>Something outside a floor has changed what floors can do: -1 after a purchase at the market, -10 after a change of the pantry.</summary>
public sealed class InterFloorStateChanged : GameEvent<int>
{
    public const int Bought = -1;
    public const int PantryChanged = -10;
}

/// <summary>A dish has been collected on a floor: its recipe, its portions, and where it stood.</summary>
public sealed class DishCompletedEvent : GameEvent<(string Recipe, int Portions, Transform Place)>;

/// <summary>The floor at this place has opened.</summary>
public sealed class FloorCompletedUnlock : GameEvent<int>;
