using System.Runtime.CompilerServices;
using Harbinet.Protocol.Matches;
using Harbinet.Server.Matches;

namespace Harbinet.Tests.Matches;

/// <summary>Robots who have paid and sit in one live match. They move only when they are told to.</summary>
sealed class LiveTable : IDisposable
{
    public LiveTable(int humans = 4, string table = "ZIVAZO_1", int seed = 1, Action<LocalServer>? prepare = null)
    {
        Server = new(prepare, seed);
        Players = [.. Enumerable.Range(0, humans).Select(_ => Server.NewMatchRobot(table, coins: 1000))];
        Purse = Players[0].Robot.Coins;
        foreach (var player in Players)
        {
            player.ThinkTime = null;
            player.Find();
        }

        Server.RunUntil(() => Players.All(player => player.Course is not null));
        Settle();
    }

    public LocalServer Server { get; }
    public MatchRobot[] Players { get; }

    /// <summary>What each of them had before the entry.</summary>
    public long Purse { get; }

    public string Id => Players[0].MatchId!;
    public MatchRobot OnTurn => Players.Single(player => player.IsOnTurn);
    public MatchRobot Waiting => Players.First(player => !player.IsOnTurn);
    public ILiveMatch Match => Server.Run(core => core.Feature<LiveMatches>().Find(Id))!;
    public int OpenRooms => Server.Run(core => core.Feature<LiveMatches>().Count);

    /// <summary>Lets all that is under way arrive, and no time pass.</summary>
    public void Settle()
    {
        for (var i = 0; i < 6; i++)
            Server.Pump();
    }

    public void Wait(double seconds) => Server.RunFor(TimeSpan.FromSeconds(seconds), TimeSpan.FromSeconds(0.5));

    /// <summary>Whether the move for the seat on turn is taken from this player.</summary>
    public bool TryMove(MatchRobot player)
    {
        var before = Match.MovesPlayed;
        player.Play(player.NextMove);
        Settle();
        // The last move may have been made a moment ago.
        Server.RunFor(TimeSpan.FromSeconds(0.3));
        return Match.MovesPlayed > before;
    }

    public void PlayUntil(Func<bool> done, [CallerArgumentExpression(nameof(done))] string wanted = "")
    {
        Array.ForEach(Players, player => player.ThinkTime = TimeSpan.Zero);
        Server.RunUntil(done, TimeSpan.FromMinutes(20), wanted: wanted);
        Array.ForEach(Players, player => player.ThinkTime = null);
        Settle();
    }

    public void Dispose()
    {
        Assert.Empty(Server.Errors);
        Server.Dispose();
    }
}

static class Heard
{
    public static List<T> Events<T>(this MatchRobot player, string name) =>
        [.. player.Robot.History!.Where(message => message.Kind == EnvelopeKind.Event && message.Name == name)
            .Select(message => RecordJson.Read<T>(message.Payload))];

    public static List<MatchMessage> Messages(this MatchRobot player, long code) =>
        player.Events<MatchMessage>(MatchOps.Message).FindAll(message => message.opCode == code);
}
