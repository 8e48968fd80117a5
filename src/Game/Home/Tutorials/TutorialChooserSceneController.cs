using Harbinet.NewHome;

namespace Harbinet.Home;

/// <summary>There is no way round the first lesson; whoever comes back for another may leave.</summary>
public sealed class TutorialChooserSceneController : PanelSceneController
{
    public TutorialChooserSceneController()
    {
        backBehaviour = BackBehaviour.Custom;
        visibilityP = visibilityL = IsTutorialDone
            ? UserInfoBarComponent.InfoBarVisibility.OnlyBackButton
            : UserInfoBarComponent.InfoBarVisibility.CompleteHide;
    }

    public static bool IsTutorialDone => Services.GetIfRegistered<ISorvelUserdata>()?.GetDataValue<bool>("matchTutorialDone") == true;

    /// <summary>For a new player this is the first screen.</summary>
    protected override void OnStart() => MusicController.Instance.InitMainMusic();

    public override BackButtonData GetBackCustomData() =>
        new(IsTutorialDone ? BackBehaviour.Redirect : BackBehaviour.Blocked, HomePanelController.SceneName);
}
