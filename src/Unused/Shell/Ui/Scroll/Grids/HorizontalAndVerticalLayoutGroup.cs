/*
 * Lays children out in a row or a column, depending on the stored screen orientation.
 * OnOrientationChange updates that state and possibly the spacing, while the four layout overrides
 * hand the resulting direction to the inherited axis methods.
 */
namespace Zivazo;

/// <summary>A line of children whose direction, and spacing if wanted, follow the shape of the screen.</summary>
public sealed class HorizontalAndVerticalLayoutGroup : HorizontalOrVerticalLayoutGroup
{
    public bool isPortraitVertical;
    public bool isLandscapeVertical;

    /// <summary>The two directions have a spacing each.</summary>
    public bool differentSpacing;
    public float spacingVertical;
    public float spacingHorizontal;

    DisplayOrientation currentOrientation = DisplayOrientation.Portrait;

    bool isVertical => currentOrientation == DisplayOrientation.Portrait ? isPortraitVertical : isLandscapeVertical;

    public void OnOrientationChange(DisplayOrientation orientation)
    {
        // Stored before the spacing is chosen, because isVertical reads it. Without
        // differentSpacing, Spacing keeps its value through the turn.
        Set(ref currentOrientation, orientation);
        if (differentSpacing)
            Spacing = isVertical ? spacingVertical : spacingHorizontal;
    }

    public override void CalculateHorizontal()
    {
        base.CalculateHorizontal();
        CalculateAlongAxis(Axis.Horizontal, isVertical);
    }

    public override void CalculateVertical() => CalculateAlongAxis(Axis.Vertical, isVertical);

    /// <summary>
    /// Passes the same isVertical as the calculation, so measuring and placing agree on the
    /// direction.
    /// </summary>
    public override void PlaceHorizontal() => SetChildrenAlongAxis(Axis.Horizontal, isVertical);

    public override void PlaceVertical() => SetChildrenAlongAxis(Axis.Vertical, isVertical);
}
