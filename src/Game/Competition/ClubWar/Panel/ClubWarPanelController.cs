using Harbinet.Events;
using Harbinet.Home;
using Harbinet.NewHome;
using Harbinet.Store;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>
/// The valley of the war. Whenever the data change it first asks whether a popup is due, and then shows what the state of the war asks
/// for. Players meet its heir <see cref="ClubWarPanelControllerV2"/>. The older war's panel is this class itself, so that one's battles
/// stand here, too.
/// </summary>
public partial class ClubWarPanelController : PanelSceneController
{
    /// <summary>A tower was chosen, or none any more.</summary>
    public static event Action<ClubWarTower?>? onTowerSelected;

    const double LongestVideo = 30;

    public ClubWarTowerController clubWarTowerController = null!;
    public ClubWarLogoController clubWarLogoController = null!;
    public ClubWarTowerFoxController clubWarTowerFoxController = null!;
    public ClubWarBottomController? clubWarBottomController;
    public ClubWarTowerTimerController clubWarTowerTimerController = null!;
    public ClubWarAttackSuccessController? clubWarAttackSuccessController;
    public ClubWarPersonalGoalsController clubWarPersonalGoalsController = null!;
    public ClubWarShieldsButtonController? clubWarShieldsButtonController;
    public ClubWarPopupAuthorityRunner clubWarPopupAuthorityRunner = null!;
    public ClubWarDataGetter? clubWarDataGetter;

    /// <summary>Takes no presses while an update decides what is shown.</summary>
    public CanvasGroup contentCanvasGroup = null!;

    /// <summary>The whole panel, unseen until the first data have come.</summary>
    public CanvasGroup clubWarCanvasGroup = null!;

    public SceneObject tutorialButton = null!;

    protected ClubWarTower? towerSelected;

    /// <summary>The panel has left for the popup of the war's end.</summary>
    protected bool _navigatedEndClubWar;

    bool mustRedeemGoals, hasToldOfNoEnemy;

    public ClubWarPanelController() => backBehaviour = BackBehaviour.Custom;

    public virtual IClubWarDataModel DataModel => clubWarDataGetter ?? throw new InvalidOperationException("This panel has no war.");

    /// <summary>An update is under way.</summary>
    public bool UpdatingData { get; private set; }

    /// <summary>Something is shown that the player must not leave.</summary>
    public bool BackBlocked
    {
        get;
        protected set
        {
            field = value;
            UserInfoBarComponent.Instance?.enableNavigation = !value;
        }
    }

    public ClubWarCampaignState CampaignStatus => DataModel.CampaignState;

    public ClubWarState WarStatus => DataModel.WarState;

    protected static INavigationSystem NavigationSystem => ServiceLocator.NavigationSystem;

    /// <summary>What the fox says while nothing else is to be said.</summary>
    protected virtual string selectTowerKey => "club_war_tower_select_tower";

    string attackSuccessKey => DataModel.IsShadowWarEnabled ? "shadow_war_tower_attack_success" : "club_war_tower_attack_success";

    string waitingForConclusionKey => DataModel.IsShadowWarEnabled ? "sw_waiting_for_conclusion" : "tcw_waiting_for_conclusion";

    string needASwordKey => DataModel.IsShadowWarEnabled ? "sw_at_least_one_dagger" : "tcw_at_least_one_sword";

    public override BackButtonData GetBackCustomData() =>
        BackBlocked
            ? new(BackBehaviour.Blocked, HomePanelController.SceneName)
            : new(BackBehaviour.Redirect, EventsPanelController.SceneName);

    /// <param name="fromShieldsPopup">Shields that were just bought arrive on their tower.</param>
    public virtual async Task UpdateData(bool fromShieldsPopup)
    {
        if (UpdatingData)
            return;
        UpdatingData = true;
        var shown = (CampaignStatus, WarStatus);
        try
        {
            var patience = Time.Now + LongestVideo;
            await Frames.Until(() => Time.Now > patience || !ServiceLocator.ZivazoAdController.InterstitialPlaying, this);
            contentCanvasGroup.Interactable = false;
            Log.Info($"[TCW] Update Data - CampaignStatus: {CampaignStatus}, WarStatus: {WarStatus}");
            if (EvaluateAuthorityResult(clubWarPopupAuthorityRunner.Run(DataModel)))
            {
                await Frames.Delay(0.1, this);
                return;
            }

            Log.Info("[TCW] Initializing Controllers");
            InitControllers();
            await ShowState(fromShieldsPopup);
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            throw;
        }
        finally
        {
            UpdatingData = BackBlocked = false;
            contentCanvasGroup.OrNull()?.Interactable = true;
        }

        // The war went on while an animation kept the panel busy.
        if (shown != (CampaignStatus, WarStatus) && this.IsPresent() && !_navigatedEndClubWar)
            await UpdateData(fromShieldsPopup: false);
    }

    /// <returns>Whether a popup was opened.</returns>
    public virtual bool EvaluateAuthorityResult(IClubWarTowerAuthorityResult? result)
    {
        Log.Info("[TCW] Running Authority");
        if (result is null || _navigatedEndClubWar)
            return false;
        Log.Info($"[TCW] Authority: {result.AuthorityAction}");
        switch (result.AuthorityAction)
        {
            case nameof(ClubWarEndedAuthority):
                ShowEndClubWarPopup();
                return true;
            case nameof(ClubWarTutorialAuthority):
                ShowTutorialPopup();
                return true;
            case nameof(ClubWarPersonalGoalsConcludedAuthority):
                return ShowPersonalGoalsPopup((ClubWarTowerPersonalGoalsAuthorityResult)result);
            case nameof(ClubWarShieldPopupOpenAuthority):
                ShowShieldPopup();
                return true;
            default:
                throw new InvalidOperationException("Authority not found exception");
        }
    }

    public void InitControllers()
    {
        clubWarLogoController.Init(DataModel);
        clubWarTowerController.InitTowers(DataModel, OnTowerClicked);
        clubWarBottomController?.Init(DataModel, OnBottomAttackButtonClicked);
        CloseAttackOptions();
        clubWarTowerTimerController.Init(DataModel, OnTimerEnded);
        clubWarPersonalGoalsController.Init(DataModel);
        clubWarAttackSuccessController?.SceneObject.SetActive(false);
    }

    public virtual void OnTowerClicked(ClubWarTower tower)
    {
        Log.Info($"[TCW] Tower: {tower.TowerIndex}, Clicked");
        if (towerSelected?.TowerIndex != tower.TowerIndex)
            SelectTower(tower);
    }

    public virtual void DeselectTowers()
    {
        towerSelected = null;
        if (clubWarTowerController.TowersEnabled)
            clubWarTowerFoxController.ShowFox(
                DataModel.SubScores.Any(static score => score.TotalSwordsWon > 0) ? selectTowerKey : needASwordKey, forcePop: true);
        onTowerSelected?.Invoke(null);
    }

    public static string ConvertTowerIndexToCardinal(int towerIndex) =>
        (towerIndex switch { 1 => "south", 2 => "east", 3 => "north", _ => "west" }).GetLocalization();

    public void OnTimerEnded() => OnTimerEndedInternal().Forget();

    protected void SelectTower(ClubWarTower tower)
    {
        towerSelected = tower;
        clubWarTowerFoxController.OnTowerSelected();
        Log.Info($"[TCW] Tower: {tower.TowerIndex}, Selected");
        onTowerSelected?.Invoke(tower);
    }

    /// <param name="previousScene">What the player comes back from.</param>
    protected virtual void BackFromClubWarPopup(string previousScene, string nextScene)
    {
        switch (previousScene)
        {
            case ClubWarTowerEndedController.SceneName or ClubWarTowerEndedController.ShadowSceneName
                or "TowerClubWarTutorialPopup" or "ShadowWarTutorialPopup":
                UpdateData(fromShieldsPopup: false).Forget();
                break;
            case OlderWarScenes.GoalsEnd or OlderWarScenes.ShadowGoalsEnd when !mustRedeemGoals:
                UpdateData(fromShieldsPopup: false).Forget();
                break;
            case ClubWarScoresPopupController.SceneName or ClubWarScoresPopupController.ShadowSceneName:
                clubWarBottomController?.ShowScoresButton();
                break;
            case SeasonalCouponsBuySceneController.SceneName:
                clubWarBottomController?.SetTableCost();
                break;
            case TowerClubWarShieldSceneController.SceneName when clubWarBottomController is not null:
                BackFromShields().Forget();
                break;
        }
    }

    protected override void OnStart()
    {
        if (clubWarDataGetter is not { } getter)
            return;
        clubWarCanvasGroup.Alpha = 0;
        getter.Reload(() =>
        {
            if (!this.IsPresent())
                return;
            UpdateData(fromShieldsPopup: false).Forget();
            clubWarCanvasGroup.Alpha = 1;
        });
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // The engine's own notice doesn't know which popup has just gone.
        NavigationSystem.OnActiveSceneChanged += BackFromClubWarPopup;
        ListenWhileEnabled(ServiceLocator.ClubReloadEvent, LeaveWithoutClub);
    }

    protected override void OnDisable()
    {
        NavigationSystem.OnActiveSceneChanged -= BackFromClubWarPopup;
        base.OnDisable();
    }

    /// <summary>Whoever was removed from the club has no part in its war, nor in the popups of an attack.</summary>
    void LeaveWithoutClub(Club.ClubReloadEvent.Type type)
    {
        if (!ServiceLocator.ClubManager.IsMyClubExistent)
            NavigationSystem.EnqueueNavigation(Events.EventsPanelController.SceneName);
    }

    async Task ShowState(bool fromShieldsPopup)
    {
        if (CampaignStatus == ClubWarCampaignState.Running)
            await ShowRunningWar(fromShieldsPopup);
        if (CampaignStatus == ClubWarCampaignState.MatchmakingUnavailable)
        {
            clubWarTowerController.DisableAllTowers();
            if (!hasToldOfNoEnemy)
            {
                hasToldOfNoEnemy = true;
                Log.Info("[TCW] Matchmaking Failed");
                await StartMatchmakingFailedAnimation();
            }
        }

        // The result may be on its way already.
        if (!_navigatedEndClubWar
            && CampaignStatus is ClubWarCampaignState.RequiresClub or ClubWarCampaignState.NotInitialized
                or ClubWarCampaignState.ConcludedButVisible)
            LeaveOnceOnTop();
    }

    async Task ShowRunningWar(bool fromShieldsPopup)
    {
        switch (WarStatus)
        {
            case ClubWarState.NotInitialized or ClubWarState.Closed:
                InvalidWarState();
                break;
            case ClubWarState.RecentJoin:
                if (!DataModel.HasSeenMatchmaking)
                    await StartMatchmakingSuccessAnimation();
                ShowCantPartecipate();
                break;
            case ClubWarState.WaitingForStart:
                InitializeWarWaitingForStart();
                break;
            case ClubWarState.Ready or ClubWarState.WaitingForConclusion:
                var hasBattle = DataModel.LastBattleResult is TowerClubBattleResult.Won or TowerClubBattleResult.Draw;
                if (hasBattle)
                    await ShowAttackSuccess();
                else if (!DataModel.HasSeenMatchmaking)
                    await StartMatchmakingSuccessAnimation();
                // The battles may have ended meanwhile.
                if (WarStatus == ClubWarState.Ready)
                    await InitializeWarReady(closeGoalsPanel: hasBattle, fromShieldsPopup);
                else if (WarStatus == ClubWarState.WaitingForConclusion)
                    InitializeWarWaitingForConclusion();
                break;
            case ClubWarState.ConcludedAndRedeemable:
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(WarStatus), WarStatus, "There is no screen for this state of a war.");
        }
    }

    async Task BackFromShields()
    {
        await UpdateData(fromShieldsPopup: true);
        // The battles may have ended meanwhile.
        if (WarStatus == ClubWarState.Ready)
            clubWarShieldsButtonController?.ShowButton(DataModel);
    }

    async Task OnTimerEndedInternal()
    {
        Log.Info("[TCW] Timer Ended: Update Data");
        await DataModel.GetDataRPC(showBlackOverlay: true);
        if (this.IsPresent())
            await UpdateData(fromShieldsPopup: false);
    }
}
