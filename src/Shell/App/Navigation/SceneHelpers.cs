namespace Zivazo;

/// <summary>Goes back to the screen before; for the click of a button.</summary>
public sealed class GoBackButton : Component
{
    public void OnClick() => ServiceLocator.NavigationSystem.NavigateBackImmediate();
}

/// <summary>Tells when the player comes to the scene of this object, and of each step elsewhere.</summary>
public sealed class SceneDirectorEvents : Component
{
    public SceneEvent onNavigateAway = new();
    public SceneEvent onNavigateHere = new();

    protected override void OnEnable() => SceneManager.ActiveSceneChanged += Tell;

    protected override void OnDisable() => SceneManager.ActiveSceneChanged -= Tell;

    void Tell(Scene? former, Scene current) => (current.Name == SceneObject.Scene.Name ? onNavigateHere : onNavigateAway).Invoke();
}

/// <summary>Destroys its object the moment it is enabled.</summary>
public sealed class Destroy : Component
{
    protected override void OnEnable() => Destroy(SceneObject);
}

/// <summary>Keeps its object while scenes change, until the game restarts.</summary>
public sealed class DontDestroy : Component
{
    protected override void OnWakeUp() => DontDestroyOnLoadManager.DontDestroyOnLoad(SceneObject);
}
