namespace Harbinet.Engine;

/// <summary>A set of root objects that is loaded and unloaded together.</summary>
public sealed class Scene(string name)
{
    readonly List<SceneObject> roots = [];

    public string Name { get; } = name;

    /// <summary>False while a load is held back: nothing in the scene has woken up yet.</summary>
    public bool IsLoaded { get; private set; }

    public IReadOnlyList<SceneObject> Roots => roots;

    /// <summary>The first object of that name anywhere in the scene, also when inactive.</summary>
    public SceneObject? Find(string objectName)
    {
        foreach (var root in roots)
            if (root.Find(objectName) is { } found)
                return found;
        return null;
    }

    public T? FindComponent<T>(bool includeInactive = false) where T : class
    {
        foreach (var root in roots)
            if (root.GetComponentInChildren<T>(includeInactive) is { } found)
                return found;
        return null;
    }

    internal void Activate()
    {
        IsLoaded = true;
        foreach (var root in roots.ToArray())
            root.RefreshActive();
    }

    internal void Add(SceneObject root, bool refresh = true)
    {
        roots.Add(root);
        root.RootScene = this;
        if (refresh)
            root.RefreshActive();
        World.OrderChanged();
    }

    internal void Remove(SceneObject root)
    {
        roots.Remove(root);
        root.RootScene = null;
        World.OrderChanged();
    }

    internal int IndexOf(SceneObject root) => roots.IndexOf(root);

    internal void Move(SceneObject root, int index)
    {
        roots.Remove(root);
        roots.Insert(Math.Clamp(index, 0, roots.Count), root);
    }

    internal void DestroyAll()
    {
        foreach (var root in roots.ToArray())
            root.DestroyNow();
        IsLoaded = false;
    }
}
