using System.Collections.Concurrent;

namespace Harbinet.Server;

/// <summary>
/// Does heavy work beside the loop, on two threads at most, so that a flood of it leaves the players the rest of the machine. Each sender
/// has one at a time done, and they take turns, so nobody waits for all that another wants.
/// </summary>
sealed class SideWork
{
    const int Threads = 2;
    const int MostWaiting = 8;

    readonly int mostSenders;
    readonly Dictionary<string, Queue<Action>> waiting = [];
    readonly Lazy<BlockingCollection<string>> due;

    /// <param name="mostSenders">Who comes when so many are waiting would wait too long.</param>
    public SideWork(int mostSenders = int.MaxValue)
    {
        this.mostSenders = mostSenders;
        due = new(() =>
        {
            var senders = new BlockingCollection<string>();
            for (var i = 0; i < Threads; i++)
                new Thread(() => Run(senders)) { IsBackground = true, Name = "Side work" }.Start();
            return senders;
        });
    }

    /// <param name="sender">An account, or an address.</param>
    /// <returns>False when too much is under way already, for this sender or for all.</returns>
    public bool TryAdd(string sender, Action work)
    {
        lock (waiting)
        {
            if (waiting.TryGetValue(sender, out var own))
            {
                if (own.Count == MostWaiting)
                    return false;
                own.Enqueue(work);
                return true;
            }

            if (waiting.Count >= mostSenders)
                return false;
            waiting[sender] = new([work]);
        }

        due.Value.Add(sender);
        return true;
    }

    void Run(BlockingCollection<string> senders)
    {
        foreach (var sender in senders.GetConsumingEnumerable())
        {
            Action work;
            lock (waiting)
                work = waiting[sender].Peek();
            work();
            lock (waiting)
            {
                waiting[sender].Dequeue();
                if (waiting[sender].Count == 0)
                {
                    waiting.Remove(sender);
                    continue;
                }
            }

            senders.Add(sender);
        }
    }
}
