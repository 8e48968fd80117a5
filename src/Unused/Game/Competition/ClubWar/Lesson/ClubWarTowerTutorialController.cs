using Harbinet.Club;
using Harbinet.Home;
using Harbinet.TowerClubWar.Server;
using static Harbinet.ClubWarTower.ClubWarTowerFoxController;

namespace Harbinet.ClubWarTower;

/// <summary>
/// The lesson before the older war: the player's club fights a few blows with one that is made up. A player who has been
/// through it may leave at any time.
/// </summary>
public partial class ClubWarTowerTutorialController : PanelSceneController
{
    public const string SceneName = OlderWarScenes.Lesson, ShadowSceneName = OlderWarScenes.ShadowLesson;

    const string Enemies = "tcw_tutorial_enemy_club";

    public ClubWarDataGetter clubWarDataGetter = ServiceLocator.TowerClubWarDataGetter;
    public ClubWarTowerTutorial towerLeft = null!, towerRight = null!, towerCenter = null!, towerDouble = null!;
    public RectTransform balloonTranf = null!;
    public CanvasGroup balloonCg = null!;
    public TextLabel balloonText = null!, continueText = null!;
    public Button playBtn = null!, balloonBtn = null!;
    public ClubWarAttackSuccessController attackSuccessController = null!;
    public ClubWarLogoTutorialController logoTutorialController = null!;
    public ClubWarTowerFoxController clubWarTowerFoxController = null!;
    public SceneObject handPlayButton = null!, handCentralTower = null!, exitButton = null!, myScoreParticlesObj = null!,
        theirParticlesObj = null!;
    public ClubWarShieldsButtonController shieldsButtonController = null!;
    public float closeBalloonTime = 0.15f, stepPuaseTime = 0.5f;
    public ClubLogoData opponentClubLogoData = new(2, 3, 5);

    Func<Task>[] _steps = [];
    ClubWarTowerTutorial[] _towers = [];

    public ClubWarTowerTutorialController() => backBehaviour = BackBehaviour.Custom;

    public static string NameOfSkin => ServiceLocator.TowerClubWarDataGetter.IsShadowWarEnabled ? ShadowSceneName : SceneName;

    protected virtual string BaseBalloonLocKey => "tcw_tutorial_balloon_base";

    protected virtual bool HasDoneTutorial => clubWarDataGetter.HasDoneTutorial;

    public override BackButtonData GetBackCustomData() =>
        new(HasDoneTutorial ? BackBehaviour.Default : BackBehaviour.Blocked, HomePanelController.SceneName);

    protected override void OnStart()
    {
        _steps = [DoStep0, DoStep1, DoStep2, DoStep3, DoStep4, DoStep5, DoStep6, DoStep7, DoStep8];
        _towers = [towerLeft, towerCenter, towerRight, towerDouble];
        var club = ServiceLocator.ClubManager.clubData;
        opponentClubLogoData = opponentClubLogoData with { league = club?.logo?.league ?? 0 };
        foreach (var tower in _towers)
        {
            tower.SetDataModel(clubWarDataGetter);
            tower.SetCanvasLayer(opponentClubLogoData);
        }

        logoTutorialController.FillLogos(
            club?.logo ?? new ClubLogoData(), club?.xr_stars ?? 0, club?.name ?? "", opponentClubLogoData, Enemies.GetLocalization());
        exitButton.SetActive(HasDoneTutorial);
        towerDouble.StartTimer(ServiceLocator.NowProvider.UtcNow.AddHours(3));
        clubWarTowerFoxController.SetFoxAnimation(FoxStatus.Idle);
        clubWarTowerFoxController.ShowFox(null);
        ShowParticles(mine: false, theirs: false);
        shieldsButtonController.HideButton();
        ResetGraphic();
        towerDouble.SetLock(true);
        DoTutorial(0).Forget();
    }

    /// <summary>The war follows whether or not the server has heard of it.</summary>
    protected virtual void SetTutorialDone() =>
        clubWarDataGetter.SetTutorialDone(static () => ServiceLocator.NavigationSystem.EnqueueNavigation(TowerWarScene.SceneName));

    async Task DoTutorial(int firstStep)
    {
        for (var i = firstStep; i < _steps.Length; i++)
        {
            Log.Info($"Step {i} Start");
            OpenBalloon($"{BaseBalloonLocKey}_{i}");
            if (i >= 2)
                ContinueTextAnimation();
            await _steps[i]();
            CloseBalloon();
            await Frames.Delay(closeBalloonTime, this);
            ResetGraphic();
            Log.Info($"Step {i} End");
        }

        SetTutorialDone();
    }

    void OpenBalloon(string key)
    {
        Tweens.Kill(balloonCg);
        Tweens.Kill(balloonTranf);
        balloonCg.Alpha = 1;
        balloonText.Text = key.GetLocalization();
        balloonTranf.SceneObject.SetActive(true);
        balloonTranf.LocalScale = Vector3.Zero;
        balloonTranf.TweenScale(1, 0.25).SetDelay(0.5).SetEase(Ease.OutBack);
    }

    void CloseBalloon() => balloonCg.TweenFade(0, closeBalloonTime).OnComplete(() => balloonTranf.SceneObject.SetActive(false));

    void ContinueTextAnimation() => continueText.TweenFade(1, 1).SetDelay(stepPuaseTime + 1);

    void ResetGraphic()
    {
        Tweens.Kill(continueText);
        continueText.Color = continueText.Color.WithAlpha(0);
        playBtn.Interactable = false;
        balloonTranf.SceneObject.SetActive(false);
        foreach (var tower in _towers.Where(static tower => tower.IsResettable))
        {
            tower.SetScore(0, 0, withAnimation: false);
            tower.SetNoOwnership();
            tower.DeselectTower();
            tower.SetEnabled(false, withAnimation: false);
        }

        attackSuccessController.SceneObject.SetActive(false);
        towerCenter.DeselectTower();
        balloonBtn.SceneObject.SetActive(false);
        handPlayButton.SetActive(false);
        handCentralTower.SetActive(false);
    }

    /// <summary>Nobody leaves a step before there was time to see it.</summary>
    protected async Task DoWaitForClick()
    {
        await Frames.Delay(stepPuaseTime, this);
        balloonBtn.SceneObject.SetActive(true);
        await Press(balloonBtn);
    }

    /// <summary>Whatever goes wrong, the lesson goes on.</summary>
    async Task AnimateSwords()
    {
        try
        {
            await attackSuccessController.ShowPopup();
            await Frames.Delay(1, this);
            await attackSuccessController.CreateSwords(4);
            await Frames.Delay(0.5, this);
            await attackSuccessController.AnimateSwords(towerCenter);
            towerCenter.SetScore(4, 0, withAnimation: false);
            towerCenter.SetNewOwnershipAnimationOverride(owned: true);
            await attackSuccessController.ClosePopup();
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
        }
    }

    protected void ShowParticles(bool mine, bool theirs)
    {
        myScoreParticlesObj.SetActive(mine);
        theirParticlesObj.SetActive(theirs);
    }

    static Task Press(Button button)
    {
        var pressed = new TaskCompletionSource();
        button.OnClick.RemoveAllListeners();
        button.OnClick.AddListener(() => pressed.TrySetResult());
        return pressed.Task;
    }
}
