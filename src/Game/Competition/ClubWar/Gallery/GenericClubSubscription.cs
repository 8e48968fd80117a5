using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Foundation.Async;
using Harbinet.Home;
using Zivazo;

namespace Harbinet.ClubWars;

/// <summary>What is for members of a club only.</summary>
public enum GenericClubSubscriptionPresets
{
    ClubWar = 0,
}

public sealed record GenericClubSubscriptionSceneContext(GenericClubSubscriptionPresets preset) : ISceneContext;

/// <summary>How the panel speaks of one such feature, and where it leads.</summary>
public interface IFeaturePreset
{
    GenericClubSubscriptionPresets preset { get; }
    string TabTitleKey { get; }
    string InfoSceneName { get; }
    string OnSubscriptionSceneDestinationName { get; }
    bool IsInfoSceneFromBundle { get; }
    BundleGroup BundleSceneGroup { get; }

    /// <summary>The player has a club now; gets the feature ready for that.</summary>
    Promise Reload();
}

public abstract class GenericSubscriptionPreset : Component, IFeaturePreset
{
    public GenericClubSubscriptionPresets _preset;
    public string _tabTitleKey = "", _infoSceneName = "", _onSubscriptionSceneDestinationName = "";
    public bool _isInfoSceneFromBundle;
    public BundleGroup _bundleSceneGroup;

    public GenericClubSubscriptionPresets preset => _preset;
    public string TabTitleKey => _tabTitleKey;
    public string InfoSceneName => _infoSceneName;
    public string OnSubscriptionSceneDestinationName => _onSubscriptionSceneDestinationName;
    public bool IsInfoSceneFromBundle => _isInfoSceneFromBundle;
    public BundleGroup BundleSceneGroup => _bundleSceneGroup;

    public abstract Promise Reload();
}

/// <summary>The war asks for its data by itself.</summary>
public sealed class ClubWarSubscriptionPreset : GenericSubscriptionPreset
{
    public override Promise Reload() => Promise.Fulfilled();
}

/// <summary>Invites a player without a club to join one. Whoever comes back as a member is led on to the feature.</summary>
public sealed class GenericClubSubscriptionSceneController : PanelSceneController
{
    const float ServerSeconds = 1.5f;

    public TextLabel tabTitleTextP = null!, tabTitleTextL = null!;
    public LoadBundleSceneButton loadBundleScene = null!;

    public IFeaturePreset? preset;
    public GenericClubSubscriptionSceneContext? data;

    public override void SetContext(ISceneContext? sceneContext)
    {
        base.SetContext(sceneContext);
        data = sceneContext as GenericClubSubscriptionSceneContext;
        if (data is null)
            return;
        preset = SceneObject.GetComponents<GenericSubscriptionPreset>().FirstOrDefault(it => it.preset == data.preset);
        tabTitleTextP.Text = tabTitleTextL.Text = preset is { TabTitleKey.Length: > 0 } ? preset.TabTitleKey.GetLocalization() : "";
    }

    public void OnInfoPressed()
    {
        if (preset is null)
            return;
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

    static void WaitServer(IFeaturePreset preset) => BlackOverlayLoadingComponent.ShowWithPromise(
        ServiceLocator.PromiseTimer.WaitFor(ServerSeconds).Then(preset.Reload)
            .Then(() => ServiceLocator.NavigationSystem.EnqueueNavigation(preset.OnSubscriptionSceneDestinationName))
            .Catch(ExceptionHandler.HandleException));
}
