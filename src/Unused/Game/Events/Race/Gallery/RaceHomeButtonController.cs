namespace Harbinet.Events;

/// <summary>A way to the race that counts down to the end of its week.</summary>
public sealed class RaceHomeButtonController : Component
{
    const string ppRaceKey = "[RaceHomeButtonController] race first time";

    public TextLabel timerText = null!;
    public TimerController timerController = null!;
    public CanvasGroup buttonGroup = null!;

    /// <summary>Next Monday.</summary>
    public static DateTime GetEndDate()
    {
        var today = ServiceLocator.NowProvider.UtcNow.Date;
        return today.AddDays(7 - ((int)today.DayOfWeek + 6) % 7);
    }

    public void FadeInButton() => buttonGroup.TweenFade(1, 0.5).OnComplete(() => buttonGroup.Interactable = true);

    public void NavigatingToRace() => Preferences.SetInt(ppRaceKey, 1);

    protected override void OnEnable()
    {
        timerController.Initialize(GetEndDate(), reset: true);
        timerController.StartTimer(timerText);
    }
}
