using Harbinet.Home;

namespace Harbinet.Events.Adventure;

/// <summary>Shows the map. After a match it fetches the data first, and opens the mission by itself.</summary>
public sealed class AdventurePanelController : PanelSceneController
{
    public const string SceneName = "AdventurePanel";

    public AdventureDataGetter adventureDataGetter = ServiceLocator.AdventureDataGetter;
    public RectTransform backgroundContainer = null!, timerContainer = null!;
    public LoadBundleSceneButton loadBundleSceneButton = null!;
    public TimerController timerController = null!;
    public TextLabel timerText = null!, endsInText = null!;
    public AuthorityRunner panelEnterAuthorityRunner = null!;

    AdventureBackground? _backgroundInstance;

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    /// <param name="stepIndex">Where the character starts.</param>
    /// <param name="doWalk">Whether it walks on to the next step.</param>
    public void SetUpData(int stepIndex, bool doWalk)
    {
        if (_backgroundInstance is null)
        {
            var map = ServiceLocator.AdventureBundleConfig!.BackgroundTemplate.Build(backgroundContainer);
            _backgroundInstance = map.GetComponent<AdventureBackground>()!;
            _backgroundInstance.RectTransform.Stretch();
            _backgroundInstance.OnStepClick += OpenMissionPopup;
            // The finale leads back to the first step.
            _backgroundInstance.NeedReload += () => SetUpData(adventureDataGetter.CurrentStep!.Index, doWalk: false);
        }

        _backgroundInstance.Initialize(adventureDataGetter.Steps, stepIndex, doWalk);
        LayoutRebuilder.ForceRebuildImmediate(timerContainer);
    }

    public void OnMissionChanged() => SetUpData(adventureDataGetter.CurrentStep!.Index, doWalk: false);

    public void OpenMissionPopup(int stepIndex)
    {
        if (stepIndex == adventureDataGetter.CurrentStep?.Index)
            loadBundleSceneButton.LoadScene();
    }

    public void OnTimerEnded() => ShowTimer();

    protected override void OnStart()
    {
        base.OnStart();
        loadBundleSceneButton.sceneName = adventureDataGetter.MissionPopupSceneName;
        loadBundleSceneButton.PreLoadScene().Catch(ExceptionHandler.HandleException).Done();
        endsInText.Color = ServiceLocator.AdventureBundleConfig?.EndsInColor ?? Color.White;
        // What the match has brought may be just what lets the player stay, so the data come first.
        if (!adventureDataGetter.IsDirty)
        {
            Open();
            return;
        }

        ShowTimer();
        if (adventureDataGetter.CurrentStep is { } step)
            SetUpData(step.Index, doWalk: false);
        adventureDataGetter.ReloadData(() =>
        {
            if (IsDestroyed || !ShowTimer())
                return;
            SetUpData(adventureDataGetter.CurrentStep!.Index, doWalk: false);
            loadBundleSceneButton.EnqueueLoadScene();
        }, LeaveOnceOnTop);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        adventureDataGetter.OnMissionChanged += OnMissionChanged;
    }

    protected override void OnDisable()
    {
        adventureDataGetter.OnMissionChanged -= OnMissionChanged;
        base.OnDisable();
    }

    void Open()
    {
        if (!ShowTimer())
            return;
        var (index, count) = (adventureDataGetter.CurrentStep!.Index, adventureDataGetter.Steps.Count);
        var hasRedeemed = adventureDataGetter.HasPreviouslyRedeemed;
        var former = index == 0 ? count - 1 : index - 1;
        SetUpData(hasRedeemed ? former : index, doWalk: hasRedeemed);
        if (hasRedeemed)
            adventureDataGetter.ConsumePreviousRedeem();
        panelEnterAuthorityRunner.Run(new EnterPanel());
    }

    /// <returns>False when there is nothing left to do here; the panel then leaves.</returns>
    bool ShowTimer()
    {
        var end = adventureDataGetter.PlayableInterval.To;
        var isRunning = Now < end;
        timerContainer.SceneObject.SetActive(isRunning);
        if (isRunning && adventureDataGetter.CurrentStep is not null)
        {
            timerController.Initialize(end, reset: true);
            timerController.StartTimer(timerText);
            return true;
        }

        if (adventureDataGetter.IsDirty)
            return true;
        if (adventureDataGetter.CurrentStep is { IsRedeemable: true })
        {
            // Its prize waits a little longer, and is then paid by itself.
            LeaveAt(adventureDataGetter.VisibleInterval.To);
            return true;
        }

        LeaveOnceOnTop();
        return false;
    }
}
