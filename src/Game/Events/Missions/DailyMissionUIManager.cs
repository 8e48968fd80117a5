using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.DailyMissionsV2;

/// <summary>Fills the screen with the missions, and brings new ones in the places of those that were collected or changed.</summary>
public sealed class DailyMissionUIManager : PanelSceneController
{
    public MissionsManager manager = null!;
    public WeeklyChestContainer weeklyChestPanel = null!;
    public RerollMissionCanvas rerollMissionCanvas = null!;
    public MissionHints hints = null!;
    public Transform containerContent = null!;

    /// <summary>The templates of a container, for the star mission and for the others.</summary>
    public Element superMissionTemplate = null!, dailyMissionTemplate = null!;

    /// <summary>The missions have come to rest by then.</summary>
    const double HintDelay = 0.8;

    readonly List<DailyMissionContainer> containers = [];

    /// <summary>Counts, unseen, to the next day, whose first change takes a video again. It stands still while nothing is asked.</summary>
    TimerController midnight = null!;

    public DailyMissionUIManager() => backBehaviour = BackBehaviour.Custom;

    /// <summary>Back first closes what lies over the missions.</summary>
    public override BackButtonData GetBackCustomData()
    {
        if (hints.IsOpen)
        {
            hints.Close();
            return new BackButtonData(BackBehaviour.Blocked);
        }

        if (!rerollMissionCanvas.SceneObject.ActiveSelf)
            return new BackButtonData(BackBehaviour.Default, redirectedScene);
        rerollMissionCanvas.CloseCanvas();
        return new BackButtonData(BackBehaviour.Blocked);
    }

    protected override void OnStart()
    {
        manager.Initialize();
        weeklyChestPanel.weekTimer.OnEndTimer.AddListener(() => StartNewWeek().Forget());
        midnight = rerollMissionCanvas.SceneObject.AddComponent<TimerController>();
        weeklyChestPanel.Fill(manager.WeeklyChestData);
        foreach (var mission in manager.Missions)
        {
            var built = (mission.IsSpecial ? superMissionTemplate : dailyMissionTemplate)(containerContent);
            var container = built.GetComponent<DailyMissionContainer>()!;
            containers.Add(container);
            container.Fill(mission, GetNewMissions, OpenReroll);
        }

        // The gift's button comes when its bar has filled.
        weeklyChestPanel.buttonPanel.AddComponent<NewDailyPrizePopupEventListener>(it =>
            (it.newDailyPrizePopupEvent, it.objectEnhancer, it.button) =
                (hints.NewPrize, hints.objectEnhancer, it.GetComponent<Button>()!));
        weeklyChestPanel.Filled += hints.TellOfGift;
        Tweens.Call(HintDelay, hints.TellOfMissions).SetTarget(this);
    }

    void GetNewMissions()
    {
        manager.Initialize();
        foreach (var (container, mission) in containers.Zip(manager.Missions))
            container.Refill(mission);
        weeklyChestPanel.Fill(manager.WeeklyChestData);
    }

    void OpenReroll(DailyMissionContainer container)
    {
        // The missions may have been read on another day.
        manager.Initialize();
        rerollMissionCanvas.tokenCost.Text = $"{MissionsManager.ChangeCost}";
        rerollMissionCanvas.SceneObject.SetActive(true);
        rerollMissionCanvas.SetRerollType(
            container.Mission.VideoMissionChangeAvailable, () => Change(container).Forget(), container.ClearToRefill);
        midnight.OnEndTimer.RemoveAllListeners();
        midnight.OnEndTimer.AddListener(() => OpenReroll(container));
        midnight.RingAt(ServiceLocator.NowProvider.UtcNow.Date.AddDays(1));
    }

    async Task Change(DailyMissionContainer container)
    {
        if (!container.Mission.VideoMissionChangeAvailable
            && (FundsController.ArePricesOutdated() || FundsController.ShouldShowNotEnoughCurrenciesPopup(
                "Change Mission", [new PaymentAmount { id = Consts.CurrencyTokens, amount = MissionsManager.ChangeCost }],
                sceneName: MissionsScene.SceneName)))
            return;
        container.UnlinkFields();
        try
        {
            await manager.ChangeMission(container.Mission.Id!);
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            ToastManager.ShowLocalized("RequestError", ToastType.Error);
        }

        if (IsDestroyed)
            return;
        // After a refusal too: it may have been changed on another device, or by a call whose answer was lost.
        container.SetToRefill();
        GetNewMissions();
    }

    async Task StartNewWeek()
    {
        var wasGiftFull = manager.WeeklyChestData.IsFull;
        // The trusted clock may run a moment ahead of the server's.
        await Frames.Delay(1, this);
        await manager.UpdateData();
        if (IsDestroyed)
            return;
        GetNewMissions();
        if (wasGiftFull && !manager.WeeklyChestData.IsFull)
            ToastManager.ShowLocalized("prize_not_waiting", ToastType.Info);
    }
}
