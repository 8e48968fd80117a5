namespace Zivazo;

/// <summary>Turns without end.</summary>
public sealed class RotateLoop : Component
{
    /// <summary>Degrees in a second, counter-clockwise.</summary>
    public float speed = 1;

    protected override void OnUpdate() => Transform.LocalRotation += Time.DeltaTime * speed;
}
