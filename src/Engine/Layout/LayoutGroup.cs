using System.Numerics;

namespace Harbinet.Engine;

public enum ChildAlignment
{
    UpperLeft, UpperCenter, UpperRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    LowerLeft, LowerCenter, LowerRight,
}

/// <summary>
/// What all groups share: the children that take part, padding and alignment, the sizes that the group reports, and
/// placing a child at a distance from the left or the upper edge.
/// </summary>
public abstract class LayoutGroup : LayoutComponent, ILayoutElement, ILayoutGroup
{
    readonly List<RectTransform> layoutChildren = [];
    Padding padding = new();
    ChildAlignment childAlignment = ChildAlignment.UpperLeft;
    Vector2 min = Vector2.Zero, preferred = Vector2.Zero, flexible = Vector2.Zero;

    public Padding Padding
    {
        get => padding;
        set
        {
            padding = value ?? throw new ArgumentNullException(nameof(value));
            MarkForRebuild();
        }
    }

    public ChildAlignment ChildAlignment { get => childAlignment; set => Set(ref childAlignment, value); }

    public virtual float MinWidth => min.X;
    public virtual float PreferredWidth => preferred.X;
    public virtual float FlexibleWidth => flexible.X;
    public virtual float MinHeight => min.Y;
    public virtual float PreferredHeight => preferred.Y;
    public virtual float FlexibleHeight => flexible.Y;
    public virtual int LayoutPriority => 0;

    /// <summary>The active children in order, without those that ignore the layout; collected by the horizontal size pass.</summary>
    protected IReadOnlyList<RectTransform> LayoutChildren => layoutChildren;

    /// <summary>Overrides call this first: it collects the children.</summary>
    public virtual void CalculateHorizontal()
    {
        layoutChildren.Clear();
        var own = Transform.Children;
        for (var i = 0; i < own.Count; i++)
            if (own[i] is RectTransform child && child.SceneObject.ActiveInHierarchy && !IgnoresLayout(child))
                layoutChildren.Add(child);
    }

    public abstract void CalculateVertical();

    public abstract void PlaceHorizontal();

    public abstract void PlaceVertical();

    protected void SetLayoutInputForAxis(float totalMin, float totalPreferred, float totalFlexible, Axis axis)
    {
        min[(int)axis] = totalMin;
        preferred[(int)axis] = totalPreferred;
        flexible[(int)axis] = totalFlexible;
    }

    protected float GetTotalMinSize(Axis axis) => min[(int)axis];

    protected float GetTotalPreferredSize(Axis axis) => preferred[(int)axis];

    protected float GetTotalFlexibleSize(Axis axis) => flexible[(int)axis];

    protected float GetPadding(Axis axis) => axis == Axis.Horizontal ? padding.Horizontal : padding.Vertical;

    /// <summary>0 at the left or upper edge, 0.5 in the middle, 1 at the other edge.</summary>
    protected float GetAlignmentOnAxis(Axis axis) =>
        axis == Axis.Horizontal ? (int)childAlignment % 3 * 0.5f : (int)childAlignment / 3 * 0.5f;

    /// <summary>Where content of that length begins, measured from the left or upper edge.</summary>
    protected float GetStartOffset(Axis axis, float requiredSpace)
    {
        var surplus = RectTransform.Size[(int)axis] - requiredSpace - GetPadding(axis);
        return (axis == Axis.Horizontal ? padding.Left : padding.Top) + surplus * GetAlignmentOnAxis(axis);
    }

    /// <summary>Moves a child and leaves its size.</summary>
    protected static void SetChildAlongAxis(RectTransform child, Axis axis, float position) =>
        child.SetInset(axis, position, child.Size[(int)axis]);

    protected static void SetChildAlongAxis(RectTransform child, Axis axis, float position, float size) =>
        child.SetInset(axis, position, size);

    protected internal override void OnChildrenChanged() => MarkForRebuild();

    protected internal override void OnRectChanged()
    {
        // A group above lays this one out in the same pass that changed its size.
        if (IsActiveAndEnabled && !LayoutRebuilder.IsInGroup(RectTransform))
            MarkForRebuild();
    }

    static bool IgnoresLayout(RectTransform child)
    {
        var components = child.SceneObject.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is LayoutElement { IgnoreLayout: true, IsActiveAndEnabled: true })
                return true;
        return false;
    }
}
