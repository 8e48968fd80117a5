using Harbinet.Foundation;
using Harbinet.Foundation.Async;

namespace Harbinet.Tests;

public class PromiseTests : QueuedRunnerTests
{
    [Theory]
    [InlineData(false, new[] { "then 5", "last" })]
    [InlineData(true, new[] { "catch lost", "last" })]
    public void OutcomeRunsDownTheChainWithinOneTick(bool reject, string[] expected)
    {
        var source = new PromiseResolutionSource<int>();
        source.Promise
            .Then(value => { Seen.Add($"then {value}"); })
            .Catch(error => { Seen.Add($"catch {error.Message}"); })
            .Then(() => { Seen.Add("last"); });

        if (reject)
            source.Reject(new IOException("lost"));
        else
            source.Fulfill(5);
        source.Fulfill(6);
        AssertSeen();

        Tick();
        AssertSeen(expected);
    }

    [Fact]
    public void WhatAResolverThrowsCountsOnlyWhilePending()
    {
        Outcome(new Promise((_, _) => throw new IOException("early")), "pending");
        Outcome(new Promise((resolve, _) => { resolve(); throw new IOException("late"); }), "settled");
        Tick();
        AssertSeen("pending early", "settled done");
    }

    [Fact]
    public void BlocksReplaceTheOutcome()
    {
        var inner = new PromiseResolutionSource<string>();
        var text = Promise.FulfilledWith(1).Then(_ => inner.Promise);
        Outcome(text.OfType<List<int>>().Catch((InvalidCastException _) => { Seen.Add("no list"); }), "cast");
        Outcome(Promise.Fulfilled().Then(() => (Promise)null!).Catch<NullReferenceException>(_ => { }), "no promise");
        Tick();
        AssertSeen("no promise done");

        inner.Fulfill("text");
        Tick();
        Assert.Equal("text", text.Result());
        AssertSeen("no list", "cast done");
    }

    [Fact]
    public void TypedCatchLeavesOtherExceptionsAlone()
    {
        var error = new FileNotFoundException("gone");
        var handled = Promise<int>.Rejected(error).Catch<IOException>(_ => 7);
        var passed = Promise<int>.Rejected(error).Catch<ArgumentException>(_ => 7);
        Exception? reason = null;
        passed.Catch(e => { reason = e; });
        Tick();

        Assert.Equal(7, handled.Result());
        Assert.Same(error, reason);
    }

    [Fact]
    public void DoneLogsWhatNobodyHandled()
    {
        Promise.Rejected(new IOException("a")).Done();
        AssertSeen("logged a");

        Promise.Rejected(new IOException("b")).Done(() => Seen.Add("never"));
        Promise.FulfilledWith(1).Done(_ => throw new IOException("c"), _ => Seen.Add("never"));
        Promise.Rejected(new IOException("d")).Done(() => { }, error => Seen.Add(error.Message));
        Tick();
        AssertSeen("logged b", "logged c", "d");
    }

    [Fact]
    public void FinallyKeepsTheOutcome()
    {
        var value = Promise.FulfilledWith(3).Finally(() => Seen.Add("finally"));
        Outcome(Promise.Rejected(new IOException("lost")).Finally(() => Seen.Add("finally")), "rejected");
        Tick();
        Assert.Equal(3, value.Result());
        AssertSeen("finally", "finally", "rejected lost");
    }

    [Fact]
    public void PromiseOfUnitBecomesAnUntypedOne()
    {
        Promise<Unit> typed = Promise<Unit>.Fulfilled(Unit.Value);
        Promise other = Promise.FulfilledWith(5);
        Outcome(typed.ToUntyped(), "unit");
        Outcome(other, "number");
        Tick();
        Assert.Equal(["number done", "unit done"], Seen.Order());
    }

    /// <summary>A polling loop hands its last outcome through one promise for each round.</summary>
    [Theory]
    [InlineData(false, "loop done")]
    [InlineData(true, "loop gave up")]
    public void LongLoopsDontExhaustTheStack(bool reject, string expected)
    {
        Promise Poll(int rounds) => Promise.Fulfilled().Then(() =>
            rounds > 0 ? Poll(rounds - 1)
            : reject ? Promise.Rejected(new IOException("gave up"))
            : Promise.Fulfilled());

        Outcome(Poll(300_000), "loop");
        Tick();
        AssertSeen(expected);
    }
}
