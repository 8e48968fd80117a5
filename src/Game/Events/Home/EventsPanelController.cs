using Harbinet.Home;

namespace Harbinet.Events;

/// <summary>
/// Lists the home's events in three sections: running, over with a prize to collect, and coming. Without any it leads home. It goes on with
/// the calendar while it is open.
/// </summary>
public sealed class EventsPanelController : PanelSceneController
{
    public const string SceneName = "EventsPanel";

    public Element eventSectionContainer = EventSectionContainer.Build().Layout(height: 76);
    public Element eventContainer = EventContainer.Build();
    public Transform eventsContent = null!;
    public ScrollRect eventsScroll = null!;
    public VerticalLayoutGroup eventsLayout = null!;

    /// <summary>Seconds between the cards' popping in.</summary>
    public float interEventDelay = 0.08f;

    public FestivalDataGetter festivalDataGetter = ServiceLocator.FestivalDataGetter;

    /// <summary>Within so many seconds of an end the next edition has come, if it begins at once.</summary>
    const double NextEditionTime = 5;

    readonly List<SceneObject> scrollContent = [];

    /// <summary>Counts, unseen, to the next moment at which any event begins or ends.</summary>
    TimerController alarm = null!;

    /// <summary>Null before the first drawing, and once a card has gone: its heading may have to follow.</summary>
    (BaseSpecialEvent, SpecialEventStatus, DateTime)[]? shown;

    EventPanelSceneContext _context = null!;

    IEnumerable<(BaseSpecialEvent, SpecialEventStatus, DateTime)> Now =>
        _context.InOrder.Select(static it => (it, it.SpecialEventStatus, it.NextTargetDate));

    /// <summary>A card has run down and gone.</summary>
    public void OnEventTimerConcluded()
    {
        shown = null;
        GoOn();
    }

    /// <summary>The festival changes nothing here; it dresses the home's tile.</summary>
    public bool SetupFestivalEvent() => festivalDataGetter.IsActive;

    public void InitializeEmptyEvents()
    {
        ClearEventList();
        AddHeader(SpecialEventStatus.NotAvailable, 0);
        eventsLayout.Padding = new Padding(eventsLayout.Padding.Left, eventsLayout.Padding.Right, 100, eventsLayout.Padding.Bottom);
    }

    protected override void OnWakeUp() => (alarm = SceneObject.AddComponent<TimerController>()).OnEndTimer.AddListener(GoOn);

    protected override void OnEnable()
    {
        base.OnEnable();
        _context =
            new(SceneObject.GetComponentsCrossScene<BaseSpecialEvent>(HomePanelController.SceneName) ?? [], ServiceLocator.NowProvider);
        foreach (var special in _context.AllEvents)
            special.Changed += ShowChanges;
        // A week may have ended on another screen.
        GoOn();
    }

    protected override void OnDisable()
    {
        foreach (var special in _context.AllEvents)
            special.Changed -= ShowChanges;
        base.OnDisable();
    }

    void GoOn()
    {
        foreach (var special in _context.AllEvents)
            special.Reload();
        ShowChanges();
    }

    async Task LeaveUnlessOneComes()
    {
        await Frames.Delay(NextEditionTime, this);
        _context.ReCalculate();
        if (!_context.Any())
            LeaveOnceOnTop();
    }

    void ShowChanges()
    {
        _context.ReCalculate();
        if (shown?.SequenceEqual(Now) != true)
            UpdateGraphics();
        else
            SetAlarm();
    }

    void SetAlarm()
    {
        alarm.ResetTimer();
        if (_context.NextChange() is { } next)
            alarm.RingAt(next);
    }

    void UpdateGraphics()
    {
        SetupFestivalEvent();
        SetAlarm();
        shown = [.. Now];
        ClearEventList();
        var concludedDelay = _context.CurrentEvents.Length * interEventDelay;
        var upcomingDelay = concludedDelay + _context.UpcomingEvents.Length * interEventDelay;
        InstantiateEvents(_context.CurrentEvents, SpecialEventStatus.Playable, 0);
        InstantiateEvents(_context.ConcludedButRedeemableEvents, SpecialEventStatus.ConcludedButRedeemable, concludedDelay);
        InstantiateEvents(_context.UpcomingEvents, SpecialEventStatus.PreVisible, upcomingDelay);
        if (!_context.Any())
            LeaveUnlessOneComes().Forget();
    }

    void InstantiateEvents(BaseSpecialEvent[] events, SpecialEventStatus status, float delay)
    {
        if (events is [])
            return;
        AddHeader(status, delay);
        var section = EventContainer.Section()(eventsContent);
        scrollContent.Add(section);
        foreach (var (index, special) in events.Index())
            eventContainer(section.Transform).GetComponent<EventContainer>()!
                .SetData(special, OnEventTimerConcluded, interEventDelay * (index + 1) + delay);
    }

    void AddHeader(SpecialEventStatus status, float delay)
    {
        var header = eventSectionContainer(eventsContent);
        scrollContent.Add(header);
        header.GetComponent<EventSectionContainer>()!.SetData(status, delay);
    }

    void ClearEventList()
    {
        foreach (var shown in scrollContent)
        {
            shown.SetActive(false);
            Destroy(shown);
        }

        scrollContent.Clear();
    }
}
