using System.Globalization;
using Harbinet.Home;

namespace Harbinet.Events;

/// <summary>
/// Tells once that an event has begun, one event at each visit; nothing of an event to which the player has already been, or that was on a
/// week ago.
/// </summary>
public sealed class SpecialEventInfoAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    const string SeenStart = "[SpecialEventInfoAuthority]{0}", VisitedStart = "[SpecialEventInfoAuthority]{0} visited";

    /// <summary>An event that was on so recently comes round again each week.</summary>
    static readonly TimeSpan StillKnown = TimeSpan.FromDays(10);

    public HomePanelEventController homePanelEventController = null!;

    public override float Priority => AuthorityPriority.NewSpecialEventStarted;

    public override bool CanWait => true;

    /// <returns>Whether it is news to the player that this kind of event has begun then.</returns>
    public static bool Notice(ZivazoEventType type, DateTime start)
    {
        // Whoever has been told at home needn't be told again by a friend's server that was last visited weeks ago.
        var (key, value) = (Preferences.Everywhere(string.Format(CultureInfo.InvariantCulture, SeenStart, type)), Written(start));
        var last = Preferences.GetString(key);
        if (last == value)
            return false;
        Preferences.SetString(key, value);
        return !DateTime.TryParseExact(last, "G", CultureInfo.InvariantCulture, DateTimeStyles.None, out var before)
            // Whatever a server has said of its own dates, the next event is told of.
            || (start - before).Duration() > StillKnown;
    }

    /// <summary>Whether the player has been to the event of that kind which began then.</summary>
    public static bool HasVisited(ZivazoEventType type, DateTime start) =>
        Preferences.GetString(string.Format(CultureInfo.InvariantCulture, VisitedStart, type)) == Written(start);

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (!ServiceLocator.FeatureBlockModel.IsFeatureEnabled(nameof(FeatureBlockList.events)))
            return AuthorityDirective.Continue;
        var running = homePanelEventController.Context.CurrentEvents;
        if (Array.Find(running, static it => Notice(it.EventType, it.PlayableInterval.From)) is not { } begun)
            return AuthorityDirective.Continue;
        NavigateToStartEventScene(begun);
        return AuthorityDirective.Break;
    }

    public void NavigateToStartEventScene(BaseSpecialEvent started) => ServiceLocator.NavigationSystem.NavigateImmediate(
        SpecialEventPopupController.SceneName,
        new SpecialEventPopupContext(started.EventStartInfoPopupDescriptionLocKey, started.EventStartInfoPopupSprite, started.OnClick,
            "new_event_popup_title", "play", isNavigableBack: true));

    // For trying the popup of one event.
    public void TestTou() => TestEvent(ZivazoEventType.Tournament);

    public void TestCw() => TestEvent(ZivazoEventType.ClubWar);

    public void TestCf() => TestEvent(ZivazoEventType.CouponFactory);

    public void TestAdv() => TestEvent(ZivazoEventType.Adventure);

    public void TestDuels() => TestEvent(ZivazoEventType.Duels);

    protected override void OnWakeUp() => ServiceLocator.NavigationSystem.OnActiveSceneChanged += NoteVisit;

    protected override void OnDestroy() => ServiceLocator.NavigationSystem.OnActiveSceneChanged -= NoteVisit;

    static string Written(DateTime start) => start.ToString("G", CultureInfo.InvariantCulture);

    void NoteVisit(string from, string to)
    {
        foreach (var visited in homePanelEventController.specialEvents.Where(it => it.Screens.Contains(to) && it.IsPlayable))
        {
            Notice(visited.EventType, visited.PlayableInterval.From);
            Preferences.SetString(
                string.Format(CultureInfo.InvariantCulture, VisitedStart, visited.EventType), Written(visited.PlayableInterval.From));
        }
    }

    void TestEvent(ZivazoEventType type)
    {
        if (Array.Find(homePanelEventController.specialEvents, special => special.EventType == type) is { } found)
            NavigateToStartEventScene(found);
    }
}
