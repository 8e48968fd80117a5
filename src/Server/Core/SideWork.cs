using System.Collections.Concurrent;

namespace Harbinet.Server;

/// <summary>
/// Does heavy work beside the loop, on two threads at most, so that a flood of it leaves the players the rest of the machine. Each sender
/// has one at a time done, and they take turns, so nobody waits for all that another wants. Each thread prefers other ones: who is expected
/// doesn't wait for strangers, nor they for them.
/// </summary>
sealed class SideWork
{
    const int MostWaiting = 8;

    readonly int mostSenders;
    readonly Dictionary<string, Queue<(Action Work, bool IsExpected)>> waiting = [];
    readonly BlockingCollection<string> expected = [], strangers = [];
    bool isStarted;

    /// <param name="mostSenders">Who comes when so many are waiting would wait too long. As many more places are kept for those who are expected.</param>
    public SideWork(int mostSenders = int.MaxValue / 2) => this.mostSenders = mostSenders;

    /// <param name="sender">An account, or an address.</param>
    /// <returns>False when too much is under way already, for this sender or for all.</returns>
    public bool TryAdd(string sender, Action work, bool isExpected = false)
    {
        lock (waiting)
        {
            if (waiting.TryGetValue(sender, out var own))
            {
                if (own.Count == MostWaiting)
                    return false;
                own.Enqueue((work, isExpected));
                return true;
            }

            if (waiting.Count >= (isExpected ? 2 * mostSenders : mostSenders))
                return false;
            waiting[sender] = new([(work, isExpected)]);
            if (!isStarted)
                Start();
        }

        (isExpected ? expected : strangers).Add(sender);
        return true;
    }

    void Start()
    {
        isStarted = true;
        foreach (var (first, second) in new[] { (expected, strangers), (strangers, expected) })
            new Thread(() => Run(first, second)) { IsBackground = true, Name = "Side work" }.Start();
    }

    void Run(BlockingCollection<string> first, BlockingCollection<string> second)
    {
        for (BlockingCollection<string>[] both = [first, second]; ;)
        {
            if (!first.TryTake(out var sender))
                BlockingCollection<string>.TakeFromAny(both, out sender);
            Action work;
            lock (waiting)
                work = waiting[sender!].Peek().Work;
            work();
            bool isExpected;
            lock (waiting)
            {
                waiting[sender!].Dequeue();
                if (!waiting[sender!].TryPeek(out var next))
                {
                    waiting.Remove(sender!);
                    continue;
                }

                isExpected = next.IsExpected;
            }

            (isExpected ? expected : strangers).Add(sender!);
        }
    }
}
