using System.Numerics;
using com.Harbinet.Layout;
using Harbinet.Engine;
using Harbinet.Scripts.SpriteRendererUI;
using Harbinet.Ui.Kit;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class ScrollHelperTests : IDisposable
{
    readonly HeadlessStage stage = new(1000, 1000);

    public ScrollHelperTests() => Preferences.UseMemory();

    public void Dispose() => stage.Dispose();

    sealed class Rows : IRecyclingListDelegate
    {
        public readonly HashSet<RecyclingCell> Made = [];
        readonly Element template = Kit.Area().With<RecyclingCell>();

        public int GetCellCount(RecyclingList list) => 10_000;

        public float GetCellSize(RecyclingList list, int dataIndex) => 90;

        public RecyclingCell GetCell(RecyclingList list, int dataIndex, int cellIndex)
        {
            var cell = list.GetCell<RecyclingCell>(template);
            Made.Add(cell);
            return cell;
        }
    }

    [Fact]
    public void LongListNeedsNoMoreRowsThanFit()
    {
        var canvas = SceneObject.Rect("canvas");
        canvas.AddComponent<Canvas>();
        var view = Kit.ScrollView(Axis.Vertical, 0)(canvas.Transform);
        var rows = new Rows();
        var list = view.AddComponent<CustomLayoutRecyclingList>(it => it.Spacing = 10);
        list.Delegate = rows;
        stage.Step();
        Assert.Equal("content", list.ScrollRect.Content!.Name, ignoreCase: true);
        for (var position = 0f; position < list.ScrollSize; position += 1375)
        {
            list.ScrollPosition = position;
            stage.Step();
            Assert.Equal((int)(position / 100), list.ActiveCells[0].DataIndex);
        }

        Assert.InRange(rows.Made.Count, 10, 12);
    }

    /// <summary>The canvas is twice as large as its units, which must not count.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(100, 0.5)]
    [InlineData(-150, 0.25)]
    [InlineData(230, 0)]
    public void ElementsTellHowNearTheMiddleTheyAre(float away, float expected)
    {
        var canvas = SceneObject.Rect("canvas");
        canvas.AddComponent<Canvas>(it => it.ScaleFactor = 2);
        var view = SceneObject.Rect("view", canvas.Transform);
        view.RectTransform!.SetSize(new Vector2(400));
        var element = SceneObject.Rect("element", view.Transform);
        element.RectTransform!.AnchoredPosition = new Vector2(away, 300);
        var scroll = view.AddComponent<ScrollRect>(it => (it.Viewport, it.Vertical) = (view.RectTransform, false));
        element.AddComponent<TextLabel>();
        element.AddComponent<ScrollPositionFontSizeLerp>(it => (it.startSize, it.endSize, it.onDisable) = (10, 13, -1));
        element.AddComponent<ScrollPositionScaleLerp>(it => it.startScale = Vector3.Zero);
        var lerp = element.AddComponent<ScrollPositionLerp>();
        lerp.FillListeners();
        stage.Step();
        Assert.Equal(expected, element.Transform.LocalScale.X, 0.001);
        // 11.5 goes to the even size.
        Assert.Equal(MathF.Round(10 + 3 * expected), element.GetComponent<TextLabel>()!.FontSize);

        scroll.Enabled = false;
        stage.Step();
        Assert.Equal(1, element.Transform.LocalScale.X);
        lerp.Enabled = false;
        Assert.Equal((0, 13), (element.Transform.LocalScale.X, element.GetComponent<TextLabel>()!.FontSize));
    }

    [Fact]
    public void BackgroundIsRememberedForItsRank()
    {
        var background = SceneObject.Rect("background").AddComponent<BackgroundScroller>();
        var picture = background.SceneObject.AddComponent<SpriteRendererUIAdapter>();
        background.SetRank(3, bottom: false);
        var first = background.ScrollAmount;
        Assert.Equal(first, Preferences.GetFloat("[BackgroundScroller] Rank Shift3False"));
        background.ScrollAmount = 1.25f;
        Assert.Equal(new Color(0.2f, 0.5f, 0, 1), picture.color);
        background.SetRank(3, bottom: true);
        background.SetRank(3, bottom: false);
        Assert.Equal(0.25f, background.ScrollAmount);
    }

    /// <summary>A list of 200 x 400 in a window of 200 x 300 that gives 20 at the top and 50 at the bottom.</summary>
    [Theory]
    [InlineData(-300, 0.5, -20, 0)]
    [InlineData(300, 0.5, 150, 0)]
    [InlineData(0, 0.05, 0, 1)]
    [InlineData(0, 0.2, 0, 0)]
    public void RowsCanBeTappedAndPulledAsFarAsTheListGives(float pull, double seconds, float place, int taps)
    {
        var canvas = SceneObject.Rect("canvas");
        canvas.AddComponent<Canvas>();
        var view = SceneObject.Rect("view", canvas.Transform);
        view.RectTransform!.SetSize(new Vector2(200, 300));
        var content = SceneObject.Rect("content", view.Transform).RectTransform!;
        content.AnchorMin = content.AnchorMax = content.Pivot = new Vector2(0.5f, 1);
        content.SetSize(new Vector2(200, 400));
        content.AnchoredPosition = Vector2.Zero;
        var list = view.AddComponent<ElasticScrollRectClamp>(it =>
            (it.Content, it.Horizontal, it.MovementType, it.TopLimit, it.BotLimit) = (content, false, MovementType.Unrestricted, 20, 50));
        var row = SceneObject.Rect("row", content);
        row.RectTransform!.SetSize(new Vector2(200));
        row.AddComponent<Image>();
        var tapped = 0;
        row.AddComponent<UserInputScollClickHandler>(it => it.scroll = list).onClick.AddListener(() => tapped++);
        stage.Step();

        PointerInput.Move(500, 500);
        PointerInput.Press();
        stage.Step();
        foreach (var share in new[] { 0.1f, 1 })
        {
            PointerInput.Move(500, 500 - pull * share);
            stage.Step(seconds / 2);
        }

        Assert.Equal(place, content.AnchoredPosition.Y, 0.01);
        PointerInput.Release();
        stage.Step();
        Assert.Equal(taps, tapped);
    }

    [Fact]
    public void ScrollsAnElementIntoTheMiddle()
    {
        var view = SceneObject.Rect("view");
        view.RectTransform!.SetSize(new Vector2(200, 300));
        var content = SceneObject.Rect("content", view.Transform).RectTransform!;
        content.SetSize(new Vector2(200, 1000));
        var scroll = view.AddComponent<ScrollRect>(it => (it.Content, it.Horizontal) = (content, false));
        content.SceneObject.AddComponent<VerticalLayoutGroup>();
        stage.Step();
        // A list that was only just filled has not been laid out yet.
        var rows = Enumerable.Range(0, 10).Select(i => SceneObject.Rect($"{i}", content).RectTransform!).ToArray();
        var target = rows[6];
        scroll.ScrollToCenter(target, 0);
        Assert.Equal(view.Transform.Position.Y, target.Position.Y, 0.01);

        // Nothing can be scrolled, so nothing moves.
        content.SetSize(new Vector2(200, 300));
        scroll.ScrollToCenter(target, 0);
        Assert.True(float.IsFinite(content.AnchoredPosition.Y));
    }
}
