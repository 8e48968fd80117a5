using Harbinet.Social;

namespace Harbinet.Club;

/// <summary>The way to the duels, in which club mates play together. It says how long there still are some.</summary>
public sealed class ClubDuelButton : Component
{
    public Button button = null!;
    public TimerController timer = null!;

    static DuelsDataGetter Duels => ServiceLocator.DuelsDataGetter;

    static bool IsOpen => Duels.PlayablePhases.Any(static phase =>
        phase.Start <= ServiceLocator.NowProvider.UtcNow && ServiceLocator.NowProvider.UtcNow < phase.End);

    public static Element Build() => Driven<ClubDuelButton>(static it => Area(
        TealButton("club_duel".GetLocalization(), OpenDuels, "icons/duel-shield", 34)
            .Fill().Named("duel").Out<Button>(button => it.button = button),
        TimerPill(210).Scaled(0.8f).At(new Vector2(1, 1), -92, 14).Out<TimerController>(timer => it.timer = timer)));

    protected override void OnEnable()
    {
        ListenWhileEnabled(timer.OnEndTimer, Show);
        Show();
    }

    static void OpenDuels()
    {
        if (IsOpen)
            ServiceLocator.NavigationSystem.NavigateImmediate(DuelsSceneController.SceneName);
        else
            ToastManager.ShowLocalized("club_no_duels", ToastType.Info);
    }

    void Show()
    {
        if (!this.IsPresent())
            return;
        Duels.Renewal.FetchIfDue(Show);
        timer.SceneObject.SetActive(IsOpen);
        if (IsOpen && Duels.EventEndDate is { } end)
            timer.CountDownTo(end);
    }
}
