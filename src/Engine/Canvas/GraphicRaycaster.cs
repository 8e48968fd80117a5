namespace Harbinet.Engine;

/// <summary>
/// Lets the pointer reach a canvas's graphics. A root canvas without one takes the pointer too; switching this off stops
/// it. A nested canvas that sorts by itself needs its own.
/// </summary>
public sealed class GraphicRaycaster : Component;
