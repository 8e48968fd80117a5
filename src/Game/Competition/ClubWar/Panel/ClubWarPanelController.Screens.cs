using Harbinet.Events;
using Harbinet.Home;
using Harbinet.NewHome;
using Harbinet.TowerClubWar.Server;
using static Harbinet.ClubWarTower.ClubWarTowerFoxController;

namespace Harbinet.ClubWarTower;

// What the panel looks like in each state of the war, and how the clubs meet.
public partial class ClubWarPanelController
{
    /// <summary>The fox speaks when the rest has found its place.</summary>
    const float SpeechDelay = 0.6f;

    public void ShowTutorial(bool pop)
    {
        tutorialButton.SetActive(true);
        if (pop)
            tutorialButton.Transform.DOPunchScaleExtension(0.1f, 0.2f, Ease.OutBack);
    }

    public void HideTutorial() => tutorialButton.SetActive(false);

    public void InizializeNormalPanel()
    {
        if (DataModel.CanShowInfoBar)
            UserInfoBarComponent.SetVisibility(UserInfoBarComponent.InfoBarVisibility.CompleteShowWithBackButton);
        clubWarTowerFoxController.Init(DataModel);
        clubWarTowerFoxController.SetFoxAnimation(FoxStatus.Idle);
        ShowTutorial(pop: !tutorialButton.ActiveSelf);
        clubWarTowerTimerController.ShowTimer();
        clubWarLogoController.SetIconsVisible();
        clubWarTowerController.SetTowerRealPosition();
        clubWarLogoController.SetNewScores();
        clubWarShieldsButtonController?.ShowButton(DataModel);
    }

    /// <summary>The enemy isn't known yet, and there is nothing to attack.</summary>
    public void InitializeWarWaitingForStart()
    {
        InizializeNormalPanel();
        clubWarTowerController.DisableAllTowers();
        clubWarTowerController.ResetTowerScores();
        Say("tcw_waiting_for_start");
        clubWarBottomController?.ActivateAllButtons(towerSelected);
        clubWarBottomController?.DeactivateAttackButton();
        clubWarBottomController?.HideScoresButton();
        clubWarShieldsButtonController?.HideButton();
        clubWarPersonalGoalsController.DisableButton();
    }

    public async Task InitializeWarReady(bool closeGoalsPanel, bool fromShieldPopup)
    {
        InizializeNormalPanel();
        if (!closeGoalsPanel)
            clubWarPersonalGoalsController.ShowButton();
        clubWarTowerController.EnableAllTowers();
        ShowTowersAsTheyAre();
        if (fromShieldPopup && TowerClubWarShieldPopupController.TakeLastPurchase() is { } bought)
            await clubWarTowerController.ShowShieldBoughtAnimation(bought.Tower, bought.Amount);
        Say(selectTowerKey);
        clubWarBottomController?.ActivateAllButtons(towerSelected);
        clubWarBottomController?.ShowScoresButton();
        clubWarShieldsButtonController?.ShowButton(DataModel);
    }

    public void InitializeWarWaitingForConclusion()
    {
        ShowOnlyToWatch(waitingForConclusionKey);
        clubWarPersonalGoalsController.ShowButton();
        clubWarBottomController?.ActivateAllButtons(towerSelected);
        clubWarBottomController?.ShowScoresButton();
        clubWarBottomController?.DeactivateAttackButton();
    }

    public void ShowCantPartecipate()
    {
        ShowOnlyToWatch("club_war_tower_cant_partecipate");
        clubWarBottomController?.ActivateAllButtons(null);
        clubWarBottomController?.DeactivateAttackButton();
    }

    public void InitializeMatchmakingStatus(bool success)
    {
        clubWarShieldsButtonController?.HideButton();
        clubWarTowerTimerController.HideTimer();
        clubWarLogoController.HideLogos();
        if (success)
        {
            clubWarLogoController.SetNewScores();
            clubWarTowerController.SetNewTowerOwnership();
        }

        clubWarTowerController.SetNewTowerScore();
        clubWarTowerController.SetTowerMatchmakingPosition();
        clubWarBottomController?.HideAllButtons();
        clubWarPersonalGoalsController.DisableButton();
    }

    public void InvalidWarState() => NavigationSystem.EnqueueNavigation(HomePanelController.SceneName);

    public virtual async Task StartMatchmakingSuccessAnimation()
    {
        BackBlocked = true;
        try
        {
            InitializeMatchmakingStatus(success: true);
            HideTutorial();
            clubWarTowerFoxController.HideFox();
            await Frames.Delay(0.5, this);
            FXController.Instance?.PlaySound(SoundId.warHorn);
            clubWarTowerFoxController.SetFoxAnimation(FoxStatus.Matchmaking);
            clubWarTowerFoxController.ShowFox("club_war_tower_matchmaking_success");
            await clubWarLogoController.StartMatchmakingSuccess();
            clubWarTowerFoxController.SetFoxAnimation(FoxStatus.Idle);
            await Frames.Delay(1, this);
            clubWarTowerFoxController.HideBalloon();
            await Task.WhenAll(clubWarLogoController.MoveClubIconsInPlace(), clubWarTowerController.MoveTowersInPlace());
            clubWarBottomController?.ActivateAllButtons(towerSelected);
            clubWarPersonalGoalsController.ActivateGoalsButton();
            clubWarTowerTimerController.ShowTimer();
            clubWarShieldsButtonController?.ShowButton(DataModel);
            clubWarPersonalGoalsController.ShowButton();
            Log.Info("[TCW] End Matchmaking SUCCESS Animation");
            await DataModel.SetMatchmakingSeenRpc();
            // It ends here if another screen has taken this one's place.
            await Frames.Next(this);
        }
        finally
        {
            BackBlocked = false;
        }
    }

    public async Task StartMatchmakingFailedAnimation()
    {
        HideTutorial();
        InitializeMatchmakingStatus(success: false);
        clubWarTowerFoxController.HideFox();
        await Frames.Delay(0.5, this);
        await clubWarLogoController.StartMatchmakingFailed();
        await Frames.Delay(1, this);
        clubWarTowerFoxController.SetFoxAnimation(FoxStatus.Sad);
        clubWarTowerFoxController.ShowFox("club_war_tower_matchmaking_failed");
        await Frames.Delay(3, this);
        await Task.WhenAll(clubWarLogoController.MoveClubIconsInPlace(), clubWarTowerController.MoveTowersInPlace());
        clubWarTowerController.DisableAllTowers();
        Log.Info("[TCW] End Matchmaking FAILED Animation");
    }

    protected void Say(string key) => clubWarTowerFoxController.ShowFox(key, delay: SpeechDelay);

    protected virtual void ShowTutorialPopup()
    {
        InitControllers();
        InitializeMatchmakingStatus(success: true);
        NavigationSystem.EnqueueNavigation(OlderWarScenes.Lesson);
    }

    protected void ShowShieldPopup()
    {
        InitControllers();
        InitializeMatchmakingStatus(success: true);
        NavigationSystem.EnqueueNavigation(
            TowerClubWarShieldSceneController.SceneName, new TowerClubWarShieldSceneContext { DataModel = DataModel });
    }

    /// <returns>Whether it was opened.</returns>
    protected virtual bool ShowPersonalGoalsPopup(ClubWarTowerPersonalGoalsAuthorityResult result)
    {
        mustRedeemGoals = result is { isWarEnded: true, hasPrizeToRedeem: true };
        InitControllers();
        NavigationSystem.EnqueueNavigation(
            DataModel.IsShadowWarEnabled ? OlderWarScenes.ShadowGoalsEnd : OlderWarScenes.GoalsEnd,
            new PersonalGoalsEndPopupSceneContext(result.isWarEnded, result.hasPrizeToRedeem));
        return true;
    }

    /// <summary>The panel is over, too: behind the popup stand the events.</summary>
    protected virtual void ShowEndClubWarPopup()
    {
        InitControllers();
        clubWarLogoController.SetNewScores();
        clubWarLogoController.SetIconsVisible();
        ShowTowersAsTheyAre();
        clubWarTowerFoxController.SetFoxAnimation(FoxStatus.Idle);
        clubWarTowerFoxController.ShowFox(selectTowerKey);
        clubWarBottomController?.ActivateAllButtons(towerSelected);
        clubWarPersonalGoalsController.ActivateGoalsButton();
        var popup = ClubWarTowerEndedController.SceneNameFor(DataModel);
        if (SceneManager.ActiveScene.Name == popup || _navigatedEndClubWar)
            return;
        _navigatedEndClubWar = true;
        NavigationSystem.EnqueueNavigation(EventsPanelController.SceneName);
        NavigationSystem.EnqueueNavigation(popup, new ClubWarSceneContext { DataModel = DataModel });
    }

    void ShowOnlyToWatch(string phrase)
    {
        InizializeNormalPanel();
        clubWarTowerController.DisableAllTowers();
        ShowTowersAsTheyAre();
        Say(phrase);
        clubWarShieldsButtonController?.HideButton();
        clubWarPersonalGoalsController.ActivateGoalsButton();
    }

    void ShowTowersAsTheyAre()
    {
        clubWarTowerController.SetNewTowerOwnership();
        clubWarTowerController.SetNewTowerScore();
    }
}
