namespace Zivazo;

public enum FloorState { ComingSoon, Locked, Unlocked, UnderConstruction, ReadyToBeActivated, Active }

public enum RecepyState { WaitingIngredients, ProductionReady, InProduction, WaitingRedeem }

/// <summary>What one floor of the restaurant tower is doing.</summary>
/// <param name="affordable">The pantry holds what its recipe takes.</param>
public readonly record struct FloorCompleteState(FloorState floorState, RecepyState recepyState, bool affordable);
