using System.Numerics;
using Harbinet.Engine;
using Harbinet.FoundationEngine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class SceneHelperTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void ComponentsAreFoundOnTheRootsOfAnotherScene()
    {
        var here = new SceneObject("popup");
        SceneManager.Register("Home", _ =>
        {
            new SceneObject("below", new SceneObject("plain").Transform).AddComponent<CanvasGroup>().Alpha = 0.1f;
            new SceneObject("root").AddComponent<CanvasGroup>().Alpha = 0.2f;
        });
        Assert.Null(here.GetComponentCrossScene<CanvasGroup>("Home"));
        SceneManager.Load("Home", additive: true);
        Assert.Equal(0.2f, here.GetComponentCrossScene<CanvasGroup>("Home")!.Alpha);
        Assert.Null(here.GetComponentCrossScene<Camera>("Home"));
        Assert.Equal("plain/below", SceneManager.FindObject("below")!.Transform.FullPath());
    }

    [Fact]
    public void TweensFollowTheirParameters()
    {
        var moved = new SceneObject("moved", new SceneObject("parent").Transform).Transform;
        moved.Parent!.Position = new Vector3(100, 0, 0);
        var parameters = new AnimationParameters<Vector3>
        {
            delay = 0.2f, duration = 0.4f, ease = Ease.Linear, startValue = new Vector3(10), endValue = new Vector3(30),
        };
        var (steps, ends) = (0, 0);
        moved.DoMoveWithParams(parameters, () => ends++, _ => steps++);
        moved.DoScaleWithParams(parameters, () => ends++);
        stage.Run(0.1);
        Assert.Equal((new Vector3(10), new Vector3(10)), (moved.Position, moved.LocalScale));
        stage.Run(0.3);
        Assert.InRange(moved.Position.X, 18, 22);
        Assert.InRange(moved.LocalScale.X, 18, 22);
        stage.Run(0.3);
        Assert.Equal((new Vector3(30), new Vector3(30), 2), (moved.Position, moved.LocalScale, ends));
        Assert.InRange(steps, 11, int.MaxValue);
    }
}
