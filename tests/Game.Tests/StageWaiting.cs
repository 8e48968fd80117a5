using Harbinet.Engine;

namespace Harbinet.Tests;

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
