using System.Numerics;
using Harbinet.Engine;
using Harbinet.FoundationEngine;

namespace Harbinet.Tests.Ui;

public sealed class LayoutHelperTests : IDisposable
{
    readonly HeadlessStage stage = new(1080, 1920);

    public void Dispose() => stage.Dispose();

    [Theory]
    // Widths of the children; "a" and "b" stay together. Each row of the answer is one row of the layout.
    [InlineData(0, "100 100 100", "0,0 110,0 | 0,-30")]
    [InlineData(1, "100 100", "0,0 | 0,-30")]
    [InlineData(0, "400 100", "0,0 | 0,-30")]
    [InlineData(0, "100 100a 100b", "0,0 | 0,-30 110,-30")]
    public void ChildrenFlowIntoRows(int maxColumns, string children, string expected)
    {
        var box = Box(new Vector2(300, 200), children, layout =>
        {
            layout.maxColumns = maxColumns;
            layout.spacing = new Vector2(10);
        });
        var rows = box.Children.Cast<RectTransform>().Select(child => child.AnchoredPosition).GroupBy(place => place.Y)
            .Select(row => string.Join(' ', row.Select(place => $"{place.X},{place.Y}")));
        Assert.Equal(expected, string.Join(" | ", rows));
    }

    [Fact]
    public void RowsSitWhereTheAnchorSaysAndFollowTheContainer()
    {
        var box = Box(new Vector2(300, 200), "200 200", layout =>
        {
            layout.spacing = new Vector2(0, 10);
            layout.anchor = new FlexibleLayout.LayoutAnchor
            {
                vertical = FlexibleLayout.Vertical.Middle,
                horizontal = FlexibleLayout.Horizontal.Center
            };
        });
        Assert.Equal([new Vector2(50, -75), new Vector2(50, -105)], Places());
        box.SizeDelta = new Vector2(500, 100);
        stage.Step();
        Assert.Equal([new Vector2(50, -40), new Vector2(250, -40)], Places());

        IEnumerable<Vector2> Places() => box.Children.Cast<RectTransform>().Select(child => child.AnchoredPosition);
    }

    [Fact]
    public void RectangleStretchesUpToItsLargestSize()
    {
        var parent = SceneObject.Rect("parent").RectTransform!;
        parent.SizeDelta = new Vector2(1080, 100);
        var panel = SceneObject.Rect("panel", parent).RectTransform!;
        panel.SceneObject.AddComponent<MaxSize>(limit =>
        {
            limit.applyX = true;
            limit.anchorMax = Vector2.One;
            limit.maxSize = new Vector2(600);
            limit.maxAnchoredPosition = new Vector2(20);
        });
        Assert.Equal((600, 20, 100), (panel.Width, panel.AnchoredPosition.X, panel.Height));
        parent.SizeDelta = new Vector2(400, 100);
        stage.Step();
        Assert.Equal((400, 0, 100), (panel.Width, panel.AnchoredPosition.X, panel.Height));
    }

    [Fact]
    public void CellsAndContentsFollowTheirContainers()
    {
        var grid = SceneObject.Rect("grid")
            .AddComponent<AdaptiveGridLayout>(own => (own.Constraint, own.ConstraintCount) = (GridConstraint.FixedColumnCount, 3));
        grid.RectTransform.SizeDelta = new Vector2(900, 500);
        var window = SceneObject.Rect("window").RectTransform!;
        window.SizeDelta = new Vector2(400, 600);
        var content = SceneObject.Rect("content", window).RectTransform!;
        window.SceneObject.AddComponent<CenteredScrollRect>(scroll =>
            (scroll.Content, scroll.Viewport, scroll.Horizontal) = (content, window, false));
        stage.Step();
        Assert.Equal((new Vector2(300, 100), 598), (grid.CellSize, content.GetComponent<LayoutElement>()!.MinHeight));
    }

    [Fact]
    public void JoinedRectangleLiesOverItsSource()
    {
        var canvas = SceneObject.Rect("canvas").RectTransform!;
        canvas.SceneObject.AddComponent<Canvas>();
        canvas.SceneObject.AddComponent<CanvasScaler>().ReferenceResolution = new Vector2(540, 960);
        var source = SceneObject.Rect("source", canvas).RectTransform!;
        (source.Pivot, source.AnchoredPosition, source.SizeDelta) = (Vector2.Zero, new Vector2(30, 40), new Vector2(50, 60));
        var elsewhere = SceneObject.Rect("elsewhere", canvas).RectTransform!;
        elsewhere.AnchoredPosition = new Vector2(-100);
        var follower = SceneObject.Rect("follower", elsewhere).RectTransform!;
        follower.SceneObject.AddComponent<JoinedRectTransform>(joined => joined.source = source);
        source.AnchoredPosition += new Vector2(7);
        stage.Step();

        Span<Vector2> wanted = stackalloc Vector2[4], found = stackalloc Vector2[4];
        source.GetWorldCorners(wanted);
        follower.GetWorldCorners(found);
        Assert.Equal(wanted.ToArray(), found.ToArray());
    }

    static RectTransform Box(Vector2 size, string children, Action<FlexibleLayout> setUp)
    {
        var box = SceneObject.Rect("box").RectTransform!;
        box.SizeDelta = size;
        var together = new FlexibleLayout.KeepTogether();
        foreach (var child in children.Split(' '))
        {
            var rect = SceneObject.Rect(child, box).RectTransform!;
            rect.SizeDelta = new Vector2(float.Parse(child.TrimEnd('a', 'b')), 20);
            if (char.IsLetter(child[^1]))
                together.elements.Add(rect);
        }

        box.SceneObject.AddComponent<FlexibleLayout>(layout =>
        {
            layout.keepTogether.Add(together);
            setUp(layout);
        });
        return box;
    }
}
