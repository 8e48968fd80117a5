using System.Collections;
using com.Harbinet.Layout;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Home;

/// <summary>Shows the tables of the chosen mode as cards, centres the most fitting one, and leads from a tap towards a match.</summary>
public abstract partial class ChooseTablePanelSceneControllerBase : PanelSceneController
{
    const string FlagsState = "FlagsChooseTable";

    /// <summary>Seconds. Friends' games hear of each sign, too.</summary>
    const double BetweenSignsOfLife = 60;

    public SnappedScroll scroll = null!;

    /// <summary>Fades the list.</summary>
    public CanvasGroup canvasGroup = null!;

    public RectTransform changeModePanel = null!;
    public float showDuration = 0.35f;
    public float hideDuration = 0.2f;
    public Ease showCurve = Ease.OutCubic;
    public Ease hideCurve = Ease.InCubic;
    public Animator[] curtainsAnimators = [];
    public AuthorityRunner enterPanelAuthority = null!;
    public TimeTableBalloonController? timeBalloonController;
    public TextLabel topText = null!;

    /// <summary>The cards, in the order of the scroll's pages.</summary>
    protected readonly List<ChooseTableButtonController> _chooseTableButtons = [];

    GameMode _mode;
    int _centerCounter;
    bool _isChangeModePanelOpen;
    Routine? snapping;
    double shownPresenceAt;

    protected Element ChooseTableButtonTemplate { get; set; } = null!;
    protected Element ChooseTableExpertButtonTemplate { get; set; } = null!;
    protected Element MonthlyPassButtonTemplate { get; set; } = null!;
    protected Element MonthlyPassExpertButtonTemplate { get; set; } = null!;

    static ChooseTableButtonEvents Channels => ServiceLocator.ChooserEvents;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        SetupTables(firstTime: true);
        ShowChangeModePanel();
        enterPanelAuthority.Run(new EnterPanel());
    }

    /// <param name="firstTime">The panel opens; otherwise the list is built anew while it shows.</param>
    public virtual void SetupTables(bool firstTime)
    {
        GetTableTemplate();
        var list = scroll.GetComponent<ScrollRect>()!.Content!;
        list.Clear();
        _chooseTableButtons.Clear();
        _mode = SettingsController.Mode;
        Channels.ChooseTableCenteredEvent.Initialize(scroll);

        var events = SceneObject.GetComponentsCrossScene<BaseSpecialEvent>(HomePanelController.SceneName) ?? [];
        foreach (var table in ServiceLocator.GameTableCollection.OnOffer(_mode))
        {
            var card = TemplateOf(table).Named(table.ShortCode)(list).GetComponent<ChooseTableButtonController>()!;
            var rewards =
                from running in events
                let reward = running.GetSpecialRewardForTable(table)
                where reward is not null
                select (reward, running.EventType);
            card.Fill(table, rewards, Channels, new ChooseTableButtonActions(ChooseTable, ChangeTopText));
            _chooseTableButtons.Add(card);
        }

        var index = FindTableIndexToCenter();
        InitializeTableNavigationBalloon();
        SnapTo(index, firstFade: firstTime);
    }

    public void ChangeTopText(string? localizationKey) => topText.Text = localizationKey?.GetLocalization() ?? "";

    public void GoToTimedTable(GameTimeTable table)
    {
        ServiceLocator.Analytics.SendEvent(new NavigationOpenelement(table.ShortCode), Feature.FreeTables);
        SnapTo(IndexOf(table.ShortCode));
    }

    public void ShowChangeModePanel()
    {
        if (_isChangeModePanelOpen)
            return;
        _isChangeModePanelOpen = true;
        Tweens.Kill(changeModePanel);
        changeModePanel.TweenAnchorPositionX(0, showDuration).SetEase(showCurve);
    }

    public void HideChangeModePanel(float delay)
    {
        if (!_isChangeModePanelOpen)
            return;
        _isChangeModePanelOpen = false;
        Tweens.Kill(changeModePanel);
        changeModePanel.TweenAnchorPositionX(changeModePanel.Width + 40, hideDuration).SetDelay(delay).SetEase(hideCurve);
    }

    /// <summary>The count-down of a time table's card has run out.</summary>
    public void OnTimeTableReloaded(ChooseTableButtonController button)
    {
        if (button.CurrentTable is not GameTimeTable timed || timed.Config.IsPlayable(ServiceLocator.NowProvider.UtcNow))
        {
            SetupTables(firstTime: false);
            return;
        }

        _chooseTableButtons.Remove(button);
        button.SceneObject.SetActive(false);
        Destroy(button.SceneObject);
        SnapTo(FindTableIndexToCenter());
    }

    /// <summary>Fills the four templates.</summary>
    protected abstract void GetTableTemplate();

    protected override void OnEnable()
    {
        ListenWhileEnabled(Channels.ChooseTableCenteredEvent, OnScrollCentered);
        ListenWhileEnabled(Channels.GameModeChangedEvent, OnGameModeChanged);
        ListenWhileEnabled(ChooseTimeTableButtonController.OnTimeTableReload, OnTimeTableReloaded);
        ListenWhileEnabled(ServiceLocator.TimeTableDataModel.WindowTurned, OnWindowTurned);
        EventSystem.PointerPressed += TrackInput;
        base.OnEnable();
        ShowPresence();
        // Whoever plays past midnight comes here without a look at the home.
        ServiceLocator.BankruptHelper.Renewal.FetchIfDue(static () => { });
    }

    protected override void OnDisable()
    {
        EventSystem.PointerPressed -= TrackInput;
        base.OnDisable();
    }

    protected void SnapTo(int index, bool firstFade = false)
    {
        StopRoutine(snapping);
        snapping = StartRoutine(SnapToDivisionTable(Math.Clamp(index, 0, Math.Max(0, _chooseTableButtons.Count - 1)), firstFade));
    }

    /// <summary>The list jumps to its place unseen, once it is laid out, and fades in there.</summary>
    IEnumerator SnapToDivisionTable(int index, bool firstFade)
    {
        Tweens.Kill(canvasGroup);
        canvasGroup.Alpha = 0;
        yield return null;
        yield return null;
        scroll.RefreshItems();
        scroll.Snap(index, instant: true);
        yield return firstFade ? new WaitForSeconds(0.1) : null;
        canvasGroup.TweenFade(1, 0.4);
    }

    Element TemplateOf(GameTable table)
    {
        var isExpert = table.HasTypeFeature(TableTypeFeature.Expert);
        if (table.HasTypeFeature(TableTypeFeature.Monthly))
            return isExpert ? MonthlyPassExpertButtonTemplate : MonthlyPassButtonTemplate;
        if (table is GameTimeTable timed)
            return timed.TimeTableAssetBundle.buttonController.Build;
        return isExpert && table.HasTypeFeature(TableTypeFeature.Material) ? ChooseTableExpertButtonTemplate : ChooseTableButtonTemplate;
    }

    void InitializeTableNavigationBalloon()
    {
        var timed = _chooseTableButtons.Select(static button => button.Table).OfType<GameTimeTable>().ToArray();
        timeBalloonController?.Fill(
            timed.Any(static table => table.HasGameFeature(TableGameFeature.VideoReward)),
            timed.Any(static table => table.HasGameFeature(TableGameFeature.Offline)),
            GoToTimedTable);
    }

    void OnScrollCentered(SceneObject card)
    {
        if (_centerCounter++ == 0)
            return;
        foreach (var flags in curtainsAnimators)
            flags.Play(FlagsState);
    }

    void OnWindowTurned() => SetupTables(firstTime: false);

    void OnGameModeChanged(GameMode mode)
    {
        ChangeTopText(null);
        SetupTables(firstTime: false);
    }

    /// <summary>Otherwise nobody at the tables waits for a player who has left the game open for a while.</summary>
    void ShowPresence()
    {
        // An invitation that came to nothing leads here behind a minimised window too.
        if (World.IsPaused || ServiceLocator.UserManager is { IsInChestBreak: true })
            return;
        shownPresenceAt = Time.RealtimeSinceStartup;
        ServiceLocator.Friends.SetStatus(nameof(OnlineStatus.Ready));
    }

    void TrackInput(PointerEvent press)
    {
        if (Time.RealtimeSinceStartup - shownPresenceAt > BetweenSignsOfLife)
            ShowPresence();
        if (ServiceLocator.MainConfig.abTestConfig.isTrackingScrollActive)
            ServiceLocator.Analytics.SendEvent(new LogIssue($"pointerEnter: {EventSystem.Raycast(press.Position)?.Transform.FullPath()}",
                "input_tracking"));
    }
}

public static class ChooserListExtension
{
    /// <summary>The tables of a mode as the chooser lists them now.</summary>
    public static GameTable[] OnOffer(this GameTableCollection tables, GameMode mode) =>
        [.. tables.GetChooseTableList(ServiceLocator.NowProvider.UtcNow).Distinct().Where(table => table.GameMode == mode)];
}
