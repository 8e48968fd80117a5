namespace Harbinet.Engine;

/// <summary>
/// A component that ties everything below it to one camera: no other shows it. What stands under none belongs to the
/// main camera, and to those that draw into textures.
/// </summary>
public interface ICameraBound
{
    Camera? Camera { get; }
}
