using Zivazo;

namespace Harbinet.Economy;

/// <summary>Tells the counters to count from one balance to another. Times are in seconds.</summary>
public sealed record DeltaCurrencyChangedGameEventArgs(CurrencyType CurrencyType, long OldValue, long NewValue, float Duration, float Delay);

public sealed class DeltaCurrencyChangedGameEvent
{
    event Action<DeltaCurrencyChangedGameEventArgs>? Raised;

    public void Subscribe(Action<DeltaCurrencyChangedGameEventArgs> callback) => Raised += callback;

    public void Unsubscribe(Action<DeltaCurrencyChangedGameEventArgs> callback) => Raised -= callback;

    public void RaiseEvent(DeltaCurrencyChangedGameEventArgs change) => Raised?.Invoke(change);
}
