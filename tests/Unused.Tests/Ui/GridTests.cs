using System.Numerics;
using Harbinet.Engine;
using Harbinet.Utils.UltimateGridLayout;
using Zivazo;
using static Harbinet.Tests.Ui.Grids;

namespace Harbinet.Tests.Ui;

public sealed class GridTests : IDisposable
{
    public GridTests() => World.Reset();

    public void Dispose() => World.Reset();

    [Fact]
    public void CellsShareTheRoomAndTheRestStandsInTheMiddle()
    {
        var grid = Build<UltimateGridLayout>(new Vector2(340, 260), 7, it =>
        {
            (it.elementArrangement, it.columns, it.centerElements) = (GridConstraint.FixedColumnCount, 3, true);
            (it.spacing, it.Padding) = (new Vector2(10, 20), new Padding(10));
        });
        // Columns are filled first; the seventh child stands in the middle of the last one.
        Assert.Equal((10, 10, 100, 200f / 3), PlaceOf(grid, 0));
        Assert.Equal(10 + 2 * (200f / 3 + 20), PlaceOf(grid, 2).Item2, 0.01);
        Assert.Equal(120, PlaceOf(grid, 3).Item1, 0.01);
        Assert.Equal(230, PlaceOf(grid, 6).Item1, 0.01);
        Assert.Equal(130 - 100f / 3, PlaceOf(grid, 6).Item2, 0.01);
    }

    [Theory]
    [InlineData(GridConstraint.Flexible, 1)]
    [InlineData(GridConstraint.FixedRowCount, 1)]
    [InlineData(GridConstraint.FixedColumnCount, 0)]
    public void OneCellFillsEverything(GridConstraint arrangement, int lines)
    {
        var grid = Build<UltimateGridLayout>(new Vector2(300, 200), 1, it =>
            (it.elementArrangement, it.rows, it.columns, it.spacing) = (arrangement, lines, lines, new Vector2(10)));
        Assert.Equal((0, 0, 300, 200), PlaceOf(grid, 0));
    }

    /// <summary>Also when the screen is closed before its content was laid out.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FreshContentIsSeenOnceItIsInPlace(bool closedAtOnce)
    {
        using var stage = new HeadlessStage();
        var container = SceneObject.Rect("container");
        var group = container.AddComponent<CanvasGroup>();
        container.AddComponent<DelayedLayoutRebuilder>(it => it.cGroup = group);
        Assert.Equal(0, group.Alpha);
        if (closedAtOnce)
            container.SetActive(false);
        else
            stage.Run(0.1);
        Assert.Equal(1, group.Alpha);
    }
}
