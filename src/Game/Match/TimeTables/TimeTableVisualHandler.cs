using Harbinet.Home;

namespace Zivazo;

/// <summary>Writes on a time table's card how long it is open and how many matches are left.</summary>
public class TimeTableVisualHandler : ChooseTableButtonVisualHandler
{
    public TimerController timerController = null!;
    public TextLabel matchLimitText = null!;
    public SceneObject matchLimit = null!;

    protected TimeTableConfig Record => ((GameTimeTable)CurrentTable).Config;

    public override void Setup(GameTable table)
    {
        base.Setup(table);
        SetupTimer();
        matchLimit.SetActive(Record.hasMatchLimit && table.Chest is not null);
        if (table.Chest is not { } chest)
            return;
        var missing = chest.TargetScore - chest.CurrentScore;
        matchLimitText.Text =
            $"{"matches_left".GetLocalization()} <color={(missing > 0 ? "#FEF116" : "#E7345E")}>{missing}/{chest.TargetScore}</color>";
    }

    public override void EvaluateState()
    {
        if (CurrentTable.HasStateFeature(TableStateFeature.MatchLimitLocked))
            Lock("no_matches_left");
        else
            base.EvaluateState();
    }

    protected virtual void SetupTimer() => CountDown("time_table_expire_in", Record.window.End);

    protected void Lock(string reasonKey)
    {
        blockedDescriptionText.Text = reasonKey.GetLocalization();
        SetLocked();
    }

    protected void CountDown(string key, DateTime end)
    {
        timerController.preTimerSentence = key;
        timerController.CountDownTo(end);
    }
}

/// <summary>The same for a table that is shown while it is still closed to the player.</summary>
public sealed class EliteTimeTableVisualHandler : TimeTableVisualHandler
{
    public override void EvaluateState()
    {
        if (CurrentTable.HasStateFeature(TableStateFeature.GradeLocked))
            Lock("elite_table_info_block");
        else if (CurrentTable.HasStateFeature(TableStateFeature.TimeLocked))
            Lock("elite_table_blocked");
        else
            base.EvaluateState();
    }

    protected override void SetupTimer()
    {
        if (ServiceLocator.NowProvider.UtcNow < Record.window.Start)
            CountDown("available_in", Record.window.Start);
        else
            base.SetupTimer();
    }
}
