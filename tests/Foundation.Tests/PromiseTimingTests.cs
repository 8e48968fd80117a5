using Harbinet.Foundation.Async;

namespace Harbinet.Tests;

public class PromiseTimingTests : QueuedRunnerTests
{
    readonly PromiseTimer timer = new();

    [Fact]
    public void WaitsAreDecidedInOrderAndApart()
    {
        Outcome(timer.WaitFor(1), "second");
        Outcome(timer.WaitUntil(_ => throw new IOException("broken")), "throwing");
        Outcome(timer.WaitWhile(time => time.elapsedTime < 0.5f), "half");
        Outcome(timer.WaitFor(0), "zero");
        Frame(0.5f);
        // A rejection takes one step less to arrive: it passes the Then by.
        AssertSeen("throwing broken", "half done", "zero done");
        Frame(0.5f);
        AssertSeen("second done");
    }

    [Fact]
    public void ClockStillMovesAfterWeeksOfFrames()
    {
        timer.Update(30 * 24 * 3600);
        Outcome(timer.WaitFor(1), "second");
        for (var frame = 0; frame < 60; frame++)
            Frame(1 / 60f);
        AssertSeen("second done");
    }

    [Fact]
    public void RetryWaitsBetweenItsAttempts()
    {
        var call = 0;
        Promise<int> Fail() => Promise<int>.Rejected(new IOException($"e{++call}"));

        Outcome(Promise.Retry(Fail, 3, (left, error) =>
        {
            Seen.Add($"{left} left after {error.Message}");
            return timer.WaitFor(1);
        }), "retry");
        Tick();
        AssertSeen("2 left after e1");
        Frame(1);
        AssertSeen("1 left after e2");
        Frame(1);
        AssertSeen("retry e3");
    }

    [Fact]
    public void RetryStopsAtTheFirstSuccess()
    {
        var call = 0;
        var result = Promise.Retry(
            () => ++call < 2 ? Promise<int>.Rejected(new IOException("first")) : Promise.FulfilledWith(call),
            3, error => Seen.Add(error.Message));
        Outcome(Promise.Retry(() => Promise.Fulfilled(), 0), "no attempts");
        Outcome(Promise.Retry((Func<Promise>)null!, 0), "no action");
        Outcome(Promise.Retry(() => Promise.Rejected(new IOException("lost")), 3, (_, _) => null!), "no delay");
        Tick();

        Assert.Equal(2, result.Result());
        Assert.Equal(2, call);
        Assert.Contains("first", Seen);
        Assert.Contains(Seen, line => line.StartsWith("no attempts must be greter than 0", StringComparison.Ordinal));
        Assert.Contains(Seen, line => line.StartsWith("no action Value cannot be null", StringComparison.Ordinal));
        Assert.Contains(Seen, line => line.StartsWith("no delay Object reference", StringComparison.Ordinal));
    }

    [Fact]
    public void TimeoutsRaceTheirSource()
    {
        var never = new PromiseResolutionSource();
        var soon = new PromiseResolutionSource();
        Outcome(never.Promise.Timeout(timer.WaitFor(1)), "by promise");
        Outcome(soon.Promise.Timeout(timer.WaitFor(1)), "in time");
        Outcome(timer.Timeout(soon.Promise, TimeSpan.FromSeconds(1)), "in time by timer");
        timer.Timeout(never.Promise, TimeSpan.FromSeconds(1)).Catch<OperationCanceledException>(_ => { Seen.Add("by timer"); });

        soon.Fulfill();
        Tick();
        AssertSeen("in time done", "in time by timer done");
        Frame(1);
        AssertSeen("by promise timeout", "by timer");
    }

    [Fact]
    public void CancelledWorkStopsItself()
    {
        var source = new PromiseCancellationToken.Source();
        var work = timer.WaitFor(1).Then(source.Token.ThrowIfCancellationRequested).Then(() => { Seen.Add("worked"); });
        source.Token.Canceled.Then(() => { Seen.Add("told"); });
        source.Cancel();
        source.Cancel();
        Frame(1);

        AssertSeen("told");
        Assert.IsType<OperationCanceledException>(Assert.Throws<InvalidOperationException>(() => work.Result()).InnerException);
    }

    void Frame(float delta)
    {
        timer.Update(delta);
        Tick();
    }
}
