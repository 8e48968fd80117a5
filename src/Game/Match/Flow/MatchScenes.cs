using ZivazoV2;

namespace Zivazo;

/// <summary>The loading screen of a match. The card table comes up behind it, in a scene of its own.</summary>
[Scene(MatchSceneController.SceneName)]
sealed class MatchScene : PanelScene<MatchSceneController>
{
    const int AboveTheTable = 10;

    protected override void SetUp(MatchSceneController match)
    {
        (match.backBehaviour, match.userStateToSet) = (BackBehaviour.Blocked, OnlineStatus.Playing);
        (match.registerToNavigationHistory, match.disableBackground) = (false, true);
        match.GetComponent<Canvas>()!.SortingOrder = AboveTheTable;
        match.defaultTimer = match.SceneObject.AddComponent<DefaultTimer>();
        match.loadingScreen = match.SceneObject.AddComponent<LoadingScreen>();
    }

    protected override Element Content(MatchSceneController match) => Area(
            PlaceBackdrop.Build().Blocking().Out<PlaceBackdrop>(built => match.backdrop = built),
            Icon("hosts/mascot-shuffling", 520).At(new Vector2(0.5f), 0, 150, new Vector2(0.5f)),
            DarkPlate(
                WhiteText(LoadingScreen.DefaultLoadingTextLocalizationKey.GetLocalization(), 38).Top(56, 24, 40).Named("loading-text")
                    .Out<TextLabel>(built => match.loadingScreen.loadingText = built),
                ProgressBar(0.1f, color: "sun", onDark: true).Bottom(44, 36, 40)
                    .Out<BarFillerV2>(built => match.loadingScreen.progressSlider = built)
            ).Size(820, 176).At(new Vector2(0.5f), 0, -250))
        .Named("match-loading").Do(built => match.loadingScreen.canvas = built);
}

/// <summary>The card table over the whole window. Each deal's game loop finds its <see cref="Marshall"/>.</summary>
abstract class GuidedTableScene<TGuide> : ScreenScene where TGuide : TableGuide, new()
{
    protected override Element Content() => TableView.Build().With<TGuide>().With<Marshall>().With<TableScript>().With<UIManager>();
}

[Scene(SceneName)]
sealed class GameTableScene : GuidedTableScene<MatchHints>
{
    public const string SceneName = "UIGame";
}

[Scene(SceneName)]
sealed class TutorialTableScene : GuidedTableScene<Lesson>
{
    public const string SceneName = "UITutorial";
}

/// <summary>The game loop of one deal.</summary>
[Scene(Consts.gameplaySceneName)]
sealed class GameplayScene : ISceneBuilder
{
    public void BuildScene(Scene scene) => new SceneObject("GameLoop").AddComponent<GameLoop>(static loop =>
    {
        loop.zivazoTutorialDeck = loop.coincheTutorialDeck = LessonDeal.Deck();
        loop.tutorialMatchOrder = LessonDeal.Profiles();
        loop.preset = ServiceLocator.DebugMatchPreset;
    });
}
