namespace Harbinet.Ui;

public static partial class Kit
{
    /// <summary>Its children share the width in so many columns, from the top down; they are square as far as that height allows.</summary>
    public static Element Grid(int columns, float tallest, float gap = Theme.ButtonGap) => Area().Named("Grid")
        .With<GridLayoutGroup>(grid =>
            (grid.Constraint, grid.ConstraintCount, grid.Spacing) = (GridConstraint.FixedColumnCount, columns, new Vector2(gap)))
        .With<CellsFollowWidth>(cells => cells.Tallest = tallest)
        // Or the cells of a wider window would keep the grid from getting narrower.
        .Layout(width: 0, flexibleWidth: 1);

    /// <summary>Completes a grid's last row.</summary>
    public static Element EmptyCell() => Picture("ui/well", Color.White.WithAlpha(0.45f)).Named("empty");
}

public sealed class CellsFollowWidth : Component
{
    public float Tallest { get; set; }

    protected override void OnEnable() => OnRectChanged();

    protected override void OnRectChanged()
    {
        var grid = GetComponent<GridLayoutGroup>()!;
        var width = MathF.Max(0, (RectTransform.Width + grid.Spacing.X) / grid.ConstraintCount - grid.Spacing.X - 0.01f);
        grid.CellSize = new Vector2(width, MathF.Min(width, Tallest));
    }
}
