namespace Harbinet.Engine;

/// <summary>
/// A component that tells the layout how large its rectangle should be. A negative size says nothing. Of several on
/// one object the highest priority counts, and of equals the larger size.
/// </summary>
public interface ILayoutElement
{
    /// <summary>Called before the widths are read, children first.</summary>
    void CalculateHorizontal() { }

    /// <summary>Called once the widths hold and before the heights are read.</summary>
    void CalculateVertical() { }

    float MinWidth => -1;
    float PreferredWidth => -1;
    float FlexibleWidth => -1;
    float MinHeight => -1;
    float PreferredHeight => -1;
    float FlexibleHeight => -1;
    int LayoutPriority => 0;
}

/// <summary>A component that sets the place or size of rectangles during layout.</summary>
public interface ILayoutController
{
    void PlaceHorizontal();

    void PlaceVertical();
}

/// <summary>A controller that arranges the children of its object.</summary>
public interface ILayoutGroup : ILayoutController;
