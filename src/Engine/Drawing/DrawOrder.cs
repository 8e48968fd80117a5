namespace Harbinet.Engine;

/// <summary>A clip that applies to all graphics below a mask, inside those of the masks above it.</summary>
sealed record ClipNode(Component Mask, ClipNode? Outer);

/// <summary>A canvas group with its alpha, those above it multiplied in.</summary>
sealed class GroupNode(CanvasGroup group, GroupNode? outer)
{
    public float Alpha { get; private set; } = 1;

    public void Refresh() => Alpha = group.Alpha * (outer is null || group.IgnoreParentGroups ? 1 : outer.Alpha);

    public bool BlocksRaycasts => group.BlocksRaycasts && (outer is null || group.IgnoreParentGroups || outer.BlocksRaycasts);
}

enum DrawStep
{
    Graphic,
    OpenMask,
    CloseMask,
}

/// <summary>One step in drawing a canvas.</summary>
sealed class CanvasStep(DrawStep kind, Component component, GroupNode? group, ClipNode? clip)
{
    public readonly DrawStep Kind = kind;
    public readonly Component Component = component;
    public readonly GroupNode? Group = group;
    public readonly ClipNode? Clip = clip;

    /// <summary>Has thrown; it is left out until the order is made anew, so that the log doesn't overflow.</summary>
    public bool IsBroken;
}

/// <summary>One item of the sorted list: a renderer, a canvas with its graphics, or something that only takes the pointer.</summary>
sealed class DrawItem(Component component, ICameraBound? bound, int layer, int order, int index)
{
    public readonly Component Component = component;
    public readonly ICameraBound? Bound = bound;
    public readonly int Layer = layer;
    public readonly int Order = order;
    public readonly List<CanvasStep>? Steps = component is Canvas ? [] : null;
    public float Distance;
    public bool IsBroken;

    /// <summary>No camera shows the overlays, where world units are screen pixels.</summary>
    public bool IsShownBy(Camera? camera)
    {
        if (Bound?.Camera.OrNull() is { } own)
            return own == camera;
        return Bound is Canvas ? camera is null : camera is not null && (camera == Camera.Main || camera.TargetTexture.IsPresent());
    }

    public int CompareTo(DrawItem other)
    {
        if (Layer != other.Layer)
            return Layer.CompareTo(other.Layer);
        if (Order != other.Order)
            return Order.CompareTo(other.Order);
        return Distance != other.Distance ? other.Distance.CompareTo(Distance) : index.CompareTo(other.Index);
    }

    int Index => index;
}

/// <summary>
/// Everything that is drawn or can be hit, collected from the scenes whenever something comes, goes or moves within them.
/// </summary>
sealed class DrawOrder
{
    /// <summary>What the objects above hand down while the scenes are walked.</summary>
    record struct Above(DrawItem? Canvas, ICameraBound? Bound, GroupNode? Group, ClipNode? Clip);

    readonly List<DrawItem> items = [];
    readonly List<GroupNode> groups = [];
    readonly List<SpriteMask> masks = [];
    int count;

    /// <summary>Back to front.</summary>
    public IReadOnlyList<DrawItem> Items => items;

    public IReadOnlyList<SpriteMask> Masks => masks;

    public void Collect()
    {
        items.Clear();
        groups.Clear();
        masks.Clear();
        count = 0;
        foreach (var scene in SceneManager.All)
            foreach (var root in scene.Roots)
                Visit(root, default);
        foreach (var item in items)
            item.Distance = item.Component.Transform.Position.Z;
        items.Sort(static (one, other) => one.CompareTo(other));
    }

    /// <summary>Brings alphas and distances up to date; both change without the order being told.</summary>
    public void Refresh()
    {
        for (var i = 0; i < groups.Count; i++)
            groups[i].Refresh();

        var isSorted = true;
        for (var i = 0; i < items.Count; i++)
        {
            items[i].Distance = items[i].Component.Transform.Position.Z;
            isSorted &= i == 0 || items[i - 1].CompareTo(items[i]) <= 0;
        }

        if (!isSorted)
            items.Sort(static (one, other) => one.CompareTo(other));
    }

    void Visit(SceneObject at, Above above)
    {
        if (!at.ActiveInHierarchy)
            return;
        count++;
        var components = at.Components;

        // First what concerns everything on this object and below it.
        for (var i = 1; i < components.Count; i++)
        {
            if (!components[i].IsActiveAndEnabled)
                continue;
            switch (components[i])
            {
                case Canvas canvas:
                    above = Enter(canvas, above);
                    break;
                case CanvasGroup group:
                    groups.Add(above.Group = new GroupNode(group, above.Group));
                    break;
                case ICameraBound bound:
                    above.Bound = bound;
                    break;
            }
        }

        Component? mask = null;
        for (var i = 1; i < components.Count; i++)
        {
            var component = components[i];
            if (!component.IsActiveAndEnabled)
                continue;
            switch (component)
            {
                case Graphic graphic when above.Canvas is not null:
                    if (at.GetComponent<Mask>() is not { Enabled: true, ShowMaskGraphic: false })
                        above.Canvas.Steps!.Add(new CanvasStep(DrawStep.Graphic, graphic, above.Group, above.Clip));
                    break;
                case Renderer renderer:
                    items.Add(new DrawItem(renderer, above.Bound, renderer.SortingLayerId, renderer.SortingOrder, count));
                    break;
                case SpriteMask spriteMask:
                    masks.Add(spriteMask);
                    break;
                case Mask or RectMask when above.Canvas is not null:
                    mask = component;
                    break;
            }

            if (component is IHitArea)
                AddHitArea(component, above);
        }

        var inner = above;
        if (mask is not null)
        {
            inner.Clip = new ClipNode(mask, above.Clip);
            above.Canvas!.Steps!.Add(new CanvasStep(DrawStep.OpenMask, mask, above.Group, inner.Clip));
        }

        var children = at.Transform.Children;
        for (var i = 0; i < children.Count; i++)
            Visit(children[i].SceneObject, inner);
        if (mask is not null)
            above.Canvas!.Steps!.Add(new CanvasStep(DrawStep.CloseMask, mask, above.Group, inner.Clip));
    }

    Above Enter(Canvas canvas, Above above)
    {
        if (above.Canvas is not null && !canvas.OverrideSorting)
            return above;
        if (above.Canvas is null && canvas.RenderMode != CanvasRenderMode.WorldSpace)
            above.Bound = canvas;
        above.Canvas = new DrawItem(canvas, above.Bound, canvas.SortingLayerId, canvas.SortingOrder, count);
        above.Clip = null;
        items.Add(above.Canvas);
        return above;
    }

    void AddHitArea(Component area, Above above)
    {
        var renderer = area.SceneObject.GetComponent<Renderer>();
        var children = area.Transform.Children;
        for (var i = 0; renderer is null && i < children.Count; i++)
            renderer = children[i].SceneObject.GetComponent<Renderer>();
        var (layer, order) = renderer is not null
            ? (renderer.SortingLayerId, renderer.SortingOrder)
            : (above.Canvas?.Layer ?? 0, above.Canvas?.Order ?? 0);
        items.Add(new DrawItem(area, above.Bound, layer, order, count));
    }
}
