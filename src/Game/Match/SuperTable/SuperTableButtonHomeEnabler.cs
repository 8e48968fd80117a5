using Harbinet.Home;

namespace Zivazo;

/// <summary>The home's button of the super table: there while a ladder runs, with the time that is left.</summary>
public sealed class SuperTableButtonHomeEnabler : Component
{
    TimerController Timer => field ??= GetComponentInChildren<TimerController>(includeInactive: true)!;

    static SuperTableDataGetter Ladder => ServiceLocator.SuperTableDataGetter;

    public void ShowButton()
    {
        GetComponent<HomeSlot>()!.IsShown = true;
        Timer.CountDownTo(Ladder.EndDate);
    }

    public void HideButton() => GetComponent<HomeSlot>()!.IsShown = false;

    protected override void OnWakeUp() => Timer.OnEndTimer.AddListener(FetchNextLadder);

    protected override void OnEnable()
    {
        Ladder.DataReceivedEvent += Refresh;
        Refresh();
        if (Ladder.Steps.Length > 0 && Ladder.EndDate <= ServiceLocator.NowProvider.UtcNow)
            FetchNextLadder();
    }

    protected override void OnDisable() => Ladder.DataReceivedEvent -= Refresh;

    void Refresh()
    {
        if (Ladder.IsActive)
            ShowButton();
        else
            HideButton();
    }

    void FetchNextLadder()
    {
        HideButton();
        Fetch().Forget();

        async Task Fetch()
        {
            // The trusted clock may run a moment ahead of the server's, which then still answers the former ladder.
            await Frames.Delay(1, this);
            Ladder.ReloadData(showBlackOverlay: false);
        }
    }
}

sealed class SuperTableHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddSideButton(HomeSide.Left, 25,
        HomeLook.SideButton("icons/super-table", "super_table_title".GetLocalization(), OpenLadder)
            .Named("super-table")
            .Do(static button => HomeLook.TimeTag()
                .With<TimerController>(static timer => timer.timeFormat = TimeFormatType.Adaptive4Numbers)(button.Find("Face")!.Transform))
            .With<SuperTableButtonHomeEnabler>());

    static void OpenLadder() => ServiceLocator.NavigationSystem.NavigateImmediate(SuperTableV2PanelController.SceneName);
}
