using Harbinet.Foundation;
using Harbinet.Foundation.Async;

namespace Harbinet.Tests;

public class PromiseTimingTests : QueuedRunnerTests
{
    [Fact]
    public void WaitablesReleaseWhoeverWaits()
    {
        var value = new Waitable<int>(1);
        var trigger = new WaitableTrigger();
        Outcome(value.WaitFor(1), "current");
        Outcome(value.WaitFor(2), "next");
        Outcome(trigger.Wait, "trigger");
        Tick();
        AssertSeen("current done");

        value.Value = 2;
        trigger.Trigger();
        Outcome(value.WaitFor(1), "gone");
        Outcome(trigger.Wait, "next trigger");
        Tick();
        AssertSeen("next done", "trigger done");
    }

    [Fact]
    public void CallbacksBecomePromises()
    {
        var value = Callback.ToPromise((int a, Callback<int> done) =>
        {
            done.SafeInvoke(a * 2);
            done.SafeInvoke(new IOException("ignored"));
        }, 4);
        Outcome(Callback.ToPromise<int>(done => done(new CallbackResult<int>(5, new IOException("lost")))), "failed");
        Tick();
        Assert.Equal(8, value.Result());
        AssertSeen("failed lost");
    }
}
