namespace Harbinet.FoundationEngine;

/// <summary>Lets a rectangle stretch with its parent up to a largest size, which it then keeps in the middle.</summary>
public class MaxSize : Component
{
    /// <summary>Which axes are limited; the others stay as they are.</summary>
    public bool applyX, applyY;

    /// <summary>The anchors while the rectangle stretches.</summary>
    public Vector2 anchorMin, anchorMax;

    public Vector2 maxSize;

    /// <summary>The place once the largest size is reached.</summary>
    public Vector2 maxAnchoredPosition;

    /// <summary>The parent's size when it was last measured.</summary>
    public Vector2 container;

    protected override void OnEnable() => Apply();

    protected override void OnLateUpdate()
    {
        // Others read the flags too, so they stay set; a second look at an unchanged rectangle costs next to nothing.
        if ((Transform.HasChanged || Transform.Parent is { HasChanged: true }) && Fit())
            LayoutRebuilder.ForceRebuildImmediate(RectTransform);
    }

    /// <summary>Measures the parent and fits the rectangle now.</summary>
    public void Apply()
    {
        Fit();
        LayoutRebuilder.ForceRebuildImmediate(RectTransform);
    }

    bool Fit()
    {
        var rect = RectTransform;
        container = rect.Parent is RectTransform parent ? parent.GetSize() : new Vector2(Screen.Width, Screen.Height);
        var before = (rect.AnchorMin, rect.AnchorMax, rect.SizeDelta, rect.AnchoredPosition);
        var fitted = before;
        if (applyX)
            FitAxis(0, ref fitted);
        if (applyY)
            FitAxis(1, ref fitted);
        (rect.AnchorMin, rect.AnchorMax, rect.SizeDelta, rect.AnchoredPosition) = fitted;
        return fitted != before;
    }

    void FitAxis(int axis, ref (Vector2 AnchorMin, Vector2 AnchorMax, Vector2 SizeDelta, Vector2 Position) fitted)
    {
        var stretches = maxSize[axis] > container[axis] * (anchorMax[axis] - anchorMin[axis]);
        fitted.AnchorMin[axis] = stretches ? anchorMin[axis] : 0.5f;
        fitted.AnchorMax[axis] = stretches ? anchorMax[axis] : 0.5f;
        fitted.SizeDelta[axis] = stretches ? 0 : maxSize[axis];
        fitted.Position[axis] = stretches ? 0 : maxAnchoredPosition[axis];
    }
}
