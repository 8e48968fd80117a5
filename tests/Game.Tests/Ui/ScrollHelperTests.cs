using System.Numerics;
using Harbinet.Engine;
using Harbinet.Scripts.SpriteRendererUI;
using Harbinet.Ui;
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
