using System.Numerics;
using com.Harbinet.Layout;
using Harbinet.Engine;

namespace Harbinet.Tests.Ui;

public sealed class SnappedScrollTests : IDisposable
{
    readonly HeadlessStage stage = new(1000, 1000);

    public void Dispose() => stage.Dispose();

    /// <summary>A list in the middle of the screen, 900 x 900, with 30 between its items.</summary>
    SnappedScroll Build(int items, ScrollDirection direction = ScrollDirection.Horizontal, Action<SnappedScroll>? setUp = null)
    {
        var canvas = SceneObject.Rect("canvas");
        canvas.AddComponent<Canvas>();
        var view = SceneObject.Rect("list", canvas.Transform);
        view.RectTransform!.SetSize(new Vector2(900));
        view.AddComponent<Image>();
        var isVertical = direction == ScrollDirection.Vertical;
        var content = SceneObject.Rect("content", view.Transform);
        content.RectTransform!.AnchorMin = isVertical ? new Vector2(0, 1) : Vector2.Zero;
        content.RectTransform.AnchorMax = isVertical ? Vector2.One : new Vector2(0, 1);
        content.RectTransform.Pivot = isVertical ? new Vector2(0.5f, 1) : new Vector2(0, 0.5f);
        content.RectTransform.SizeDelta = Vector2.Zero;
        HorizontalOrVerticalLayoutGroup group =
            isVertical ? content.AddComponent<VerticalLayoutGroup>() : content.AddComponent<HorizontalLayoutGroup>();
        group.Spacing = 30;
        content.AddComponent<ContentSizeFitter>(fitter => (fitter.HorizontalFit, fitter.VerticalFit) = isVertical
            ? (FitMode.Unconstrained, FitMode.PreferredSize)
            : (FitMode.PreferredSize, FitMode.Unconstrained));
        for (var i = 0; i < items; i++)
            SceneObject.Rect($"item {i}", content.Transform);
        view.AddComponent<ScrollRect>(scroll =>
            (scroll.Content, scroll.Horizontal, scroll.Vertical) = (content.RectTransform, !isVertical, isVertical));
        var snapped = view.AddComponent<SnappedScroll>(it =>
        {
            (it.direction, it.itemsVisibleAtOnce) = (direction, 3);
            setUp?.Invoke(it);
        });
        stage.Run(0.2);
        return snapped;
    }

    void AssertCentered(string item)
    {
        var at = stage.Find(item).Transform.Position;
        Assert.Equal(500, at.X, 1.0);
        Assert.Equal(500, at.Y, 1.0);
    }

    [Fact]
    public void EndItemsHaveRoomToStandInTheMiddle()
    {
        var list = Build(5);
        Assert.Equal(270, stage.Find("item 0").RectTransform!.Width, 0.01);
        Assert.Equal((315, 315), (list.ListContainerLayoutPadding.Left, list.ListContainerLayoutPadding.Right));
        list.Snap(4, instant: true);
        AssertCentered("item 4");
        // The game may be paused while the list already stands where it is asked to go.
        list.Snap(4, instant: false);
        stage.Step(0);
        AssertCentered("item 4");
        list.Snap(0, instant: false);
        stage.Run(1);
        AssertCentered("item 0");
    }

    /// <summary>A quick flick turns one page, a slow or short one falls back, and the ends hold.</summary>
    [Theory]
    [InlineData(ScrollDirection.Horizontal, 2, -120, 0.1, 3)]
    [InlineData(ScrollDirection.Horizontal, 2, 120, 0.1, 1)]
    [InlineData(ScrollDirection.Horizontal, 4, -120, 0.1, 4)]
    [InlineData(ScrollDirection.Horizontal, 2, -120, 0.5, 2)]
    [InlineData(ScrollDirection.Horizontal, 2, -90, 0.1, 2)]
    [InlineData(ScrollDirection.Horizontal, 2, -560, 0.5, 4)]
    [InlineData(ScrollDirection.Vertical, 2, -120, 0.1, 3)]
    [InlineData(ScrollDirection.Vertical, 2, 120, 0.1, 1)]
    public void ContentFollowsTheFlick(ScrollDirection direction, int from, float by, double seconds, int to)
    {
        var list = Build(5, direction);
        list.Snap(from, instant: true);
        stage.Drag("list", direction == ScrollDirection.Horizontal ? new Vector2(by, 0) : new Vector2(0, by), seconds);
        stage.Run(1);
        Assert.Equal(to, list.CurrentPage());
        AssertCentered(list.ActiveChildren[to].Name);
    }

    [Theory]
    [InlineData(ScrollDirection.Horizontal)]
    [InlineData(ScrollDirection.Vertical)]
    public void ListThatFitsStandsInTheMiddleAsAWhole(ScrollDirection direction)
    {
        var list = Build(2, direction, it => it.forceScrollable = false);
        Assert.True(list.ScrollLocked());
        Assert.Equal(0, list.CurrentPage());
        Assert.Equal(1000, stage.Find("item 0").Transform.Position.X + stage.Find("item 1").Transform.Position.X, 1.0);
        Assert.Equal(1000, stage.Find("item 0").Transform.Position.Y + stage.Find("item 1").Transform.Position.Y, 1.0);
    }

    /// <summary>The items stand where the scene has put them, with no room beside the first and the last.</summary>
    [Theory]
    [InlineData(2, false, 0, 350)]
    [InlineData(2, true, 1, 500)]
    [InlineData(5, false, 4, 500)]
    public void ListWithoutALayoutComesToRestInTheMiddleToo(int items, bool forced, int page, float x)
    {
        var view = SceneObject.Rect("list", SceneObject.Rect("canvas").Transform);
        view.Transform.Parent!.SceneObject.AddComponent<Canvas>();
        view.RectTransform!.SetSize(new Vector2(900));
        var content = SceneObject.Rect("content", view.Transform).RectTransform!;
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (new Vector2(0, 0.5f), new Vector2(0, 0.5f), new Vector2(0, 0.5f));
        content.SizeDelta = new Vector2(300 * items, 300);
        for (var i = 0; i < items; i++)
            SceneObject.Rect($"item {i}", content).RectTransform!.AnchoredPosition = new Vector2(300 * i - 150 * (items - 1), 0);
        view.AddComponent<ScrollRect>(scroll => (scroll.Content, scroll.Vertical) = (content, false));
        var list = view.AddComponent<SnappedScroll>(it => (it.autoLayoutItems, it.forceScrollable) = (false, forced));
        stage.Run(0.2);
        list.Snap(page, instant: false);
        stage.Run(1);
        Assert.Equal(x, stage.Find($"item {page}").Transform.Position.X, 1.0);
    }

    [Fact]
    public void LastRequestBeforeTheStartWins()
    {
        var told = new List<string>();
        var list = Build(5, setUp: it =>
        {
            it.OnSnap.AddListener((page, item) => told.Add($"on {page}"));
            it.OnUnsnap.AddListener((page, item) => told.Add($"off {page}"));
            it.Snap(1, instant: true);
            it.Snap(3, instant: true);
        });
        AssertCentered("item 3");
        Assert.Equal("on 3", told[0]);

        told.Clear();
        list.Snap(2, instant: false);
        Assert.Equal(["off 3"], told);
        stage.Run(1);
        Assert.Equal(["off 3", "on 2"], told);
        list.Snap(7, instant: true);
        list.SnapInstant(stage.Find("canvas"));
        Assert.Equal(2, told.Count);
    }

    [Fact]
    public void OnlyTheOwnerOpensALock()
    {
        var list = Build(5);
        list.Snap(2, instant: true);
        var (owner, other) = (new SceneObject("owner"), new SceneObject("other"));
        list.Lock(owner);
        list.Lock(other);
        list.Unlock(other);
        Assert.False(list.NextScreen(instant: true));
        stage.Drag("list", new Vector2(-120, 0), 0.1);
        stage.Run(0.5);
        Assert.Equal(2, list.CurrentPage());
        AssertCentered("item 2");

        list.Unlock(owner);
        Assert.True(list.NextScreen(instant: true));
        list.Lock(owner);
        EngineObject.DestroyImmediate(owner);
        stage.Step();
        stage.Drag("list", new Vector2(-120, 0), 0.1);
        stage.Run(0.5);
        Assert.Equal(4, list.CurrentPage());
    }

    /// <summary>The list doesn't hear when the hand lets go, and must not stay between two pages.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ListThatIsTakenFromTheHandEndsOnAPage(bool locked)
    {
        var list = Build(5);
        list.Snap(2, instant: true);
        PointerInput.Move(500, 500);
        PointerInput.Press();
        foreach (var x in new[] { 480, 250 })
        {
            PointerInput.Move(x, 500);
            stage.Step();
        }

        if (locked)
            list.Lock(list);
        else
            list.SceneObject.SetActive(false);
        PointerInput.Release();
        stage.Step();
        list.SceneObject.SetActive(true);
        stage.Run(0.5);
        AssertCentered("item 3");
    }

    [Fact]
    public void WheelTurnsOnePageForEachNotch()
    {
        var list = Build(5);
        list.Snap(2, instant: true);
        PointerInput.Move(500, 500);
        PointerInput.Scroll(0, -PointerInput.PixelsPerNotch);
        stage.Run(0.5);
        AssertCentered("item 3");
    }

    [Fact]
    public void HiddenItemsAreNoPages()
    {
        var list = Build(5);
        var changes = 0;
        list.ItemsChanged += (_, _) => changes++;
        stage.Run(0.1);
        Assert.Equal(0, changes);
        stage.Find("item 1").SetActive(false);
        stage.Run(0.1);
        Assert.Equal(4, list.ActiveChildren.Count);
        Assert.True(changes > 0);
        list.Snap(1, instant: true);
        AssertCentered("item 2");

        list.Snap(3, instant: true);
        stage.Find("item 4").SetActive(false);
        stage.Run(0.5);
        Assert.Equal(2, list.CurrentPage());
        AssertCentered("item 3");
    }
}
