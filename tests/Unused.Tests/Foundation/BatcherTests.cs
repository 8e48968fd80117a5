using Harbinet.Foundation;

namespace Harbinet.Tests;

public class BatcherTests
{
    readonly ManualScheduler scheduler = new();
    readonly List<string> batches = [];

    [Fact]
    public void FlushesWhenFullOrWhenTheFirstItemHasWaited()
    {
        var batcher = Batcher(batch => batches.Add(batch.JoinToString("")));

        batcher.Push(1);
        batcher.Push(2);
        batcher.Push(3);
        Assert.Equal(["123"], batches);
        Assert.Empty(scheduler.Pending);

        batcher.Push(4);
        batcher.Push(5);
        Assert.Single(scheduler.Pending);
        scheduler.RunAll();
        Assert.Equal(["123", "45"], batches);
    }

    [Fact]
    public void ItemsAfterAFailedBatchAreStillFlushed()
    {
        var fail = true;
        var batcher = Batcher(batch =>
        {
            if (fail)
                throw new IOException();
            batches.Add(batch.JoinToString(""));
        });

        batcher.Push(1);
        Assert.Throws<IOException>(scheduler.RunAll);
        fail = false;
        batcher.Push(2);
        scheduler.RunAll();

        Assert.Equal(["2"], batches);
    }

    IBatcher<int> Batcher(Action<List<int>> process) =>
        new BatcherManager(scheduler).GetBatcher(3, TimeSpan.FromSeconds(1), process);

    sealed class ManualScheduler : IScheduler
    {
        public List<Entry> Pending { get; } = [];

        public IDisposable Schedule(TimeSpan delay, Action action)
        {
            var entry = new Entry(this, action);
            Pending.Add(entry);
            return entry;
        }

        public void RunAll()
        {
            foreach (var entry in Pending.ToArray())
            {
                Pending.Remove(entry);
                entry.Action();
            }
        }

        public sealed record Entry(ManualScheduler Owner, Action Action) : IDisposable
        {
            public void Dispose() => Owner.Pending.Remove(this);
        }
    }
}
