using Harbinet.Competition;
using Harbinet.Server.Groups;

namespace Harbinet.Tests.Groups;

public sealed class GroupTests
{
    static string Edition(Robot robot) => robot.Call<AsyncMatchmakingRequest>("Cup_Invitation").leaderboardId;

    static HorseRace_JoinEventDataOutput Join(Robot robot) => robot.Call<HorseRace_JoinEventDataOutput>(
        "AsyncMatchmaking_JoinEvent", new { leaderboardId = Edition(robot), participantId = "somebody", maxParticipants = 2 });

    static Row[] Standings(Robot robot) => robot.Call<Table>("Cup_Standings").rows;

    static LocalServer Start() => new(extraFeatures: () => [new Cup()]);

    [Fact]
    public void NewcomersTakeTheWeakestRivalsSeatsUntilTheGroupIsFull()
    {
        using var server = Start();
        var robots = Enumerable.Range(0, Cup.Size + 1).Select(_ => server.NewRobot()).ToArray();
        Join(robots[0]);
        server.Advance(TimeSpan.FromDays(1));
        var rivals = Standings(robots[0]).Where(row => Rival.Is(row.id)).ToArray();
        Assert.Equal(Cup.Size - 1, rivals.Length);

        var groups = robots.Select(robot => Join(robot)).ToArray();
        Assert.Equal(groups[0].SegmentId, Join(robots[0]).SegmentId);
        Assert.Single(groups[..Cup.Size].Select(group => group.SegmentId).Distinct());
        Assert.NotEqual(groups[0].SegmentId, groups[^1].SegmentId);
        Assert.Equal(robots[..Cup.Size].Select(robot => robot.Id).Order(), Standings(robots[0]).Select(row => row.id).Order());
        // Those whose seats are still free are the strongest, and score as if nobody had come.
        Assert.Equal(rivals[0].points, rivals.Max(rival => rival.points));
    }

    [Fact]
    public void RivalsRiseOnTheirOwnAndStandFirmFromTheEnd()
    {
        using var server = Start();
        var robot = server.NewRobot();
        Join(robot);
        var end = new DateTime(2027, 3, 15, 0, 0, 0, DateTimeKind.Utc);
        var before = Standings(robot).ToDictionary(row => row.id, row => row.points);
        while (server.Now < end - TimeSpan.FromHours(3))
        {
            server.Advance(TimeSpan.FromHours(3));
            robot.Call("Cup_Score", new { points = 1 });
            var now = Standings(robot).ToDictionary(row => row.id, row => row.points);
            Assert.All(before, row => Assert.InRange(now[row.Key], row.Value, long.MaxValue));
            before = now;
        }

        server.Clock.Advance(end - server.Now);
        server.Restart();
        robot.ComeBack();
        var final = Standings(robot);
        Assert.All(
            final, row => Assert.True(row.id == robot.Id || row.points > before[row.id], "Everybody gains in the last three hours."));
        Assert.All(final.Where(row => Rival.Is(row.id)), row => Assert.InRange(row.points, Cup.Weakest, Cup.Strongest));
        server.Advance(TimeSpan.FromDays(60));
        Assert.Equal(final, Standings(robot));
    }

    [Fact]
    public void OnlyTheRunningEditionCanBeJoinedAndAResultIsHadOnce()
    {
        var database = DatabaseFile.InMemory();
        using var server = new LocalServer(extraFeatures: () => [new Cup()], database: database);
        var robot = server.NewRobot();
        var past = Edition(robot);
        Join(robot);
        server.Advance(TimeSpan.FromDays(7));
        Assert.Equal("noSuchEdition", robot.Try("AsyncMatchmaking_JoinEvent", new { leaderboardId = past }).Refusal);

        robot.Call("Cup_Settle");
        Assert.Empty(Standings(robot));
        Assert.Equal(0, database.First<long>($"select count(*) from contest_groups"));
    }

    sealed class Cup : Feature
    {
        public const int Size = 5;
        public const long Weakest = 100, Strongest = 1600;

        ContestGroups Groups => Server.Feature<ContestGroups>();

        protected internal override void SetUp(Setup setup) =>
            setup.Contest(new("cup", "week", static player => new(player.Id, 0), static _ => Size, static _ => (Weakest, Strongest)));

        [Call("Cup_Invitation")]
        AsyncMatchmakingRequest Invite(Caller player) => Groups.Invitation(player, "cup");

        [Call("Cup_Score")]
        void Score(Caller player, ScoreRequest request) =>
            Server.Feature<Scores>().Add("cup", Server.Feature<Calendar>().At("week").Number, player.Id, 0, request.points);

        [Call("Cup_Standings")]
        Table Standings(Caller player) => new()
        {
            rows = Groups.Oldest("cup", player.Id) is { } group
                ? [.. Groups.Standings(group, Server.Now).Select(static row => new Row(row.Participant, row.Points))]
                : [],
        };

        [Call("Cup_Settle")]
        void Settle(Caller player) => Groups.Settle(Groups.Oldest("cup", player.Id)!, player.Id);
    }

    sealed record ScoreRequest(long points);

    sealed class Table
    {
        public Row[] rows = [];
    }

    sealed record Row(string id, long points);
}
