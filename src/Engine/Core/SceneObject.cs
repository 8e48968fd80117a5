namespace Harbinet.Engine;

/// <summary>A named object of a scene: a place in the hierarchy with components on it.</summary>
public sealed class SceneObject : EngineObject
{
    readonly List<Component> components = [];
    bool activeSelf = true;

    /// <summary>A new object in the active scene, or under <paramref name="parent"/> with its local values kept.</summary>
    public SceneObject(string name, Transform? parent = null, bool rect = false, bool active = true)
    {
        Name = name;
        activeSelf = active;
        Transform = rect ? new RectTransform() : new Transform();
        Transform.SceneObject = this;
        components.Add(Transform);
        if (parent.IsPresent())
            Transform.SetParent(parent, worldPositionStays: false);
        else
            SceneManager.ActiveScene.Add(this);
        Transform.Refresh();
    }

    /// <summary>A new object with a layout rectangle.</summary>
    public static SceneObject Rect(string name, Transform? parent = null, bool active = true) => new(name, parent, rect: true, active);

    public Transform Transform { get; }

    public RectTransform? RectTransform => Transform as RectTransform;

    /// <summary>The scene of the object's root.</summary>
    public Scene Scene => Transform.Root.SceneObject.RootScene!;

    internal Scene? RootScene { get; set; }

    public string Tag { get; set; } = "";

    public IReadOnlyList<Component> Components => components;

    public bool ActiveSelf => activeSelf;

    public bool ActiveInHierarchy { get; private set; }

    public void SetActive(bool active)
    {
        if (activeSelf == active || IsDestroyed)
            return;
        activeSelf = active;
        RefreshActive();
        Transform.Parent.OrNull()?.SceneObject.News(static component => component.OnChildrenChanged());
        World.NeedsDrawing();
    }

    public T AddComponent<T>() where T : Component, new() => Add(new T());

    /// <summary>Adds a component whose members are set before it wakes up.</summary>
    public T AddComponent<T>(Action<T> setUp) where T : Component, new()
    {
        var component = new T { SceneObject = this };
        setUp(component);
        return Add(component);
    }

    T Add<T>(T component) where T : Component
    {
        component.SceneObject = this;
        components.Add(component);
        component.Refresh();
        return component;
    }

    public T? GetComponent<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found)
                return found;
        return null;
    }

    public T[] GetComponents<T>() where T : class => [.. components.OfType<T>()];

    public T GetOrAdd<T>() where T : Component, new() => GetComponent<T>() ?? AddComponent<T>();

    public T? GetComponentInParent<T>(bool includeInactive = false) where T : class
    {
        for (var at = Transform; at is not null; at = at.Parent)
            if ((includeInactive || at.SceneObject.ActiveInHierarchy) && at.SceneObject.GetComponent<T>() is { } found)
                return found;
        return null;
    }

    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
            return null;
        if (GetComponent<T>() is { } own)
            return own;
        foreach (var child in Transform.Children)
            if (child.SceneObject.GetComponentInChildren<T>(includeInactive) is { } found)
                return found;
        return null;
    }

    public T[] GetComponentsInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        Collect(found, includeInactive);
        return [.. found];
    }

    /// <summary>The components of the whole subtree, parents before children.</summary>
    public void Collect<T>(List<T> into, bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
            return;
        foreach (var component in components)
            if (component is T found)
                into.Add(found);
        foreach (var child in Transform.Children)
            child.SceneObject.Collect(into, includeInactive);
    }

    /// <summary>The first object of that name in this subtree, this one included, also when inactive.</summary>
    public SceneObject? Find(string name)
    {
        if (Name == name)
            return this;
        foreach (var child in Transform.Children)
            if (child.SceneObject.Find(name) is { } found)
                return found;
        return null;
    }

    /// <summary>Calls every awake component of this object and, while active, of the objects below it.</summary>
    public void Broadcast(Action<Component> call)
    {
        News(call);
        for (var i = 0; i < Transform.Children.Count; i++)
            Transform.Children[i].SceneObject.Broadcast(call);
    }

    internal void News(Action<Component> call)
    {
        // By index: a component may add or remove others while it is told.
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (!component.HearsNews)
                continue;
            try
            {
                call(component);
            }
            catch (Exception error)
            {
                Log.Exception(error, $"{component.GetType().Name} on '{Name}'");
            }
        }
    }

    internal void RefreshActive()
    {
        var active = activeSelf && !IsDestroyed
            && (Transform.Parent is { } parent ? parent.SceneObject.ActiveInHierarchy : RootScene is { IsLoaded: true });
        if (active == ActiveInHierarchy)
            return;
        ActiveInHierarchy = active;

        if (!active)
            foreach (var component in components.ToArray())
                component.StopAllRoutines();
        foreach (var component in components.ToArray())
            component.Refresh();
        foreach (var child in Transform.Children.ToArray())
            child.SceneObject.RefreshActive();
    }

    internal void Forget(Component component)
    {
        if (!IsDestroyed)
            components.Remove(component);
        World.NeedsDrawing();
    }

    internal override void DestroyNow()
    {
        if (IsDestroyed)
            return;
        foreach (var child in Transform.Children.ToArray())
            child.SceneObject.DestroyNow();
        foreach (var component in components.ToArray())
            if (component != Transform)
                component.DestroyNow();

        var parent = Transform.Parent;
        Transform.Detach();
        RootScene?.Remove(this);
        base.DestroyNow();
        Transform.DestroyNow();
        ActiveInHierarchy = false;
        parent.OrNull()?.SceneObject.News(static component => component.OnChildrenChanged());
        World.NeedsDrawing();
    }
}
