using System.Collections;
using Harbinet.Home;

namespace Harbinet.Events;

/// <summary>Tells of the short events: a flame, the victories of the streak, and the time to the next beginning or end.</summary>
public sealed class ShortEventButton : Component
{
    const int TicksOfStreak = 3;

    public ShortEventButtonType buttonType = ShortEventButtonType.Home;

    /// <summary>The whole widget.</summary>
    public SceneObject? mainUI;

    public Image? flameBackground;
    public SceneObject? staticFlame, animatedFlame, sidebarUI, timerUI;
    public TextLabel? victoriesLabel, timerText;

    /// <summary>The victories as a number, in place of the ticks that a burning fire has left behind.</summary>
    public TextLabel? countLabel;

    public Toggle? toggle1, toggle2, toggle3;
    public TimerController? timerController;

    DateTime eventEndTime = DateTime.Now;
    List<ShortEventData> visibleEvents = [];
    Routine? waiting;

    static ShortEventDataGetter Events => ServiceLocator.ShortEventDataGetter;

    static ShortEventData? Fire => Events.GetEvent(ShortEventType.ShortEventCoins);

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    ShortEventButtonConfiguration Configuration => ShortEventButtonConfiguration.Of[buttonType];

    public void Reload()
    {
        if (IsDestroyed)
            return;
        UpdateVisibility();
        UpdateTimers();
        UpdateCoinEvent();
        flameBackground?.Enabled = Configuration.showFlameBackground;
        WaitForNextPhase();
        Events.Renew(Reload);
    }

    public void LoadPopupScene()
    {
        if (!Configuration.openPopup || Fire is not { } fire)
            return;
        if (fire.IsPlayable)
        {
            // Whoever has come to ask needn't be told at the next visit.
            fire.SetStartNoticed();
            var running = ShortEventPopupContext.OfFire(SceneObject.Scene.Name, fire);
            (running.eventEndTime, running.popupType) =
                (eventEndTime, Configuration.showPlayButtonInPopup ? ShortEventPopupType.Home : ShortEventPopupType.ChooseTable);
            ServiceLocator.NavigationSystem.NavigateImmediate(ShortEventPopupController.SceneName, running);
        }
        else if (fire.PlayInterval.From > Now)
        {
            ServiceLocator.NavigationSystem.NavigateImmediate(
                ShortEventPopupController.SceneName, new ShortEventPopupContext(SceneObject.Scene.Name)
                {
                    eventEndTime = eventEndTime,
                    titleKey = "fireevent_prepopup_title",
                    subtitleKey = "fireevent_prepopup_copy",
                    timerKey = "fireevent_prepopup_timer",
                    buttonKey = "fireevent_prepopup_button",
                    popupType = ShortEventPopupType.PreEvent,
                    navigateToChooseTable = false,
                });
        }
    }

    protected override void OnEnable()
    {
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        timerController?.OnEndTimer.RemoveListener(Reload);
        timerController?.OnEndTimer.AddListener(Reload);
        Reload();
    }

    protected override void OnDisable() => SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;

    void OnActiveSceneChanged(Scene? before, Scene now) => Reload();

    void UpdateVisibility()
    {
        visibleEvents = [.. Events.GetEvents().Where(shown =>
            shown.IsPlayable || (!Configuration.showOnlyWhenPlayable && shown.IsVisible && !shown.IsRedeemable))];
        if (GetComponent<HomeSlot>() is { } slot)
            slot.IsShown = visibleEvents.Count > 0;
        else
            mainUI?.SetActive(visibleEvents.Count > 0);
    }

    void UpdateTimers()
    {
        if (mainUI is not { ActiveSelf: true })
            return;
        timerUI?.SetActive(Configuration.showTimer);
        if (!Configuration.showTimer || timerController is null)
            return;
        eventEndTime =
            visibleEvents.Min(static it => !it.IsPlayable && it.PlayInterval.From > Now ? it.PlayInterval.From : it.PlayInterval.To);
        timerController.Initialize(eventEndTime, reset: true);
        timerController.StartTimer(timerText!);
    }

    void UpdateCoinEvent()
    {
        if (mainUI is { ActiveSelf: false })
            return;
        var (fire, streak) = (Fire, ServiceLocator.RuzuraDeze?.CoinsEventWinStreak ?? 0);
        var target = fire?.Mission?.target ?? TicksOfStreak;
        var isBurning = streak > target || (Configuration.showAnimationFromThreeTicks && streak == target);
        staticFlame?.SetActive(!isBurning);
        animatedFlame?.SetActive(isBurning);
        var isCounted = Configuration.showCounter && (fire is null || fire.IsVisible || fire.IsPlayable);
        sidebarUI?.SetActive(isCounted && !isBurning);
        countLabel?.Text = isCounted && isBurning ? $"{streak}" : "";
        if (!isCounted || isBurning)
            return;
        victoriesLabel?.SceneObject.SetActive(true);
        foreach (var (index, tick) in new[] { toggle1, toggle2, toggle3 }.Index())
        {
            tick?.IsOn = streak > index;
            if (Configuration.animateTicks && streak == index + 1 && tick?.Graphic is { } mark)
                GrowIn(mark);
        }
    }

    static void GrowIn(Graphic mark)
    {
        Tweens.Kill(mark.Transform);
        mark.Transform.LocalScale = Vector3.Zero;
        mark.Transform.TweenScale(1, 0.7).SetEase(Ease.OutElastic).SetDelay(0.7);
    }

    /// <summary>A phase begins the moment after its date, which no count-down shows while the widget is away.</summary>
    void WaitForNextPhase()
    {
        StopRoutine(waiting);
        var next = Events.GetEvents().SelectMany(static it => it.phases)
            .SelectMany(static phase => (DateTime[])[phase.StartUtc(), phase.EndUtc()])
            .Where(static border => border >= Now).DefaultIfEmpty(DateTime.MaxValue).Min();
        waiting = next == DateTime.MaxValue || !SceneObject.ActiveInHierarchy ? null : StartRoutine(Wait());

        IEnumerator Wait()
        {
            yield return new WaitUntil(() => Now > next);
            Reload();
        }
    }
}
