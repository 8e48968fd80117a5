using System.Numerics;

namespace Harbinet.Engine;

public enum PointerButton
{
    Left,
    Right,
    Middle,
}

/// <summary>
/// What the pointer does, as its handlers see it. One object accompanies a button from press to release, so keep no
/// reference to it for later.
/// </summary>
public sealed class PointerEvent
{
    public PointerEvent(PointerButton button = PointerButton.Left) => Button = button;

    public PointerButton Button { get; }

    /// <summary>In real pixels from the screen's lower left corner.</summary>
    public Vector2 Position { get; set; }

    /// <summary>The way of the last movement; on release, zero when the pointer had come to rest.</summary>
    public Vector2 Delta { get; set; }

    public Vector2 PressPosition { get; set; }

    /// <summary>2 for a double click, and so on.</summary>
    public int ClickCount { get; set; } = 1;

    /// <summary>The second half of a double click: nothing for a switch, which it would only turn back.</summary>
    public bool IsSecondHalf => ClickCount % 2 == 0;

    /// <summary>The way of the wheel in window pixels; positive y shows what lies above.</summary>
    public Vector2 Scroll { get; set; }

    /// <summary>The front-most object under the pointer.</summary>
    public SceneObject? CurrentTarget { get; set; }

    /// <summary>The object that took the press, or that a click would go to.</summary>
    public SceneObject? PointerPress { get; set; }

    /// <summary>The object that is or would be dragged.</summary>
    public SceneObject? PointerDrag { get; set; }

    public bool IsDragging { get; set; }

    /// <summary>Whether a release may still be a click.</summary>
    public bool EligibleForClick { get; set; }

    /// <summary>For handlers to tell others that the event has been dealt with.</summary>
    public bool Used { get; set; }

    /// <summary>The camera that shows the pressed object; none on an overlay canvas.</summary>
    public Camera? Camera { get; set; }

    public Vector2 WorldPosition => ToWorld(Position);

    public Vector2 ToWorld(Vector2 screenPoint) => Camera.OrNull()?.ScreenToWorldPoint(screenPoint) ?? screenPoint;

    /// <summary>The pointer's place in an object's own units.</summary>
    public Vector2 LocalPosition(Transform at) => at.InverseTransformPoint(WorldPosition);
}
