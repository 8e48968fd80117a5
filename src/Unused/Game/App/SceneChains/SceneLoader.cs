using System.Collections;

namespace Harbinet.App;

public sealed class SceneChainEventArgs(IEnumerable<Scene> scenes) : EventArgs
{
    public IReadOnlyList<Scene> Scenes { get; } = [.. scenes];
}

/// <summary>
/// Loads the <see cref="SceneParent"/> of each scene that names one, then that one's, and tells when the chain is complete.
/// </summary>
public class SceneLoader : Component
{
    public bool autoUnloadAfterLoadChain;

    readonly Dictionary<string, string> parents = [];
    readonly Dictionary<Scene, Scene> loadedParent = [];
    readonly Stack<Scene> loadStack = [];

    public event EventHandler<SceneChainEventArgs>? LoadChainComplete;
    public event EventHandler<SceneChainEventArgs>? UnloadChainComplete;

    /// <summary>Unloads every scene that the target doesn't sit on, the last loaded first.</summary>
    public Routine UnloadUntil(Scene target) => StartRoutine(Unload([.. SceneManager.Scenes.Except(GetAncestors(target)).Reverse()]));

    public Routine UnloadUntil(string targetPath) => UnloadUntil(loadedParent.Keys.FirstOrDefault(scene => scene.Name == targetPath)
        ?? throw new SceneLoadException($"No scene with path {targetPath} is loaded"));

    /// <summary>The scene itself, the one that it sits on, and so on.</summary>
    public List<Scene> GetAncestors(Scene scene)
    {
        List<Scene> ancestors = [scene];
        while (loadedParent.TryGetValue(ancestors[^1], out var parent))
            ancestors.Add(ancestors.Contains(parent) ? throw new SceneLoadException("Circular scene parent detected") : parent);
        return ancestors;
    }

    protected virtual void OnLoadChainComplete(SceneChainEventArgs chain) => LoadChainComplete?.Invoke(this, chain);

    protected virtual void OnUnloadChainComplete(SceneChainEventArgs chain) => UnloadChainComplete?.Invoke(this, chain);

    protected override void OnWakeUp()
    {
        SceneManager.SceneLoaded += OnSceneLoaded;
        SceneManager.SceneUnloaded += OnSceneUnloaded;
    }

    protected override void OnDestroy()
    {
        SceneManager.SceneLoaded -= OnSceneLoaded;
        SceneManager.SceneUnloaded -= OnSceneUnloaded;
    }

    void OnSceneLoaded(Scene scene)
    {
        Log.Info($"Scene '{scene.Name}' loaded");
        if (SceneParent.Of(scene) is { IsLocallyValid: true } link)
        {
            Declare(scene.Name, link.ParentPath);
            var parent = SceneManager.Find(link.ParentPath);
            if (link.LoadMode == SceneParentLoadMode.AlwaysReload || (link.LoadMode == SceneParentLoadMode.WhenNotLoaded && parent is null))
            {
                loadStack.Push(scene);
                SceneManager.LoadAsync(link.ParentPath);
                return;
            }

            if (parent is not null)
                loadedParent[scene] = parent;
        }

        CompleteChain(scene);
    }

    void Declare(string path, string parentPath)
    {
        if (parents.ContainsKey(path))
            return;
        List<string> visited = [path];
        for (var next = parentPath; next is not null; next = parents.GetValueOrDefault(next))
        {
            if (visited.Contains(next))
            {
                loadStack.Clear();
                throw new SceneLoadException($"Circular scene parent detected: {string.Join(" => ", visited)} => {next}");
            }

            visited.Add(next);
        }

        parents[path] = parentPath;
    }

    void CompleteChain(Scene last)
    {
        var chain = new SceneChainEventArgs(loadStack.Append(last));
        var leaf = last;
        while (loadStack.TryPop(out var child))
            (loadedParent[child], leaf) = (leaf, child);
        Log.Info($"Load Chain:\n\t{Paths(chain.Scenes)}\nCurrent Branch:\n\t{Paths(GetAncestors(leaf))}");
        OnLoadChainComplete(chain);
        if (autoUnloadAfterLoadChain)
            UnloadUntil(leaf);

        static string Paths(IEnumerable<Scene> scenes) => string.Join("\n\t", scenes.Select(static scene => scene.Name));
    }

    void OnSceneUnloaded(Scene scene)
    {
        Log.Info($"Scene {scene.Name} unloaded");
        loadedParent.Remove(scene);
    }

    IEnumerator Unload(Scene[] scenes)
    {
        foreach (var scene in scenes)
        {
            yield return null;
            SceneManager.Unload(scene);
        }

        OnUnloadChainComplete(new(scenes));
    }
}
