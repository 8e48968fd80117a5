using System.Numerics;
using Harbinet.Engine;
using Harbinet.FoundationEngine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class SnappedScrollRectTests : IDisposable
{
    readonly HeadlessStage stage = new(1080, 1920);
    readonly ChooseTableScrollRect scroll;
    readonly RectTransform content;
    readonly List<string?> shown = [];

    /// <summary>Five tables, 300 from one to the next.</summary>
    public SnappedScrollRectTests()
    {
        new SceneObject("orientation").AddComponent<OrientationManager>();
        var view = SceneObject.Rect("view");
        view.RectTransform!.SetSize(new Vector2(300, 400));
        content = SceneObject.Rect("content", view.Transform).RectTransform!;
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (new Vector2(0, 0.5f), new Vector2(0, 0.5f), new Vector2(0, 0.5f));
        content.SizeDelta = new Vector2(1500, 400);
        content.AnchoredPosition = Vector2.Zero;
        var grid = content.SceneObject.AddComponent<GridLayoutGroup>(it =>
            (it.CellSize, it.Spacing) = (new Vector2(280, 400), new Vector2(20, 0)));
        for (var i = 0; i < 5; i++)
            SceneObject.Rect($"table {i}", content).AddComponent<ChooseTableButtonController>().CurrentTable =
                new GameTable(new() { shortCode = $"{i}" });
        scroll = view.AddComponent<ChooseTableScrollRect>(it => (it.Content, it.m_Grid, it.Vertical) = (content, grid, false));
        scroll.snapCompleted.AddListener(table => shown.Add(table?.ShortCode));
        stage.Run(0.1);
        scroll.Refresh(toFirst: true, instant: true);
        shown.Clear();
    }

    public void Dispose() => stage.Dispose();

    /// <summary>Halves go to the even cell; a throw carries half a cell further, on a wide screen only when it is fast.</summary>
    [Theory]
    [InlineData(-380, 0, false, 1)]
    [InlineData(-380, -2000, false, 2)]
    [InlineData(-380, -150, true, 1)]
    [InlineData(-380, -150, false, 2)]
    [InlineData(-450, 0, false, 2)]
    [InlineData(-750, 0, false, 2)]
    [InlineData(-1190, -2000, false, 4)]
    [InlineData(40, 2000, false, 0)]
    public void ComesToRestOnAWholeCellAndNamesItsTable(float x, float speed, bool landscape, int cell)
    {
        if (landscape)
            stage.Resize(1920, 1080);
        stage.Run(0.1);
        content.AnchoredPosition = new Vector2(x, 0);
        scroll.Velocity = new Vector2(speed, 0);
        var told = 0f;
        scroll.onEndDrag = target => told = target;
        scroll.Snap(toFirst: false, instant: false);
        stage.Run(0.5);
        Assert.Equal(-300 * cell, content.AnchoredPosition.X, 0.01);
        Assert.Equal(-cell, told);
        Assert.Equal([$"{cell}"], shown);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PressThatStopsARideEndsOnACellWhenLetGo(bool isAsked)
    {
        content.AnchoredPosition = new Vector2(-100, 0);
        if (isAsked)
            scroll.AutoScrollTo(4, 1);
        else
            scroll.Snap(toFirst: false, instant: false);
        stage.Run(0.03);
        scroll.OnPotentialDrag(new PointerEvent());
        var stopped = content.AnchoredPosition.X;
        stage.Run(0.3);
        Assert.Equal(stopped, content.AnchoredPosition.X, 0.01);
        Assert.NotEqual(0, stopped);

        scroll.OnPointerExit(new PointerEvent());
        stage.Run(0.3);
        Assert.Equal(0, content.AnchoredPosition.X, 0.01);
    }

    [Fact]
    public void LastCellStaysInFrontInAWideViewToo()
    {
        scroll.RectTransform.SetSize(new Vector2(900, 400));
        scroll.Refresh(toFirst: true, instant: true);
        scroll.AutoScrollTo(4, 0.1f);
        stage.Run(1);
        Assert.Equal(-1200, content.AnchoredPosition.X, 0.01);
        Assert.Equal("4", shown[^1]);
    }

    [Fact]
    public void BeforeItIsMeasuredItIsAPlainScrollView()
    {
        var plain = SceneObject.Rect("plain").AddComponent<SnappedScrollRect>();
        plain.Content = SceneObject.Rect("its content", plain.Transform).RectTransform;
        plain.Content!.AnchoredPosition = new Vector2(-40, 0);
        plain.Snap(toFirst: false, instant: true);
        Assert.Equal(-40, plain.Content.AnchoredPosition.X);
        Assert.Equal(0, plain.AddForceImpulse());
    }
}
