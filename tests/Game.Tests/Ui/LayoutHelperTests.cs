using System.Numerics;
using Harbinet.Engine;
using Harbinet.FoundationEngine;

namespace Harbinet.Tests.Ui;

public sealed class LayoutHelperTests : IDisposable
{
    readonly HeadlessStage stage = new(1080, 1920);

    public void Dispose() => stage.Dispose();

    [Fact]
    public void StretchedRectangleWithoutAParentMeasuresTheScreen()
    {
        var root = SceneObject.Rect("root").RectTransform!;
        root.FillParent();
        var inner = SceneObject.Rect("inner", root).RectTransform!;
        inner.FillParent();
        inner.OffsetMin = new Vector2(10, 0);
        inner.OffsetMax = new Vector2(-10, 0);
        var point = SceneObject.Rect("point", inner).RectTransform!;
        Assert.Equal((new Vector2(1060, 1920), new Vector2(100)), (inner.GetSize(), point.GetSize()));
    }
}
