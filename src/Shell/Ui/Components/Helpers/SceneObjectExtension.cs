using EngineScenes = Harbinet.Engine.SceneManager;

namespace Harbinet.FoundationEngine;

/// <summary>Switches and finds parts of screens, and says how they lie to one another.</summary>
public static class SceneObjectExtension
{
    /// <summary>Switches the object only when its own state differs; an absent object is ignored.</summary>
    public static void SetActiveIfNot(this SceneObject? target, bool active)
    {
        if (target.IsPresent() && target.ActiveSelf != active)
            target.SetActive(active);
    }

    public static void SetActiveIfNot(this IEnumerable<SceneObject?>? targets, bool active)
    {
        foreach (var target in targets ?? [])
            target.SetActiveIfNot(active);
    }

    public static void SetActiveIfNot(this Component? component, bool active)
    {
        if (component.IsPresent())
            component.SceneObject.SetActiveIfNot(active);
    }

    /// <summary>Takes the component off the object at the end of the frame.</summary>
    public static void DestroyComponent<T>(this SceneObject target) where T : Component =>
        EngineObject.Destroy(target.GetComponent<T>());

    public static T GetOrAddComponent<T>(this SceneObject target) where T : Component, new() => target.GetOrAdd<T>();

    public static IEnumerable<Scene> GetScenes()
    {
        var count = EngineScenes.Scenes.Count;
        for (var i = 0; i < count && i < EngineScenes.Scenes.Count; i++)
            yield return EngineScenes.Scenes[i];
    }

    /// <summary>The components of that type on the root objects of a loaded scene; null when the scene isn't loaded.</summary>
    public static T[]? GetComponentsCrossScene<T>(this SceneObject? _, string sceneName) where T : class =>
        GetScenes().FirstOrDefault(scene => scene.IsLoaded && scene.Name == sceneName)?
            .Roots.SelectMany(root => root.GetComponents<T>()).ToArray();

    /// <summary>The first component of that type on a root object of a loaded scene.</summary>
    public static T? GetComponentCrossScene<T>(this SceneObject? target, string sceneName) where T : class =>
        target.GetComponentsCrossScene<T>(sceneName)?.FirstOrDefault();

    /// <summary>The first component that implements the interface.</summary>
    public static T? GetInterface<T>(this SceneObject target) where T : class
    {
        if (typeof(T).IsInterface)
            return target.GetComponent<T>();
        Log.Error(typeof(T).Name + ": is not an actual interface!");
        return null;
    }

    public static void SetEnableIfNot(this Component? target, bool enabled)
    {
        if (target.IsPresent() && target.Enabled != enabled)
            target.Enabled = enabled;
    }

    public static void SetEnableIfNot(this IEnumerable<Component?>? targets, bool enabled)
    {
        foreach (var target in targets ?? [])
            target.SetEnableIfNot(enabled);
    }

    /// <summary>From the root down to the transform itself.</summary>
    public static List<Transform> GetTransformsPath(this Transform transform)
    {
        var path = new List<Transform>();
        for (Transform? at = transform; at is not null; at = at.Parent)
            path.Add(at);
        path.Reverse();
        return path;
    }

    /// <summary>Whether the transform is drawn after the other one, going by the hierarchy alone.</summary>
    public static bool IsInFront(this Transform transform, Transform? other)
    {
        if (other is null || transform.IsChildOf(other))
            return true;
        if (other.IsChildOf(transform))
            return false;
        var (own, others) = (transform.GetTransformsPath(), other.GetTransformsPath());
        for (var i = 0; i < own.Count && i < others.Count; i++)
            if (own[i] != others[i])
                return own[i].SiblingIndex > others[i].SiblingIndex;
        return false;
    }

    /// <summary>"Root/Canvas/Button".</summary>
    public static string? GetFullPath(this Transform? transform) =>
        transform is null ? null : string.Join('/', transform.GetTransformsPath().Select(static each => each.Name));

    /// <summary>The first object of exactly that name, the parent and inactive ones included.</summary>
    public static SceneObject? FindObject(this SceneObject parent, string name) => parent.Find(name);
}
