namespace Zivazo;

/// <summary>Brings an element of a vertical scroll view into its middle.</summary>
public static class UIExtensions
{
    /// <summary>At once when the duration is 0.</summary>
    public static void ScrollToCenter(this ScrollRect scroll, RectTransform target, float duration)
    {
        Tweens.Kill(scroll);
        scroll.BringTo(
            () => target.IsPresent()
                ? Math.Clamp(scroll.GetScrollCenterNormalizedPos(target), 0, 1)
                : scroll.VerticalNormalizedPosition,
            duration);
    }

    /// <summary>The vertical normalised position at which the target stands in the middle; it may lie outside 0 to 1.</summary>
    public static float GetScrollCenterNormalizedPos(this ScrollRect scroll, RectTransform target)
    {
        // What was just filled in has no place yet.
        LayoutRebuilder.RebuildMarked();
        var view = ViewOf(scroll);
        var distance = view.Rect.Center.Y - target.TransformBoundsTo(view).Center.Y;
        return scroll.VerticalNormalizedPosition - scroll.NormalizeScrollDistance((int)Axis.Vertical, distance);
    }

    /// <summary>The upright rectangle round the source, in the target's units; empty without a source.</summary>
    public static Rect TransformBoundsTo(this RectTransform? source, Transform target)
    {
        if (!source.IsPresent())
            return default;
        Span<Vector2> corners = stackalloc Vector2[4];
        source.GetWorldCorners(corners);
        var (min, max) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        foreach (var corner in corners)
        {
            var local = target.InverseTransformPoint(corner);
            (min, max) = (Vector2.Min(min, local), Vector2.Max(max, local));
        }

        return Rect.FromMinMax(min, max);
    }

    /// <summary>A way in the view's units as a share of all that can be scrolled; 0 when nothing can.</summary>
    public static float NormalizeScrollDistance(this ScrollRect scroll, int axis, float distance)
    {
        if (axis is < 0 or > 2)
            throw new IndexOutOfRangeException("Invalid Vector3 index!");
        if (axis == 2)
            return 0;
        var view = ViewOf(scroll);
        var hidden = (scroll.Content.TransformBoundsTo(view).Size - view.Size)[axis];
        return hidden == 0 ? 0 : distance / hidden;
    }

    static RectTransform ViewOf(ScrollRect scroll) => scroll.Viewport ?? scroll.RectTransform;
}
