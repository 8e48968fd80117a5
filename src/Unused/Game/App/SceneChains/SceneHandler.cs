namespace Harbinet.App;

/// <summary>Knows the scenes that were loaded since it woke up and still are, in that order.</summary>
public sealed class SceneHandler : Component
{
    readonly List<Scene> loadedScenes = [];

    public IReadOnlyList<Scene> LoadedScenes => loadedScenes;

    public Scene[] LoadedScenesWith(Func<Scene, bool> filter) =>
        [.. loadedScenes.Where(filter ?? throw new ArgumentNullException(nameof(filter)))];

    public Scene[] LoadedScenesWithName(string name) =>
        string.IsNullOrEmpty(name) ? throw new ArgumentException(nameof(name)) : LoadedScenesWith(scene => scene.Name == name);

    /// <summary>A scene's path is its name.</summary>
    public Scene[] LoadedScenesWithPath(string path) =>
        string.IsNullOrEmpty(path) ? throw new ArgumentException(nameof(path)) : LoadedScenesWithName(path);

    /// <param name="buildIndex">The scene's place among all that are registered.</param>
    public Scene[] LoadedScenesWithBuildIndex(int buildIndex) => buildIndex < 0
        ? throw new ArgumentOutOfRangeException(nameof(buildIndex), "must be >= 0")
        : LoadedScenesWith(scene => scene.Name == SceneManager.Registered.ElementAtOrDefault(buildIndex));

    protected override void OnWakeUp()
    {
        SceneManager.SceneLoaded += loadedScenes.Add;
        SceneManager.SceneUnloaded += Forget;
    }

    protected override void OnDestroy()
    {
        SceneManager.SceneLoaded -= loadedScenes.Add;
        SceneManager.SceneUnloaded -= Forget;
    }

    void Forget(Scene scene) => loadedScenes.Remove(scene);
}
