using Harbinet.Home;

namespace Harbinet.ClubWars;

/// <summary>Invites a player to a club, and leads on to the feature when the player comes back as a member.</summary>
public sealed class GenericClubSubscriptionSceneController : PanelSceneController
{
    public const string SceneName = "GenericClubSubscriptionPanel";

    const float ServerSeconds = 1.5f;

    /// <summary>One for each way the window can lie.</summary>
    public TextLabel tabTitleTextP = null!, tabTitleTextL = null!;

    public LoadBundleSceneButton loadBundleScene = null!;

    IFeaturePreset? preset;
    GenericClubSubscriptionSceneContext? data;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        data = context as GenericClubSubscriptionSceneContext;
        if (data is null)
            return;
        preset = SceneObject.Components.OfType<IFeaturePreset>().FirstOrDefault(it => it.preset == data.preset);
        tabTitleTextP.Text = tabTitleTextL.Text = preset is { TabTitleKey.Length: > 0 } ? preset.TabTitleKey.GetLocalization() : "";
    }

    public void OnInfoPressed()
    {
        if (preset is null)
            throw new InvalidOperationException("The panel was opened for no feature.");
        if (!preset.IsInfoSceneFromBundle)
        {
            ServiceLocator.NavigationSystem.NavigateImmediate(preset.InfoSceneName);
            return;
        }
        (loadBundleScene.BundleGroupType, loadBundleScene.SceneName) = (preset.BundleSceneGroup, preset.InfoSceneName);
        loadBundleScene.LoadScene();
    }

    protected override void OnActiveSceneChanged(Scene? oldScene, Scene newScene)
    {
        base.OnActiveSceneChanged(oldScene, newScene);
        if (preset is not null && newScene == SceneObject.Scene && ServiceLocator.RuzuraDeze is { IsInClub: true })
            WaitServer(preset);
    }

    /// <summary>The server needs a moment to know the new member everywhere.</summary>
    static void WaitServer(IFeaturePreset preset) => BlackOverlayLoadingComponent.ShowWithPromise(
        ServiceLocator.PromiseTimer.WaitFor(ServerSeconds)
            .Then(preset.Reload)
            .Then(() => ServiceLocator.NavigationSystem.EnqueueNavigation(preset.OnSubscriptionSceneDestinationName))
            .Catch(ExceptionHandler.HandleException));
}
