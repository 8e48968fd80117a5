using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class RaisingTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public RaisingTests() => SortingLayer.Names = [SortingLayer.Default, "Popup", "Overall"];

    public void Dispose()
    {
        SortingLayer.Names = [SortingLayer.Default];
        stage.Dispose();
    }

    [Fact]
    public void OwnCanvasGetsItsSortingBack()
    {
        var screen = SceneObject.Rect("screen").AddComponent<Canvas>(it => it.SortingOrder = 5);
        var (target, other) =
            (SceneObject.Rect("target", screen.Transform).RectTransform, SceneObject.Rect("other", screen.Transform).RectTransform);
        var own = target!.SceneObject.AddComponent<Canvas>(it => (it.SortingLayerName, it.SortingOrder) = ("Popup", 2));
        RaiseElement.Raise(target, interactable: false);
        RaiseElement.Raise(target, interactable: true);
        Assert.Equal((true, "Overall", 32767), (own.OverrideSorting, own.SortingLayerName, own.SortingOrder));
        RaiseElement.Lower(target);
        RaiseElement.Lower(other);
        Assert.Equal((false, "Popup", 2), (own.OverrideSorting, own.SortingLayerName, own.SortingOrder));
        Assert.Same(own, target.GetComponent<Canvas>());
    }
}
