using System.Numerics;

namespace Harbinet.Engine;

public enum GridConstraint
{
    Flexible,
    FixedColumnCount,
    FixedRowCount,
}

public enum GridCorner
{
    UpperLeft,
    UpperRight,
    LowerLeft,
    LowerRight,
}

/// <summary>Children in cells of one size.</summary>
public class GridLayoutGroup : LayoutGroup
{
    Vector2 cellSize = new(100);
    Vector2 spacing;
    GridConstraint constraint;
    int constraintCount = 2;
    Axis startAxis;
    GridCorner startCorner;

    public Vector2 CellSize { get => cellSize; set => Set(ref cellSize, value); }

    public Vector2 Spacing { get => spacing; set => Set(ref spacing, value); }

    public GridConstraint Constraint { get => constraint; set => Set(ref constraint, value); }

    public int ConstraintCount { get => constraintCount; set => Set(ref constraintCount, Math.Max(1, value)); }

    /// <summary>Horizontal fills row by row, vertical column by column.</summary>
    public Axis StartAxis { get => startAxis; set => Set(ref startAxis, value); }

    public GridCorner StartCorner { get => startCorner; set => Set(ref startCorner, value); }

    public override void CalculateHorizontal()
    {
        base.CalculateHorizontal();
        var count = LayoutChildren.Count;
        var (least, preferred) = constraint switch
        {
            GridConstraint.FixedColumnCount => (constraintCount, constraintCount),
            GridConstraint.FixedRowCount => (Lines(count, constraintCount), Lines(count, constraintCount)),
            _ => (1, (int)MathF.Ceiling(MathF.Sqrt(count))),
        };
        SetLayoutInputForAxis(Length(least, Axis.Horizontal), Length(preferred, Axis.Horizontal), -1, Axis.Horizontal);
    }

    public override void CalculateVertical()
    {
        var count = LayoutChildren.Count;
        var rows = constraint switch
        {
            GridConstraint.FixedColumnCount => Lines(count, constraintCount),
            GridConstraint.FixedRowCount => constraintCount,
            _ => Lines(count, Fitting(Axis.Horizontal)),
        };
        var height = Length(rows, Axis.Vertical);
        SetLayoutInputForAxis(height, height, -1, Axis.Vertical);
    }

    public override void PlaceHorizontal() => SetCells(Axis.Horizontal);

    public override void PlaceVertical() => SetCells(Axis.Vertical);

    void SetCells(Axis axis)
    {
        var count = LayoutChildren.Count;
        if (count == 0)
            return;
        var (columns, rows) = constraint switch
        {
            GridConstraint.FixedColumnCount => (constraintCount, Lines(count, constraintCount)),
            GridConstraint.FixedRowCount => (Lines(count, constraintCount), constraintCount),
            _ => (Fitting(Axis.Horizontal), Fitting(Axis.Vertical)),
        };

        // The grid is aligned by the cells that are really filled.
        var perLine = startAxis == Axis.Horizontal ? columns : rows;
        var longest = Math.Min(perLine, count);
        var lines = constraint == GridConstraint.Flexible
            ? Math.Min(startAxis == Axis.Horizontal ? rows : columns, Lines(count, perLine))
            : Lines(count, perLine);
        var filled = (startAxis == Axis.Horizontal) == (axis == Axis.Horizontal) ? longest : lines;
        var size = cellSize[(int)axis];
        var gap = spacing[(int)axis];
        var start = GetStartOffset(axis, filled * size + (filled - 1) * gap);
        var mirrored = axis == Axis.Horizontal
            ? startCorner is GridCorner.UpperRight or GridCorner.LowerRight
            : startCorner is GridCorner.LowerLeft or GridCorner.LowerRight;
        for (var i = 0; i < count; i++)
        {
            var at = (startAxis == Axis.Horizontal) == (axis == Axis.Horizontal) ? i % perLine : i / perLine;
            if (mirrored)
                at = filled - 1 - at;
            SetChildAlongAxis(LayoutChildren[i], axis, start + at * (size + gap), size);
        }
    }

    /// <summary>How many cells the own size has room for.</summary>
    int Fitting(Axis axis)
    {
        var step = cellSize[(int)axis] + spacing[(int)axis];
        var room = RectTransform.Size[(int)axis] - GetPadding(axis) + spacing[(int)axis] + 0.001f;
        return step <= 0 ? int.MaxValue : Math.Max(1, (int)(room / step));
    }

    float Length(int cells, Axis axis) => GetPadding(axis) + (cellSize[(int)axis] + spacing[(int)axis]) * cells - spacing[(int)axis];

    static int Lines(int count, int perLine) => count == 0 ? 0 : (count - 1) / perLine + 1;
}
