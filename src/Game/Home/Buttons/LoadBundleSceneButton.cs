using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Foundation.Async;
using Zivazo;

namespace Harbinet.Home;

/// <summary>A scene button whose scene comes in a content pack of the same name.</summary>
public class LoadBundleSceneButton : LoadSceneButton
{
    const float TimeOutSeconds = 20;

    public SceneEvent sceneLoadError = new();

    public BundleGroup BundleGroupType { get; set; }

    /// <summary>Covers the screen while the pack is fetched.</summary>
    public bool ShowWaiting { get; set; } = true;

    public bool PreloadSceneOnEnable { get; set; } = true;

    public bool UnloadSceneOnDisable { get; set; } = true;

    public Promise PreLoadScene() => string.IsNullOrEmpty(sceneName) ? Promise.Fulfilled() : Fetch();

    public void UnloadScene()
    {
        if (!string.IsNullOrEmpty(sceneName) && SceneManager.Find(sceneName) is null)
            ServiceLocator.AssetBundleManager.ClearCache(BundleGroupType, sceneName);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (PreloadSceneOnEnable)
            PreLoadScene().Catch(ExceptionHandler.HandleException).Done();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (UnloadSceneOnDisable && !World.IsQuitting)
            UnloadScene();
    }

    protected override void LoadSceneInternal(bool immediate)
    {
        Log.Info($"[Navigation] Requested navigation to: {sceneName}");
        if (string.IsNullOrEmpty(sceneName))
            return;
        var opening = Fetch().Then(Open).Catch(Fail);
        if (ShowWaiting)
            BlackOverlayLoadingComponent.ShowWithPromise(opening);

        void Open(BundleScene? scene)
        {
            if (scene is not null)
                base.LoadSceneInternal(immediate);
        }

        void Fail(Exception error)
        {
            sceneLoadError.Invoke();
            ExceptionHandler.HandleException(error);
        }
    }

    Promise<BundleScene?> Fetch() =>
        ServiceLocator.AssetBundleManager.LoadAsset<BundleScene>(BundleGroupType, sceneName.ToLowerInvariant(), sceneName, null, TimeOutSeconds, 0);
}
