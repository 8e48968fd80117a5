using Harbinet.Protocol.Matches;
using Harbinet.Server.Matches;
using Harbinet.Server.Tables;
using Harbinet.Tests.Matches;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using static Harbinet.Tests.Tables.Matches;

namespace Harbinet.Tests.Tables;

/// <summary>What an altered game would gain.</summary>
public sealed class FairPlayTests
{
    static LocalServer ServerForStrangers(int stakesPerDay) => new(it => it.Settings.stakesWonOnTrustPerDay = stakesPerDay);

    [Theory]
    [InlineData("ZIVAZO_1", 100, 0)]
    [InlineData("COINCHE_1", 100, 0)]
    public void AloneInARoomAMatchTakesAsLongAsAnHonestOne(string table, int stake, int points)
    {
        using var server = ServerForStrangers(stakesPerDay: 30);
        var cheat = server.NewMatchRobot(table, coins: stake);
        server.Run(core => core.Player(cheat.Robot.Id).Data.Set("tableUnlockPoints", points));
        cheat.ThinkTime = null;
        cheat.MoveApplied += _ => PlayAtOnce();
        cheat.Join(cheat.Robot.Call<MatchReference>(MatchCalls.Create, new CreateMatchRequest { tableShortCode = table }).matchId);
        server.RunUntil(() => cheat.Course is not null);

        var start = server.Now;
        PlayAtOnce();
        server.RunUntil(() => cheat.IsOver, TimeSpan.FromMinutes(20));

        Assert.True(server.Now - start >= ClaimedResult.ShortestMatch(cheat.Table, cheat.Table.TargetFor(cheat.Table.Mode)),
            $"It took {server.Now - start}.");
        Assert.Empty(server.Errors);

        void PlayAtOnce()
        {
            if (cheat.Course is { IsOver: false })
                cheat.Play(cheat.NextMove);
        }
    }

    [Fact]
    public void WhoeverDropsOutIsGivenTimeAndTheMoveThatCameTooEarlyIsNotLost()
    {
        using var table = new LiveTable(humans: 2);
        table.PlayUntil(() => table.Players.Any(player => player.IsOnTurn));
        var (victim, other) = (table.OnTurn, table.Waiting);
        victim.Robot.Leave();
        table.Settle();
        var (refusals, moves) = (other.Messages(OpCodes.Reject).Count, table.Match.MovesPlayed);

        Assert.False(table.TryMove(other));
        table.Wait(3);
        Assert.Equal((refusals, moves), (other.Messages(OpCodes.Reject).Count, table.Match.MovesPlayed));
        table.Wait(3);
        Assert.Equal(moves + 1, table.Match.MovesPlayed);
    }

    [Fact]
    public void AnUnpaidSeatIsAComputersOnceTheFirstDealIsUnderWay()
    {
        using var table = new LiveTable(humans: 2);
        var idler = table.Players[0];
        table.Server.Run(core =>
            core.Database.Execute($"update matches set json = replace(json, '\"hasPaid\":true', '\"hasPaid\":false')"));
        table.Server.Restart();
        table.PlayUntil(() => table.Match.MovesPlayed > 20 && idler.IsOnTurn);

        table.TryMove(table.Players[1]);
        table.Wait(1);

        Assert.False(idler.IsOnTurn);
    }

    [Theory]
    [InlineData("ZIVAZO_2", 1000, 0, "tableLocked")]
    [InlineData("ZIVAZO_2", 100, 10, "insufficientFunds")]
    [InlineData("ZIVAZO_2", 1000, 10, null)]
    public void OnlyWhoMaySitDownAndPayFindsAMatch(string table, long coins, int points, string? refusal)
    {
        using var server = new LocalServer();
        var robot = server.NewPlayer(coins, unlockPoints: points);
        var claims = new Dictionary<string, object?> { [MatchProperty.Table] = table };
        var search = new CreateMatchListingRpcPayload { userIds = [robot.Id], parameters = new() { properties = claims } };
        var ticket = new TicketRequest { minCount = 2, maxCount = 4, stringProperties = new() { [MatchProperty.Table] = table } };
        foreach (var call in new[]
            {
                robot.Try(MatchCalls.Search, search), robot.Try(MatchOps.AddTicket, ticket),
                robot.Try(MatchCalls.Create, new CreateMatchRequest { tableShortCode = table }),
            })
            Assert.Equal(refusal, call.Failure?.message.Split(": ")[^1].TrimEnd('.'));
    }

    [Fact]
    public void ADaysVictoriesOnTrustHaveALimitBeyondWhichTheStakeComesBack()
    {
        using var server = ServerForStrangers(stakesPerDay: 2);
        var robot = server.NewPlayer(750, unlockPoints: 3);

        Assert.Equal(
            [1440, 1440], Enumerable.Range(0, 2).Select(_ => server.Play(robot, "ZIVAZO_2", multiplier: 3)[MatchResult.Won].Coins));
        robot.StartMatch("ZIVAZO_2", "beyond", multiplier: 3);
        server.RunFor(TimeSpan.FromMinutes(2), TimeSpan.FromSeconds(5));
        var answer = robot.Try("Match_End", new { matchId = "beyond", matchResult = Result(MatchResult.Won) });
        Assert.Contains("match_won_enough", answer.Reply!.Payload);
        Assert.Equal((2130, "9"), (robot.Coins, robot.Data["tableUnlockPoints"]));
        server.Advance(TimeSpan.FromDays(1));
        Assert.Equal(1440, server.Play(robot, "ZIVAZO_2", multiplier: 3)[MatchResult.Won].Coins);
    }

    /// <summary>A beginner can be rich: the store may give its packs away.</summary>
    [Fact]
    public void AVictoryAtADearTableLeavesTheCheaperOnesTheirPrizes()
    {
        using var server = ServerForStrangers(new ServerSettings().stakesWonOnTrustPerDay);
        var robot = server.NewPlayer(60_000, tokens: 3);
        Assert.Equal(
            [10_000, 200], new[] { "SUPER_ZIVAZO_3", "ZIVAZO_1" }.Select(table => server.Play(robot, table)[MatchResult.Won].Coins));
    }

    [Theory]
    [InlineData(3, 300)]
    [InlineData(2, 100)]
    public void WhatOwnAccountsLoseOnPurposeIsCounted(int accounts, long most)
    {
        using var server = ServerForStrangers(stakesPerDay: 1);
        var players = Enumerable.Range(0, accounts).Select(_ => server.NewMatchRobot("ZIVAZO_1", coins: 10_000)).ToArray();
        Array.ForEach(players, static player => player.ThinkTime = null);
        var (before, favourite) = (players.Sum(static player => player.Robot.Coins), players[0]);
        for (var match = 0; match < 12; match++)
        {
            server.Run(core => Array.ForEach(players, player => core.Player(player.Robot.Id).Data.Set("tableUnlockPoints", 0)));
            Array.ForEach(players, static player => player.Find());
            server.RunUntil(() => players.All(static player => player.Course is not null));
            server.RunFor(TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(0.1));
            // Whoever sits alone loses on purpose; of two, it is always the same.
            var winners = accounts == 2
                ? favourite.Seat % 2
                : players.GroupBy(static player => player.Seat % 2).MaxBy(static team => team.Count())!.Key;
            server.Run(core => Array.ForEach(players, player =>
                core.Feature<LiveMatches>().RoomNamed(player.MatchId!)!.Match.SeatOf(player.Robot.Id)!.result =
                    player.Seat % 2 == winners ? MatchResult.Won : MatchResult.Lost));
            Array.ForEach(players, static player => player.Robot.EndMatch(player.MatchId!, Result(MatchResult.Won)));
            Array.ForEach(players, static player => player.Leave());
            server.Pump();
        }

        Assert.InRange(
            accounts == 2 ? favourite.Robot.Coins - 10_000 : players.Sum(static player => player.Robot.Coins) - before, 1 - 12 * 100, most);
        Assert.Contains(
            players, static player => player.Robot.History!.Exists(static message => message.Payload.Contains("match_won_enough")));
    }

    [Fact]
    public void AMatchThatCountsForNothingAfterItsTableHasClosedLeavesTheNextEveningAlone()
    {
        const string table = "TIMED_ELITE_COINCHE";
        using var server = new LocalServer(
            static it => it.Settings.stakesWonOnTrustPerDay = 1, start: LocalServer.DefaultStart.Date.AddHours(21.5));
        var robot = server.NewPlayer(2000);
        server.Play(robot, table);
        robot.StartMatch(table, "late");
        server.RunFor(TimeSpan.FromHours(1), TimeSpan.FromMinutes(1));
        Assert.Contains("match_won_enough",
            robot.Try("Match_End", new { matchId = "late", matchResult = Result(MatchResult.Won, 720) }).Reply!.Payload);
        Assert.Equal(0, robot.Pushes<TimeTableNotification>(NotificationCodeId.TimeTable)[^1].tables!
            .Single(told => told.shortCode == table).scores.playScore);
    }

    /// <summary>On a day with a fire, an adventure and a peg board.</summary>
    [Theory]
    [InlineData("victories")]
    [InlineData("draws")]
    [InlineData("matches")]
    public void WhatIsPlayedBeyondTheDaysLimitGivesTheStakeBackAndLeavesNoTrace(string limit)
    {
        using var server = new LocalServer(
            static it => it.Settings.stakesWonOnTrustPerDay = 1000, start: LocalServer.DefaultStart.AddHours(4));
        var robot = server.NewPlayer(1_000_000, unlockPoints: 60, tokens: 1000);
        server.Run(core => core.Player(robot.Id).Wallet.Add("seasonCoupons", 5, "test"));
        server.Play(robot, "ADVENTURE_ZIVAZO", MatchResult.Lost);
        for (var victory = 0; victory < 2; victory++)
            server.Play(robot, "ZIVAZO_3", multiplier: 3);
        Assert.Equal("2", robot.Data["shortEventWinStreak"]);
        if (limit == "victories")
            server.Settings.stakesWonOnTrustPerDay = 1;
        else
            Assert.InRange(PlayUntilItIsEnough(limit == "draws" ? MatchResult.Draw : MatchResult.Lost),
                limit == "draws" ? 10 : 150, limit == "draws" ? 10 : 250);

        var before = Everything();
        if (limit != "victories")
            server.Play(robot, "ZIVAZO_3", MatchResult.Draw);
        if (limit != "draws")
        {
            server.Play(robot, "ZIVAZO_3", multiplier: 3);
            server.Play(robot, "ADVENTURE_ZIVAZO");
        }

        Assert.Equal(before, Everything());
        Assert.Empty(server.Errors);

        int PlayUntilItIsEnough(MatchResult result)
        {
            var match = 0;
            for (; match < 300; match++)
            {
                Assert.True(robot.StartMatch("ZIVAZO_3", $"{match}").confirm);
                server.Advance(TimeSpan.FromSeconds(45));
                if (robot.Try("Match_End", new { matchId = $"{match}", matchResult = Result(result) })
                    .Reply!.Payload.Contains("match_won_enough"))
                    break;
            }

            return match;
        }

        string[] Everything() =>
        [
            .. robot.Data.Select(static entry => $"{entry}").Order(), .. robot.Balances.Select(static entry => $"{entry}").Order(),
            .. server.Run(core => core.Database.Query<string>(
                $"select json from records where account = {robot.Id} and kind in ('AdventureProgress', 'OwnSafes')")),
        ];
    }

    [Fact]
    public void MatchesThatCountForNothingBringNoBallsForThePegBoard()
    {
        using var server = new LocalServer(
            static it => it.Settings.stakesWonOnTrustPerDay = 1, start: LocalServer.DefaultStart.AddHours(4));
        var (robot, balls) = (server.NewPlayer(100_000, 60, tokens: 1000), 0);
        for (var match = 0; match < 30; match++)
        {
            Assert.True(robot.StartMatch("ZIVAZO_3", $"{match}", 3).confirm);
            for (; robot.Balances.GetValueOrDefault("plinkoPlay") > 0; balls++)
                robot.Call("Plinko_Play");
            server.Advance(TimeSpan.FromMinutes(2));
            robot.EndMatch($"{match}", Result(MatchResult.Won));
        }

        Assert.InRange(balls, 0, 2);
        Assert.Empty(server.Errors);
    }

    [Theory]
    [InlineData(15, 0)]
    [InlineData(60, 57_000)]
    public void TheDearestTableIsNotWonInAFewSeconds(int seconds, long prize)
    {
        using var server = new LocalServer();
        var robot = server.NewPlayer(30_000, unlockPoints: 750, tokens: 1);
        robot.StartMatch("ZIVAZO_9", "m");
        server.RunFor(TimeSpan.FromSeconds(seconds), TimeSpan.FromSeconds(1));
        robot.EndMatch("m", Result(MatchResult.Won, 1020));
        Assert.Equal(prize, robot.Coins);
    }

    [Fact]
    public void AComputerCannotBeMadeToPromiseMoreThanItCanWin()
    {
        // A seed by which a computer bids first.
        var table = new LiveTable(humans: 2);
        for (var seed = 2; table.Players.Any(player => player.IsOnTurn); seed++)
        {
            table.Dispose();
            table = new(humans: 2, seed: seed);
        }

        using (table)
        {
            var bid = (ContractProposalZivazo)table.Players[0].NextMove;
            (bid.isPassed, bid.Trump, bid.TargetScore) = (false, Card.SuitOf(bid.CardId), 9999);
            table.Players[0].Play(bid);
            table.Wait(2);
            Assert.Equal((0, 1), (table.Match.MovesPlayed, table.Players[0].Messages(OpCodes.Reject).Count));
        }
    }

    [Fact]
    public void NobodyHearsWhatATurnsSenderHasAddedToIt()
    {
        using var table = new LiveTable();
        table.OnTurn.Send(OpCodes.Turn, "[0,1,15,1.0e999]");
        table.Settle();
        Assert.All(table.Waiting.Messages(OpCodes.Turn), message => Assert.Equal(3, new SorvelData(message.data).RawData.Count));
    }
}
