using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>Counts down to whatever comes next in the war, and says what that is.</summary>
public sealed class ClubWarTowerTimerController : Component
{
    public const string CanPlayIn = "club_war_tower_timer_can_play", WarWillEndIn = "club_war_tower_timer_war_will_end",
        PauseBetweenWars = "club_war_tower_timer_pause_between_wars", WaitingForStart = "tcw_timer_waiting_for_start",
        EventWillDisappearIn = "club_war_tower_timer_event_disappear_in";

    public RectTransform timerContainerTransform = null!;
    public float timerPopAmount = 0.08f, timerPopDuration = 0.25f;
    public TimerController timerController = null!;
    public TextLabel timerDescriptionText = null!, timerText = null!;

    Action? onTimerEnded;

    public bool Visible { get; private set; }

    public IClubWarDataModel DataModel { get; private set; } = null!;

    public static Element Build(Action<ClubWarTowerTimerController> take) => Driven<ClubWarTowerTimerController>(timer =>
        Picture("ui/pill-dark").Fill().Do(built => timer.timerContainerTransform = built.RectTransform!).Containing(Row(10,
                Icon("glyphs/clock", 30, Theme.Sun),
                WhiteText("", Theme.LabelText, color: Theme.Sun).Out<TextLabel>(text => timer.timerDescriptionText = text),
                WhiteText("", Theme.LabelText, color: Theme.Sun).Out<TextLabel>(text => timer.timerText = text)))
            .With<TimerController>(it => (timer.timerController, it.timeFormat) = (it, TimeFormatType.Adaptive4Numbers))
            .Hidden()).Out(take);

    public void Init(IClubWarDataModel dataModel, Action timerEnded) => (DataModel, onTimerEnded) = (dataModel, timerEnded);

    public void ShowTimer()
    {
        timerContainerTransform.SceneObject.SetActive(true);
        EvaluateWarStatus();
        if (Visible)
            return;
        Visible = true;
        PopTimer();
    }

    public void HideTimer()
    {
        Visible = false;
        timerContainerTransform.SceneObject.SetActive(false);
    }

    public void PopTimer() => timerContainerTransform.Pop(timerPopAmount, timerPopDuration);

    /// <summary>Nothing changes in the states that have no next step.</summary>
    public void EvaluateWarStatus()
    {
        if (DataModel.CampaignState == ClubWarCampaignState.ConcludedButVisible)
            SetEventWillDisappearIn();
        else if (DataModel.WarState == ClubWarState.RecentJoin)
            SetRecentJoin();
        else if (DataModel.WarState == ClubWarState.WaitingForStart)
            SetWaitingForStart();
        else if (DataModel.WarState == ClubWarState.Ready)
            SetWarInProgress();
        else if (DataModel.WarState == ClubWarState.WaitingForConclusion)
            SetWaitingForConclusion();
    }

    public void SetEventWillDisappearIn() => CountDown(EventWillDisappearIn, DataModel.CampaignEventEndDate);

    public void SetRecentJoin() => CountDown(CanPlayIn, DataModel.WarEndDate);

    public void SetWaitingForStart() => CountDown(WaitingForStart, DataModel.WarBeginBattlesDate);

    public void SetWarInProgress() => CountDown(WarWillEndIn, DataModel.WarEndBattlesDate);

    public void SetWaitingForConclusion() => CountDown(PauseBetweenWars, DataModel.WarEndDate);

    public void SetTimer(DateTime endTimerDate)
    {
        timerController.OnEndTimer.RemoveAllListeners();
        timerController.OnEndTimer.AddListener(End);
        timerController.Initialize(endTimerDate, reset: true);
        timerController.StartTimer(timerText);
    }

    void End() => onTimerEnded?.Invoke();

    void CountDown(string key, DateTime end)
    {
        timerDescriptionText.Text = key.GetLocalization();
        SetTimer(end);
    }
}
