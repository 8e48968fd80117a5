using System.Collections.Concurrent;

namespace Harbinet.Server;

/// <summary>Does heavy work beside the loop, on two threads at most, so that a flood of it leaves the players the rest of the machine.</summary>
sealed class SideWork
{
    const int Threads = 2;
    const int MostWaiting = 32;

    readonly Lazy<BlockingCollection<Action>> due = new(static () =>
    {
        var works = new BlockingCollection<Action>(MostWaiting);
        for (var i = 0; i < Threads; i++)
            new Thread(() =>
            {
                foreach (var work in works.GetConsumingEnumerable())
                    work();
            }) { IsBackground = true, Name = "Side work" }.Start();
        return works;
    });

    /// <returns>False when too much is waiting already.</returns>
    public bool TryAdd(Action work) => due.Value.TryAdd(work);
}
