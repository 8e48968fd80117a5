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
    public void LiftedObjectsStandAboveTheOverlayUntilAllAreBack()
    {
        enhancer.Enhance(target);
        enhancer.Enhance(other, 20, SortingLayer.IndexOf("Popup"));
        Assert.Equal((true, "Default", 6), SortingOf(target));
        Assert.Equal((true, "Popup", 20), SortingOf(other));
        Assert.True(target.GetComponent<GraphicRaycaster>() is not null);
        Assert.True(overlay.Enabled);

        enhancer.Unenhance(target);
        Assert.Equal((default, true, false), (SortingOf(target), overlay.Enabled, enhancer.HasEnhanced(target)));
        // The next step of a tutorial may want the same object in the same frame.
        enhancer.Enhance(target);
        stage.Step();
        Assert.Equal((true, "Default", 6), SortingOf(target));

        EngineObject.DestroyImmediate(other);
        enhancer.Enabled = false;
        Assert.Equal((default, false), (SortingOf(target), overlay.Enabled));
    }

    [Fact]
    public void OwnCanvasGetsItsSortingBack()
    {
        var own = target.AddComponent<Canvas>(it => (it.SortingLayerName, it.SortingOrder) = ("Popup", 2));
        enhancer.Enhance(target, 20);
        enhancer.Unenhance(target);
        Assert.Equal((false, "Popup", 2), SortingOf(target));
        Assert.Same(own, target.GetComponent<Canvas>());
    }

    [Fact]
    public void ClosingTheScreenPutsEverythingBack()
    {
        enhancer.Enhance(target);
        enhancer.Enhance(other);
        screen.SetActive(false);
        Assert.Equal((default, default, false), (SortingOf(target), SortingOf(other), overlay.Enabled));
    }

    [Fact]
    public void CanvasOfTheEnhancerCannotBeLifted()
    {
        Assert.Throws<InvalidOperationException>(() => enhancer.Enhance(screen));
        Assert.Throws<ArgumentNullException>("target", () => enhancer.Enhance((SceneObject?)null));
        Assert.False(overlay.Enabled);
    }
}
