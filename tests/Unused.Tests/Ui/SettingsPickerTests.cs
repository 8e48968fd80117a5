using Harbinet.Engine;
using Harbinet.FoundationEngine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class SettingsPickerTests : IDisposable
{
    readonly HeadlessStage stage = new(1080, 1920);

    public void Dispose() => stage.Dispose();

    [Fact]
    public void ElementsHaveTheSizesOfTheScreensShape()
    {
        new SceneObject("orientation").AddComponent<OrientationManager>();
        stage.Step();
        var elements = Enumerable.Range(0, 3).Select(i => SceneObject.Rect($"{i}").RectTransform!).ToList();
        var row = SceneObject.Rect("row").AddComponent<HorizontalLayoutGroup>();
        var scroll = SceneObject.Rect("scroll").AddComponent<SettingsScroll>(it => (it.scrollLayout, it.availableTables) = (row, elements));
        scroll.OnElementCentered(1, elements[1]);
        stage.Run(0.3);
        Assert.Equal([0.85f, 1, 0.85f], elements.Select(element => element.LocalScale.X));
        stage.Resize(1920, 1080);
        stage.Step();
        Assert.Equal([0.85f, 0.85f, 0.85f], elements.Select(element => element.LocalScale.X));
        Assert.Equal(-40, row.Spacing);
    }

    [Fact]
    public void EndsOfAListAreNeighbours()
    {
        var content = SceneObject.Rect("content");
        for (var i = 0; i < 3; i++)
            SceneObject.Rect($"{i}", content.Transform).AddComponent<LayoutElement>();
        var snap = SceneObject.Rect("scroll").AddComponent<SnapScroll>();
        snap.SceneObject.AddComponent<ScrollRect>().Content = content.RectTransform;
        var scroll = snap.SceneObject.AddComponent<OrientationScroll>(it => it.snapScroll = snap);
        snap.ElementCentered.AddListener(scroll.OnElementCentered);
        stage.Run(0.1);
        scroll.SelectNext();
        stage.Run(0.3);
        Assert.Equal(-1, snap.GetLastCenteredElement());

        scroll.OnElementCentered(2, (RectTransform)content.Transform.GetChild(2));
        Assert.Equal((0, 1), (scroll.GetNextElementInScroll(), scroll.GetPreviousElementInScroll()));
        scroll.SelectNext();
        stage.Run(0.3);
        Assert.Equal(0, snap.GetLastCenteredElement());
        scroll.SelectPrevious();
        stage.Run(0.3);
        Assert.Equal(2, snap.GetLastCenteredElement());
    }
}
