namespace Harbinet.Ui;

/// <summary>Adjustments that can follow any element.</summary>
public static class ElementExtension
{
    /// <summary>Does something to the built object.</summary>
    public static Element Do(this Element element, Action<SceneObject> change) => parent =>
    {
        var built = element(parent);
        change(built);
        return built;
    };

    static Element Place(this Element element, Action<RectTransform> change) => element.Do(built => change(built.RectTransform!));

    public static Element Named(this Element element, string name) => element.Do(built => built.Name = name);

    public static Element Hidden(this Element element, bool hidden = true) => element.Do(built => built.SetActive(!hidden));

    /// <summary>A fixed size, which no longer follows the parent's.</summary>
    public static Element Size(this Element element, float width, float height) => element.Width(width).Height(height);

    /// <inheritdoc cref="Size"/>
    public static Element Width(this Element element, float width) => element.Place(rect =>
    {
        var middle = (rect.AnchorMin.X + rect.AnchorMax.X) / 2;
        (rect.AnchorMin, rect.AnchorMax) = (rect.AnchorMin with { X = middle }, rect.AnchorMax with { X = middle });
        rect.SizeDelta = rect.SizeDelta with { X = width };
    });

    /// <inheritdoc cref="Size"/>
    public static Element Height(this Element element, float height) => element.Place(rect =>
    {
        var middle = (rect.AnchorMin.Y + rect.AnchorMax.Y) / 2;
        (rect.AnchorMin, rect.AnchorMax) = (rect.AnchorMin with { Y = middle }, rect.AnchorMax with { Y = middle });
        rect.SizeDelta = rect.SizeDelta with { Y = height };
    });

    /// <summary>Fills the parent, less the margins.</summary>
    public static Element Fill(this Element element, float left = 0, float bottom = 0, float right = 0, float top = 0) =>
        element.Place(rect => rect.Stretch(left, bottom, right, top));

    /// <inheritdoc cref="Fill(Element, float, float, float, float)"/>
    public static Element Inset(this Element element, float margin) => element.Fill(margin, margin, margin, margin);

    /// <summary>Puts the element's pivot at a point of its parent (0,0 is the lower left corner), moved by x and y.</summary>
    public static Element At(this Element element, Vector2 anchor, float x = 0, float y = 0, Vector2? pivot = null) => element.Place(rect =>
    {
        var size = rect.Size;
        rect.AnchorMin = rect.AnchorMax = anchor;
        rect.SizeDelta = size;
        if (pivot is { } point)
            rect.Pivot = point;
        rect.AnchoredPosition = new Vector2(x, y);
    });

    /// <summary>Spans the parent's width at its upper edge.</summary>
    public static Element Top(this Element element, float height, float down = 0, float side = 0) => element.Place(rect =>
    {
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
        rect.SizeDelta = new Vector2(-2 * side, height);
        rect.AnchoredPosition = new Vector2(0, -down);
    });

    /// <summary>Spans the parent's width at its lower edge.</summary>
    public static Element Bottom(this Element element, float height, float up = 0, float side = 0) => element.Place(rect =>
    {
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (Vector2.Zero, new Vector2(1, 0), new Vector2(0.5f, 0));
        rect.SizeDelta = new Vector2(-2 * side, height);
        rect.AnchoredPosition = new Vector2(0, up);
    });

    /// <summary>Keeps the element in one place upright and in another across.</summary>
    public static Element In(this Element element, Spot portrait, Spot landscape, Spot? barelyWide = null) =>
        element.With<SpotKeeper>(keeper => (keeper.Portrait, keeper.Landscape, keeper.BarelyWide) = (portrait, landscape, barelyWide));

    public static Element Turned(this Element element, float degrees) => element.Do(built => built.Transform.LocalRotation = degrees);

    public static Element Scaled(this Element element, float scale) =>
        element.Do(built => built.Transform.LocalScale = new Vector3(scale, scale, 1));

    /// <summary>Adds a component and sets it up before it wakes.</summary>
    public static Element With<T>(this Element element, Action<T>? setUp = null) where T : Component, new() =>
        element.Do(built => built.AddComponent(setUp ?? (static _ => { })));

    /// <summary>Hands out a component of the built object, for the controller that drives it.</summary>
    public static Element Out<T>(this Element element, Action<T> take) where T : class =>
        element.Do(built => take(built as T ?? built.GetComponentInChildren<T>(includeInactive: true)
            ?? throw new InvalidOperationException($"'{built.Name}' has no {typeof(T).Name} to hand out.")));

    /// <summary>What a row or column should give this element.</summary>
    public static Element Layout(
        this Element element, float width = -1, float height = -1, float flexibleWidth = -1, float flexibleHeight = -1) =>
        element.Do(built =>
        {
            var layout = built.GetOrAdd<LayoutElement>();
            if (width >= 0)
                layout.MinWidth = layout.PreferredWidth = width;
            if (height >= 0)
                layout.MinHeight = layout.PreferredHeight = height;
            if (flexibleWidth >= 0)
                layout.FlexibleWidth = flexibleWidth;
            if (flexibleHeight >= 0)
                layout.FlexibleHeight = flexibleHeight;
        });

    /// <summary>Stands in its place without taking part in the row or column around it.</summary>
    public static Element OutsideLayout(this Element element) => element.Do(built => built.GetOrAdd<LayoutElement>().IgnoreLayout = true);

    /// <summary>Puts further elements inside, on top of what is there.</summary>
    public static Element Containing(this Element element, params Element[] children) =>
        element.Do(built => built.Transform.Build(children));

    /// <summary>Builds elements as the last children of this object.</summary>
    public static void Build(this Transform parent, params ReadOnlySpan<Element> children)
    {
        foreach (var child in children)
            child(parent);
    }
}
