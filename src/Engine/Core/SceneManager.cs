namespace Harbinet.Engine;

/// <summary>A load under way. Hold it back with <see cref="AllowActivation"/>; other loads go on meanwhile.</summary>
public sealed class SceneLoad
{
    internal SceneLoad(string name, bool additive)
    {
        Name = name;
        Additive = additive;
    }

    public string Name { get; }

    internal bool Additive { get; }

    public Scene? Scene { get; internal set; }

    /// <summary>0.9 means built and waiting for its activation.</summary>
    public float Progress { get; internal set; }

    public bool IsDone { get; internal set; }

    public bool AllowActivation { get; set; } = true;

    public event Action<SceneLoad>? Completed;

    internal void Complete() => Listeners.Tell(Completed, this, $"After loading the scene '{Name}'");
}

/// <summary>Scenes are written in C#: a builder registered under the scene's name makes its objects.</summary>
public static class SceneManager
{
    static readonly Dictionary<string, Action<Scene>> Builders = [];
    static readonly List<Scene> Loaded = [];
    static readonly List<SceneLoad> Loads = [];
    static Scene? active;
    static Scene? building;
    static Scene? persistent;

    public static event Action<Scene>? SceneLoaded;
    public static event Action<Scene>? SceneUnloaded;
    /// <summary>The former and the new active scene.</summary>
    public static event Action<Scene?, Scene>? ActiveSceneChanged;

    static SceneManager()
    {
        World.BeforeUpdates += GoOn;
        World.Abandoned += Loads.Clear;
    }

    /// <summary>The loaded scenes in the order of loading, without the one that holds the objects that outlive scenes.</summary>
    public static IReadOnlyList<Scene> Scenes => Loaded;

    /// <summary>Where new objects go.</summary>
    public static Scene ActiveScene
    {
        get
        {
            if (building is not null)
                return building;
            if (active is null)
            {
                active = new Scene("Untitled");
                Loaded.Add(active);
                active.Activate();
            }

            return active;
        }
        set
        {
            if (active == value)
                return;
            if (!Loaded.Contains(value))
                throw new ArgumentException($"The scene '{value.Name}' is not loaded.", nameof(value));
            var former = active;
            active = value;
            ActiveSceneChanged?.Invoke(former, value);
        }
    }

    /// <summary>The names of all scenes that can be loaded.</summary>
    public static IReadOnlyCollection<string> Registered => Builders.Keys;

    public static bool IsRegistered(string name) => Builders.ContainsKey(name);

    public static void Register(string name, Action<Scene> build) => Builders[name] = build;

    public static Scene? Find(string name) => Loaded.Find(scene => scene.Name == name);

    /// <summary>Loads within the call. Without <paramref name="additive"/> every other scene goes.</summary>
    /// <param name="shown">False leaves the roots inactive: nothing wakes up until they are activated.</param>
    public static Scene Load(string name, bool additive = false, bool shown = true)
    {
        var load = new SceneLoad(name, additive);
        Build(load);
        if (!shown)
            foreach (var root in load.Scene!.Roots)
                root.SetActive(false);
        Activate(load);
        return load.Scene!;
    }

    /// <summary>Loads over the next frames.</summary>
    public static SceneLoad LoadAsync(string name, bool additive = true)
    {
        Check(name);
        var load = new SceneLoad(name, additive);
        Loads.Add(load);
        World.NeedsDrawing();
        return load;
    }

    /// <summary>An empty scene beside the others.</summary>
    public static Scene Create(string name)
    {
        var scene = new Scene(name);
        Loaded.Add(scene);
        active ??= scene;
        scene.Activate();
        return scene;
    }

    /// <summary>Destroys the scene's objects and forgets it.</summary>
    public static void Unload(Scene scene)
    {
        if (!Loaded.Remove(scene))
            return;
        scene.DestroyAll();
        if (active == scene)
        {
            active = null;
            if (Loaded.Count > 0)
                ActiveScene = Loaded[^1];
        }

        Listeners.Tell(SceneUnloaded, scene, $"After unloading the scene '{scene.Name}'");
    }

    /// <summary>Moves every root of one scene into another and drops the emptied scene.</summary>
    public static void Merge(Scene from, Scene into)
    {
        foreach (var root in from.Roots.ToArray())
            Move(root, into);
        Unload(from);
    }

    public static void Move(SceneObject root, Scene into)
    {
        if (root.RootScene is null)
            throw new InvalidOperationException($"'{root.Name}' is no root object, so it can't change its scene.");
        root.RootScene.Remove(root);
        into.Add(root);
    }

    /// <summary>From now on the object stays when its scene goes.</summary>
    public static void KeepAcrossScenes(SceneObject target)
    {
        if (persistent is null)
        {
            persistent = new Scene("DontDestroyOnLoad");
            persistent.Activate();
        }

        var root = target.Transform.Root.SceneObject;
        if (root.RootScene != persistent)
            Move(root, persistent);
    }

    /// <summary>Every loaded scene, the persistent one included.</summary>
    internal static IEnumerable<Scene> All => persistent is null ? Loaded : Loaded.Prepend(persistent);

    /// <summary>The first component of that type in any loaded scene.</summary>
    public static T? FindComponent<T>(bool includeInactive = false) where T : class
    {
        foreach (var scene in All)
            if (scene.FindComponent<T>(includeInactive) is { } found)
                return found;
        return null;
    }

    /// <summary>The first object of that name in any loaded scene, also when inactive.</summary>
    public static SceneObject? FindObject(string name)
    {
        foreach (var scene in All)
            if (scene.Find(name) is { } found)
                return found;
        return null;
    }

    internal static void Reset()
    {
        Loads.Clear();
        // What outlasts the scenes goes last: at their end, they still turn to it.
        foreach (var scene in All.Reverse().ToArray())
            scene.DestroyAll();
        Loaded.Clear();
        (active, persistent, building) = (null, null, null);
    }

    static void GoOn()
    {
        // By index: a built scene may ask for further loads.
        for (var i = 0; i < Loads.Count; i++)
        {
            var load = Loads[i];
            try
            {
                if (load.Scene is null)
                    Build(load);
                else if (load.AllowActivation)
                    Activate(load);
            }
            catch (Exception error)
            {
                Log.Exception(error, $"Loading the scene '{load.Name}'");
                load.IsDone = true;
                load.Complete();
            }
        }

        Loads.RemoveAll(static load => load.IsDone);
    }

    static Action<Scene> Check(string name) => Builders.TryGetValue(name, out var build)
        ? build
        : throw new ArgumentException($"No scene is registered as '{name}'.", nameof(name));

    static void Build(SceneLoad load)
    {
        var build = Check(load.Name);
        var scene = new Scene(load.Name);
        var outer = building;
        building = scene;
        try
        {
            build(scene);
        }
        catch
        {
            scene.DestroyAll();
            throw;
        }
        finally
        {
            building = outer;
        }

        load.Scene = scene;
        load.Progress = 0.9f;
    }

    static void Activate(SceneLoad load)
    {
        var scene = load.Scene!;
        var former = load.Additive ? [] : Loaded.ToArray();
        Loaded.Add(scene);
        if (!load.Additive || active is null)
            ActiveScene = scene;
        foreach (var other in former)
            Unload(other);
        scene.Activate();
        load.Progress = 1;
        load.IsDone = true;
        Listeners.Tell(SceneLoaded, scene, $"After loading the scene '{scene.Name}'");
        load.Complete();
    }
}
