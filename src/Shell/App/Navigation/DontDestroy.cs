namespace Zivazo;

/// <summary>Keeps its object while scenes change, until the game restarts.</summary>
public sealed class DontDestroy : Component
{
    protected override void OnWakeUp() => DontDestroyOnLoadManager.DontDestroyOnLoad(SceneObject);
}
