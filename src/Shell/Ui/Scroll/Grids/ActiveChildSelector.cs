namespace Zivazo;

/// <summary>Keeps one of several objects active.</summary>
public sealed class ActiveChildSelector : Component
{
    /// <summary>The own children when it is left empty.</summary>
    public List<SceneObject> children = [];

    /// <returns>The object at that place; none, with all of them inactive, when there is no such place.</returns>
    public SceneObject? Select(int index)
    {
        var selected = index >= 0 && index < children.Count ? children[index] : null;
        Show(selected);
        return selected;
    }

    public SceneObject Select(SceneObject selected)
    {
        Show(selected);
        return selected;
    }

    /// <returns>The component by which the object was chosen; none, with all objects inactive, when no object has one.</returns>
    public T? Select<T>() where T : class
    {
        if (children.Count == 0)
            SetupChildren();
        var selected = children.Find(static child => child.GetComponent<T>() is not null);
        Show(selected);
        return selected?.GetComponent<T>();
    }

    public void SetupChildren()
    {
        children.Clear();
        foreach (var child in Transform.Children)
            children.Add(child.SceneObject);
    }

    void Show(SceneObject? selected)
    {
        foreach (var child in children)
            child.SetActiveIfNot(child == selected);
    }
}
