using EngineScenes = Harbinet.Engine.SceneManager;

namespace Harbinet.FoundationEngine;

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
}
