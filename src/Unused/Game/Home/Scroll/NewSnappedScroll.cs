namespace Zivazo;

/// <summary>Knows which element of a list is nearest to its middle.</summary>
public sealed class NewSnappedScroll : Component, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    public RectTransform? scrollCenter;

    List<RectTransform> scrollElements = [];

    public bool Dragging { get; set; }

    public void InitScroll(List<RectTransform> elements) => scrollElements = elements;

    /// <summary>The later one of two at the same distance; none in an empty list.</summary>
    public RectTransform? FindClosestElement()
    {
        if (!scrollCenter.IsPresent())
            return null;
        var places = scrollElements.Select(static element => PlaceOf(element)).Reverse().ToArray();
        var nearest = SnapMath.Nearest(places, PlaceOf(scrollCenter));
        return nearest < 0 ? null : scrollElements[^(nearest + 1)];

        static Vector2 PlaceOf(RectTransform element) => new(element.Position.X, element.Position.Y);
    }

    public void ScrollOnClosest() => FindClosestElement();

    public void OnBeginDrag(PointerEvent e) => Dragging = true;

    public void OnDrag(PointerEvent e) => Dragging = true;

    public void OnEndDrag(PointerEvent e)
    {
        Dragging = false;
        ScrollOnClosest();
    }
}

/// <summary>Marks a list in a scene.</summary>
public sealed class NewSnapScroll : Component;
