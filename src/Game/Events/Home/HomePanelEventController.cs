using System.Globalization;
using Harbinet.Home;

namespace Harbinet.Events;

/// <summary>
/// The home's tile for all events. It shows the most pressing one and counts down to its next date; during the festival it is dressed
/// up. In a window that stays open for days it moves on by itself.
/// </summary>
public sealed class HomePanelEventController : Component
{
    public BaseSpecialEvent[] specialEvents = [];
    public HomeSlot buttonObj = null!;
    public Image buttonImg = null!, timerImage = null!;
    public Sprite defaultBackground = Sprites.Get("home/tile-events");
    public TextLabel headingText = null!, titleText = null!, timerText = null!, notificationText = null!;
    public TimerController timerController = null!;
    public SceneObject notificationObj = null!, blueHalo = null!, goldHalo = null!, festivalElements = null!;
    public FestivalDataGetter festivalDataGetter = ServiceLocator.FestivalDataGetter;

    /// <summary>Counts, unseen, to the next moment at which any event or the festival begins or ends.</summary>
    TimerController alarm = null!;

    /// <summary>Upright they make room for the lanterns of the festival's garland.</summary>
    Shaper captions = null!;

    EventPanelSceneContext _context = null!;

    public EventPanelSceneContext Context => _context;

    public static Element Build() => HomeLook.Tile("violet", "home/tile-events", "events_title".GetLocalization(), "", null,
            Pill("dark", IconAndText("glyphs/clock", 28, Theme.Sun, WhiteText("", 27, color: Theme.Sun), gap: 10)).Fill().Named("timer")
                .With<TimerController>(static timer => timer.timeFormat = TimeFormatType.Adaptive4Numbers))
        .Named("events").With<HomePanelEventController>(static tile =>
        {
            tile.GetComponent<Button>()!.OnClick.AddListener(tile.OnClick);
            var face = tile.Transform.Find("Face")!;
            face.Build(
                Around("ui/glow-key", 0.9f).Do(built => tile.goldHalo = built),
                Area().Named("blue halo").Do(built => tile.blueHalo = built),
                Picture("events/festival-garland").In(new(0.5f, 1, 0, 14), new(0.5f, 1, 0, 0, 0.45f))
                    .Do(built => tile.festivalElements = built),
                Badge("").At(Vector2.One, -16, -10).Do(built => tile.notificationObj = built));
            tile.goldHalo.Transform.SetAsFirstSibling();
            tile.notificationText = tile.notificationObj.GetComponentInChildren<TextLabel>(includeInactive: true)!;
            tile.buttonObj = tile.GetComponent<HomeSlot>()!;
            tile.buttonImg = tile.SceneObject.Find("tile-events")!.GetComponent<Image>()!;
            tile.headingText = tile.SceneObject.Find("Title")!.GetComponent<TextLabel>()!;
            tile.headingText.MinSize = 22;
            tile.titleText = tile.SceneObject.Find("Subtitle")!.GetComponent<TextLabel>()!;
            tile.timerController = tile.GetComponentInChildren<TimerController>(includeInactive: true)!;
            tile.timerImage = tile.timerController.GetComponent<Image>()!;
            tile.timerText = tile.timerController.GetComponentInChildren<TextLabel>(includeInactive: true)!;
            tile.alarm = tile.SceneObject.AddComponent<TimerController>();
            tile.captions = tile.SceneObject.Find("Captions")!.AddComponent<Shaper>(captions => captions.Shape =
                (rect, isWide) => rect.AnchoredPosition = new(0, tile.festivalElements.ActiveSelf && !isWide ? -40 : 0));
        });

    /// <summary>Finds out what to show now.</summary>
    public void Process()
    {
        _context = new(specialEvents, ServiceLocator.NowProvider);
        SetAlarm();
        buttonObj.IsShown = _context.Any();
        if (buttonObj.IsShown)
            Show(_context.InOrder.First());
    }

    public void OnClick()
    {
        _context.ReCalculate();
        ServiceLocator.NavigationSystem.NavigateImmediate(EventsPanelController.SceneName, _context);
    }

    protected override void OnEnable()
    {
        specialEvents = Transform.Root.GetComponentsInChildren<BaseSpecialEvent>();
        foreach (var special in specialEvents)
            special.Changed += Process;
        ListenWhileEnabled(timerController.OnEndTimer, Process);
        ListenWhileEnabled(alarm.OnEndTimer, MoveOn);
        MoveOn();
    }

    protected override void OnDisable()
    {
        foreach (var special in specialEvents)
            special.Changed -= Process;
    }

    void MoveOn()
    {
        foreach (var special in specialEvents)
            special.Reload();
        festivalDataGetter.Renewal.FetchIfDue(Process);
        Process();
    }

    void SetAlarm()
    {
        alarm.ResetTimer();
        if (_context.NextChange(festivalDataGetter.Start, festivalDataGetter.End) is { } next)
            alarm.RingAt(next);
    }

    void Show(BaseSpecialEvent chosen)
    {
        festivalElements.SetActive(festivalDataGetter.IsActive);
        captions.FindPlace();
        (buttonImg.Sprite, timerImage.Sprite) = (chosen.ButtonSprite ?? defaultBackground, chosen.TimerSprite);
        // The festival's lanterns leave room for one line.
        (headingText.Text, titleText.Text) = festivalElements.ActiveSelf
            ? (chosen.EventTitleKey.GetLocalization(), "") : ("events_title".GetLocalization(), chosen.EventTitleKey.GetLocalization());
        timerController.Initialize(chosen.NextTargetDate, reset: true);
        timerController.StartTimer(timerText);
        ShowNotifications();
    }

    void ShowNotifications()
    {
        var waiting = specialEvents.Where(static it => it.IsAvailable).Sum(static it => it.Notifications);
        blueHalo.SetActive(waiting < 1);
        goldHalo.SetActive(waiting > 0);
        notificationObj.SetActive(waiting > 0);
        notificationText.Text = waiting.ToString(CultureInfo.InvariantCulture);
    }
}
