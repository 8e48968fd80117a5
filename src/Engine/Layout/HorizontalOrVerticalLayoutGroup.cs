namespace Harbinet.Engine;

/// <summary>Children in a line. Space is shared by minimum, then preferred, then flexible size.</summary>
public abstract class HorizontalOrVerticalLayoutGroup : LayoutGroup
{
    /// <summary>What the children asked for in the last size pass; their placement follows before anything changes.</summary>
    readonly List<(float Min, float Preferred, float Flexible)> wishes = [];
    float spacing;
    bool childControlWidth = true, childControlHeight = true;
    bool childForceExpandWidth = true, childForceExpandHeight = true;

    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>The group sets the children's widths; otherwise they keep their own.</summary>
    public bool ChildControlWidth { get => childControlWidth; set => Set(ref childControlWidth, value); }

    public bool ChildControlHeight { get => childControlHeight; set => Set(ref childControlHeight, value); }

    /// <summary>Left-over width goes to all children, also to those that don't ask for it.</summary>
    public bool ChildForceExpandWidth { get => childForceExpandWidth; set => Set(ref childForceExpandWidth, value); }

    public bool ChildForceExpandHeight { get => childForceExpandHeight; set => Set(ref childForceExpandHeight, value); }

    protected void CalculateAlongAxis(Axis axis, bool isVertical)
    {
        var padding = GetPadding(axis);
        var (totalMin, totalPreferred, totalFlexible) = (padding, padding, 0f);
        var isAcross = isVertical != (axis == Axis.Vertical);
        wishes.Clear();
        for (var i = 0; i < LayoutChildren.Count; i++)
        {
            wishes.Add(GetChildSizes(LayoutChildren[i], axis));
            var (min, preferred, flexible) = wishes[i];
            if (isAcross)
            {
                totalMin = MathF.Max(totalMin, min + padding);
                totalPreferred = MathF.Max(totalPreferred, preferred + padding);
                totalFlexible = MathF.Max(totalFlexible, flexible);
            }
            else
            {
                totalMin += min + spacing;
                totalPreferred += preferred + spacing;
                totalFlexible += flexible;
            }
        }

        if (!isAcross && LayoutChildren.Count > 0)
        {
            totalMin -= spacing;
            totalPreferred -= spacing;
        }

        SetLayoutInputForAxis(totalMin, MathF.Max(totalMin, totalPreferred), totalFlexible, axis);
    }

    protected void SetChildrenAlongAxis(Axis axis, bool isVertical)
    {
        if (isVertical != (axis == Axis.Vertical))
            PlaceAcross(axis);
        else
            PlaceInLine(axis);
    }

    void PlaceAcross(Axis axis)
    {
        var size = RectTransform.Size[(int)axis];
        var inner = size - GetPadding(axis);
        for (var i = 0; i < wishes.Count; i++)
        {
            var (min, preferred, flexible) = wishes[i];
            var length = MathF.Max(min, MathF.Min(inner, flexible > 0 ? size : preferred));
            PlaceChild(LayoutChildren[i], axis, GetStartOffset(axis, length), length);
        }
    }

    void PlaceInLine(Axis axis)
    {
        var size = RectTransform.Size[(int)axis];
        var (totalMin, totalPreferred, totalFlexible) = (GetTotalMinSize(axis), GetTotalPreferredSize(axis), GetTotalFlexibleSize(axis));
        var position = (float)(axis == Axis.Horizontal ? Padding.Left : Padding.Top);
        var surplus = size - totalPreferred;
        var perFlexible = surplus > 0 && totalFlexible > 0 ? surplus / totalFlexible : 0;
        if (surplus > 0 && totalFlexible == 0)
            position = GetStartOffset(axis, totalPreferred - GetPadding(axis));
        var towardsPreferred = totalMin == totalPreferred ? 0 : Math.Clamp((size - totalMin) / (totalPreferred - totalMin), 0, 1);

        for (var i = 0; i < wishes.Count; i++)
        {
            var (min, preferred, flexible) = wishes[i];
            var length = min + (preferred - min) * towardsPreferred + flexible * perFlexible;
            PlaceChild(LayoutChildren[i], axis, position, length);
            position += length + spacing;
        }
    }

    /// <summary>Fills the cell, or sits in it by the alignment with the child's own size.</summary>
    void PlaceChild(RectTransform child, Axis axis, float position, float length)
    {
        if (Controls(axis))
            SetChildAlongAxis(child, axis, position, length);
        else
            SetChildAlongAxis(child, axis, position + (length - child.Size[(int)axis]) * GetAlignmentOnAxis(axis));
    }

    (float Min, float Preferred, float Flexible) GetChildSizes(RectTransform child, Axis axis)
    {
        var expand = axis == Axis.Horizontal ? childForceExpandWidth : childForceExpandHeight;
        if (!Controls(axis))
        {
            var size = child.Size[(int)axis];
            return (size, size, expand ? 1 : 0);
        }

        var flexible = LayoutUtility.GetFlexibleSize(child, axis);
        return (LayoutUtility.GetMinSize(child, axis), LayoutUtility.GetPreferredSize(child, axis),
            expand ? MathF.Max(flexible, 1) : flexible);
    }

    bool Controls(Axis axis) => axis == Axis.Horizontal ? childControlWidth : childControlHeight;
}

public class HorizontalLayoutGroup : HorizontalOrVerticalLayoutGroup
{
    public override void CalculateHorizontal()
    {
        base.CalculateHorizontal();
        CalculateAlongAxis(Axis.Horizontal, isVertical: false);
    }

    public override void CalculateVertical() => CalculateAlongAxis(Axis.Vertical, isVertical: false);

    public override void PlaceHorizontal() => SetChildrenAlongAxis(Axis.Horizontal, isVertical: false);

    public override void PlaceVertical() => SetChildrenAlongAxis(Axis.Vertical, isVertical: false);
}

public class VerticalLayoutGroup : HorizontalOrVerticalLayoutGroup
{
    public override void CalculateHorizontal()
    {
        base.CalculateHorizontal();
        CalculateAlongAxis(Axis.Horizontal, isVertical: true);
    }

    public override void CalculateVertical() => CalculateAlongAxis(Axis.Vertical, isVertical: true);

    public override void PlaceHorizontal() => SetChildrenAlongAxis(Axis.Horizontal, isVertical: true);

    public override void PlaceVertical() => SetChildrenAlongAxis(Axis.Vertical, isVertical: true);
}
