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
/// <param name="Component">A <see cref="Graphic"/>, a <see cref="Renderer"/> or an <see cref="IHitArea"/>.</param>
/// <param name="Camera">The camera that shows it; null on an overlay canvas, where world units are screen pixels.</param>
public readonly record struct DrawnItem(Component Component, Camera? Camera)
{
    public Vector2 ToWorld(Vector2 screenPoint) => Camera is null ? screenPoint : Camera.ScreenToWorldPoint(screenPoint);

    /// <summary>
    /// True when the pointer there hits this item: a graphic that takes the pointer, on a canvas and in groups that let
    /// it, not cut off by a mask; or a hit area. Renderers are hit through the hit areas on them.
    /// </summary>
    public bool IsHit(Vector2 screenPoint) => Component switch
    {
        Graphic graphic => graphic.RaycastTarget && graphic.RectTransform.ContainsWorldPoint(ToWorld(screenPoint)),
        IHitArea area => area.ContainsWorldPoint(ToWorld(screenPoint)),
        _ => false,
    };
}
