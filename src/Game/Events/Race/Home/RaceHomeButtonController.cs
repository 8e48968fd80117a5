using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Events;

/// <summary>An older button of the race, which counts down to the next Monday. Only the gallery shows it.</summary>
public sealed class RaceHomeButtonController : Component
{
    const string ppRaceKey = "[RaceHomeButtonController] race first time";

    public TextLabel timerText = null!;
    public TimerController timerController = null!;
    public CanvasGroup buttonGroup = null!;

    public static DateTime GetEndDate() => ServiceLocator.NowProvider.UtcNow.StartOfWeek(DayOfWeek.Monday).AddDays(7);

    public void FadeInButton() => buttonGroup.TweenFade(1, 0.5).OnComplete(() => buttonGroup.Interactable = true);

    public void NavigatingToRace() => Preferences.SetInt(ppRaceKey, 1);

    protected override void OnEnable()
    {
        timerController.Initialize(GetEndDate(), reset: true);
        timerController.StartTimer(timerText);
    }
}
