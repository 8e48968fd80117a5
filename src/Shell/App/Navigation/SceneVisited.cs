namespace Zivazo;

/// <summary>Remembers that the player has seen its scene: a start measured after that is no first one.</summary>
public sealed class SceneVisited : Component
{
    static SceneVisited() => World.Emptied += static () => sceneVisited = null;

    /// <summary>Stays when its scene has gone.</summary>
    public static SceneVisited? sceneVisited { get; private set; }

    protected override void OnWakeUp() => sceneVisited = this;
}
