using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class RaisingTests : IDisposable
{
    readonly HeadlessStage stage = new();
    readonly SceneObject screen = SceneObject.Rect("screen");
    readonly SceneObject target;
    readonly SceneObject other;
    readonly ObjectEnhancer enhancer;
    readonly Image overlay;

    /// <summary>Two objects on a canvas of order 5, and a hidden overlay above them.</summary>
    public RaisingTests()
    {
        SortingLayer.Names = [SortingLayer.Default, "Popup", "Overall"];
        screen.AddComponent<Canvas>(it => it.SortingOrder = 5);
        screen.AddComponent<GraphicRaycaster>();
        (target, other) = (SceneObject.Rect("target", screen.Transform), SceneObject.Rect("other", screen.Transform));
        overlay = SceneObject.Rect("overlay", screen.Transform).AddComponent<Image>(it => it.Enabled = false);
        enhancer = overlay.SceneObject.AddComponent<ObjectEnhancer>(it => (it.overlay, it.unenhanceOnDisable) = (overlay, true));
    }

    public void Dispose()
    {
        SortingLayer.Names = [SortingLayer.Default];
        stage.Dispose();
    }

    static (bool, string, int) SortingOf(SceneObject at) =>
        at.GetComponent<Canvas>() is { } canvas ? (canvas.OverrideSorting, canvas.SortingLayerName, canvas.SortingOrder) : default;

    [Fact]
    public void OwnCanvasGetsItsSortingBack()
    {
        var own = target.AddComponent<Canvas>(it => (it.SortingLayerName, it.SortingOrder) = ("Popup", 2));
        enhancer.Enhance(target, 20);
        enhancer.Unenhance(target);
        Assert.Equal((false, "Popup", 2), SortingOf(target));

        RaiseElement.Raise(target.RectTransform, interactable: false);
        RaiseElement.Raise(target.RectTransform, interactable: true);
        Assert.Equal((true, "Overall", 32767), SortingOf(target));
        RaiseElement.Lower(target.RectTransform);
        RaiseElement.Lower(other.RectTransform);
        Assert.Equal((false, "Popup", 2), SortingOf(target));
        Assert.Same(own, target.GetComponent<Canvas>());
    }
}
