using System.Numerics;
using Harbinet.Engine;
using Harbinet.Scripts.SpriteRendererUI;

namespace Harbinet.Tests.SpriteMesh;

public sealed class CameraRectTests : IDisposable
{
    readonly HeadlessStage stage = new(1080, 1920);
    readonly Camera camera = new SceneObject("camera").AddComponent<Camera>(it => it.Transform.LocalPosition = new Vector3(2, 3, -10));

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData(1080, ScreenMatchMode.MatchWidthOrHeight, 0.5, 1080, 1920)]
    [InlineData(1920, ScreenMatchMode.MatchWidthOrHeight, 0.5, 1440, 1440)]
    [InlineData(1920, ScreenMatchMode.MatchWidthOrHeight, -1, 1080, 1080)]
    [InlineData(1920, ScreenMatchMode.MatchWidthOrHeight, 2, 1920, 1920)]
    [InlineData(1920, ScreenMatchMode.Expand, 0.5, 1920, 1920)]
    [InlineData(1920, ScreenMatchMode.Shrink, 0.5, 1080, 1080)]
    public void ItCoversTheCamerasViewAfterEveryChange(int width, ScreenMatchMode mode, float match, float unitsAcross, float unitsUp)
    {
        var rect = SceneObject.Rect("rect")
            .AddComponent<CameraRect>(it => (it.screenMatchMode, it.matchWidthOrHeight, it.camera) = (mode, match, camera));
        stage.Resize(width, 1920);
        stage.Step();
        Assert.Equal(unitsAcross, rect.RectTransform.Width, 1);
        Assert.Equal(unitsUp, rect.RectTransform.Height, 1);
        Assert.Equal(10, rect.RectTransform.Height * rect.Transform.LossyScale.Y, 4);
        Assert.Equal(new Vector3(2, 3, 90), rect.Transform.Position);

        camera.OrthographicSize = 7;
        stage.Step();
        Assert.Equal(14, rect.RectTransform.Height * rect.Transform.LossyScale.Y, 4);
    }
}
