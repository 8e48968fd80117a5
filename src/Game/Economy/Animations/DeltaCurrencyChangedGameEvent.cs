namespace Harbinet.Economy;

/// <summary>Tells the counters to count from one balance to another. Times are in seconds.</summary>
public sealed record DeltaCurrencyChangedGameEventArgs(
    CurrencyType CurrencyType, long OldValue, long NewValue, float Duration, float Delay);

public sealed class DeltaCurrencyChangedGameEvent : GameEvent<DeltaCurrencyChangedGameEventArgs>;
