using Harbinet.Engine;

namespace Harbinet.Tests;

public sealed class RunnerTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public void Dispose() => stage.Dispose();

    /// <summary>Otherwise the whole run would stand still.</summary>
    [Fact]
    public void ATestEndsThoughTheGameStillWaitsForAFrame()
    {
        Wait();

        static async void Wait() => await Frames.Next();
    }
}
