using Harbinet.Home;
using R3;

namespace Zivazo;

/// <summary>What a screen wears over its ground while the look is the expert one.</summary>
public sealed class ExpertVeil : Component
{
    CanvasGroup group = null!;
    SceneObject content = null!;

    public static Element Build(Element content) => Kit.Area().Named("expert-look").With<CanvasGroup>(static group => group.Alpha = 0)
        .With<ExpertVeil>(it => (it.group, it.content) = (it.GetComponent<CanvasGroup>()!, content.Hidden()(it.Transform)));

    protected override void OnUpdate()
    {
        var share = ServiceLocator.ExpertTablesDataModel.ExpertShare;
        if (share == group.Alpha)
            return;
        group.Alpha = share;
        content.SetActive(share > 0);
    }
}

/// <summary>
/// Gives the waiting room of an expert table the expert look, and every other screen the plain one. The chooser decides for itself.
/// </summary>
public sealed class ExpertCustomizationControllerBase : Component
{
    IDisposable? subscription;

    protected override void OnEnable() => subscription = ExpertTablesDataModel.ObserveSceneLoad(SceneObject.Scene.Name).Subscribe(Dress);

    protected override void OnDisable() => subscription?.Dispose();

    static void Dress(string sceneName)
    {
        if (sceneName.IsPopupName() || sceneName is ChooseTablePanelScene.SceneName or ChooseTableBundlePanelScene.SceneName)
            return;
        var isExpert = sceneName == WaitingRoomPanelSceneController.SceneName
            && ScenesOmnibus.GetSceneContext(sceneName) is WaitingRoomSceneContext { GameTable: { } table }
            && table.HasTypeFeature(TableTypeFeature.Expert);
        var mode = isExpert ? ExpertTablesDataModel.SecondaryTextureMode : ExpertTablesDataModel.MainTextureMode;
        ServiceLocator.ExpertTablesDataModel.FadeMaterials(mode).Play();
    }
}

sealed class ExpertHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddResident<ExpertCustomizationControllerBase>();
}
