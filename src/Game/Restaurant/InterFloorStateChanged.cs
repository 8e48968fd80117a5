namespace Harbinet.Restaurant;

/// <summary>
/// Something outside a floor has changed what floors can do: -1 after a purchase at the market, -10 after a change of the pantry.
/// </summary>
public sealed class InterFloorStateChanged : GameEvent<int>
{
    public const int Bought = -1;
    public const int PantryChanged = -10;
}
