using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;
using Harbinet.Multiplayer.Transport;
using Harbinet.Protocol.Matches;
using Harbinet.Server.Matches;
using Harbinet.Zivazo.Core.DataModel;
using Zivazo;

namespace Harbinet.Tests.Multiplayer;

public class SessionTests
{
    static PlayerStatus StatusOf(string userId, IGameSession session) =>
        session.ConnectedPlayersHandler.MatchOrder.Single(player => player.PlayerId == userId).Status;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AllClientsSeeTheSameSeatsAlsoAfterARejoin(bool byTicket)
    {
        using var company = new Company(guests: 1);
        var (rig, guest, game) = (company.Rig, company.Guests[0], ServiceLocator.MultiplayerAsync);
        var own = byTicket
            ? game.RandomMatch(Company.GameArgs, Company.Never, null)
            : game.RandomMatchListingVersion(Company.GameArgs, Company.Never, null);
        var (theirs, mine) = (rig.Await(guest.Find(byTicket)), rig.Await(own));
        var (id, seats) = (mine.SessionId, mine.Seats());
        Assert.Equal((id, mine.MatchSeed[0], 2), (theirs.SessionId, theirs.MatchSeed[0], theirs.ConnectedPlayersHandler.Humans));
        Assert.Equal(seats, theirs.Seats());
        Assert.Equal(4, seats.Distinct().Count());

        Assert.True(rig.Await(game.Leave(mine)));
        Assert.NotNull(rig.Await(game.GetMatch(id)));
        Assert.Null(rig.Await(game.GetMatch("another")));
        Assert.Equal(PlayerStatus.Bot, StatusOf(rig.UserId, theirs));
        Assert.Equal(seats, rig.Await(game.Rejoin(id)).Seats());
        Assert.Equal(PlayerStatus.Human, StatusOf(rig.UserId, theirs));

        // Idle clients answer the pings; a minimised one is played for until it is back.
        rig.Pass(35);
        foreach (var minimised in new[] { true, false })
        {
            rig.Minimise(minimised);
            rig.Pass(1);
            Assert.Equal(minimised ? PlayerStatus.Bot : PlayerStatus.Human, StatusOf(rig.UserId, theirs));
        }
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(true, true)]
    [InlineData(false, true)]
    public void ASearchThatEndsWithoutAMatchLeavesNothingBehind(bool byTicket, bool givesUp)
    {
        using var company = new Company(guests: 2);
        var (rig, cancel) = (company.Rig, new PromiseCancellationToken.Source());
        var search = company.Guests[0].Find(byTicket, cancel.Token);
        if (givesUp)
            cancel.Cancel();
        Assert.IsAssignableFrom(givesUp ? typeof(OperationCanceledException) : typeof(MatchNotFoundException), rig.Failure(search));
        Assert.Null(company.Guests[0].Transport.CurrentMatch);
        Assert.IsType<MatchNotFoundException>(rig.Failure(company.Guests[1].Find(byTicket)));
    }

    [Theory]
    [InlineData(1, typeof(MatchNotFoundException))]
    [InlineData(2, typeof(MatchmakingException))]
    public void AMatchThatIsNotFilledIsTriedOnceMore(int failures, Type outcome)
    {
        using var company = new Company(guests: 1);
        var (guest, starts) = (company.Guests[0], 0);
        guest.Script.Rewrite = message =>
        {
            message.opCode = ++starts <= failures ? OpCodes.MatchmakingFailed : message.opCode;
            return message;
        };
        var search = guest.Find();
        company.Rig.Pass(1);
        guest.Script.Say("an earlier match", OpCodes.MatchStarted, "{}");
        Assert.Equal((outcome, 2), (company.Rig.Failure(search).GetType(), starts));
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("cut again while joining")]
    [InlineData("server restarted")]
    [InlineData("moved")]
    [InlineData("moved during a cut")]
    [InlineData("moved during a cut, and found by its alias")]
    public void AMoveThatWasLostArrivesOnceWhenTheMatchIsFoundAgain(string what)
    {
        using var company = new Company(guests: 2).Seated();
        var (rig, mover) = (company.Rig, company.Mover);
        var (alias, migrations) = (mover.Session.SessionId, new List<MatchMigratedArgs>());
        mover.Transport.Migrated += migrations.Add;
        mover.Line.Copies = _ => 0;
        mover.Session.TurnTimerHandler.SetTurnTimeout(1, 40);
        mover.Send(company.NextMove());
        mover.Line.Copies = what == "cut again while joining" ? sent => sent.Name == MatchOps.Join ? 0 : 1 : null;
        if (what.StartsWith("moved"))
            mover.Script.Move(alias, "elsewhere");
        mover.Script.TellsWhere = !what.EndsWith("alias");
        if (what == "moved")
            mover.Script.Say(alias, OpCodes.MatchMigrated, """["elsewhere"]""");
        else if (what == "server restarted")
            rig.Server.Restart();
        else
            mover.Line.Cut();
        if (what == "cut again while joining")
        {
            rig.Pass(2);
            mover.Line.Copies = null;
            mover.Line.Cut();
        }

        rig.Pass(3);
        Assert.All(company.Guests, guest => Assert.Equal([1], guest.Take()));
        Assert.Equal(what.StartsWith("moved") ? [new MatchMigratedArgs(alias, alias, "elsewhere")] : [], migrations);
        Assert.InRange(mover.Session.TurnTimerHandler.LastValueReceived!.Value, 36, 39);
        company.Mover.Send(company.NextMove());
        rig.Pass(0.5);
        Assert.All(company.Guests, guest => Assert.Equal([2], guest.Take()));
    }

    [Fact]
    public void ARefusedMoveFreesItsId()
    {
        using var company = new Company(guests: 2).Seated();
        var mover = company.Mover;
        mover.Send(new PlayCard());
        Assert.IsType<MoveOutOfStepException>(company.Rig.Failure(mover.Send(new PlayCard())));
        company.Rig.Pass(0.5);
        mover.Send(company.NextMove());
        company.Rig.Pass(0.5);
        Assert.Equal([1], mover.Take());
    }

    [Fact]
    public void MovesAreHandedOverInOrderHoweverTheyArrive()
    {
        using var company = new Company(guests: 2).Seated();
        var guest = company.Guests[0];
        var restores = 0;
        guest.Line.Copies = sent =>
        {
            restores += sent.Payload.Contains($"\"opCode\":{(int)OpCodes.RestoreMoves}") ? 1 : 0;
            return 0;
        };
        foreach (var data in new[] { "[\"\",3]", "[\"\",4]", "[\"\",1]", "[\"\",1]", "[\"\",2,null,\"?\"]", "[\"\",\"2\"]", "[\"\",6]" })
            guest.Script.Say(guest.Session.SessionId, OpCodes.Move, data);
        company.Rig.Pass(0.2);
        Assert.Equal([1], guest.Take());
        guest.Script.Say(guest.Session.SessionId, OpCodes.Move, "[\"\",2]");
        company.Rig.Pass(0.2);
        Assert.Equal([2, 3, 4], guest.Take());
        Assert.Equal(1, restores);
    }

    [Fact]
    public void AMatchThatIsGoneEndsTheSessionAndItsMessagesGoWithIt()
    {
        using var company = new Company(guests: 2).Seated();
        var (rig, guest, session) = (company.Rig, company.Guests[0], company.Guests[0].Session);
        rig.Await(company.Guests[1].Multiplayer.Leave(null));
        guest.Line.IsDown = true;
        guest.Line.Cut();
        guest.Send(company.NextMove());
        rig.Pass(1);
        rig.Server.Advance(TimeSpan.FromMinutes(11));
        guest.Line.IsDown = false;
        rig.RunUntil(() => !session.Alive);

        var alone = rig.Await(guest.Multiplayer.StartSinglePlayerMatch(Guest.Args));
        guest.Line.Copies = sent => sent.Payload.Contains($"\"opCode\":{(int)OpCodes.Move},")
            ? throw new InvalidOperationException("A move of the lost match was sent.")
            : 1;
        guest.Line.Cut();
        rig.Pass(3);
        Assert.Equal((true, 1), (alone.Alive, alone.ConnectedPlayersHandler.Humans));
    }

    [Theory]
    [InlineData(4, 4)]
    [InlineData(3, 2)]
    public void ThoseWhoAskForARematchMeetAgain(int players, int asking)
    {
        using var company = new Company(players).Seated();
        var (rig, keen, former) = (company.Rig, company.Guests[..asking], company.Guests[0].Session.SessionId);
        company.PlayToTheEnd();
        var ends = rig.Await(Task.WhenAll(company.Guests.Select(guest => guest.Session.MatchStateHandler.EndMatch(5).AsTask())));
        rig.Await(Task.WhenAll(ends[..asking].Select(end => end.AskRematch().AsTask())));
        Assert.All(rig.Await(Task.WhenAll(ends[..asking].Select(end => end.RematchReady.AsTask()))), Assert.True);

        // The leader is quicker than the others.
        var rematches = keen.OrderBy(guest => guest.Id, StringComparer.Ordinal).Select(guest =>
        {
            var rematch = guest.Multiplayer.Rematch(guest.Session, Company.Never, null);
            rig.Pass(1);
            return rematch;
        });
        var sessions = rig.Await(Task.WhenAll([.. rematches]));
        Assert.NotEqual(former, Assert.Single(sessions.Select(session => session.SessionId).Distinct()));
        Assert.All(sessions, session => Assert.Equal(sessions[0].Seats(), session.Seats()));
        Assert.Equal(keen.Select(guest => guest.Id).Order(),
            rig.Server.Run(core => core.Feature<LiveMatches>().Find(sessions[0].SessionId)!.Humans.Order()));
    }
}
