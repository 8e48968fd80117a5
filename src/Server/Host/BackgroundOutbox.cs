using System.Collections.Concurrent;

namespace Harbinet.Server.Host;

/// <summary>Waits for the disk on a thread of its own, once for all commits made meanwhile, while the loop takes the next turns.</summary>
sealed class BackgroundOutbox : Outbox, IDisposable
{
    // A disk that can't keep up slows the loop down instead of filling the memory.
    const int MostWaiting = 1024;

    readonly BlockingCollection<(List<Action> Messages, bool FollowCommit)> waiting = new(MostWaiting);
    readonly CancellationTokenSource failure = new();

    public BackgroundOutbox(Database database, ServerLog log) : base(database, log) =>
        Ended = Task.Factory.StartNew(Run, TaskCreationOptions.LongRunning);

    /// <summary>Fails when the disk does: what was committed may be lost then, so nobody must hear of it.</summary>
    public Task Ended { get; }

    public override void Send(List<Action> messages, bool followCommit)
    {
        try
        {
            waiting.Add((messages, followCommit), failure.Token);
        }
        catch (OperationCanceledException)
        {
            Ended.GetAwaiter().GetResult();
        }
    }

    public void Dispose()
    {
        waiting.CompleteAdding();
        Task.WaitAny(Ended);
    }

    void Run()
    {
        try
        {
            foreach (var first in waiting.GetConsumingEnumerable())
            {
                var (messages, followCommit) = first;
                for (var more = waiting.Count; more > 0 && waiting.TryTake(out var next); more--)
                {
                    messages.AddRange(next.Messages);
                    followCommit |= next.FollowCommit;
                }

                base.Send(messages, followCommit);
            }
        }
        finally
        {
            failure.Cancel();
        }
    }
}
