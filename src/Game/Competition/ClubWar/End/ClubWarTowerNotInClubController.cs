using Harbinet.Club;
using Harbinet.Events;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>Invites a player without a club to join one, and leads on to the war as soon as that has happened.</summary>
public class ClubWarTowerNotInClubController : PanelSceneController
{
    public const string SceneName = "TowerClubWarNotInClubPanel", ShadowSceneName = "ShadowWarNotInClubPanel",
        EnterInClubKey = "club_war_tower_not_in_club";

    public ClubWarTowerFoxController clubWarTowerFoxController = null!;
    public ClubWarDataGetter clubWarDataGetter = ServiceLocator.TowerClubWarDataGetter;

    protected IClubWarDataModel? _dataModel;

    public ClubWarTowerNotInClubController() =>
        (backBehaviour, redirectedScene) = (BackBehaviour.Redirect, EventsPanelController.SceneName);

    public virtual IClubWarDataModel DataModel => _dataModel ?? clubWarDataGetter;

    public override void SetContext(ISceneContext? sceneContext)
    {
        base.SetContext(sceneContext);
        if (sceneContext is ClubWarSceneContext context)
            _dataModel = context.DataModel;
    }

    public void ShowFox()
    {
        clubWarTowerFoxController.ShowFox(EnterInClubKey);
        clubWarTowerFoxController.SetFoxAnimation(ClubWarTowerFoxController.FoxStatus.Idle);
    }

    public static void FindClub() => ServiceLocator.NavigationSystem.NavigateImmediate(ClubScene.SceneName);

    protected override void OnStart() => ShowFox();

    /// <summary>The player may wait here for a club's answer.</summary>
    protected override void OnEnable()
    {
        base.OnEnable();
        ListenWhileEnabled(ServiceLocator.ClubReloadEvent, _ => CheckClub(SceneManager.ActiveScene));
    }

    protected override void OnActiveSceneChanged(Scene? oldScene, Scene newScene)
    {
        base.OnActiveSceneChanged(oldScene, newScene);
        CheckClub(newScene);
    }

    void CheckClub(Scene next)
    {
        if (next != SceneObject.Scene || ServiceLocator.RuzuraDeze is not { IsInClub: true })
            return;
        ServiceLocator.NavigationSystem.EnqueueNavigation(!DataModel.IsShadowWarEnabled ? DataModel.MainPanelSceneName!
            : DataModel.HasDoneShadowTutorial ? OlderWarScenes.ShadowPanel : OlderWarScenes.ShadowLesson);
    }
}

/// <summary>Leads to the war that players meet, unless they have come from the older one.</summary>
public sealed class ClubWarTowerNotInClubControllerV2 : ClubWarTowerNotInClubController
{
    public override IClubWarDataModel DataModel => _dataModel as ClubWarDataGetter ?? (IClubWarDataModel)ServiceLocator.ClubWarDataModel;
}
