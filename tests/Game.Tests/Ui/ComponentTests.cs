using Harbinet.Engine;
using Harbinet.FoundationEngine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class ComponentTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public ComponentTests() => Log.Echo = false;

    public void Dispose()
    {
        Services.Remove(typeof(IGreeter));
        stage.Dispose();
    }

    [Fact]
    public void PanelThatComesBackWhileItLeavesStays()
    {
        var canvas = SceneObject.Rect("canvas");
        var content = SceneObject.Rect("content", canvas.Transform);
        var panel = new SceneObject("panel").AddComponent<UIGamePanel>(it =>
            (it.canvasObject, it.contentTransform, it.canvasGroup) = (canvas, content.RectTransform!, content.AddComponent<CanvasGroup>()));
        var exits = 0;
        panel.Enter();
        stage.Run(0.5);
        panel.Exit(0, () => exits++);
        stage.Run(0.1);
        panel.Enter();
        stage.Run(1);
        Assert.Equal((true, 1f, 1f, 0), (canvas.ActiveSelf, content.Transform.LocalScale.X, panel.canvasGroup.Alpha, exits));
        panel.Exit(0.5f, () => exits++);
        stage.Run(0.6);
        Assert.True(canvas.ActiveSelf);
        stage.Run(0.2);
        Assert.Equal((false, 1), (canvas.ActiveSelf, exits));
    }

    [Fact]
    public void HierarchyTellsWhatLiesInFront()
    {
        var root = new SceneObject("Root");
        var canvas = new SceneObject("Canvas", root.Transform).Transform;
        var (back, front) = (new SceneObject("Back", canvas).Transform, new SceneObject("Front", canvas).Transform);
        var button = new SceneObject("Button", back).Transform;
        Assert.Equal("Root/Canvas/Back/Button", button.GetFullPath());
        Assert.True(front.IsInFront(button));
        Assert.True(button.IsInFront(back));
        Assert.True(button.IsInFront(null));
        Assert.False(button.IsInFront(front));
        Assert.False(back.IsInFront(button));
    }

    [Fact]
    public async Task ServiceIsAwaitedOrCalledOff()
    {
        using var calledOff = new CancellationTokenSource();
        var (awaited, dropped) = (ServicesUtility.AwaitCanGet<IGreeter>(), ServicesUtility.AwaitCanGet<IGreeter>(calledOff.Token));
        stage.Run(0.1);
        calledOff.Cancel();
        stage.Step();
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => dropped);
        Assert.False(awaited.IsCompleted);
        Services.Register(new Greeter());
        stage.Step();
        Assert.IsType<Greeter>(await awaited);
    }

    interface IGreeter;

    sealed class Greeter : IGreeter, IServiceProvider<IGreeter>
    {
        public Type ServiceType => typeof(IGreeter);

        public bool CanGet() => true;

        public bool Exists() => true;

        public void TearDown() { }

        public IGreeter Get() => this;
    }
}
