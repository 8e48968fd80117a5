using System.Numerics;
using Harbinet.Engine;
using Harbinet.FoundationEngine;

namespace Harbinet.Tests.Ui;

/// <summary>Lists that run the other way than those of the gallery.</summary>
public sealed class ScrollDirectionTests : IDisposable
{
    const int Cell = 100, Window = 400;

    sealed class Numbers : AdaptiveScrollView<int>
    {
        public override void SetItem(Transform view, int item) => view.SceneObject.Tag = $"{item}";
    }

    readonly HeadlessStage stage = new(1080, 1920);

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void EveryItemCanBeReached(bool horizontal, bool grid)
    {
        var scroll = MakeScroll(horizontal);
        for (var i = 0; i < 16; i++)
        {
            var view = SceneObject.Rect("view", scroll.Content!).RectTransform!;
            view.Pivot = view.AnchorMin = view.AnchorMax = horizontal ? new Vector2(0, 0.5f) : new Vector2(0.5f, 1);
            view.SizeDelta = new Vector2(horizontal ? Cell : 0, horizontal ? 0 : Cell);
        }

        var list = scroll.SceneObject.AddComponent<Numbers>(own => (own.data, own.grid) = ([.. Enumerable.Range(0, 101)], grid));
        list.ResetElements(resetPosition: true);
        stage.Run(0.1);
        Assert.Equal(0, Shown().Min());

        (scroll.HorizontalNormalizedPosition, scroll.VerticalNormalizedPosition) = (1, 0);
        stage.Run(1);
        Assert.Equal(100, Shown().Max());
        Assert.InRange(Shown().Count, grid ? 7 : 4, 101);

        (scroll.HorizontalNormalizedPosition, scroll.VerticalNormalizedPosition) = (0, 1);
        stage.Run(1);
        Assert.Equal(0, Shown().Min());

        list.ResetElements(center: 50);
        stage.Run(0.1);
        var middle = list.RectTransform.TransformPoint(Vector2.Zero)[horizontal ? 0 : 1];
        var centred = scroll.Content!.Children.Cast<RectTransform>().Single(view => view.SceneObject.Tag == "50");
        Assert.Equal(middle, centred.TransformPoint(centred.Rect.Center)[horizontal ? 0 : 1], 1f);

        // The items whose middle is in the window.
        List<int> Shown() => [.. scroll.Content!.Children.Cast<RectTransform>()
            .Where(view => view.SceneObject.ActiveSelf && list.RectTransform.ContainsWorldPoint(view.TransformPoint(view.Rect.Center)))
            .Select(view => int.Parse(view.SceneObject.Tag))];
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PickerCentresTheElementThatIsAskedFor(bool horizontal)
    {
        var scroll = MakeScroll(horizontal);
        var content = scroll.Content!.SceneObject;
        HorizontalOrVerticalLayoutGroup group =
            horizontal ? content.AddComponent<HorizontalLayoutGroup>() : content.AddComponent<VerticalLayoutGroup>();
        (group.ChildControlWidth, group.ChildControlHeight) = (true, true);
        content.AddComponent<ContentSizeFitter>(fitter =>
            (fitter.HorizontalFit, fitter.VerticalFit) = (FitMode.PreferredSize, FitMode.PreferredSize));
        for (var i = 0; i < 6; i++)
            SceneObject.Rect($"{i}", content.Transform)
                .AddComponent<LayoutElement>(element => element.PreferredWidth = element.PreferredHeight = Cell);
        content.Transform.GetChild(4).SceneObject.SetActive(false);
        var picker = scroll.SceneObject.AddComponent<SnapScroll>(snap =>
            snap.scrollLayout = horizontal ? ScrollLayout.HORIZONTAL : ScrollLayout.VERTICAL);
        picker.CenterOn(2);
        Assert.Equal(-1, picker.GetLastCenteredElement());
        stage.Run(0.1);

        foreach (var index in (int[])[0, 5, 1, 4])
        {
            picker.CenterOn(index, instant: index == 5);
            stage.Run(0.3);
            // The hidden one gives way to the one that was chosen before.
            var expected = index == 4 ? 1 : index;
            Assert.Equal(expected, picker.GetCenterElement(horizontal ? Axis.Horizontal : Axis.Vertical));
            Assert.Equal(
                picker.Transform.Position[horizontal ? 0 : 1], picker.ScrollElements[expected].Transform.Position[horizontal ? 0 : 1], 1f);
        }
    }

    static ScrollRect MakeScroll(bool horizontal)
    {
        var canvas = SceneObject.Rect("canvas");
        canvas.AddComponent<Canvas>();
        var window = SceneObject.Rect("window", canvas.Transform);
        window.RectTransform!.SizeDelta = new Vector2(Window);
        var content = SceneObject.Rect("content", window.Transform).RectTransform!;
        (content.AnchorMin, content.AnchorMax, content.Pivot) = horizontal
            ? (Vector2.Zero, new Vector2(0, 1), new Vector2(0, 0.5f))
            : (new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
        content.SizeDelta = Vector2.Zero;
        return window.AddComponent<ScrollRect>(scroll =>
            (scroll.Content, scroll.Horizontal, scroll.Vertical) = (content, horizontal, !horizontal));
    }
}
