namespace Zivazo;

/// <summary>Destroys its object the moment it is enabled.</summary>
public sealed class Destroy : Component
{
    protected override void OnEnable() => Destroy(SceneObject);
}
