using System.Runtime.CompilerServices;
using Harbinet.Engine;

namespace Harbinet.Tests;

static class StageWaiting
{
    /// <summary>Turns frames in real time, for what happens outside the engine.</summary>
    /// <param name="wanted">What is waited for: the first argument as it stands in the code.</param>
    public static void WaitUntil(
        this HeadlessStage stage, Func<bool> condition, double seconds = 60,
        [CallerArgumentExpression(nameof(condition))] string wanted = "")
    {
        var until = Environment.TickCount64 + seconds * 1000;
        while (!condition())
        {
            Assert.True(Environment.TickCount64 < until, $"Still waiting after {seconds} s for {wanted}");
            stage.Step(0.01);
            Thread.Sleep(2);
        }
    }
}
