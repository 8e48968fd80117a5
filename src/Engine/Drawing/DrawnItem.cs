using System.Numerics;

namespace Harbinet.Engine;

/// <summary>
/// A component that takes the pointer without drawing. It stands in the draw order where the renderer on its object or
/// on a child of it stands, else where its canvas does.
/// </summary>
public interface IHitArea
{
    bool ContainsWorldPoint(Vector2 world);
}

/// <summary>Something that is seen or can be hit, in its place in the draw order.</summary>
public readonly struct DrawnItem
{
    readonly GroupNode? group;
    readonly ClipNode? clip;
    readonly Canvas? canvas;

    internal DrawnItem(Component component, Camera? camera, CanvasStep? step = null, Canvas? canvas = null)
    {
        Component = component;
        Camera = camera;
        group = step?.Group;
        clip = step?.Clip;
        this.canvas = canvas;
    }

    /// <summary>A <see cref="Graphic"/>, a <see cref="Renderer"/> or an <see cref="IHitArea"/>.</summary>
    public Component Component { get; }

    /// <summary>The camera that shows it; null on an overlay canvas, where world units are screen pixels.</summary>
    public Camera? Camera { get; }

    public Vector2 ToWorld(Vector2 screenPoint) => Camera is null ? screenPoint : Camera.ScreenToWorldPoint(screenPoint);

    /// <summary>
    /// True when the pointer there hits this item: a graphic that takes the pointer, on a canvas and in groups that let
    /// it, not cut off by a mask; or a hit area. Renderers are hit through the hit areas on them.
    /// </summary>
    public bool IsHit(Vector2 screenPoint)
    {
        if (!Component.IsActiveAndEnabled)
            return false;
        var world = ToWorld(screenPoint);
        if (Component is IHitArea area)
            return area.ContainsWorldPoint(world);
        if (Component is not Graphic { RaycastTarget: true } graphic
            || canvas is { TakesPointer: false } || group is { BlocksRaycasts: false })
            return false;
        if (!graphic.RectTransform.ContainsWorldPoint(world))
            return false;
        for (var at = clip; at is not null; at = at.Outer)
            if (!at.Mask.RectTransform.ContainsWorldPoint(world))
                return false;
        return graphic.IsHit(graphic.Transform.InverseTransformPoint(world));
    }
}
