using Harbinet.Events;

namespace Zivazo;

/// <summary>The short events, among them the fire that won matches in a row light.</summary>
public sealed class ShortEventDataGetter() : BaseRunTimeTypedDataGetter<ShortEvents>(ShortEvents.Module)
{
    DataRenewal<ShortEvents>? renewal;

    /// <summary>The next victory pays by the fire.</summary>
    public bool HasFireState { get; set; }

    public bool WillWinFireStateOnNextVictory { get; set; }

    public ShortEventData[] GetEvents() => Data?.events ?? [];

    public ShortEventData? GetEvent(ShortEventType type) => Array.Find(GetEvents(), shortEvent => shortEvent.EventType == type);

    /// <summary>The fire while it can be played for.</summary>
    public ShortEventData? RunningFire => GetEvent(ShortEventType.ShortEventCoins) is { } fire && fire.IsPlayable ? fire : null;

    bool IsLit => RunningFire?.Mission is { } mission && Streak >= mission.target;

    static int Streak => ServiceLocator.RuzuraDeze?.CoinsEventWinStreak ?? 0;

    /// <summary>What the fire adds to the coins of a victory in the next match at the chooser's tables: 0.25 is a quarter more.</summary>
    public float FireBonus => IsLit ? RunningFire!.Multiplier : 0;

    /// <summary>Remembers how the streak stood, which the match now takes along.</summary>
    public void BeginMatch(bool counts)
    {
        HasFireState = counts && IsLit;
        WillWinFireStateOnNextVictory = counts && RunningFire?.Mission?.target == Streak + 1;
    }

    public void Reload(Action? callback = null) => ReloadData(_ => callback?.Invoke());

    /// <summary>Fetches the next events when these are over, without holding up the player.</summary>
    public void Renew(Action renewed) =>
        (renewal ??= new(this, static data => data.events.Select(static it => it.LastMoment).DefaultIfEmpty().Max())).FetchIfDue(renewed);

    protected override void OnDataReceived(ShortEvents data) { }
}
