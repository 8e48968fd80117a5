namespace Zivazo;

/// <summary>A grid whose rows hold two numbers of cells by turns, such as a staggered board. Each row is aligned by itself.</summary>
public class UnevenGridLayoutGroup : LayoutGroup
{
    int elementsPerEvenIndexRow = 1;
    int elementsPerOddIndexRow = 1;
    GridCorner startCorner;
    Vector2 cellSize = new(100);
    Vector2 cellSpacing;

    /// <summary>Cells of the first, third and fifth row.</summary>
    public int ElementsPerEvenIndexRow { get => elementsPerEvenIndexRow; set => Set(ref elementsPerEvenIndexRow, Math.Max(1, value)); }

    /// <summary>Cells of the second, fourth and sixth row.</summary>
    public int ElementsPerOddIndexRow { get => elementsPerOddIndexRow; set => Set(ref elementsPerOddIndexRow, Math.Max(1, value)); }

    public GridCorner StartCorner { get => startCorner; set => Set(ref startCorner, value); }

    public Vector2 CellSize { get => cellSize; set => Set(ref cellSize, value); }

    public Vector2 CellSpacing { get => cellSpacing; set => Set(ref cellSpacing, value); }

    int PerPair => elementsPerEvenIndexRow + elementsPerOddIndexRow;

    public int FindRowIndex(int index) => index / PerPair * 2 + (index % PerPair >= elementsPerEvenIndexRow ? 1 : 0);

    public override void CalculateHorizontal()
    {
        base.CalculateHorizontal();
        SetLayoutInputForAxis(
            Length(Math.Min(elementsPerEvenIndexRow, elementsPerOddIndexRow)),
            Length(Math.Max(elementsPerEvenIndexRow, elementsPerOddIndexRow)), -1, Axis.Horizontal);

        float Length(int cells) => (cellSize.X + cellSpacing.X) * cells + Padding.Horizontal - cellSpacing.X;
    }

    public override void CalculateVertical()
    {
        var rows = LayoutChildren.Count == 0 ? 0 : FindRowIndex(LayoutChildren.Count - 1) + 1;
        var height = Padding.Vertical + (rows == 0 ? 0 : (cellSize.Y + cellSpacing.Y) * rows - cellSpacing.Y);
        SetLayoutInputForAxis(height, height, -1, Axis.Vertical);
    }

    public override void PlaceHorizontal() => SetCellsAlongAxis((int)Axis.Horizontal);

    public override void PlaceVertical() => SetCellsAlongAxis((int)Axis.Vertical);

    protected virtual void SetCellsAlongAxis(int axis)
    {
        if (axis == (int)Axis.Horizontal)
        {
            foreach (var child in LayoutChildren)
            {
                child.AnchorMin = child.AnchorMax = new Vector2(0, 1);
                child.SizeDelta = cellSize;
            }

            return;
        }

        var isRight = startCorner is GridCorner.UpperRight or GridCorner.LowerRight;
        var isLower = startCorner is GridCorner.LowerLeft or GridCorner.LowerRight;
        var top = GetStartOffset(Axis.Vertical, -cellSpacing.Y);
        var inRow = 0;
        for (var i = 0; i < LayoutChildren.Count; i++)
        {
            var row = FindRowIndex(i);
            var length = row % 2 == 0 ? elementsPerEvenIndexRow : elementsPerOddIndexRow;
            var left = GetStartOffset(Axis.Horizontal, cellSize.X * length + cellSpacing.X * (length - 1));
            var column = isRight ? length - inRow - 1 : inRow;
            SetChildAlongAxis(LayoutChildren[i], Axis.Horizontal, left + (cellSize.X + cellSpacing.X) * column, cellSize.X);
            SetChildAlongAxis(
                LayoutChildren[i], Axis.Vertical, top + (cellSize.Y + cellSpacing.Y) * (isLower ? -row - 1 : row), cellSize.Y);
            inRow = (inRow + 1) % length;
        }
    }
}
