namespace Harbinet.Tests.Core;

public sealed class LanesTests
{
    const string Cheap = "cheap", Dear = "dear";

    static readonly Dictionary<string, TimeSpan> Taken =
        new() { [Cheap] = TimeSpan.FromMilliseconds(0.2), [Dear] = TimeSpan.FromMilliseconds(10) };

    readonly TurnCosts costs = new();
    readonly Lanes lanes;
    readonly Dictionary<object, TimeSpan> served = [];

    public LanesTests()
    {
        lanes = new(costs);
        // Often enough for the costs of both kinds to be known.
        for (var i = 0; i < 50; i++)
            foreach (var (kind, taken) in Taken)
                costs.Judge(kind, taken);
    }

    [Fact]
    public void WhereTheClockStandsStillSendersTakeTurnsEachInItsOrder()
    {
        var taken = new List<string>();
        foreach (var (sender, number) in new[] { ("greedy", 1), ("greedy", 2), ("greedy", 3), ("other", 1), ("third", 1), ("other", 2) })
            lanes.Add(sender, new(sender, "new", () => taken.Add($"{sender} {number}"), _ => { }));
        while (!lanes.IsEmpty)
        {
            var turn = lanes.Take();
            turn.Input.Take();
            lanes.Charge(turn, TimeSpan.Zero);
        }

        Assert.Equal(["greedy 1", "other 1", "third 1", "greedy 2", "other 2", "greedy 3"], taken);
    }

    [Fact]
    public void DearAndCheapTurnsShareTheTime()
    {
        for (var i = 0; i < 5000; i++)
        {
            Send("dear", Dear);
            Send("cheap", Cheap);
        }

        Serve(TimeSpan.FromSeconds(1));
        Assert.InRange(served["cheap"] / served["dear"], 0.9, 1.1);
    }

    [Fact]
    public void ACheapCallWaitsForOneDearOneHoweverManyThereAre()
    {
        for (var sender = 0; sender < 60; sender++)
            for (var i = 0; i < 20; i++)
                Send($"dear {sender}", Dear);
        // Somebody who asks for cheap things without a pause doesn't open the way for the dear ones.
        for (var i = 0; i < 5000; i++)
            Send("greedy", Cheap);
        for (var i = 0; i < 100; i++)
        {
            Serve(TimeSpan.FromMilliseconds(37));
            Send($"player {i % 7}", Cheap);
            Assert.InRange(TimeUntilServed($"player {i % 7}"), TimeSpan.Zero, Taken[Dear] * 1.1);
        }
    }

    [Fact]
    public void WhereNoMoreMayWaitWhoeverHasHadTheMostGivesWay()
    {
        for (var sender = 0; sender < 60; sender++)
            for (var i = 0; i < 3; i++)
                Send($"greedy {sender}", Dear);
        Serve(Taken[Dear] * 70);
        for (var newcomer = 0; newcomer < 20; newcomer++)
        {
            Send($"newcomer {newcomer}", Dear);
            Assert.All(lanes.DropLast(), static dropped => Assert.StartsWith("greedy", (string)dropped.Sender));
        }

        Assert.Equal(60, lanes.Count);
        Assert.InRange(TimeUntilServed("newcomer 19"), TimeSpan.Zero, 20 * Taken[Dear]);
    }

    [Fact]
    public void NobodyStarves()
    {
        Send("dear", Dear);
        var wait = TimeSpan.Zero;
        for (var i = 0; !served.ContainsKey("dear"); i++)
        {
            for (var sender = 0; sender < 20; sender++)
                Send($"cheap {sender}", Cheap);
            wait += Serve(Taken[Cheap] * 10);
        }

        Assert.InRange(wait, TimeSpan.Zero, 21 * Taken[Dear]);
    }

    [Fact]
    public void WhatOnlyWaitedForSomethingElseIsNotTheSendersWhileDearCallsCountInFull()
    {
        Assert.Equal(Taken[Dear] * 2.5, costs.Judge(Dear, Taken[Dear] * 2.5));
        Assert.InRange(costs.Judge(Cheap, TimeSpan.FromHours(8)), TimeSpan.Zero, Taken[Dear]);
        Assert.InRange(costs.Of(Cheap), TimeSpan.Zero, Taken[Dear] / 4);
        for (var i = 0; i < 50; i++)
            costs.Judge(Cheap, TimeSpan.FromMilliseconds(80));
        Assert.InRange(costs.Judge(Cheap, TimeSpan.FromMilliseconds(80)).TotalMilliseconds, 79, 80);
    }

    void Send(string sender, string kind) => lanes.Add(sender, new(sender, kind, () => { }, _ => { }));

    TimeSpan Serve(TimeSpan time)
    {
        var spent = TimeSpan.Zero;
        while (spent < time && !lanes.IsEmpty)
            spent += ServeNext().Taken;
        return spent;
    }

    TimeSpan TimeUntilServed(string sender)
    {
        var waited = TimeSpan.Zero;
        while (true)
        {
            var (next, taken) = ServeNext();
            if (next.Equals(sender))
                return waited;
            waited += taken;
        }
    }

    (object Sender, TimeSpan Taken) ServeNext()
    {
        var turn = lanes.Take();
        var (sender, taken) = (turn.Input.Sender, Taken[turn.Input.Kind]);
        lanes.Charge(turn, taken);
        served[sender] = served.GetValueOrDefault(sender) + taken;
        return (sender, taken);
    }
}
