using System.Diagnostics;

namespace Harbinet.Server;

/// <summary>
/// Does heavy work beside the loop, on few threads, so that a flood of it leaves the players the rest of the machine. Each sender has one
/// at a time done, and they share the threads' time as they do the loop's.
/// </summary>
/// <param name="mostSenders">More would wait too long: whoever has had the most gives way.</param>
sealed class SideWork(int threads, int mostSenders = int.MaxValue)
{
    const int MostOfSender = 8;

    readonly TurnCosts costs = new();
    Lanes? lanes;
    int underWay;

    /// <param name="sender">An account, or an address.</param>
    /// <param name="kind">One of few words: what each takes is remembered.</param>
    /// <param name="refuse">Takes the work's place, now or later, when too much waits of this sender or of all.</param>
    public void Add(string sender, string kind, Action work, Action<CallFailure> refuse)
    {
        Input[] refused = [new(sender, kind, work, refuse)];
        lock (costs)
        {
            var waiting = lanes ??= Start();
            if (waiting.CountOf(sender) < MostOfSender)
            {
                waiting.Add(sender, refused[0]);
                refused = waiting.Count + underWay > mostSenders ? waiting.DropLast() : [];
                Monitor.Pulse(costs);
            }
        }

        foreach (var input in refused)
            input.Fail(ServerCore.Exhausted);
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
