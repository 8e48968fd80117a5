using ZivazoV2;
using static Harbinet.NewHome.InfoBar;

namespace Harbinet.ClubWarTower;

[Scene(ClubWarTowerTutorialController.SceneName)]
sealed class ClubWarTutorialScene : ClubWarLessonScene<ClubWarTowerTutorialController>;

[Scene(ClubWarTowerTutorialController.ShadowSceneName)]
sealed class ShadowWarTutorialScene : ClubWarLessonScene<ShadowWarTutorialController>;

/// <summary>The valley with towers that act. What is to be learnt stands in a balloon at its foot.</summary>
abstract class ClubWarLessonScene<T> : PanelScene<T> where T : ClubWarTowerTutorialController, new()
{
    protected override void SetUp(T lesson)
    {
        lesson.visibilityP = lesson.visibilityL = InfoBarVisibility.CompleteHide;
        (lesson.disableBackground, lesson.sceneBundles) = (true, [BundleGroup.ClubsIcons]);
    }

    protected override Element Content(T lesson) => Area(
        WarField.BuildLesson(
        [
            TowerLook.Normal<ClubWarTowerTutorial>().Out<ClubWarTowerTutorial>(tower => lesson.towerLeft = tower),
            TowerLook.Normal<ClubWarTowerTutorial>().Out<ClubWarTowerTutorial>(tower => lesson.towerCenter = tower),
            TowerLook.Normal<ClubWarTowerTutorial>().Out<ClubWarTowerTutorial>(tower => lesson.towerRight = tower),
            LessonTower.North().Out<ClubWarTowerTutorial>(tower => lesson.towerDouble = tower),
        ]),
        Glow(-76, -62).Do(built => lesson.myScoreParticlesObj = built),
        Glow(76, 62).Do(built => lesson.theirParticlesObj = built),
        WarLook.Header<ClubWarLogoTutorialController>(header => lesson.logoTutorialController = header,
            static timer => timer.SceneObject.SetActive(false)),
        ScreenTitle("club_war_panel_2_title".GetLocalization(), hasCounters: false),
        RoundButton("coral", "glyphs/close", static () => ServiceLocator.NavigationSystem.EnqueueNavigationBack(), 96)
            .At(Vector2.One, -84, -82).Named("leave the lesson").Do(built => lesson.exitButton = built),
        SunButton("tcw_tutorial_attack".GetLocalization(), size: Theme.MainButtonText).Named("play")
            .Out<Button>(button => lesson.playBtn = button).In(new(1, 0, -196, 262), new(1, 0, -186, 250)).Size(340, 120),
        WarLook.Shields(shields => lesson.shieldsButtonController = shields),
        ClubWarAttackSuccessController.Build(show => lesson.attackSuccessController = show),
        WarLook.Fox(fox => lesson.clubWarTowerFoxController = fox),
        Area().Blocking().Pressable().OnlyByClick().Named("go on").Hidden().Out<Button>(button => lesson.balloonBtn = button),
        Speech(lesson),
        TappingHand.Build(() => (RectTransform)lesson.towerCenter.TowerButton.Transform).Hidden()
            .Do(built => lesson.handCentralTower = built),
        TappingHand.Build(() => (RectTransform)lesson.playBtn.Transform).Hidden().Do(built => lesson.handPlayButton = built));

    static Element Speech(T lesson) => Picture("ui/balloon").Named("speech").Containing(
            Text("", 36, weight: FontWeight.ExtraBold, wrap: true).Fill(40, 52, 40, 16).Out<TextLabel>(text => lesson.balloonText = text),
            Text("tap_to_continue".GetLocalization(), 26, Theme.Muted).Bottom(40, 16).Out<TextLabel>(text => lesson.continueText = text))
        .In(new(0.5f, 0, 0, 106), new(0.65f, 0, 0, 106)).Size(1000, 168)
        .Do(built => (lesson.balloonTranf, lesson.balloonCg) = (built.RectTransform!, built.AddComponent<CanvasGroup>()));

    /// <summary>Behind a club's score, for whoever has just gained.</summary>
    static Element Glow(float upright, float across) => Picture("ui/glow", Theme.Sun).Size(420, 420)
        .In(new(0.5f, 1, upright, -256), new(0, 1, 288 + across, -478)).Hidden();
}

/// <summary>The great tower as it acts in a lesson.</summary>
static class LessonTower
{
    static readonly Vector2 Foot = new(0.5f);

    public static Element North() => Driven<ClubWarTowerTutorial>(static tower => Area(
        TowerLook.Ground(tower, "war/tower-great"),
        Area(
            TowerLook.Flag("us", 0).Do(flag => tower.yourBandiera = flag),
            TowerLook.Flag("them", 0).Do(flag => tower.otherBandiera = flag),
            TowerLook.Crest(tower, 116).At(Foot, 0, 8)
        ).Size(0, 0).At(Foot, 0, 204).Do(pole => tower.bandieraTransform = pole.RectTransform),
        Picture("war/tower-chains").At(Foot).Do(built => tower.lockedObj = built),
        Icon("icons/tag-x2", 118).At(Foot, 118, 486).Turned(-8),
        TimerPill(360).At(Foot, 0, 36).Do(built =>
        {
            (tower.timerObj, tower.timer) = (built, built.GetComponent<TimerController>());
            tower.timerText = built.GetComponentInChildren<TextLabel>(includeInactive: true);
        }),
        TowerLook.Scores(tower))).Size(0, 0).Do(TowerLook.Finish);
}
