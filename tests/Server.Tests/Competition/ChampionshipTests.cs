using Harbinet.Competition;
using Harbinet.Players;
using Harbinet.Server.Tables;
using Harbinet.Zivazo.Core.Rules;
using static Harbinet.Tests.Tables.Matches;

namespace Harbinet.Tests.Competition;

public sealed class ChampionshipTests : IDisposable
{
    readonly LocalServer server = new();

    public void Dispose() => server.Dispose();

    Robot Contender(int grade = 0)
    {
        var robot = server.NewRobot(coins: 0);
        server.Run(core =>
        {
            core.Player(robot.Id).Data.Set(PlayerKeys.TableUnlockPoints, 10);
            core.Player(robot.Id).Data.Set(PlayerKeys.League, grade);
        });
        return robot;
    }

    void Win(Robot robot, long points) =>
        server.Run(core =>
            core.Player(robot.Id).Wallet.Grant([new RewardAmount { id = "league.coinPoint", amount = points }], because: "test"));

    static UserGradeChampionshipData StateOf(Robot robot) => robot.Call<UserGradeChampionshipData>("UserLeagues_SetMatchmaking");

    static void Join(Robot robot) => robot.Call("AsyncMatchmaking_JoinEvent", new { StateOf(robot).matchmakingParams!.leaderboardId });

    long Grade(Robot robot) => server.Run(core => core.Player(robot.Id).Data.Number(PlayerKeys.League));

    [Fact]
    public void TheFirstVictoryOpensTheWeekAndItsEndMovesOneGradeHoweverLongThePlayerIsAway()
    {
        var robot = Contender();
        Assert.Equal(State.Waiting, StateOf(robot).State);
        Win(robot, 1_000_000);
        Assert.Equal(State.Matchmaking, StateOf(robot).State);
        Join(robot);
        var running = StateOf(robot);
        Assert.Equal((State.Running, 30, robot.Id, LeagueChange.Promoted),
            (running.State, running.Leaderboard.Length, running.Leaderboard[0].UserId, running.Leaderboard[0].Change));

        server.Advance(TimeSpan.FromDays(70));
        Assert.Equal("notEntered", robot.Try("AsyncMatchmaking_JoinEvent", new { leaderboardId = "championship_20270517" }).Refusal);
        Win(robot, 100);
        Assert.Equal(State.Concluded, StateOf(robot).State);
        Assert.Equal(0, robot.Coins);
        Assert.Equal(State.Matchmaking, robot.Call<UserGradeChampionshipData>("UserLeagues_Continue").State);
        Assert.Equal(State.Matchmaking, robot.Call<UserGradeChampionshipData>("UserLeagues_Continue").State);
        Assert.Equal((server.Amount("ranks", "positionRewards", "coins"), 1), (robot.Coins, Grade(robot)));
        // What was won before the result was seen counts in the new grade.
        Assert.Equal(robot.Id, Assert.Single(robot.Call<UserGrades_FetchGlobalLeaderboardDataOutput>(
            "UserLeagues_FetchGlobalLeaderboard", new { league = 1 }).Leaderboard).UserId);
    }

    [Theory]
    [InlineData(0, State.Waiting, 0)]
    [InlineData(3, State.Unplayed, 2)]
    public void AWeekWithoutAVictoryCostsAGradeButNotTheLowest(int grade, State after, int left)
    {
        var robot = Contender(grade);
        StateOf(robot);
        server.Advance(TimeSpan.FromDays(14));
        Assert.Equal(after, StateOf(robot).State);
        robot.Call("UserLeagues_Continue");
        Assert.Equal((left, State.Waiting), (Grade(robot), StateOf(robot).State));
    }

    [Fact]
    public void AVictoryCountsAsPlayingThoughItsGroupWasNeverJoinedAndItsPointsAreCleared()
    {
        var robot = Contender(grade: 3);
        StateOf(robot);
        Win(robot, 100);
        server.Advance(TimeSpan.FromDays(28));
        Assert.Equal(State.Waiting, StateOf(robot).State);
        Assert.Equal(0, server.Run(core => core.Database.First<long>($"select count(*) from scores")));
    }

    [Fact]
    public void AVictoryThatIsHeardOfAfterItsWeekCountsAsPlaying()
    {
        var robot = Contender(grade: 3);
        StateOf(robot);
        server.Give(robot.Id, "coins", 100);
        Assert.True(robot.StartMatch("ZIVAZO_1", "late").confirm);
        server.Advance(TimeSpan.FromDays(7));
        robot.EndMatch("late", Result(MatchResult.Won));
        Assert.Equal(State.Matchmaking, StateOf(robot).State);
    }

    /// <summary>Every start of the game asks how the championship stands.</summary>
    [Fact]
    public void AGradeThatHasLeftTheCatalogueKeepsNobodyOut()
    {
        var (early, late) = (Contender(grade: 6), Contender(grade: 6));
        Win(early, 1_000_000);
        Join(early);
        server.Catalogue.Edit("ranks", static file => file["grades"]!["leaguesPerEdition"]![0]!["leagues"]!.AsArray().RemoveAt(6));
        server.Catalogue.Edit("championship", static file => file["paces"]!.AsArray().RemoveAt(6));
        server.Restart();
        Win(late, 100);
        Join(late);
        Assert.Equal((State.Running, State.Running), (StateOf(early).State, StateOf(late).State));
    }

    [Fact]
    public void AWeekThatIsCutShortCostsNoGrade()
    {
        var robot = Contender(grade: 3);
        StateOf(robot);
        server.Catalogue.Edit(Calendar.File, calendar => calendar["championship"]!["first"] = server.Now.Date.AddDays(3));
        server.Restart();
        Assert.Equal(State.Waiting, StateOf(robot).State);
        server.Advance(TimeSpan.FromDays(10));
        Assert.Equal(State.Unplayed, StateOf(robot).State);
    }

    /// <summary>A game joins as soon as it is asked to, and what was won before counts then.</summary>
    [Fact]
    public void AChampionshipThatIsPutOffAsksNobodyToJoinBeforeItBegins()
    {
        var robot = Contender();
        server.Catalogue.Edit(Calendar.File, calendar => calendar["championship"]!["first"] = server.Now.Date.AddDays(3));
        server.Restart();
        Win(robot, 100);
        Assert.Equal(State.Waiting, StateOf(robot).State);
        server.Advance(TimeSpan.FromDays(3));
        Join(robot);
        Assert.Equal(State.Running, StateOf(robot).State);
    }

    /// <summary>Whoever has no point at the week's end is told to have won no match, and goes down.</summary>
    [Fact]
    public void EveryTableWithAStakePaysPointsForAVictory() => Assert.Empty(server.Run(static core => core.Feature<TableCatalogue>().Tables
        .Where(static table => table.Costs is not []
            && !Array.Exists(table.Jackpot, static reward => reward is { id: Server.Competition.Championship.Point, amount: > 0 }))
        .Select(static table => table.shortCode).ToArray()));

    [Fact]
    public void TheRankingsOfVictoriesBeginAnewWithTheirPeriod()
    {
        var (first, second) = (Contender(), Contender());
        server.Run(core =>
        {
            var boards = core.Feature<Harbinet.Server.Competition.Leaderboards>();
            boards.Count("victoriesWeek", core.Player(first.Id), 1);
            boards.Count("victoriesWeek", core.Player(second.Id), 2);
        });
        List<PersonalLbEntry> Ranking(string board) => first.Call<Leaderboard_GetLeaderboardEventDataOutput>(
            "Leaderboard_GetLeaderboard", new { leaderboard_id = board }).LeaderboardData!.PersonalData;
        Assert.Equal([(1, second.Id), (2, first.Id)], Ranking("victoriesWeek").Select(row => (row.rank, row.id)));
        Assert.Equal("unknownLeaderboard", first.Try("Leaderboard_GetLeaderboard", new { leaderboard_id = "championship" }).Refusal);
        server.Advance(TimeSpan.FromDays(7));
        Assert.Empty(Ranking("victoriesWeek"));
    }
}
