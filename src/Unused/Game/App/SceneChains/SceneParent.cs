namespace Harbinet.App;

public enum SceneParentLoadMode
{
    /// <summary>Only linked to when it is loaded anyway.</summary>
    Manual = 0,
    WhenNotLoaded = 1,
    AlwaysReload = 2,
}

/// <summary>On a root object, names the scene on which this one must sit. A scene's path is its name.</summary>
public sealed class SceneParent : Component
{
    [ScenePath] public string parent = "";
    public SceneParentLoadMode loadMode = SceneParentLoadMode.WhenNotLoaded;

    /// <summary>For tools that arrange scenes; the loader reads neither.</summary>
    public bool moveBeforeCurrent, isBaseScene;

    public string ParentPath => parent;

    public bool MoveBeforeCurrent => moveBeforeCurrent;

    public bool IsBaseScene => isBaseScene;

    public SceneParentLoadMode LoadMode => loadMode;

    public bool IsLocallyValid => !IsDestroyed && Transform.Parent is null && parent.Length > 0 && SceneObject.Scene.IsLoaded;

    /// <summary>It is also the only one of its scene.</summary>
    public bool IsValid => IsLocallyValid
        && SceneObject.Scene.Roots.Sum(static root => root.GetComponentsInChildren<SceneParent>(includeInactive: true).Length) == 1;

    public static SceneParent? Of(Scene? scene) =>
        scene is { IsLoaded: true }
            ? scene.Roots.Select(static root => root.GetComponent<SceneParent>()).OfType<SceneParent>().FirstOrDefault()
            : null;
}

public sealed class SceneLoadException(string message, Exception? cause = null) : Exception(message, cause);

/// <summary>Marks a setting that holds a scene's path.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ScenePathAttribute : Attribute;
