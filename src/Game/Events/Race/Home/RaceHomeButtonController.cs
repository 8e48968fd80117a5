using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.Events;

/// <summary>An older button of the race, which counts down to the next Monday. Only the gallery shows it.</summary>
public sealed class RaceHomeButtonController : Component
{
    const string ppRaceKey = "[RaceHomeButtonController] race first time";

    public TextLabel timerText = null!;
    public TimerController timerController = null!;
    public CanvasGroup buttonGroup = null!;

    public static Element Build() => HomeLook.SideButton("home/tile-race", "", null).Named("older-race")
        .With<CanvasGroup>(static group => (group.Alpha, group.Interactable) = (0, false))
        .With<RaceHomeButtonController>(static it =>
        {
            it.buttonGroup = it.GetComponent<CanvasGroup>()!;
            it.timerText = it.SceneObject.Find("Caption")!.GetComponent<TextLabel>()!;
            it.timerController = it.SceneObject.AddComponent<TimerController>(static timer => timer.timeFormat = TimeFormatType.Adaptive4Numbers);
            it.GetComponent<Button>()!.OnClick.AddListener(it.NavigatingToRace);
            it.FadeInButton();
        });

    public static DateTime GetEndDate() => ServiceLocator.NowProvider.UtcNow.StartOfWeek(DayOfWeek.Monday).AddDays(7);

    public void FadeInButton() => buttonGroup.TweenFade(1, 0.5).OnComplete(() => buttonGroup.Interactable = true);

    public void NavigatingToRace() => Preferences.SetInt(ppRaceKey, 1);

    protected override void OnEnable()
    {
        timerController.Initialize(GetEndDate(), reset: true);
        timerController.StartTimer(timerText);
    }
}
