using Harbinet.Foundation;

namespace Harbinet.FoundationEngine;

/// <summary>Measuring and placing layout rectangles.</summary>
public static class RectTransformExtension
{
    /// <summary>The width in the parent's units; a stretched rectangle without a parent measures itself against the screen.</summary>
    public static float GetWidth(this RectTransform rect) => GetLength(rect, Axis.Horizontal);

    /// <inheritdoc cref="GetWidth"/>
    public static float GetHeight(this RectTransform rect) => GetLength(rect, Axis.Vertical);

    public static Vector2 GetSize(this RectTransform rect) => new(rect.GetWidth(), rect.GetHeight());

    /// <summary>The middle in the world, for a rectangle that is neither scaled nor turned.</summary>
    public static Vector2 GetCenter(this RectTransform rect)
    {
        var position = rect.Position;
        return new Vector2(position.X, position.Y) + rect.GetSize() * (new Vector2(0.5f) - rect.Pivot);
    }

    public static void FillParent(this RectTransform rect)
    {
        rect.AnchorMax = Vector2.One;
        rect.AnchorMin = Vector2.Zero;
        rect.Pivot = new Vector2(0.5f);
        rect.OffsetMax = Vector2.Zero;
        rect.OffsetMin = Vector2.Zero;
    }

    /// <summary>The children stay until the end of the frame.</summary>
    public static void ClearAllChildren(this Transform transform)
    {
        for (var i = transform.ChildCount - 1; i >= 0; i--)
            EngineObject.Destroy(transform.GetChild(i).SceneObject);
    }

    /// <summary>Puts the pivot on a point of the target: (0, 0) is its lower left corner, (1, 1) its upper right one.</summary>
    public static void AnchorTo(
        this RectTransform rect, RectTransform target, Vector2 attachPivot, Vector2 attachOffset, Canvas? canvas = null)
    {
        _ = canvas;
        var point = target.PointAt(attachPivot) + attachOffset;
        rect.Position = new Vector3(point, target.Position.Z);
    }

    /// <summary>A share of the way along the lower and the left edge, in the world.</summary>
    public static Vector2 PointAt(this RectTransform rect, Vector2 share)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        rect.GetWorldCorners(corners);
        share = Vector2.Clamp(share, Vector2.Zero, Vector2.One);
        return corners[0] + share * new Vector2(corners[3].X - corners[0].X, corners[1].Y - corners[0].Y);
    }

    static float GetLength(RectTransform rect, Axis axis)
    {
        var i = (int)axis;
        var (from, to) = (rect.AnchorMin[i], rect.AnchorMax[i]);
        if (from.IsCloseTo(to))
            return rect.SizeDelta[i];
        var around = rect.Parent is RectTransform parent ? GetLength(parent, axis)
            : axis == Axis.Horizontal ? Screen.Width : Screen.Height;
        return around * (to - from) - rect.OffsetMin[i] + rect.OffsetMax[i];
    }
}
