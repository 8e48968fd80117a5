namespace Zivazo;

/// <summary>Tells when the player comes to the scene of this object, and of each step elsewhere.</summary>
public sealed class SceneDirectorEvents : Component
{
    public SceneEvent onNavigateAway = new();
    public SceneEvent onNavigateHere = new();

    protected override void OnEnable() => SceneManager.ActiveSceneChanged += Tell;

    protected override void OnDisable() => SceneManager.ActiveSceneChanged -= Tell;

    void Tell(Scene? former, Scene current) => (current.Name == SceneObject.Scene.Name ? onNavigateHere : onNavigateAway).Invoke();
}
