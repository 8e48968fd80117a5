using System.Collections.Concurrent;

namespace Harbinet.Server;

/// <summary>Runs searches beside the loop on threads of their own, one at a time for each account.</summary>
sealed class Searches
{
    const int Threads = 2;
    const int MostWaiting = 8;

    readonly Dictionary<string, Queue<Action>> waiting = [];
    readonly Lazy<BlockingCollection<string>> due;

    public Searches() => due = new(() =>
    {
        var accounts = new BlockingCollection<string>();
        for (var i = 0; i < Threads; i++)
            new Thread(() => Run(accounts)) { IsBackground = true, Name = "Search" }.Start();
        return accounts;
    });

    /// <returns>False when the account has too many under way already.</returns>
    public bool TryAdd(string account, Action search)
    {
        lock (waiting)
        {
            if (waiting.TryGetValue(account, out var own))
            {
                if (own.Count == MostWaiting)
                    return false;
                own.Enqueue(search);
                return true;
            }

            waiting[account] = new([search]);
        }

        due.Value.Add(account);
        return true;
    }

    void Run(BlockingCollection<string> accounts)
    {
        foreach (var account in accounts.GetConsumingEnumerable())
        {
            Action search;
            lock (waiting)
                search = waiting[account].Peek();
            search();
            lock (waiting)
            {
                waiting[account].Dequeue();
                if (waiting[account].Count == 0)
                {
                    waiting.Remove(account);
                    continue;
                }
            }

            accounts.Add(account);
        }
    }
}
