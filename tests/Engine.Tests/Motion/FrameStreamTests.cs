using R3;

namespace Harbinet.Tests;

public sealed class FrameStreamTests : IDisposable
{
    public FrameStreamTests() => World.Reset();

    public void Dispose() => World.Reset();

    [Fact]
    public void StreamsBeatInFramesAndInGameTimeOnTheSteppingThread()
    {
        var (frames, seconds, thread) = (0, 0, 0);
        using var everyFrame = Observable.EveryUpdate().Subscribe(_ => frames++);
        using var everySecond = Observable.Interval(TimeSpan.FromSeconds(1)).Subscribe(_ =>
        {
            seconds++;
            thread = Environment.CurrentManagedThreadId;
        });
        Time.Scale = 2;
        World.Run(1.75, 0.125);
        Assert.Equal((14, 3), (frames, seconds));
        Assert.Equal(Environment.CurrentManagedThreadId, thread);
        everySecond.Dispose();
        World.Run(3);
        Assert.Equal(3, seconds);
    }
}
