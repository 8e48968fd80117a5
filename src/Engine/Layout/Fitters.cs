using System.Numerics;

namespace Harbinet.Engine;

public enum FitMode
{
    Unconstrained,
    MinSize,
    PreferredSize,
}

/// <summary>Gives its rectangle the size that the content on the same object asks for.</summary>
public class ContentSizeFitter : LayoutComponent, ILayoutController
{
    FitMode horizontalFit, verticalFit;

    public FitMode HorizontalFit { get => horizontalFit; set => Set(ref horizontalFit, value); }

    public FitMode VerticalFit { get => verticalFit; set => Set(ref verticalFit, value); }

    public void PlaceHorizontal() => Fit(Axis.Horizontal, horizontalFit);

    public void PlaceVertical() => Fit(Axis.Vertical, verticalFit);

    void Fit(Axis axis, FitMode mode)
    {
        if (mode != FitMode.Unconstrained)
            RectTransform.SetSize(axis, mode == FitMode.MinSize
                ? LayoutUtility.GetMinSize(RectTransform, axis)
                : LayoutUtility.GetPreferredSize(RectTransform, axis));
    }

    protected internal override void OnRectChanged() => MarkForRebuild();
}

public enum AspectMode
{
    None,
    WidthControlsHeight,
    HeightControlsWidth,
    /// <summary>As large as the parent has room for.</summary>
    FitInParent,
    /// <summary>As small as still covers the parent.</summary>
    EnvelopeParent,
}

/// <summary>Keeps its rectangle's width and height in one proportion.</summary>
public class AspectRatioFitter : Component
{
    AspectMode aspectMode;
    float aspectRatio = 1;
    bool fitting;

    public AspectMode AspectMode
    {
        get => aspectMode;
        set
        {
            aspectMode = value;
            Fit();
        }
    }

    /// <summary>Width by height.</summary>
    public float AspectRatio
    {
        get => aspectRatio;
        set
        {
            aspectRatio = Math.Clamp(value, 0.001f, 1000);
            Fit();
        }
    }

    protected override void OnEnable() => Fit();

    protected internal override void OnRectChanged() => Fit();

    protected internal override void OnParentChanged() => Fit();

    void Fit()
    {
        if (fitting || !IsActiveAndEnabled)
            return;
        fitting = true;
        var rect = RectTransform;
        switch (aspectMode)
        {
            case AspectMode.WidthControlsHeight:
                rect.SetSize(Axis.Vertical, rect.Width / aspectRatio);
                break;
            case AspectMode.HeightControlsWidth:
                rect.SetSize(Axis.Horizontal, rect.Height * aspectRatio);
                break;
            case AspectMode.FitInParent or AspectMode.EnvelopeParent when rect.Parent is RectTransform parent:
                // Stretched anchors let this rectangle hear of every change of the parent's size.
                rect.AnchorMin = Vector2.Zero;
                rect.AnchorMax = Vector2.One;
                rect.AnchoredPosition = Vector2.Zero;
                var isNarrow = parent.Width < parent.Height * aspectRatio;
                var byWidth = isNarrow == (aspectMode == AspectMode.FitInParent);
                rect.SetSize(byWidth
                    ? new Vector2(parent.Width, parent.Width / aspectRatio)
                    : new Vector2(parent.Height * aspectRatio, parent.Height));
                break;
        }

        fitting = false;
    }
}
