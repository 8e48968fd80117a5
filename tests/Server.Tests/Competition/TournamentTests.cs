using Harbinet.Competition;
using Harbinet.Players;
using Harbinet.Tests.Tables;
using Harbinet.Zivazo.Core.Rules;
using static Harbinet.Tests.Tables.Matches;

namespace Harbinet.Tests.Competition;

public sealed class TournamentTests : IDisposable
{
    const string Table = "TOURNAMENT_ZIVAZO";

    /// <summary>The server starts on a Wednesday before a weekend with cups.</summary>
    static readonly TimeSpan ToFriday = TimeSpan.FromDays(2), Week = TimeSpan.FromDays(7);

    readonly LocalServer server = new();
    readonly Robot robot;

    public TournamentTests()
    {
        robot = server.NewPlayer(coins: 0, unlockPoints: 30, tokens: 20);
        server.Give(robot.Id, "seasonCoupons", 60);
        server.Advance(ToFriday);
    }

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    TournamentData[] List(Robot? of = null) => (of ?? robot).Call<GetTournamentsEventDataOutput>("Tournaments_GetTournaments").Tournaments;

    TournamentData Listed(int stars) => List().Single(it => it.tableShortCode == Table && it.stars == stars);

    PlayerTournament Standing(TournamentData it) => List().Single(other => other.id == it.id).playerTournament!;

    RobotCall Ask(string call, TournamentData it, bool reroll = false, string? id = null) =>
        robot.Try("Tournaments_" + call, new { tournamentId = it.id, reroll }, id);

    PlayerTournament Subscribe(TournamentData it) =>
        Ask("SubscribeTournament", it).Answer<SubscribeTournamentEventDataOutput>().PlayerTournament!;

    bool Begin(string tournament, string match, string table = Table) => robot.Call<StartMatchEventDataOutput>(
        "Match_Start", new StartMatchEventDataInput { matchConfigKey = table, matchId = match, tournamentId = tournament }).confirm;

    void Play(TournamentData it, MatchResult outcome = MatchResult.Won)
    {
        var match = $"{server.Now:O}";
        Assert.True(Begin(it.id, match));
        server.Advance(TimeSpan.FromMinutes(3));
        robot.EndMatch(match, Result(outcome));
    }

    void Win(TournamentData it)
    {
        Subscribe(it);
        for (var teams = it.teams; teams > 1; teams /= 2)
            Play(it);
    }

    long Tokens => robot.Balances["tokens"];

    Trophy[] Cabinet() => server.Run(core => core.Player(robot.Id).Record<PlayerTrophies>().trophies);

    [Theory]
    [InlineData(1, 8, "tournamentSilver")]
    [InlineData(3, 16, "tournamentGold")]
    public void WhoWinsEveryRoundGetsTheCupAndMoreForEachDefeatBefore(int stars, int teams, string prize)
    {
        var it = Listed(stars);
        Assert.Equal(Enumerable.Range(0, teams), Subscribe(it).turns.Single().turn.Order());
        Play(it, MatchResult.Draw);
        Assert.Equal("", Standing(it).results);
        Play(it);
        Play(it, MatchResult.Lost);
        var lost = Standing(it);
        Assert.Equal(("WL", 1), (lost.results, lost.numLosses));
        Assert.Equal([teams, teams / 2, teams / 4], lost.turns.Select(static turn => turn.turn.Length));
        Assert.Contains(lost.team_id, lost.turns[1].turn);
        Assert.DoesNotContain(lost.team_id, lost.turns[2].turn);
        Assert.False(Begin(it.id, "after a defeat"));

        Win(it);
        Assert.Equal([Standing(it).team_id], Standing(it).turns[^1].turn);
        var tokens = Tokens + server.Amount("prizes", prize, "tokens") + server.Amount("prizes", "tournamentDefeat");
        var coins = robot.Coins + server.Amount("prizes", prize, "coins");
        var answer = Ask("RedeemTournament", it).Answer<RedeemTournamentEventDataOutput>();
        Assert.Equal((tokens, coins), (Tokens, robot.Coins));
        var won = Assert.Single(answer.Trophies!.trophies);
        Assert.Equal((it.trophyId, 1, stars), (won.id, won.times, won.stars));
        Assert.Equal("tournamentNotWon", Ask("RedeemTournament", it).Refusal);
        Assert.Equal(1, Assert.Single(robot.Call<Leaderboard_GetLeaderboardEventDataOutput>(
            "Leaderboard_GetLeaderboard", new { leaderboard_id = "cupsSeason" }).LeaderboardData!.PersonalData).score);
        // Another one raises the same cup's number.
        Win(it);
        Ask("RedeemTournament", it);
        Assert.Equal(2, Assert.Single(Cabinet()).times);
    }

    [Fact]
    public void ATimeMachinesCupIsDrawnOnceAndAgainForTokens()
    {
        server.Advance(Week);
        var it = Assert.Single(List(), static it => it.tableShortCode == Table);
        Assert.Equal((TournamentData.TimeMachine, 8), (it.type, it.teams));
        Assert.Equal("noTrophyOwed", Ask("ExtractTrophy", it).Refusal);
        Win(it);
        Ask("RedeemTournament", it);
        Assert.Empty(Cabinet());
        string Draw(bool reroll = false) => Ask("ExtractTrophy", it, reroll).Answer<Tournament_TrophyExtractEventDataOutput>().TrophyId;
        var (first, tokens) = (Draw(), Tokens);
        Assert.Equal(first, Draw());
        var second = Draw(reroll: true);
        Assert.Equal((true, tokens - server.Amount("prizes", "tournamentNewDraw")), (first != second, Tokens));
        server.Run(core => core.Player(robot.Id).Wallet.Take("tokens", core.Player(robot.Id).Wallet.Balance("tokens") - 1, "test"));
        Assert.Equal("insufficientFunds", Ask("ExtractTrophy", it, reroll: true).Refusal);
        Assert.Equal(second, Draw());
        Ask("AssignTrophy", it);
        Ask("AssignTrophy", it);
        var kept = Assert.Single(Cabinet());
        Assert.Equal((second, 1), (kept.id, kept.times));

        // Whoever is killed in the draw has what was drawn at the next start.
        Win(it);
        Ask("RedeemTournament", it);
        var owed = Draw();
        server.Restart();
        robot.Call("openapp");
        robot.Call("openapp");
        Assert.Equal(2, Cabinet().Sum(static cup => cup.times));
        Assert.Contains(Cabinet(), cup => cup.id == owed);
        Assert.Equal("noTrophyOwed", Ask("ExtractTrophy", it).Refusal);
    }

    /// <summary>The popup that shows it may stay open for days.</summary>
    [Fact]
    public void ACupThatIsKeptWhenItsEditionIsGoneStandsInTheCabinetOnce()
    {
        server.Advance(Week);
        var it = List().First(static it => it.tableShortCode == Table);
        Win(it);
        Ask("RedeemTournament", it);
        server.Advance(Week);
        var answer = Ask("AssignTrophy", it).Answer<Tournament_TrophyAssignEventDataOutput>();
        Assert.Equal(1, Assert.Single(answer.Trophies!.trophies).times);
    }

    [Fact]
    public void AMatchThatIsLeftIsLostAndStaysLost()
    {
        var it = Listed(1);
        Subscribe(it);
        Assert.True(Begin(it.id, "left"));
        Assert.False(Begin(it.id, "beside it"));
        Assert.Equal("", Subscribed(it).results);
        server.Restart();
        Assert.Equal("L", Standing(it).results);
        server.Advance(TimeSpan.FromMinutes(3));
        robot.EndMatch("left", Result(MatchResult.Won));
        Assert.Equal(("L", 1), (Standing(it).results, Standing(it).numLosses));

        Subscribe(it);
        Assert.True(Begin(it.id, "given up"));
        Assert.Equal("L", Ask("GetTournament", it).Answer<GetTournamentEventDataOutput>().TournamentData!.results);
        Assert.Equal(2, Standing(it).numLosses);
    }

    /// <summary>Its result may still wait there for the line. The player asks for the list with each start of the game.</summary>
    [Fact]
    public void ARoundOnAnotherDeviceStaysOpenUntilThePlayerWantsToGoOnWithoutIt()
    {
        var it = Listed(stars: 1);
        Subscribe(it);
        robot.GoTo("laptop");
        Assert.True(Begin(it.id, "won"));
        server.Advance(TimeSpan.FromMinutes(3));
        robot.GoTo("desktop");
        Assert.Equal("-", Standing(it).results);
        robot.EndMatch("won", Result(MatchResult.Won));
        Assert.Equal("W", Standing(it).results);

        Assert.True(Begin(it.id, "left"));
        // The laptop's line is back, and its game asks how the former round has ended.
        foreach (var call in (string[])["GetTournaments", "GetTournament"])
            robot.Call("Tournaments_" + call, new { tournamentId = it.id, device = "laptop" });
        robot.GoTo("laptop");
        server.Advance(TimeSpan.FromHours(1));
        Assert.False(Begin(it.id, "next"));
        Ask("GetTournament", it);
        Assert.Equal("W-", Standing(it).results);
        server.Advance(TimeSpan.FromMinutes(20));
        Ask("GetTournament", it);
        Assert.Equal("WL", Standing(it).results);
    }

    /// <summary>Asking for the list decides nothing while there is a way back to the match.</summary>
    [Fact]
    public void ALiveMatchKeepsItsRoundOpenAndDecidesItForEachPlayer()
    {
        MatchRobot[] players = [.. Enumerable.Range(0, 2).Select(_ => server.NewMatchRobot(Table, coins: 1))];
        foreach (var player in players)
        {
            server.Run(core => core.Player(player.Robot.Id).Data.Set("tableUnlockPoints", 30));
            server.Give(player.Robot.Id, "seasonCoupons", 5);
            player.TournamentId = List(player.Robot).First(static it => it.tableShortCode == Table).id;
            player.Robot.Call("Tournaments_SubscribeTournament", new { tournamentId = player.TournamentId });
            player.ThinkTime = null;
            player.Find();
        }

        string ResultsOf(MatchRobot player) => List(player.Robot).Single(it => it.id == player.TournamentId).playerTournament!.results;
        server.RunUntil(() => players.All(static player => player.Course is not null));
        server.RunFor(TimeSpan.FromSeconds(3));
        Assert.All(players, player => Assert.Equal("", ResultsOf(player)));
        Array.ForEach(players, static player => player.ThinkTime = TimeSpan.Zero);
        server.RunUntil(() => players.All(static player => player.EndReport is { IsDone: true }), TimeSpan.FromMinutes(20));
        Assert.All(players, player => Assert.Equal(player.Course!.ResultOf(player.Seat) == MatchResult.Won ? "W" : "L", ResultsOf(player)));
    }

    /// <summary>The cabinet as another player sees it.</summary>
    [Fact]
    public void CupsStandInTheProfileForEverybody()
    {
        var it = Listed(1);
        Win(it);
        Ask("RedeemTournament", it);
        var seen = server.NewRobot().Call<GetUserProfilesEventDataOutput>(
            "User_GetUsersProfiles", new GetUserProfilesEventDataInput { userIds = [robot.Id], withExtraData = true });
        Assert.Equal(it.trophyId, Assert.Single(Assert.Single(seen.users).trophies.trophies).id);
    }

    PlayerTournament Subscribed(TournamentData it) => server.Run(core => RecordJson.Read<PlayerTournament>(RecordJson.WriteSet(
        core.Player(robot.Id).Record<Harbinet.Server.Competition.TournamentRuns>().byId[it.id].standing)));

    [Fact]
    public void WhatCannotBeChangesNothing()
    {
        var (silver, gold) = (Listed(1), Listed(3));
        var coupons = robot.Balances["seasonCoupons"];
        Assert.False(Begin(silver.id, "unsubscribed"));
        Subscribe(silver);
        Assert.Equal("alreadySubscribed", Ask("SubscribeTournament", silver).Refusal);
        Assert.Equal("tournamentNotWon", Ask("RedeemTournament", silver).Refusal);
        Assert.Equal("noTrophyOwed", Ask("ExtractTrophy", silver).Refusal);
        Assert.False(Begin("-", "without id"));
        Assert.False(Begin(gold.id, "another's id"));
        Assert.False(Begin(silver.id, "the other mode", "TOURNAMENT_COINCHE"));
        Assert.Equal(("", coupons), (Standing(silver).results, robot.Balances["seasonCoupons"]));
        // At another table the id counts for nothing.
        server.Give(robot.Id, "coins", 1000);
        Assert.True(Begin(silver.id, "elsewhere", "ZIVAZO_1"));
        server.Advance(TimeSpan.FromMinutes(3));
        robot.EndMatch("elsewhere", Result(MatchResult.Won));
        Assert.Equal("", Standing(silver).results);

        server.Advance(TimeSpan.FromDays(3));
        Assert.False(Begin(silver.id, "after the weekend"));
        Assert.Equal("tournamentClosed", Ask("SubscribeTournament", gold).Refusal);
        server.Advance(TimeSpan.FromDays(1));
        Assert.Equal("unknownTournament", Ask("SubscribeTournament", silver).Refusal);

        var beginner = server.NewPlayer(coins: 0, unlockPoints: 29);
        Assert.Empty(List(beginner));
        Assert.Equal("featureClosed", beginner.Try("Tournaments_SubscribeTournament", new { tournamentId = silver.id }).Refusal);
    }

    [Theory]
    [InlineData("2024-01-05T00:00:00Z")]
    [InlineData("2024-01-04T00:00:00Z")]
    public void ACupThatWasNotCollectedIsThereWhenTheWeekendIsGone(string laterFirst)
    {
        var it = Listed(1);
        Win(it);
        var tokens = Tokens;
        server.Catalogue.Edit(Calendar.File, calendar => calendar["tournament"]!["first"] = laterFirst);
        server.Restart();
        server.Advance(TimeSpan.FromDays(70));
        robot.Call("openapp");
        List();
        Assert.Equal((tokens + server.Amount("prizes", "tournamentSilver", "tokens"), it.trophyId), (Tokens, Assert.Single(Cabinet()).id));
    }

    /// <summary>The line was down at its end, and the game was closed for days.</summary>
    [Fact]
    public void AFinalThatIsHeardOfAfterItsWeekendIsStillWon()
    {
        var it = Listed(1);
        Subscribe(it);
        Play(it);
        Play(it);
        Assert.True(Begin(it.id, "final"));
        server.Advance(Week);
        robot.Call("openapp");
        var tokens = Tokens;
        robot.EndMatch("final", Result(MatchResult.Won));
        Assert.Equal((tokens + server.Amount("prizes", "tournamentSilver", "tokens"), it.trophyId), (Tokens, Assert.Single(Cabinet()).id));
    }

    [Fact]
    public void ABracketGoesOnThoughItsWeekendIsMoved()
    {
        var it = Listed(1);
        Subscribe(it);
        Play(it);
        server.Advance(TimeSpan.FromDays(1));
        server.Catalogue.Edit(Calendar.File, calendar => calendar["tournament"]!["first"] = "2024-01-06T00:00:00Z");
        server.Restart();
        Assert.Equal("W", Standing(it).results);
        Play(it);
        Play(it);
        Assert.Null(Ask("RedeemTournament", it).Refusal);
    }
}
