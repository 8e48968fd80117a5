namespace Zivazo;

/// <summary>
/// Keeps the counters still for a component that waits for a reward. <see cref="CurrencyGainedAnimationsController.Hold"/> gives it.
/// </summary>
public sealed class CounterHold
{
    readonly CurrencyGainedAnimationsController gains;
    bool isLeft;

    internal CounterHold(CurrencyGainedAnimationsController gains, Component owner) => (this.gains, Owner) = (gains, owner);

    public Component Owner { get; }

    /// <summary>What waited is shown now.</summary>
    public void Release() => gains.Release(this);

    /// <summary>What waited is shown as soon as no other screen is on its way, unless that one takes over.</summary>
    public void Leave() => isLeft = true;

    internal bool IsOver => (isLeft || !Owner.IsPresent()) && ServiceLocator.NavigationSystem.IsNavigationQueueEmpty;
}
