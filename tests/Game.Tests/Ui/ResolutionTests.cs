using Harbinet.Engine;
using Harbinet.FoundationEngine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class ResolutionTests : IDisposable
{
    readonly HeadlessStage stage = new(1080, 1920);

    public ResolutionTests() => new SceneObject("orientation").AddComponent<OrientationManager>();

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData(1920, 1080, "16:9")]
    [InlineData(2340, 1080, "195:90")]
    [InlineData(2400, 1080, "195:90")]
    [InlineData(2160, 1080, "ultrawideL")]
    [InlineData(1080, 1920, "9:16")]
    [InlineData(1080, 2160, "ultrawideP")]
    [InlineData(1536, 2048, "3:4")]
    [InlineData(1080, 0, "")]
    public void ShapesHaveNames(float width, float height, string name) => Assert.Equal(name, AspectRatio.ConvertToAspectRatio(width / height));

    [Fact]
    public void OnlyTheActiveScenesCanvasTakesThePointer()
    {
        SceneManager.Register("Test panel", _ => MakeCanvas("panel"));
        SceneManager.Register("Test POPUP", _ => MakeCanvas("popup"));
        new SceneObject("main camera").AddComponent<Camera>().SceneObject.AddComponent<CameraMain>();
        var panel = SceneManager.Load("Test panel", additive: true);
        var popup = SceneManager.Load("Test POPUP", additive: true);
        var canvases = new[] { panel.Find("panel")!, popup.Find("popup")! };
        Assert.Equal([CameraMain.Instance!.Camera, null], canvases.Select(canvas => canvas.GetComponent<Canvas>()!.WorldCamera));
        SceneManager.ActiveScene = popup;
        Assert.Equal([false, true], canvases.Select(canvas => canvas.GetComponent<GraphicRaycaster>()!.Enabled));
        SceneManager.ActiveScene = panel;
        Assert.Equal([true, false], canvases.Select(canvas => canvas.GetComponent<GraphicRaycaster>()!.Enabled));

        static void MakeCanvas(string name)
        {
            var canvas = SceneObject.Rect(name);
            canvas.AddComponent<Canvas>(it => it.RenderMode = CanvasRenderMode.ScreenSpaceCamera);
            canvas.AddComponent<GraphicRaycaster>();
            canvas.AddComponent<AttachMainCameraToCanvas>();
        }
    }
}
