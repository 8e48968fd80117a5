namespace Harbinet.Restaurant;

/// <summary>A dish has been collected on a floor: its recipe, its portions, and where it stood.</summary>
public sealed class DishCompletedEvent : GameEvent<(string Recipe, int Portions, Transform Place)>;
