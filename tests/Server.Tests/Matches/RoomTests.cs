using Harbinet.Players;
using Harbinet.Protocol.Matches;
using Harbinet.Server.Matches;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Matches;

public class RoomTests
{
    static ISorvelData Numbers(params int[] values) =>
        values.Index().Aggregate((ISorvelData)new SorvelData(), (data, value) => data.SetInt(value.Index + 1, value.Item));

    [Theory]
    [InlineData("ZIVAZO_1", 4)]
    [InlineData("COINCHE_1", 2)]
    public void MatchGoesOnThroughRestartsAndIsPaidOnce(string code, int humans)
    {
        using var table = new LiveTable(humans, code);
        foreach (var moves in new[] { 6, 43 })
        {
            table.PlayUntil(() => table.Players[0].MovesApplied >= moves);
            table.Server.Restart();
        }

        table.PlayUntil(() => table.Players.All(player => player.EndReport is { IsDone: true }));
        Assert.Single(table.Players.Select(player => player.Course!.Score.GetPrintableScores()).Distinct());
        Assert.All(table.Players, player => Assert.Single(player.Messages(OpCodes.EndMatch)));
        table.Wait(31);
        Assert.Equal(0, table.OpenRooms);
        foreach (var player in table.Players)
        {
            var result = player.Course!.ResultOf(player.Seat);
            var prize = result == MatchResult.Won ? player.Table.Jackpot[0].amount : 0;
            Assert.Equal((result, table.Purse - 100 + prize, ""),
                (table.Match.ResultOf(player.Robot.Id), player.Robot.Coins, player.Robot.Data["matchId"]));
        }
    }

    [Theory]
    [InlineData("is there", false)]
    [InlineData("has 1 s left", false)]
    [InlineData("is back from a pause", false)]
    [InlineData("was hurried by another", false)]
    [InlineData("has no time left", true)]
    [InlineData("had no time left before a restart", true)]
    [InlineData("pauses", true)]
    [InlineData("asks for the moves during a pause", true)]
    [InlineData("has left", true)]
    [InlineData("has gone on to another device", true)]
    [InlineData("was cut off just now", false)]
    [InlineData("is cut off", true)]
    [InlineData("is silent", true)]
    public void OthersMoveOnlyForAPlayerWho(string state, bool isPlayedFor)
    {
        using var table = new LiveTable();
        var (player, other) = (table.OnTurn, table.Waiting);
        switch (state)
        {
            case "has 1 s left": table.Wait(29.5); break;
            case "has no time left": table.Wait(30.5); break;
            case "pauses": player.Send(OpCodes.Pause, Numbers(1)); break;
            case "asks for the moves during a pause":
                player.Send(OpCodes.Pause, Numbers(1));
                player.Send(OpCodes.RestoreMoves, Numbers(1, 0));
                break;
            case "has left": player.Leave(); break;
            case "has gone on to another device":
                table.Server.NewRobot(secret: player.Robot.Secret)
                    .Call("MultiDeviceBlocker_SetDeviceAuthenticated", new { device = new { id = "new", platform = "Linux" } });
                table.Wait(6);
                break;
            case "was cut off just now": player.Robot.Leave(); break;
            case "is cut off":
                player.Robot.Leave();
                table.Wait(6);
                break;
            case "is silent":
                player.Robot.LocalLine().Copies = _ => 0;
                table.Wait(21);
                break;
            case "is back from a pause":
                player.Send(OpCodes.Pause, Numbers(1));
                player.Send(OpCodes.Pause, Numbers(0));
                break;
            case "was hurried by another":
                other.Send(OpCodes.Turn, Numbers(2, 1));
                table.Wait(5);
                Assert.True(table.TryMove(player));
                other = table.Waiting;
                table.Wait(5);
                break;
            case "had no time left before a restart":
                table.Wait(30.5);
                table.Server.Restart();
                break;
        }

        table.Settle();
        Assert.Equal(isPlayedFor, table.TryMove(other));
        Assert.Empty(player.Messages(OpCodes.Pause));
    }

    [Fact]
    public void AMoveIsTakenAtOnceThoughTheClockWasPutBack()
    {
        using var table = new LiveTable();
        Assert.True(table.TryMove(table.OnTurn));
        table.Server.Clock.AdjustTime(table.Server.Clock.GetUtcNow().AddMinutes(-1));
        Assert.True(table.TryMove(table.OnTurn));
    }

    [Theory]
    [InlineData("a card of another hand")]
    [InlineData("a new deal")]
    [InlineData("a pass out of turn")]
    [InlineData("no move at all")]
    [InlineData("an id too far")]
    [InlineData("an id that is taken")]
    [InlineData("the end of the match")]
    public void WhatTheRulesDontAllowGoesBackToItsSenderAlone(string what)
    {
        using var table = new LiveTable(table: "COINCHE_1");
        table.PlayUntil(() => what == "a pass out of turn" || table.Players[0].Course!.Deal.GameState.gamePhase == GamePhase.Play);
        var (cheat, next) = (table.OnTurn, table.Match.MovesPlayed + 1);
        var foreign = cheat.Course!.Deal.GameState.players[(cheat.Seat + 1) % 4].Hand.cardList[0];
        var (code, payload) = what switch
        {
            "a card of another hand" =>
                (OpCodes.Move, MovePayload.Of(next, new PlayCard { PlayerId = cheat.Seat, SelectedCard = foreign })),
            "a new deal" => (OpCodes.Move, MovePayload.Of(next, new StartGame())),
            "a pass out of turn" => (OpCodes.Move, MovePayload.Of(next, new JePasseContractCoinche { PlayerId = (cheat.Seat + 3) % 4 })),
            "no move at all" => (OpCodes.Move, Numbers(next).SetString(3, "AQID")),
            "an id too far" => (OpCodes.Move, MovePayload.Of(next + 1, cheat.NextMove)),
            "an id that is taken" => (OpCodes.Move, MovePayload.Of(next - 1, cheat.NextMove)),
            _ => (OpCodes.EndMatch, Numbers(1)),
        };
        table.Waiting.Robot.History!.Clear();
        cheat.Send(code, payload, reliable: true);
        cheat.Send(code, "{broken");
        cheat.Send(OpCodes.TurnTimer, Numbers(cheat.Course.Turn, 0));
        table.Settle();

        Assert.Equal(payload.ToString(), cheat.Messages(OpCodes.Reject)[^1].data);
        Assert.Empty(table.Waiting.Robot.History!);
        Assert.True(table.TryMove(cheat));
    }

    /// <summary>On a slow line the moves would come too late behind all that.</summary>
    [Theory]
    [InlineData("pauses and is back")]
    [InlineData("comes and goes")]
    [InlineData("wants a rematch")]
    public void NobodyFillsTheOthersLinesWith(string what)
    {
        using var table = new LiveTable(humans: 2);
        var (cheat, other) = (table.Players[0], table.Players[1]);
        if (what == "wants a rematch")
            table.PlayUntil(() => table.Players.All(player => player.IsOver));
        other.Robot.History!.Clear();
        for (var i = 0; i < 1000; i++)
            if (what == "comes and goes")
            {
                cheat.Leave();
                cheat.Join(table.Id);
            }
            else
                cheat.Send(what == "wants a rematch" ? OpCodes.AskRematch : OpCodes.Pause, Numbers(i % 2).SetString(2, new('x', 300)));

        table.Settle();
        Assert.InRange(other.Robot.History.Sum(message => message.Payload.Length), 1, 50_000);
    }

    [Fact]
    public void AMessageThatIsSentAgainGetsItsFirstAnswer()
    {
        using var table = new LiveTable();
        var (player, other) = (table.OnTurn, table.Waiting);
        var (early, own) = (MovePayload.Of(1, player.NextMove), MovePayload.Of(1, player.NextMove));
        other.Send(OpCodes.Move, early, reliable: true);
        table.Wait(31);
        other.Send(OpCodes.Move, early);
        table.Settle();
        Assert.Equal((2, 0), (other.Messages(OpCodes.Reject).Count, table.Match.MovesPlayed));

        player.Send(OpCodes.Move, own, reliable: true);
        player.Send(OpCodes.Move, own);
        table.Settle();
        Assert.Equal((2, 1, 1), (player.Messages(OpCodes.Move).Count, other.Messages(OpCodes.Move).Count, table.Match.MovesPlayed));
    }

    [Fact]
    public void StrangersLearnNothingOfAMatchAndChangeNothing()
    {
        using var table = new LiveTable(humans: 2);
        var stranger = table.Server.NewRobot(coins: 500);
        var match = new MatchReference { matchId = table.Id };
        Assert.Equal("Match not found", stranger.Try(MatchOps.Join, match).Failure?.message);
        Assert.Equal("Match not found", stranger.Try(MatchCalls.GetState, match).Failure?.message);
        Assert.Equal("Match not found", stranger.Try(ChallengeCalls.SendMatched, match).Failure?.message);
        Assert.Empty(stranger.Call<MatchList>(MatchOps.List, new { query = MatchOps.AliasQuery + table.Id }).matches);
        Assert.False(Tables.Matches.StartMatch(stranger, "ZIVAZO_1", table.Id).confirm);
        var move = MovePayload.Of(1, table.Players[0].NextMove).ToString()!;
        stranger.Tell(MatchOps.Message, new MatchMessage { matchId = table.Id, opCode = OpCodes.Move, data = move });
        table.Settle();
        Assert.Equal(0, table.Match.MovesPlayed);

        var listed = table.Players[0].Robot.Try(MatchOps.List, new { query = MatchOps.AliasQuery + table.Id });
        Assert.Equal($$"""{"matches":[{"matchId":"{{table.Id}}"}]}""", listed.Reply!.Payload);
    }

    [Fact]
    public void ClaimsChangeNoPrizeAndWhoeverIsAbsentAtTheEndHasLost()
    {
        using var table = new LiveTable();
        var victory = Tables.Matches.Result(MatchResult.Won);
        Tables.Matches.EndMatch(table.Players[0].Robot, table.Id, victory);
        Assert.Equal(table.Purse - 100, table.Players[0].Robot.Coins);

        // One of each team leaves, so one of the leavers would have won.
        var (stayers, leavers) =
            (table.Players.Where(player => player.Seat < 2).ToArray(), table.Players.Where(player => player.Seat >= 2).ToArray());
        Array.ForEach(leavers, player => player.Leave());
        table.PlayUntil(() => stayers.All(player => player.IsOver));
        for (var claims = 0; claims < 2; claims++)
            Array.ForEach(table.Players, player => Tables.Matches.EndMatch(player.Robot, table.Id, victory, multiplier: 3));

        var winner = stayers.Single(player => player.Course!.ResultOf(player.Seat) == MatchResult.Won);
        Assert.All(table.Players, player => Assert.Equal(table.Purse + (player == winner ? 100 : -100), player.Robot.Coins));
        Array.ForEach(stayers, player => player.Leave());
        table.Settle();
        Assert.Equal(0, table.OpenRooms);
    }

    [Fact]
    public void WhoeverHasLeftOnPurposeHasLostAlsoAfterARestart()
    {
        using var table = new LiveTable();
        table.PlayUntil(() => table.Match.MovesPlayed > 40);
        // One of each team leaves, so one of the leavers would have won.
        var (stayers, leavers) =
            (table.Players.Where(player => player.Seat < 2).ToArray(), table.Players.Where(player => player.Seat >= 2).ToArray());
        Array.ForEach(leavers, player => player.Leave());
        table.Settle();
        table.Server.Restart();
        table.PlayUntil(() => stayers.All(player => player.IsOver));
        Assert.All(leavers,
            player => Assert.Equal((MatchResult.Lost, ""), (table.Match.ResultOf(player.Robot.Id), player.Robot.Data["missedMatchId"])));
    }

    [Theory]
    [InlineData(60, false, true)]
    [InlineData(600, false, false)]
    [InlineData(60, true, true)]
    [InlineData(600, true, false)]
    public void ACrashJustBeforeTheEndCostsNoVictory(int secondsAway, bool isServersToo, bool isPaid)
    {
        using var table = new LiveTable(humans: 2);
        var (crashed, other) = (table.Players[0], table.Players[1]);
        table.PlayUntil(() => table.Match.MovesPlayed > 40);
        if (isServersToo)
            table.Server.Restart();
        crashed.Robot.Leave();
        table.Wait(secondsAway);
        table.PlayUntil(() => other.IsOver);
        Assert.Equal(table.Id, table.Server.Run(core => core.Player(crashed.Robot.Id).Data.Text("missedMatchId")));
        crashed.Robot.ComeBack();
        table.Wait(5);
        var told = Tables.Matches.EndMatch(crashed.Robot, table.Id, Tables.Matches.Result(MatchResult.Won));
        var hasWon = isPaid && other.Course!.ResultOf(crashed.Seat) == MatchResult.Won;
        Assert.Equal((hasWon, ""), (told.win is { Length: > 0 }, crashed.Robot.Data["missedMatchId"]));
        Assert.Equal(table.Purse + (hasWon ? 100 : -100), crashed.Robot.Coins);
    }

    /// <summary>The server takes a line that falls silent for a player who is there, up to 30 s long.</summary>
    [Fact]
    public void WhoseGameNeverSawTheEndHearsOfItLater()
    {
        using var table = new LiveTable();
        table.Players[0].PlaysForStakes = false;
        table.PlayUntil(() => table.Players.All(player => player.IsOver));
        table.Wait(31);
        Assert.Equal([table.Id, "", "", ""], table.Players.Select(player => player.Robot.Data["missedMatchId"]));
    }

    /// <summary>The game that offers it counts the time from then on, however long its player was away before.</summary>
    [Fact]
    public void ASeatThatIsBeingOfferedIsStillThePlayers()
    {
        using var table = new LiveTable();
        table.PlayUntil(() => table.Match.MovesPlayed > 40);
        // One of each team, so one of them wins.
        var (away, stayer) = (table.Players.Where(player => player.Seat < 2).ToArray(), table.Players.First(player => player.Seat >= 2));
        Array.ForEach(away, player => player.Robot.Leave());
        table.Wait(170);
        foreach (var player in away)
            table.Server.NewRobot(secret: player.Robot.Secret)
                .Call(MatchOps.Join, new JoinMatchRequest { matchId = table.Id, metadata = new() { [JoinMatchRequest.Peek] = "1" } });
        table.Wait(15);
        table.PlayUntil(() => stayer.IsOver);
        Assert.All(away, player => Assert.Equal(stayer.Course!.ResultOf(player.Seat), table.Match.ResultOf(player.Robot.Id)));
    }

    /// <summary>The table would show them a victory, for which nothing is paid.</summary>
    [Fact]
    public void WhoeverWasAwayForTooLongSeesNoVictoryOfTheirTeam()
    {
        using var table = new LiveTable();
        table.PlayUntil(() => table.Match.MovesPlayed > 40);
        // One of each team, so one of them wins.
        var (away, stayer) = (table.Players.Where(player => player.Seat < 2).ToArray(), table.Players.First(player => player.Seat >= 2));
        Array.ForEach(away, player => player.Robot.Leave());
        table.Wait(185);
        table.PlayUntil(() => stayer.IsOver);
        Array.ForEach(away, player => player.Robot.ComeBack());
        table.Wait(2);
        Assert.All(
            away, player => Assert.Equal(stayer.Course!.ResultOf(player.Seat) == MatchResult.Won, player.Failure == MatchOps.NotFound));
    }

    [Fact]
    public void AnEmptyRoomWaitsForWhoeverIsBeingOfferedTheSeat()
    {
        using var table = new LiveTable(humans: 2);
        Array.ForEach(table.Players, player => player.Robot.Leave());
        table.Wait(590);
        table.Server.NewRobot(secret: table.Players[0].Robot.Secret)
            .Call(MatchOps.Join, new JoinMatchRequest { matchId = table.Id, metadata = new() { [JoinMatchRequest.Peek] = "1" } });
        table.Wait(175);
        Assert.Equal(1, table.OpenRooms);
        table.Wait(10);
        Assert.Equal(0, table.OpenRooms);
    }

    /// <summary>A server that is stopped sees its players go first, unlike one that is killed.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(300, true)]
    public void NobodyIsAwayWhileTheServerIsOff(int secondsAwayBefore, bool haveLost)
    {
        using var table = new LiveTable();
        table.PlayUntil(() => table.Match.MovesPlayed > 40);
        // One of each team is slower to come back.
        var (quick, slow) =
            (table.Players.Where(player => player.Seat < 2).ToArray(), table.Players.Where(player => player.Seat >= 2).ToArray());
        Array.ForEach(slow, player => player.Robot.Leave());
        table.Wait(secondsAwayBefore);
        Array.ForEach(quick, player => player.Robot.Leave());
        table.Settle();
        table.Server.Stop();
        table.Server.Clock.Advance(TimeSpan.FromHours(1));
        table.Server.Start();

        Array.ForEach(quick, player => player.Robot.ComeBack());
        table.PlayUntil(() => quick.All(player => player.IsOver));
        Assert.All(slow, player => Assert.Equal(
            haveLost ? MatchResult.Lost : quick[0].Course!.ResultOf(player.Seat), table.Match.ResultOf(player.Robot.Id)));
    }

    /// <summary>
    /// Friends who have played together read the result one after the other, and then want the same table again. The others may have gone
    /// home, or left their windows open, and a stranger isn't waited for so long. The second one's line is slow.
    /// </summary>
    [Theory]
    [InlineData("Playing", 3, 21, 2)]
    [InlineData("Playing", 40, 8, 2)]
    [InlineData("Playing", 40, 20, 1)]
    [InlineData("Ready", 3, 20, 1)]
    [InlineData("Playing", 3, 20, 1, 9)]
    [InlineData("Playing", 15, 21, 2)]
    public void WhoeverStillReadsTheResultIsWaitedFor(string status, int seconds, int secondsBetween, int humans, int others = 0)
    {
        using var table = new LiveTable(humans: 3);
        for (var i = 0; i < others; i++)
            table.Server.NewRobot();
        table.PlayUntil(() => table.Players.All(player => player.IsOver));
        var former = table.Id;
        Array.ForEach(table.Players[..2], player => player.Robot.Call(PresenceOps.Publish, new StatusUpdate(status)));
        table.Wait(seconds);
        table.Players[1].Robot.LocalLine().Delay = static _ => TimeSpan.FromSeconds(0.8);
        foreach (var player in table.Players[..2])
        {
            player.Leave();
            player.Robot.Start(PresenceOps.Publish, new StatusUpdate("Ready"));
            table.Wait(1);
            player.Search();
            table.Wait(secondsBetween);
        }

        Assert.NotEqual(former, table.Id);
        Assert.Equal(humans, table.Players[0].Seats.Count(seat => table.Players[..2].Any(player => player.Robot.Id == seat)));
    }

    /// <summary>
    /// Opening the table's chest takes longer than reading the result, and the last points may stand before.
    /// Nobody else is waited for so long.
    /// </summary>
    [Theory]
    [InlineData("opens the chest", 3, 2)]
    [InlineData("opens the chest", 15, 2)]
    [InlineData("reads on", 3, 1)]
    [InlineData("reads on", 15, 1)]
    [InlineData("has gone home from the chest", 3, 1)]
    [InlineData("stays in the chooser", 3, 1)]
    public void AFriendWhoOpensTheTablesChestIsWaitedForLongest(string deed, int seconds, int humans)
    {
        using var table = new LiveTable(humans: 2);
        var (first, friend) = (table.Players[0], table.Players[1]);
        table.PlayUntil(() => table.Players.All(player => player.IsOver));
        friend.Robot.Call(PresenceOps.Publish, new StatusUpdate("Playing"));
        table.Wait(seconds);
        first.Leave();
        first.Search();
        table.Wait(20);
        if (deed != "reads on")
            friend.Leave();
        if (deed == "has gone home from the chest")
            friend.Robot.Call(PresenceOps.Publish, new StatusUpdate("Ready"));
        table.Wait(deed == "stays in the chooser" ? 35 : 12);
        friend.Search();
        table.Wait(2);
        Assert.Equal(humans, first.Seats.Count(seat => seat != ""));
    }

    /// <summary>
    /// Not everybody in a group has befriended everybody. A stranger who sits down with them begins after the usual time.
    /// </summary>
    [Theory]
    [InlineData(true, 3)]
    [InlineData(false, 2)]
    public void OnlyThoseWhoHavePlayedAlongWaitForAFriendsFriend(bool hasPlayedAlong, int humans)
    {
        using var table = new LiveTable(humans: 3);
        var (server, friend, reader) = (table.Server, table.Players[0], table.Players[1]);
        var third = hasPlayedAlong ? table.Players[2] : server.NewMatchRobot("ZIVAZO_1");
        for (var i = 0; i < 8; i++)
            server.NewRobot();
        server.Befriend(friend.Robot.Id, reader.Robot.Id);
        server.Befriend(friend.Robot.Id, table.Players[2].Robot.Id);
        table.PlayUntil(() => table.Players.All(player => player.IsOver));
        reader.Robot.Call(PresenceOps.Publish, new StatusUpdate("Playing"));
        friend.Search();
        third.Search();
        table.Wait(20);
        reader.Search();
        table.Wait(2);
        Assert.Equal(humans, friend.Seats.Count(seat => seat != ""));
    }

    /// <summary>The match that was left ends while its player is in the middle of another.</summary>
    [Fact]
    public void NobodyWaitsForWhoeverHasGoneOnToAnotherMatch()
    {
        using var table = new LiveTable(humans: 2);
        var (quitter, other) = (table.Players[0], table.Players[1]);
        quitter.Leave();
        quitter.Robot.Call(
            "Match_Start", new StartMatchEventDataInput { matchConfigKey = "ZIVAZO_1", matchId = "next", tableMultiplier = 1 });
        quitter.Robot.Call(PresenceOps.Publish, new StatusUpdate("Playing"));
        table.PlayUntil(() => other.IsOver);
        table.Wait(31);
        Assert.Equal(0, table.OpenRooms);

        other.Leave();
        other.Search();
        table.Wait(7);
        Assert.NotNull(other.Course);
    }

    /// <summary>The server starts again while nobody looks, and the room closes ten minutes later.</summary>
    [Fact]
    public void WhoeverComesBackLongAfterTheServerGetsTheStakeBackOnce()
    {
        using var table = new LiveTable();
        var (quitter, gone, visitor, late) = (table.Players[0], table.Players[1], table.Players[2], table.Players[3]);
        quitter.Leave();
        gone.Robot.Leave();
        table.Wait(300);
        Array.ForEach([visitor, late], player => player.Robot.Leave());
        table.Settle();
        table.Server.Restart();
        visitor.Robot.ComeBack();
        table.Wait(5);
        visitor.Leave();
        table.Wait(610);
        Array.ForEach([gone, late], player => player.Robot.ComeBack());
        table.Wait(5);

        Assert.Equal((0, table.Id), (table.OpenRooms, late.Robot.Data["missedMatchId"]));
        for (var claims = 0; claims < 2; claims++)
            Array.ForEach(table.Players, player => Tables.Matches.EndMatch(player.Robot, table.Id, Tables.Matches.Result(MatchResult.Won)));
        Assert.Equal([-100, -100, -100, 0], table.Players.Select(player => player.Robot.Coins - table.Purse));
    }

    /// <summary>It must not keep the server from starting. The last one would have been over by then.</summary>
    [Theory]
    [InlineData(30, 0, 301)]
    [InlineData(0, 30, 301)]
    [InlineData(0, 0, 1)]
    public void AMatchThatTheRulesOfAnUpdateRefuseIsPaidBack(int missingMove, int damagedMove, int targetScore)
    {
        using var table = new LiveTable();
        table.PlayUntil(() => table.Players[0].Course is { Score.scores.Count: > 0, MovesOfDeal.Count: > 0 });
        table.Server.Run(core => core.Database.Execute($"delete from match_moves where number = {missingMove}"));
        table.Server.Run(core => core.Database.Execute($"update match_moves set data = '[' where number = {damagedMove}"));
        table.Server.Run(core => core.Database.Execute($"update matches set json = json_set(json, '$.targetScore', {targetScore})"));
        table.Server.Restart();
        table.Wait(5);
        Assert.Equal(0, table.OpenRooms);
        Array.ForEach(table.Players, player => Tables.Matches.EndMatch(player.Robot, table.Id, Tables.Matches.Result(MatchResult.Won)));
        Assert.All(table.Players, player => Assert.Equal((table.Purse, ""), (player.Robot.Coins, player.Robot.Data["matchId"])));
    }

    [Fact]
    public void ASilentPlayerIsGivenUpAndComesBackWithTheFirstWord()
    {
        using var table = new LiveTable(humans: 3);
        var (frozen, other) = (table.Players[0], table.Players[1]);
        frozen.Robot.LocalLine().Delay = _ => TimeSpan.FromSeconds(12);
        table.Wait(25);
        Assert.DoesNotContain(frozen.Robot.Id, other.Messages(OpCodes.TurnTimer)[^1].data);
        frozen.Robot.LocalLine().Delay = null;
        table.Wait(15);
        Assert.Contains(frozen.Robot.Id, other.Messages(OpCodes.TurnTimer)[^1].data);
    }

    [Fact]
    public void AMatchThatAllHaveLeftWaitsTenMinutesAlsoOverARestart()
    {
        using var table = new LiveTable(humans: 2);
        Array.ForEach(table.Players, player => player.Leave());
        table.Wait(300);
        table.Server.Restart();
        table.Wait(290);
        Assert.Equal((1, table.Id), (table.OpenRooms, table.Players[0].Robot.Data["matchId"]));
        table.Wait(20);
        Assert.Equal((0, ""), (table.OpenRooms, table.Players[0].Robot.Data["matchId"]));
    }

    /// <summary>An account keeps a seat in few matches at a time, and those it has given up go first.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NobodyLosesAMatchByTheRoomsThatAnotherOpens(bool withSeatsForThePlayer)
    {
        using var table = new LiveTable(humans: 2);
        var (player, stranger) = (table.Players[0], table.Players[1]);
        stranger.Leave();
        player.Robot.Leave();
        table.Settle();
        for (var opened = 0; opened < 20; opened++)
            table.Server.Run(core =>
            {
                var match = MatchRecord.At(player.Table, core);
                match.seats =
                    [new() { userId = stranger.Robot.Id }, withSeatsForThePlayer ? new() { userId = player.Robot.Id } : null, null, null];
                core.Feature<LiveMatches>().Open(match);
            });
        Assert.InRange(table.OpenRooms, 12, 14);

        player.Robot.ComeBack();
        table.PlayUntil(() => player.EndReport is { IsDone: true });
        Assert.Equal(player.Course!.ResultOf(player.Seat), table.Match.ResultOf(player.Robot.Id));
    }

    [Fact]
    public void AMatchIsOfferedAgainWithinTheLimits()
    {
        using var table = new LiveTable(humans: 2, prepare: static server => server.Catalogue.Edit(
            "configuration/matches", static file => file["matchRejoin.default"]!["maxReconnectionsToSameMatch"] = 5));
        var (player, robot) = (table.Players[0], table.Players[0].Robot);
        List<RejoinNotice> Offers() => robot.Pushes<RejoinNotice>(NotificationCodeId.MatchRejoin);
        player.Leave();
        robot.Call(MatchOps.Join, new JoinMatchRequest { matchId = table.Id, metadata = new() { [JoinMatchRequest.Peek] = "1" } });
        table.Wait(1);
        Assert.DoesNotContain(robot.Id, table.Players[1].Messages(OpCodes.TurnTimer)[^1].data);
        robot.LocalLine().Cut();
        robot.Call("openapp");
        Assert.Equal(table.Id, Assert.Single(Offers()).matchId);
        robot.Call("PlayerData_GetModulesData");
        Assert.Equal(2, Offers().Count);

        for (var i = 0; i < 7; i++)
        {
            player.Join(table.Id);
            var state = RecordJson.Read<RunningMatch>(
                robot.Call<MatchGetStateResponse>(MatchCalls.GetState, new { matchId = table.Id }).state);
            Assert.Equal(player.Seats, state.label!.playerOrder!);
            player.Leave();
            table.Settle();
        }

        Assert.Equal([(0, 0), (0, 0), (1, 1), (2, 1), (3, 1), (4, 1)],
            Offers().Select(offer => (offer.reconnectionsToThisMatch, offer.lastDayUniqueReconnections)));
    }
}
