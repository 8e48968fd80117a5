namespace Zivazo;

/// <summary>The rectangles that the ladder's length follows.</summary>
public sealed class SuperTableLayoutCalculator : Component
{
    public RectTransform? scrollViewportRect, scrollContentRect, barRect, barFillerRect;
}
