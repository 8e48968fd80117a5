namespace Harbinet.Restaurant;

/// <summary>The floor at this place has opened.</summary>
public sealed class FloorCompletedUnlock : GameEvent<int>;
