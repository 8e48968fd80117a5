using Harbinet.Engine;
using Harbinet.FoundationEngine;

namespace Harbinet.Tests.App;

public sealed class SchedulerTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public SchedulerTests() => Log.Echo = false;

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
