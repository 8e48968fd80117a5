using Harbinet.Foundation.Async;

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

    /// <summary>
    /// Opens what <see cref="PreLoadScene"/> has brought. Fetched anew, it could come over whatever the player reads by then.
    /// </summary>
    public void EnqueuePreLoadedScene() => base.LoadSceneInternal(immediate: false);

    public void UnloadScene()
    {
        if (!string.IsNullOrEmpty(sceneName) && SceneManager.Find(sceneName) is null)
            ServiceLocator.AssetBundleManager.ClearCache(BundleGroupType, sceneName.ToLowerInvariant());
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

    Promise<BundleScene?> Fetch() => Fetch(ServiceLocator.AssetBundleManager, BundleGroupType, sceneName).AsPromise();

    /// <summary>When the download fails, the copy that ships with the game stands in.</summary>
    static async Task<BundleScene?> Fetch(AssetBundleManagerV2 packs, BundleGroup group, string scene) =>
        await packs.LoadAsset<BundleScene>(group, scene.ToLowerInvariant(), scene, null, TimeOutSeconds).AsTask()
        ?? await packs.LoadAssetFromStreamingAssets<BundleScene>(group, scene).AsTask();
}
