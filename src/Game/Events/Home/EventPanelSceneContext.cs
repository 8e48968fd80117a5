using Harbinet.Foundation;

namespace Harbinet.Events;

/// <summary>The home's events, sorted by where they stand at one moment.</summary>
public sealed class EventPanelSceneContext : ISceneContext
{
    static readonly TimeSpan Breath = TimeSpan.FromSeconds(1);

    public EventPanelSceneContext(BaseSpecialEvent[] events, INowProvider nowProvider)
    {
        (AllEvents, NowProvider) = (events, nowProvider);
        ReCalculate();
    }

    public BaseSpecialEvent[] AllEvents { get; }

    public INowProvider NowProvider { get; }

    /// <summary>The latest start first.</summary>
    public BaseSpecialEvent[] CurrentEvents { get; private set; } = [];

    /// <summary>The next start first.</summary>
    public BaseSpecialEvent[] UpcomingEvents { get; private set; } = [];

    /// <summary>The latest end first.</summary>
    public BaseSpecialEvent[] ConcludedButRedeemableEvents { get; private set; } = [];

    public void ReCalculate()
    {
        var now = NowProvider.UtcNow;
        var shown = AllEvents.Where(static it => it.ButtonSprite is not null && it.IsAvailable)
            .ToLookup(static it => it.SpecialEventStatus);
        CurrentEvents = [.. shown[SpecialEventStatus.Playable].OrderByDescending(static it => it.PlayableInterval.From)];
        UpcomingEvents = [.. shown[SpecialEventStatus.PreVisible].OrderBy(static it => it.PlayableInterval.From)];
        ConcludedButRedeemableEvents =
        [
            .. shown[SpecialEventStatus.ConcludedButRedeemable].Where(it => it.PlayableInterval.To < now)
                .OrderByDescending(static it => it.PlayableInterval.To),
        ];
    }

    /// <summary>Shortly after the next moment at which an event begins or ends: at the very moment, some still count as before.</summary>
    /// <param name="others">Moments that count too.</param>
    public DateTime? NextChange(params DateTime[] others)
    {
        var now = NowProvider.UtcNow;
        return AllEvents.SelectMany(static it => new[] { it.VisibilityInterval, it.PlayableInterval })
            .SelectMany(static interval => new[] { interval.From, interval.To }).Concat(others)
            .Where(moment => moment + Breath > now && moment < DateTime.MaxValue - Breath)
            .Min(static moment => (DateTime?)(moment + Breath));
    }

    /// <summary>The most pressing one first.</summary>
    public IEnumerable<BaseSpecialEvent> InOrder => CurrentEvents.Concat(ConcludedButRedeemableEvents).Concat(UpcomingEvents);

    public bool Any() => InOrder.Any();
}
