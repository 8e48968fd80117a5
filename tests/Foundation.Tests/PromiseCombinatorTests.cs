using Harbinet.Foundation.Async;

namespace Harbinet.Tests;

public class PromiseCombinatorTests : QueuedRunnerTests
{
    readonly PromiseResolutionSource<int>[] inputs = [new(), new(), new()];

    Promise<int>[] Promises => inputs.Select(input => input.Promise).ToArray();

    [Fact]
    public void AllKeepsTheOrderOfItsInputs()
    {
        var all = Promise.All(Promises);
        var none = Promise.All<int>();
        Tick();
        foreach (var i in new[] { 2, 0, 1 })
            inputs[i].Fulfill(i);
        Tick();

        Assert.Equal([0, 1, 2], all.Result());
        Assert.Empty(none.Result());
    }

    [Fact]
    public void FirstRejectionDecides()
    {
        Outcome(Promise.All(Promises), "all");
        Outcome(Promise.Any(Promises), "any");
        Tick();
        inputs[1].Reject(new IOException("lost"));
        inputs[0].Fulfill(0);
        Tick();
        AssertSeen("any lost", "all lost");
    }

    [Fact]
    public void AnyGivesTheFirstPromiseThatIsDone()
    {
        inputs[2].Fulfill(2);
        inputs[1].Fulfill(1);
        var any = Promise.Any(Promises);
        Tick();
        Assert.Same(inputs[1].Promise, any.Result());
    }

    [Fact]
    public void SequenceWaitsForEachAndStopsAtARejection()
    {
        var work = "abc".ToDictionary(name => name, _ => new PromiseResolutionSource());
        Outcome(work.Keys.ForEachAsync(name =>
        {
            Seen.Add($"start {name}");
            return work[name].Promise;
        }), "sequence");
        AssertSeen();
        Tick();
        AssertSeen("start a");

        work['b'].Reject(new IOException("lost"));
        Tick();
        AssertSeen();
        work['a'].Fulfill();
        Tick();
        AssertSeen("start b", "sequence lost");
    }

    [Fact]
    public void ParallelStartsEverythingAtOnce()
    {
        var last = new PromiseResolutionSource();
        Func<Promise> Start(string name, Promise promise) => () =>
        {
            Seen.Add(name);
            return promise;
        };
        Outcome(Promise.Parallel(Start("a", last.Promise), Start("b", Promise.Fulfilled())), "parallel");
        Outcome(Promise.Parallel(() => throw new IOException("no start")), "throwing");
        Outcome(Promise.Parallel(), "empty");
        Tick();
        AssertSeen("a", "b", "throwing no start", "empty done");

        last.Fulfill();
        Tick();
        AssertSeen("parallel done");
    }

    [Fact]
    public void QuerySyntaxChainsAndFilters()
    {
        var sum = from a in Promise.FulfilledWith(2)
                  from b in Promise.FulfilledWith(3)
                  select a + b;
        var filtered = from a in Promise.FulfilledWith(2) where a > 2 select a;
        var cancelled = false;
        filtered.Catch<OperationCanceledException>(_ => { cancelled = true; });
        Tick();

        Assert.Equal(5, sum.Result());
        Assert.True(cancelled);
        Assert.Null(filtered.ResultOrVDefault());
        Assert.Throws<InvalidOperationException>(() => filtered.Result());
    }
}
