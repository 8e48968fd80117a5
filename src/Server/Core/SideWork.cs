using System.Diagnostics;

namespace Harbinet.Server;

/// <summary>
/// Does heavy work beside the loop, on few threads, so that a flood of it leaves the players the rest of the machine. Each sender has one at a
/// time done, and they share the threads' time as they do the loop's.
/// </summary>
/// <param name="mostSenders">Who comes when so many are there already would wait too long.</param>
sealed class SideWork(int threads, int mostSenders = int.MaxValue)
{
    const int MostOfSender = 8;

    readonly TurnCosts costs = new();
    Lanes? lanes;
    int underWay;

    /// <param name="sender">An account, or an address.</param>
    /// <param name="kind">One of few words: what each takes is remembered.</param>
    /// <returns>False when too much is under way already, for this sender or for all.</returns>
    public bool TryAdd(string sender, string kind, Action work)
    {
        lock (costs)
        {
            var waiting = lanes ??= Start();
            if (waiting.CountOf(sender) is var own && own == MostOfSender || own == 0 && waiting.Count + underWay >= mostSenders)
                return false;
            waiting.Add(sender, new(sender, kind, work, static _ => { }));
            Monitor.Pulse(costs);
            return true;
        }
    }

    Lanes Start()
    {
        var begun = new Lanes(costs);
        for (var i = 0; i < threads; i++)
            new Thread(() => Run(begun)) { IsBackground = true, Name = "Side work" }.Start();
        return begun;
    }

    void Run(Lanes waiting)
    {
        while (true)
        {
            Lanes.Turn turn;
            lock (costs)
            {
                while (waiting.IsEmpty)
                    Monitor.Wait(costs);
                turn = waiting.Take();
                underWay++;
            }

            var start = Stopwatch.GetTimestamp();
            turn.Input.Take();
            lock (costs)
            {
                underWay--;
                waiting.Charge(turn, costs.Judge(turn.Input.Kind, Stopwatch.GetElapsedTime(start)));
            }
        }
    }
}
