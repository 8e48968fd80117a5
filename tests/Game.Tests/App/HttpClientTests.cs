using Harbinet.Engine;
using Harbinet.FoundationEngine;

namespace Harbinet.Tests.App;

public sealed class HttpClientTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public HttpClientTests() => Log.Echo = false;

    public void Dispose() => stage.Dispose();

    [Fact]
    public void ScheduledActionRunsOnceUnlessCancelled()
    {
        var scheduler = new SceneObject("scheduler").AddComponent<EngineScheduler>();
        var ran = 0;
        scheduler.Schedule(TimeSpan.FromSeconds(0.5), () => ran++);
        scheduler.Schedule(TimeSpan.FromSeconds(0.5), () => ran += 10).Dispose();
        stage.Run(0.4);
        Assert.Equal(0, ran);
        stage.Run(0.4);
        Assert.Equal(1, ran);
    }
}

static class StageWaiting
{
    /// <summary>Turns frames in real time, for what happens outside the engine.</summary>
    public static void WaitUntil(this HeadlessStage stage, Func<bool> condition, double seconds = 60)
    {
        var until = Environment.TickCount64 + seconds * 1000;
        while (!condition())
        {
            Assert.True(Environment.TickCount64 < until, "It didn't happen in time.");
            stage.Step(0.01);
            Thread.Sleep(2);
        }
    }
}
