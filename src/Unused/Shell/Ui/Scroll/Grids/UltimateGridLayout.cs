/*
 * Arranges children in equal cells, in a fixed number of rows or columns or in a square. The two
 * Calculate methods report sizes from the cell size found so far. PlaceVertical then settles the
 * counts, divides the room into a new cellSize and positions the children on both axes. The fields
 * rows, columns and cellSize are therefore results as well as inputs, and a later calculation
 * starts from what the last placement left in them.
 */
namespace Harbinet.Utils.UltimateGridLayout;

/// <summary>A grid whose cells share all of a container's room. An incomplete last row or column can stand in the middle.</summary>
public sealed class UltimateGridLayout : LayoutGroup
{
    /// <summary>Forgives what is lost in dividing.</summary>
    const float Tolerance = 0.001f;

    /// <summary>The rectangle that the cells fill; the own one when there is none.</summary>
    public RectTransform? container;

    public GridConstraint elementArrangement;

    /// <summary>Whether a flexible grid fills its rows or its columns first.</summary>
    public Axis fillPriority;

    /// <summary>Given for a fixed number of rows, otherwise found.</summary>
    public int rows = 1;

    /// <inheritdoc cref="rows"/>
    public int columns = 1;

    /// <summary>Found when the grid is laid out.</summary>
    public Vector2 cellSize = new(100);

    public Vector2 spacing;
    public bool centerElements;

    /// <summary>
    /// With 2 fixed rows and 5 children there are 3 columns, and children 0 to 2 fill the first
    /// row. With 2 fixed columns the children instead run down the first column before starting the
    /// second.
    /// </summary>
    bool FillsRows => elementArrangement == GridConstraint.FixedRowCount
        || (elementArrangement == GridConstraint.Flexible && fillPriority == Axis.Horizontal);

    public override void CalculateHorizontal()
    {
        base.CalculateHorizontal();
        var count = LayoutChildren.Count;
        // Both values count columns. Fixed rows derive them from the children, so 5 in 2 rows need
        // 3; a flexible grid accepts 1 but prefers the side of a square.
        var (least, preferred) = elementArrangement switch
        {
            GridConstraint.FixedRowCount => (Lines(count, rows), Lines(count, rows)),
            GridConstraint.FixedColumnCount => (columns, columns),
            _ => (1, SquareSide(count)),
        };
        SetLayoutInputForAxis(Length(least, Axis.Horizontal), Length(preferred, Axis.Horizontal), -1, Axis.Horizontal);
    }

    public override void CalculateVertical()
    {
        var count = LayoutChildren.Count;
        var lines = elementArrangement switch
        {
            GridConstraint.FixedRowCount => rows,
            GridConstraint.FixedColumnCount => Lines(count, columns),
            _ => Lines(count, Fitting()),
        };
        var height = Length(lines, Axis.Vertical);
        SetLayoutInputForAxis(height, height, -1, Axis.Vertical);
    }

    public override void PlaceHorizontal()
    {
        foreach (var child in LayoutChildren)
        {
            child.AnchorMin = child.AnchorMax = new Vector2(0, 1);
            child.SizeDelta = cellSize;
        }
    }

    public override void PlaceVertical()
    {
        var count = LayoutChildren.Count;
        // An empty grid would get 0 rows or columns, which the divisions below cannot take.
        if (count == 0)
            return;
        CountCells(count);
        var room = (container.OrNull() ?? RectTransform).Size - new Vector2(Padding.Horizontal, Padding.Vertical);
        // Needs the counts just found. Three columns have two gaps, so a room of 320 with a
        // spacing of 10 gives cells of (320 - 20) / 3 = 100.
        cellSize = (room - spacing * new Vector2(columns - 1, rows - 1)) / new Vector2(columns, rows);

        var perLine = FillsRows ? columns : rows;
        var rest = count % perLine;
        // Half of the room that the last line leaves free. Two cells of 100 with a spacing of 10
        // in 320 start at (320 - 220 + 10) / 2 = 55. Only the part along the line is used below.
        var indent = centerElements && rest != 0 ? (room - (cellSize + spacing) * rest + spacing) / 2 : Vector2.Zero;
        for (var i = 0; i < count; i++)
        {
            var (line, place) = (i / perLine, i % perLine);
            var at = (cellSize + spacing) * (FillsRows ? new Vector2(place, line) : new Vector2(line, place));
            if (i >= count - rest)
                at += FillsRows ? indent with { Y = 0 } : indent with { X = 0 };
            SetChildAlongAxis(LayoutChildren[i], Axis.Horizontal, Padding.Left + at.X, cellSize.X);
            SetChildAlongAxis(LayoutChildren[i], Axis.Vertical, Padding.Top + at.Y, cellSize.Y);
        }
    }

    /// <summary>
    /// Settles rows and columns for placing. A fixed count is raised to at least 1 and the other
    /// follows from it; a flexible grid becomes square, so 5 children get 3 by 3.
    /// </summary>
    void CountCells(int count)
    {
        switch (elementArrangement)
        {
            case GridConstraint.FixedRowCount:
                rows = Math.Max(1, rows);
                columns = Lines(count, rows);
                break;
            case GridConstraint.FixedColumnCount:
                columns = Math.Max(1, columns);
                rows = Lines(count, columns);
                break;
            case GridConstraint.Flexible:
                rows = columns = SquareSide(count);
                break;
            default:
                throw new InvalidOperationException($"'{Name}' has the arrangement {elementArrangement}; 0, 1 and 2 are known.");
        }
    }

    /// <summary>How many cells of the present size the own width has room for.</summary>
    int Fitting()
    {
        var step = cellSize.X + spacing.X;
        // A row of n cells has one gap fewer than n, so one spacing is added before dividing: a
        // width of 320 with a step of 110 gives 330 / 110 = 3. Tolerance keeps a rounding loss
        // from turning that into 2. A step of zero or less puts everything on one line.
        return step <= 0 ? int.MaxValue : Math.Max(1, (int)((RectTransform.Width - Padding.Horizontal + spacing.X + Tolerance) / step));
    }

    /// <summary>
    /// Three cells of 100 with a spacing of 10 and a padding of 20 take 330 + 20 - 10 = 340.
    /// </summary>
    float Length(int cells, Axis axis) => (cellSize + spacing)[(int)axis] * cells + GetPadding(axis) - spacing[(int)axis];

    /// <summary>
    /// Division rounded up: 7 children at 3 a line give 6 / 3 + 1 = 3 lines. A perLine below 1
    /// counts as 1.
    /// </summary>
    static int Lines(int count, int perLine) => count == 0 ? 0 : (count - 1) / Math.Max(1, perLine) + 1;

    static int SquareSide(int count) => (int)MathF.Ceiling(MathF.Sqrt(count));
}
