using System.Collections;
using EngineScenes = Harbinet.Engine.SceneManager;

namespace Harbinet.FoundationEngine;

/// <summary>
/// Shows one screen after the other beside the scene that holds this component. A screen can be loaded ahead, so that
/// showing it takes no longer than waking it up.
/// </summary>
public sealed class SceneManager : Component
{
    static readonly Dictionary<string, SceneLoad> loadedScenes = [];
    static SceneManager? Instance;
    static Scene? currentScene;

    public string defaultScene = "Home";

    /// <summary>What the main scene shows only until the first screen is there.</summary>
    public List<SceneObject?> disableOnSceneLoad = [];

    Scene? mainScene;
    bool defaultSceneLoaded;

    public static bool IsReady => Instance.IsPresent();

    public static Scene CurrentScene => EngineScenes.ActiveScene;

    /// <summary>Names the screen that will be first, and loads it ahead. Too late once that screen was asked for.</summary>
    public static void SetDefaultScene(string sceneName)
    {
        if (Instance is not { defaultSceneLoaded: false } instance)
            return;
        instance.defaultScene = sceneName;
        PreloadScene(sceneName);
    }

    public static void PreloadScene(string sceneName)
    {
        if (loadedScenes.ContainsKey(sceneName))
            return;
        Log.Info($"[SceneManager] Start Preloading Scene {sceneName}");
        StartLoadingScene(sceneName);
    }

    public static void LoadDefaultScene()
    {
        if (Instance is not { } instance)
            throw new InvalidOperationException("No scene holds a SceneManager that could show the default scene.");
        instance.defaultSceneLoaded = true;
        LoadScene(instance.defaultScene);
    }

    public static void LoadScene(string sceneName) => Instance?.StartRoutine(DestroyPreloadedAndLoadScene(sceneName));

    protected override void OnWakeUp()
    {
        if (Instance.IsPresent())
        {
            Destroy(this);
            return;
        }

        Instance = this;
        mainScene = currentScene = SceneObject.Scene;
    }

    protected override void OnDestroy()
    {
        if (Instance != this)
            return;
        loadedScenes.Clear();
        Instance = null;
    }

    static void StartLoadingScene(string sceneName)
    {
        var loading = EngineScenes.LoadAsync(sceneName);
        loading.AllowActivation = false;
        loadedScenes[sceneName] = loading;
    }

    static IEnumerator DestroyPreloadedAndLoadScene(string sceneName)
    {
        foreach (var other in loadedScenes.Keys.ToArray())
            if (other != sceneName && loadedScenes.TryGetValue(other, out var loadOp))
                yield return Instance?.StartRoutine(DestroyPreloaded(other, loadOp));
        _LoadScene(sceneName);
    }

    static IEnumerator DestroyPreloaded(string sceneName, SceneLoad loadOp)
    {
        try
        {
            loadOp.AllowActivation = true;
            while (!loadOp.IsDone)
                yield return null;
            if (loadOp.Scene is { } scene)
                EngineScenes.Unload(scene);
            Log.Info($"[SceneManager] Destroyed Scene {sceneName} ");
        }
        finally
        {
            Forget(sceneName, loadOp);
        }
    }

    static void _LoadScene(string sceneName)
    {
        if (!loadedScenes.ContainsKey(sceneName))
        {
            Log.Info($"[SceneManager] Start Loading Scene {sceneName}");
            StartLoadingScene(sceneName);
        }

        ActivateScene(sceneName);
    }

    static void ActivateScene(string sceneName) => Instance?.StartRoutine(Instance._ActivateScene(sceneName, loadedScenes[sceneName]));

    IEnumerator _ActivateScene(string sceneName, SceneLoad loadOp)
    {
        try
        {
            loadOp.AllowActivation = true;
            Log.Info($"[SceneManager] Start Scene Activation Process for Scene {sceneName} from {currentScene?.Name}");
            while (!loadOp.IsDone)
                yield return null;
            Log.Info($"[SceneManager] Load Operation for Scene {sceneName} is done");
            // Gone when it could not be built, or when another request was faster to show or to drop it.
            if (loadOp.Scene is not { IsLoaded: true } source)
                yield break;

            var target = EngineScenes.Create($"{sceneName}_{Guid.NewGuid()}");
            Log.Info($"[SceneManager] New Scene is ready for merging {target.Name} <- {source.Name}");
            EngineScenes.Merge(source, target);
            yield return WaitForEndOfFrame.Instance;
            Log.Info($"[SceneManager] Merging done, activate new scene {target.Name}");
            EngineScenes.ActiveScene = target;
            Log.Info($"[SceneManager] Activation done with result {EngineScenes.ActiveScene == target}");
            LeaveCurrentScene();
            Log.Info($"[SceneManager] Loading and Activation done for scene {target.Name}");
            currentScene = target;
            if (target.Roots is [var root])
            {
                Log.Info($"[SceneManager] Enabling Root Object {target.Name}");
                root.SetActive(true);
            }
        }
        finally
        {
            Forget(sceneName, loadOp);
        }
    }

    /// <summary>The main scene stays for good and only hides what the screens cover.</summary>
    void LeaveCurrentScene()
    {
        if (currentScene == mainScene)
        {
            disableOnSceneLoad.SetActiveIfNot(false);
            return;
        }

        EngineScenes.Unload(currentScene!);
        Log.Info($"[SceneManager] Deactivated old scene {currentScene!.Name} with result {!currentScene.IsLoaded}");
    }

    /// <summary>However a load ends, the next request must be able to start it afresh.</summary>
    static void Forget(string sceneName, SceneLoad loadOp)
    {
        if (loadedScenes.GetValueOrDefault(sceneName) == loadOp)
            loadedScenes.Remove(sceneName);
    }
}
