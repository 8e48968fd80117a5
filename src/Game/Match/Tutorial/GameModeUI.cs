using Harbinet.Home;
using Harbinet.Zivazo.Core.DataModel;

namespace Zivazo;

/// <summary>Makes the chosen game the player's, and starts its lesson.</summary>
public sealed class GameModeUI : Component
{
    public const string KING_DIALOGUE = "augustin_welcome_dialogue";
    public const string TUTORIAL_MATCH_SHORTCODE = TableConfig.TutorialCode;

    /// <summary>The host's greeting.</summary>
    public Transform balloonSocket = null!;

    bool isChosen;

    public void ShowBalloon() => balloonSocket.TweenPunchScale(new Vector3(0.08f, 0.08f, 0), 0.5, vibrations: 3).SetDelay(0.3);

    public void HideBalloon() => balloonSocket.SceneObject.SetActive(false);

    public void SetGameModeZivazo() => StartLesson(GameMode.Zivazo);

    public void SetGameModeCoinche() => StartLesson(GameMode.Coinche);

    protected override void OnStart() => ShowBalloon();

    void StartLesson(GameMode mode)
    {
        if (isChosen)
            return;
        isChosen = true;
        var table = ServiceLocator.GameTableProvider.Table = ServiceLocator.GameTableCollection.Get(TUTORIAL_MATCH_SHORTCODE);
        (SettingsController.ZivazoGameMode.Value, SettingsController.CoincheGameMode.Value) =
            (mode == GameMode.Zivazo, mode == GameMode.Coinche);
        HideBalloon();
        table?.GameMode = mode;
        ServiceLocator.NavigationSystem.EnqueueNavigation(
            MatchSceneController.SceneName, new MatchSceneContext("", isChooseTableMatch: false)
            {
                matchType = MatchType.TUTORIAL,
                isAccessFlowGame = true,
                table = table,
                gameConfig = ServiceLocator.GameConfig,
            });
    }
}
