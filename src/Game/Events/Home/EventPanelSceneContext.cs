using Harbinet.Foundation;

namespace Harbinet.Events;

/// <summary>The home's events, sorted by where they stand at one moment.</summary>
public sealed class EventPanelSceneContext : ISceneContext
{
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

    public bool Any() => CurrentEvents is not [] || ConcludedButRedeemableEvents is not [] || UpcomingEvents is not [];
}
