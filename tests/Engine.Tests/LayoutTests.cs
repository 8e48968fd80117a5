using System.Numerics;

namespace Harbinet.Tests;

public sealed class LayoutTests : IDisposable
{
    readonly RectTransform root;

    public LayoutTests()
    {
        World.Reset();
        root = SceneObject.Rect("root").RectTransform!;
        root.SetSize(new Vector2(400, 200));
    }

    public void Dispose() => World.Reset();

    /// <summary>Children as "min/preferred/flexible" widths; the result as "left+width" from the group's left edge.</summary>
    [Theory]
    [InlineData("0/100/-1 0/50/-1", false, ChildAlignment.UpperLeft, "10+100 120+50")]
    [InlineData("0/100/-1 0/50/-1", false, ChildAlignment.LowerRight, "220+100 330+50")]
    [InlineData("0/100/-1 0/50/-1", false, ChildAlignment.MiddleCenter, "115+100 225+50")]
    [InlineData("0/100/-1 0/50/-1", true, ChildAlignment.UpperLeft, "10+205 225+155")]
    [InlineData("0/100/1 0/50/3", false, ChildAlignment.UpperLeft, "10+152.5 172.5+207.5")]
    [InlineData("100/300/-1 100/200/-1", false, ChildAlignment.UpperLeft, "10+206.67 226.67+153.33")]
    [InlineData("300/300/-1 200/200/-1", false, ChildAlignment.UpperLeft, "10+300 320+200")]
    public void ARowSharesItsWidth(string children, bool expand, ChildAlignment alignment, string expected)
    {
        root.SceneObject.AddComponent<HorizontalLayoutGroup>(group =>
        {
            group.Padding = new Padding(10, 20, 5, 5);
            group.Spacing = 10;
            group.ChildAlignment = alignment;
            group.ChildForceExpandWidth = expand;
        });
        foreach (var child in children.Split(' '))
        {
            var sizes = Array.ConvertAll(child.Split('/'), float.Parse);
            SceneObject.Rect("child", root).AddComponent<LayoutElement>(element =>
                (element.MinWidth, element.PreferredWidth, element.FlexibleWidth) = (sizes[0], sizes[1], sizes[2]));
        }

        World.Step(0.01);

        Assert.Equal(expected,
            string.Join(' ',
                root.Children.Select(child => FormattableString.Invariant($"{Left(child):0.##}+{((RectTransform)child).Width:0.##}"))));
        Assert.All(root.Children, child => Assert.Equal(190, ((RectTransform)child).Height));
    }

    [Fact]
    public void NestedGroupsSettleInOnePassAndFollowTheirContent()
    {
        root.SceneObject.AddComponent<VerticalLayoutGroup>(group => group.ChildForceExpandHeight = false);
        root.SceneObject.AddComponent<ContentSizeFitter>().VerticalFit = FitMode.PreferredSize;
        var row = SceneObject.Rect("row", root);
        row.AddComponent<HorizontalLayoutGroup>();
        var tall = SceneObject.Rect("tall", row.Transform).AddComponent<LayoutElement>(element => element.PreferredHeight = 70);
        var hidden = SceneObject.Rect("hidden", root, active: false);
        hidden.AddComponent<LayoutElement>().PreferredHeight = 30;
        World.Step(0.01);
        Assert.Equal(70, root.Height);

        tall.PreferredHeight = 90;
        hidden.SetActive(true);
        Assert.Equal(70, root.Height);
        World.Step(0.01);
        Assert.Equal(120, root.Height);
        Assert.Equal(90, row.RectTransform!.Height);

        tall.IgnoreLayout = true;
        LayoutRebuilder.ForceRebuildImmediate(root);
        Assert.Equal(30, root.Height);
    }

    [Fact]
    public void AGroupWaitsForChildrenThatFitThemselves()
    {
        root.SceneObject.AddComponent<HorizontalLayoutGroup>(group =>
            (group.ChildControlWidth, group.ChildForceExpandWidth) = (false, false));
        var first = SceneObject.Rect("first", root);
        var text = first.AddComponent<LayoutElement>(element => element.PreferredWidth = 30);
        first.AddComponent<ContentSizeFitter>().HorizontalFit = FitMode.PreferredSize;
        var second = SceneObject.Rect("second", root);
        World.Step(0.01);
        Assert.Equal(30, Left(second.Transform));

        text.PreferredWidth = 90;
        World.Step(0.01);
        Assert.Equal(90, Left(second.Transform));
    }

    /// <summary>Cells of 100 x 50 with gaps of 10 in 400 x 200: the place of some child from the upper left, in cells.</summary>
    [Theory]
    [InlineData(GridConstraint.Flexible, 0, Axis.Horizontal, GridCorner.UpperLeft, 4, 1, 1)]
    [InlineData(GridConstraint.Flexible, 0, Axis.Vertical, GridCorner.UpperLeft, 4, 1, 1)]
    [InlineData(GridConstraint.FixedColumnCount, 2, Axis.Horizontal, GridCorner.UpperLeft, 4, 0, 2)]
    [InlineData(GridConstraint.FixedColumnCount, 2, Axis.Horizontal, GridCorner.UpperRight, 4, 1, 2)]
    [InlineData(GridConstraint.FixedRowCount, 2, Axis.Vertical, GridCorner.UpperLeft, 4, 2, 0)]
    [InlineData(GridConstraint.FixedColumnCount, 3, Axis.Horizontal, GridCorner.LowerLeft, 4, 1, 0)]
    public void AGridPlacesItsCells(GridConstraint constraint, int count, Axis start, GridCorner corner, int child, int column, int row)
    {
        root.SceneObject.AddComponent<GridLayoutGroup>(grid =>
        {
            (grid.CellSize, grid.Spacing) = (new Vector2(100, 50), new Vector2(10));
            (grid.Constraint, grid.ConstraintCount, grid.StartAxis, grid.StartCorner) = (constraint, Math.Max(1, count), start, corner);
        });
        for (var i = 0; i < 5; i++)
            SceneObject.Rect("cell", root);
        World.Step(0.01);

        var cell = (RectTransform)root.GetChild(child);
        Assert.Equal(new Vector2(100, 50), cell.Size);
        Assert.Equal(new Vector2(column * 110, row * 60), new Vector2(Left(cell), Top(cell)));
    }

    [Fact]
    public void AnUnchangedLayoutCostsNothing()
    {
        root.SceneObject.AddComponent<VerticalLayoutGroup>();
        SceneObject.Rect("child", root).AddComponent<LayoutElement>().PreferredHeight = 50;
        World.Run(0.1);
        World.DrawingDone();
        var before = GC.GetAllocatedBytesForCurrentThread();
        World.Run(0.1);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.False(World.DrawingNeeded);
    }

    static float Left(Transform child) =>
        child.TransformPoint(((RectTransform)child).Rect.Min).X - ((RectTransform)child.Parent!).Rect.XMin;

    static float Top(Transform child) => ((RectTransform)child.Parent!).Rect.YMax - child.TransformPoint(((RectTransform)child).Rect.Max).Y;
}
