namespace Harbinet.Ui;

/// <summary>Adjustments for screens that are laid out differently upright and across.</summary>
public static class ElementShapeExtension
{
    /// <summary>
    /// Placed by the first adjustments while the window is upright, by the second while it lies across. Both begin from the whole parent.
    /// </summary>
    public static Element Either(this Element element, Func<Element, Element> upright, Func<Element, Element> wide) =>
        element.Shaped((rect, isWide) =>
        {
            rect.Pivot = new Vector2(0.5f);
            rect.Stretch();
            (isWide ? wide : upright)(_ => rect.SceneObject)(rect.Parent!);
        });

    /// <summary>One of several equal parts of the parent, counted from the left or from the top, with a gap between them.</summary>
    public static Element Part(this Element element, Axis axis, int index, int count, float gap) =>
        axis == Axis.Horizontal ? element.Cell(index, count, 1, gap) : element.Cell(index, 1, count, gap);

    /// <summary>One cell of an even grid over the parent, counted row by row from the top left.</summary>
    public static Element Cell(this Element element, int index, int columns, int rows, float gap) => element.Do(built =>
    {
        var rect = built.RectTransform!;
        var (place, cells) = (new Vector2(index % columns, rows - 1 - index / columns), new Vector2(columns, rows));
        (rect.AnchorMin, rect.AnchorMax) = (place / cells, (place + Vector2.One) / cells);
        (rect.OffsetMin, rect.OffsetMax) = (gap * rect.AnchorMin, gap * (rect.AnchorMax - Vector2.One));
    });

    /// <summary>Spans the parent's height at its left edge.</summary>
    public static Element LeftColumn(this Element element, float width) => element.Do(built =>
    {
        var rect = built.RectTransform!;
        (rect.AnchorMin, rect.AnchorMax) = (Vector2.Zero, Vector2.UnitY);
        (rect.OffsetMin, rect.OffsetMax) = (Vector2.Zero, new Vector2(width, 0));
    });

    /// <summary>For a text that stands at the left upright and in the middle across, or the like.</summary>
    public static Element Aligned(this Element text, TextAlignment upright, TextAlignment wide) =>
        text.Shaped((rect, isWide) => rect.GetComponent<TextLabel>()!.Alignment = isWide ? wide : upright);
}

public static partial class Kit
{
    /// <summary>An area with a component that drives what is in it. The content hands it its parts before it wakes.</summary>
    public static Element Driven<T>(Func<T, Element> content) where T : Component, new() =>
        Area().Named(typeof(T).Name).Do(built => built.AddComponent<T>(driver => content(driver)(built.Transform)));
}
