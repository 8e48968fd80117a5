using System.Numerics;
using Harbinet.Engine;
using Zivazo;
using static Harbinet.Tests.Ui.Grids;

namespace Harbinet.Tests.Ui;

public sealed class GridTests : IDisposable
{
    public GridTests() => World.Reset();

    public void Dispose() => World.Reset();

    [Fact]
    public void OneOfSeveralObjectsIsShown()
    {
        var parent = SceneObject.Rect("styles");
        var styles = Enumerable.Range(0, 3).Select(i => SceneObject.Rect($"{i}", parent.Transform)).ToArray();
        var image = styles[1].AddComponent<Image>();
        var selector = parent.AddComponent<ActiveChildSelector>();
        Assert.Same(image, selector.Select<Image>());
        Assert.Equal([false, true, false], styles.Select(style => style.ActiveSelf));
        Assert.Same(styles[2], selector.Select(2));
        Assert.Equal([false, false, true], styles.Select(style => style.ActiveSelf));
        Assert.Null(selector.Select(-1));
        Assert.DoesNotContain(styles, style => style.ActiveSelf);
    }

    [Theory]
    [InlineData(GridCorner.UpperLeft, ChildAlignment.UpperCenter, 0, 0, 50)]
    [InlineData(GridCorner.UpperRight, ChildAlignment.UpperCenter, 200, 0, 50)]
    [InlineData(GridCorner.LowerLeft, ChildAlignment.LowerCenter, 0, 400, 350)]
    public void RowsOfTwoLengthsAreStaggered(GridCorner corner, ChildAlignment alignment, float firstLeft, float firstTop, float fourthTop)
    {
        var grid = Build<UnevenGridLayoutGroup>(new Vector2(300, 450), 8, it =>
        {
            (it.ElementsPerEvenIndexRow, it.ElementsPerOddIndexRow) = (3, 2);
            (it.CellSize, it.StartCorner, it.ChildAlignment) = (new Vector2(100, 50), corner, alignment);
        });
        Assert.Equal((firstLeft, firstTop, 100, 50), PlaceOf(grid, 0));
        Assert.Equal((corner == GridCorner.UpperRight ? 150 : 50, fourthTop, 100, 50), PlaceOf(grid, 3));
        var group = grid.GetComponent<UnevenGridLayoutGroup>()!;
        Assert.Equal([0, 0, 0, 1, 1, 2, 2, 2], Enumerable.Range(0, 8).Select(group.FindRowIndex));
        Assert.Equal(150, group.PreferredHeight);
    }
}
