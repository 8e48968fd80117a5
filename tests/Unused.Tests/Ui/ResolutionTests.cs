using System.Numerics;
using Harbinet.Engine;
using Harbinet.FoundationEngine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class ResolutionTests : IDisposable
{
    readonly HeadlessStage stage = new(1080, 1920);

    public ResolutionTests() => new SceneObject("orientation").AddComponent<OrientationManager>();

    public void Dispose() => stage.Dispose();

    /// <summary>The longest screens count as very long for one scaler and not for the other.</summary>
    [Theory]
    [InlineData(1080, 1920, 1080, 1920, 1280, 1280)]
    [InlineData(1080, 2340, 1080, 1920, 1280, 1480)]
    [InlineData(1080, 2200, 1080, 2220, 1280, 1480)]
    [InlineData(2340, 1080, 1920, 1080, 1530, 1280)]
    public void CanvasesFollowTheShape(int width, int height, float dualX, float dualY, float ultraX, float ultraY)
    {
        stage.Resize(width, height);
        stage.Run(0.1);
        var canvas = SceneObject.Rect("canvas");
        var scaler = canvas.AddComponent<CanvasScaler>();
        var dual = canvas.AddComponent<DualCanvasScaler>();
        Assert.Equal(new Vector2(dualX, dualY), scaler.ReferenceResolution);
        dual.Enabled = false;
        canvas.AddComponent<UltraWideAdjustment>();
        Assert.Equal(new Vector2(ultraX, ultraY), scaler.ReferenceResolution);
    }

    /// <summary>A window can change its shape without a turn.</summary>
    [Fact]
    public void ElementsTakeThePlaceOfTheScreensShape()
    {
        stage.Step();
        var camera = new SceneObject("camera").AddComponent<Camera>();
        camera.SceneObject.AddComponent<CameraMain>();
        var panel = SceneObject.Rect("panel");
        panel.AddComponent<AdjustWithResolution>(it =>
        {
            it.resScale = [new ResolutionScale { scale = 0.5f, size = new Vector2(300, 200) }];
            it.defaultPortrait = new ResolutionScale { size = new Vector2(40, 20) };
            it.defaultLandscape = new ResolutionScale { size = new Vector2(60, 30) };
        });
        var prop = new SceneObject("prop");
        prop.AddComponent<TransformRatioAdapter>(it =>
            it.ratioTransforms = [new RatioTransform { ratio = "3:4", position = new Vector3(7, 0, 0) }]);
        Assert.Equal((0.5f, new Vector2(300, 200)), (panel.Transform.LocalScale.X, panel.RectTransform!.Size));
        foreach (var (width, height, size, x) in new[] { (1536, 2048, 40, 7), (2048, 1536, 60, 7), (1080, 1920, 300, 7) })
        {
            stage.Resize(width, height);
            stage.Run(0.1);
            Assert.Equal((size, x), (panel.RectTransform.Size.X, prop.Transform.Position.X));
        }
    }

    [Fact]
    public void WeightComesFromTheNearestResolutionThatStandsTheSameWay()
    {
        stage.Step();
        var canvas = SceneObject.Rect("canvas");
        var scaler = canvas.AddComponent<CanvasScaler>();
        canvas.AddComponent<ResolutionMatcher>(it =>
        {
            it.defaultVerticalResolutionMatch = new ResolutionMatch(1000, 1900, 0.1f);
            it.defaultHorizontalResolutionMatch = new ResolutionMatch(1900, 1000, 0.9f);
            it.resolutionList =
                [new ResolutionMatch(1536, 2048, 0.3f), new ResolutionMatch(2048, 1536, 0.7f), new ResolutionMatch(1000, 1900, 0.5f)];
        });
        Assert.Equal(0.1f, scaler.MatchWidthOrHeight);
        foreach (var (width, height, weight) in new[] { (1500, 2000, 0.3f), (2000, 1500, 0.7f), (1920, 1000, 0.9f) })
        {
            stage.Resize(width, height);
            stage.Run(0.1);
            canvas.GetComponent<ResolutionMatcher>()!.MatchResolution();
            Assert.Equal(weight, scaler.MatchWidthOrHeight);
        }
    }

    /// <summary>The widest upright screens keep what they had.</summary>
    [Fact]
    public void ColumnStandsFurtherAsideOnWiderUprightScreens()
    {
        var column = SceneObject.Rect("column");
        var group = column.AddComponent<VerticalLayoutGroup>(it => it.Padding = new Padding(5));
        column.AddComponent<VerticalLayoutRatioCorrector>();
        stage.Run(0.1);
        foreach (var (width, height, left) in new[] { (1080, 1920, 0), (1200, 1920, 35), (1536, 2048, 110), (1536, 1600, 110), (1920, 1080, 0) })
        {
            stage.Resize(width, height);
            stage.Run(0.1);
            Assert.Equal((left, 5), (group.Padding.Left, group.Padding.Top));
        }
    }

    [Fact]
    public void CameraKeepsToTheSafeArea()
    {
        var camera = new SceneObject("camera").AddComponent<Camera>();
        var fitter = camera.SceneObject.AddComponent<SafeAreaFitter>(it => it.camera = camera);
        fitter.AdjustSafeArea(new Rect(0, 192, 1080, 1728));
        Assert.Equal(new Rect(0, 0.1f, 1, 0.9f), camera.Rect);
        // The size is the same, so nothing is done.
        fitter.AdjustSafeArea(new Rect(0, 0, 1080, 1728));
        Assert.Equal(0.1f, camera.Rect.Y);
        stage.Run(0.1);
        Assert.Equal(new Rect(0, 0, 1, 1), camera.Rect);
    }

    [Fact]
    public void OneMainCameraStays()
    {
        var first = new SceneObject("first");
        first.AddComponent<Camera>();
        first.AddComponent<CameraMain>(it => it.orthograpicGameSizes =
            [new OrthograpicSizeAdapt { resolution = new Vector2(1920, 1080), orthograpicSize = 3 }]);
        var second = new SceneObject("second");
        second.AddComponent<CameraMain>();
        var guest = new SceneObject("guest");
        guest.AddComponent<DestroyIfMainCamera>();
        stage.Step();
        Assert.True(second.IsDestroyed);
        Assert.True(guest.IsDestroyed);
        Assert.False(first.IsDestroyed);
        Assert.Equal(("9:16", 5f), (CameraMain.aspectRatio, CameraMain.Instance!.AdaptOrthographicSize()));
        stage.Resize(1600, 900);
        Assert.Equal(("16:9", 3f), (CameraMain.aspectRatio, CameraMain.Instance.AdaptOrthographicSize()));
    }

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
