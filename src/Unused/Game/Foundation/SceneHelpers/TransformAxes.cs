/*
 * Exposes the axes of a transform's local position, scale and Euler angles as separate float
 * properties. The components store nothing: getters read the transform, and setters replace one
 * axis of its current vector through WithX, WithY or WithZ and write the whole vector back.
 */
namespace Harbinet.FoundationEngine;

// Animation clips write single numbers; these components give them the axes of a transform.

public sealed class TransformLocalPosition : Component
{
    /// <summary>
    /// Each write starts from the current vector, so writes to several axes add up: at (1, 2, 3),
    /// setting X to 5 stores (5, 2, 3).
    /// </summary>
    public float X { get => Transform.LocalPosition.X; set => Transform.LocalPosition = Transform.LocalPosition.WithX(value); }
    public float Y { get => Transform.LocalPosition.Y; set => Transform.LocalPosition = Transform.LocalPosition.WithY(value); }
    public float Z { get => Transform.LocalPosition.Z; set => Transform.LocalPosition = Transform.LocalPosition.WithZ(value); }
}

public sealed class TransformLocalScale : Component
{
    public float X { get => Transform.LocalScale.X; set => Transform.LocalScale = Transform.LocalScale.WithX(value); }
    public float Y { get => Transform.LocalScale.Y; set => Transform.LocalScale = Transform.LocalScale.WithY(value); }
    public float Z { get => Transform.LocalScale.Z; set => Transform.LocalScale = Transform.LocalScale.WithZ(value); }
}

public sealed class TransformLocalEulerRotation : Component
{
    public float X { get => Transform.LocalEulerAngles.X; set => Transform.LocalEulerAngles = Transform.LocalEulerAngles.WithX(value); }
    public float Y { get => Transform.LocalEulerAngles.Y; set => Transform.LocalEulerAngles = Transform.LocalEulerAngles.WithY(value); }
    public float Z { get => Transform.LocalEulerAngles.Z; set => Transform.LocalEulerAngles = Transform.LocalEulerAngles.WithZ(value); }
}

/// <summary>
/// These return a changed copy and leave the given vector alone, so the caller has to assign the
/// result.
/// </summary>
public static class Vector3Extenstion
{
    public static Vector3 WithX(this Vector3 vector, float x) => vector with { X = x };
    public static Vector3 WithY(this Vector3 vector, float y) => vector with { Y = y };
    public static Vector3 WithZ(this Vector3 vector, float z) => vector with { Z = z };
}
