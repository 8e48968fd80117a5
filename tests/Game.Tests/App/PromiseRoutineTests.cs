using System.Collections;
using Harbinet.Engine;
using Harbinet.Foundation.Async;
using Harbinet.FoundationEngine;

namespace Harbinet.Tests;

public sealed class PromiseRoutineTests : IDisposable
{
    readonly Host host;

    public PromiseRoutineTests()
    {
        World.Reset();
        Log.Echo = false;
        host = new SceneObject("host").AddComponent<Host>();
    }

    public void Dispose() => World.Reset();

    [Fact]
    public void RoutineBecomesAPromise()
    {
        var promise = PromiseRoutine.ToPromise(TwoFrames(), host);
        Frame();
        Assert.Throws<InvalidOperationException>(() => promise.Result());
        Frame();
        promise.Result();

        static IEnumerator TwoFrames()
        {
            yield return null;
            yield return null;
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void RoutineWaitsForAPromiseWhateverItsOutcome(bool reject)
    {
        var source = new PromiseResolutionSource();
        var byBridge = host.StartRoutine(PromiseRoutine.ToRoutine(source.Promise));
        var itself = host.StartRoutine(source.Promise);
        Frame();
        Assert.True(byBridge.IsRunning);
        Assert.True(itself.IsRunning);

        if (reject)
            source.Reject(new IOException("lost"));
        else
            source.Fulfill();
        Frame();
        Assert.False(byBridge.IsRunning);
        Assert.False(itself.IsRunning);
    }

    static void Frame() => World.Run(0.01, 0.01);

    sealed class Host : Component;
}
