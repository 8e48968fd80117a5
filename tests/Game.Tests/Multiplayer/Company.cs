using Harbinet.Foundation.Async;
using Harbinet.Robots;
using Harbinet.Tools;
using Harbinet.Zivazo.Bots;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Multiplayer;

/// <summary>The game on its first screen, and some guests on the same server. None of them may log an error.</summary>
sealed class Company : IDisposable
{
    readonly IBot bot = ComputerPlayer.For(GameMode.Zivazo);
    MatchCourse? course;

    /// <summary>All of them are friends.</summary>
    public Company(int guests, int leastPlayers = 2)
    {
        Guests = [.. Enumerable.Range(0, guests).Select(_ => new Guest(Rig, leastPlayers))];
        Rig.Server.Befriend([.. Guests.Select(guest => guest.Id)]);
    }

    public GameRig Rig { get; } = new();
    public Guest[] Guests { get; }
    public static ZivazoMatchArgs GameArgs => new(GameMode.Zivazo, "zivazo_1", blockUsers: true, Guest.Table, null);
    public static PromiseCancellationToken Never => PromiseCancellationToken.None;

    /// <summary>The guests' match, as far as <see cref="NextMove"/> has played it.</summary>
    public MatchCourse Course => course ??= new(GameMode.Zivazo, Guests[0].Session.MatchSeed[0], 301);

    /// <summary>Who may make the next move.</summary>
    public Guest Mover => Array.Find(Guests, guest => guest.Session.ConnectedPlayersHandler.MyPeerId == Course.SeatOnTurn) ?? Guests[0];

    public Company Seated()
    {
        Rig.Await(Task.WhenAll(Guests.Select(guest => guest.Find())));
        foreach (var guest in Guests)
            guest.Session.TurnTimerHandler.Countdown += (_, _) => { };
        return this;
    }

    public GameAction NextMove()
    {
        var move = BotMatch.MoveOf(bot, Course.Deal)!;
        Course.Apply(move);
        return move;
    }

    public void PlayToTheEnd()
    {
        while (!Course.IsOver)
        {
            Mover.Send(NextMove());
            // A move for a computer has to wait as long as the computer thinks.
            Rig.Pass(0.9);
            Assert.All(Guests, guest => Assert.Single(guest.Take()));
        }
    }

    public void Dispose()
    {
        var errors = Rig.Errors;
        Array.ForEach(Guests, guest => guest.Dispose());
        Rig.Dispose();
        Assert.Empty(errors);
    }
}
