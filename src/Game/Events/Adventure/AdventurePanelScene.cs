using Harbinet.Home;
using static Harbinet.NewHome.InfoBar;

namespace Harbinet.Events.Adventure;

/// <summary>The map over the whole window, with the time that is left and the way to the explanation.</summary>
[Scene(AdventurePanelController.SceneName)]
sealed class AdventureScene : PanelScene<AdventurePanelController>
{
    protected override void SetUp(AdventurePanelController panel)
    {
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.CompleteShowWithBackButton;
        (panel.enableNavigationFromBar, panel.disableBackground, panel.sceneBundles) = (true, true, [BundleGroup.Adventure]);
        panel.panelEnterAuthorityRunner = panel.SceneObject.AddComponent<AuthorityRunner>();
        // A button that is never shown, since it would open the explanation before its turn.
        var explanation = new SceneObject("explanation", panel.Transform, active: false).AddComponent<LoadSceneButton>(static button =>
            (button.sceneName, button._autoNavigateIfFirstTime) = (AdventureInfoPopupController.SceneName, true));
        panel.SceneObject.AddComponent<AdventureInfoPopupAuthority>(authority => authority.loadSceneButton = explanation);
        panel.loadBundleSceneButton = panel.SceneObject.AddComponent<LoadBundleSceneButton>(static button =>
            (button.BundleGroupType, button.PreloadSceneOnEnable) = (BundleGroup.Adventure, false));
    }

    protected override Element Content(AdventurePanelController panel) => Area(
        Area().Named("map room").Do(built => panel.backgroundContainer = built.RectTransform!),
        ScreenTitle("adventure_event_title".GetLocalization()),
        Area(
            RoundButton("cream", "glyphs/info", size: Theme.TouchTarget).Named("info").At(new Vector2(1, 0.5f), -42)
                .With<LoadSceneButton>(static button => button.sceneName = AdventureInfoPopupController.SceneName),
            TimerPill(300).At(new Vector2(1, 0.5f), -250).Do(built =>
            {
                panel.timerController = built.GetComponent<TimerController>()!;
                panel.timerController.preTimerSentence = "adventure_ends_in";
                panel.timerText = panel.endsInText = built.GetComponentInChildren<TextLabel>(includeInactive: true)!;
                panel.timerContainer = built.RectTransform!;
                panel.timerController.OnEndTimer.AddListener(panel.OnTimerEnded);
            })).Size(420, 90).In(new(1, 1, -246, -226), new(0.5f, 1, -60, -80)));
}
