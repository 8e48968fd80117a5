using Harbinet.Events;
using Harbinet.FTUE;
using Harbinet.Server.Home;
using Harbinet.Tests.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Events;

public sealed class DailyMissionsTests : IDisposable
{
    // A Wednesday, at nine in the morning.
    readonly LocalServer server = new();
    readonly Robot robot;

    public DailyMissionsTests()
    {
        robot = server.NewPlayer(coins: 5000, tokens: 10);
        server.Run(core => core.Player(robot.Id).Data.Set(FirstSteps.Key, "[]"));
        server.Pump();
    }

    UserMissionData Missions => RecordJson.Read<UserMissionData>(robot.Data["missions"]);

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void MissionsComeWithTheEndOfTheFirstSteps()
    {
        var newcomer = server.NewRobot();
        Assert.Equal("", newcomer.Data["missions"]);
        Assert.Equal("missionsNotOpen", newcomer.Try("Mission_Redeem", new { missionID = "win1" }).Refusal);

        server.Run(core =>
            core.Player(newcomer.Id).Data.Set(FirstSteps.Key, new FTUEProgression[] { new() { id = "ShowHome", completed = true } }));
        server.Pump();

        var missions = RecordJson.Read<UserMissionData>(newcomer.Data["missions"]);
        Assert.Equal(
            (3, 1, 20), (missions.normalMissions.DistinctBy(mission => mission.type).Count(), missions.chest!.rank, missions.chest.target));
    }

    [Theory]
    [InlineData("win", MatchResult.Won, 1)]
    [InlineData("win", MatchResult.Lost, 0)]
    [InlineData("play", MatchResult.Lost, 1)]
    [InlineData("tricks", MatchResult.Lost, 9)]
    public void AFinishedMatchCountsByTheMissionsType(string type, MatchResult outcome, int gain)
    {
        Give(type, score: 0, target: 50);

        server.Play(robot, "ZIVAZO_1", outcome);

        Assert.Equal(gain, Missions.normalMissions[0].score);
    }

    [Fact]
    public void ACollectedMissionPaysWhatItShowedOnceAndMakesRoomForAnother()
    {
        Give("tricks", score: 20, target: 20);
        var (mission, coins) = (Missions.normalMissions[0], robot.Coins);

        robot.Call("Mission_Redeem", new { missionID = mission.id });

        Assert.Equal(coins + mission.prize.Single().amount, robot.Coins);
        Assert.Equal((3, mission.points), (Missions.normalMissions.Length, Missions.chest!.score));
        Assert.Equal("missionNotFound", robot.Try("Mission_Redeem", new { missionID = mission.id }).Refusal);
        Assert.Equal("missionNotFinished", robot.Try("Mission_Redeem", new { missionID = Missions.normalMissions[0].id }).Refusal);
    }

    [Fact]
    public void TheDaysFirstChangeTakesAVideoAndLaterOnesTokens()
    {
        var change = new { missionID = Missions.normalMissions[0].id };
        Assert.Equal("videoNotWatched", robot.Try("Mission_Change", change).Refusal);
        Assert.Equal(change.missionID, Missions.normalMissions[0].id);

        robot.WatchVideo(server, "DefaultRewardedVideo");
        robot.Call("Mission_Change", change);
        Assert.Equal(10, robot.Balances["tokens"]);
        Assert.NotEqual(change.missionID, Missions.normalMissions[0].id);

        robot.Call("Mission_Change", new { missionID = Missions.normalMissions[1].id });
        Assert.Equal(10 - server.Amount("missions", "changeCost"), robot.Balances["tokens"]);
        Assert.Equal(3, Missions.normalMissions.DistinctBy(mission => mission.type).Count());
    }

    [Fact]
    public void TheDaysOwnMissionAsksForSomethingElseThanTheOtherThree()
    {
        for (var day = 0; day < 20; day++)
        {
            Assert.Distinct(Missions.normalMissions.Append(Missions.starMission!).Select(static mission => mission.type));
            Change(static missions => missions.normalMissions[0].score = missions.normalMissions[0].target);
            robot.Call("Mission_Redeem", new { missionID = Missions.normalMissions[0].id });
            server.Advance(TimeSpan.FromDays(1));
            robot.Call("Mission_Update");
        }
    }

    [Fact]
    public void ADaysFirstMatchFindsItsStarMission()
    {
        server.Advance(TimeSpan.FromDays(1));
        robot.StartMatch("ZIVAZO_1", "first");
        Assert.Equal("2027-03-11", Missions.starMission!.day);
    }

    [Fact]
    public void AFinishedStarMissionWaitsAndThenMakesRoomForTheDaysOwn()
    {
        Change(missions => missions.starMission!.score = missions.starMission.target);
        var star = Missions.starMission!;
        server.Advance(TimeSpan.FromDays(3));
        robot.Call("Mission_Update");
        Assert.Equal(star.id, Missions.starMission!.id);

        robot.Call("Mission_RedeemStar", new { missionID = star.id });

        Assert.Equal(10 + server.Amount("prizes", "missionStarTokens"), robot.Balances["tokens"]);
        Assert.Equal("2027-03-13", Missions.starMission!.day);
        Assert.Equal("missionNotFound", robot.Try("Mission_RedeemStar", new { missionID = star.id }).Refusal);
    }

    /// <summary>Only far ahead: after an hour too many around midnight, a day would otherwise have two star missions.</summary>
    [Theory]
    [InlineData(365 * 24, "2027-03-10")]
    [InlineData(16, "2027-03-11")]
    public void AStarMissionOfAClockThatRanFarAheadMakesRoomForTheDaysOwn(int hours, string day)
    {
        server.Clock.AdjustTime(server.Clock.GetUtcNow().AddHours(hours));
        robot.Call("Mission_Update");
        server.Clock.AdjustTime(server.Clock.GetUtcNow().AddHours(-hours));
        server.Restart();
        robot.Call("Mission_Update");
        Assert.Equal((day, "2027-03-15"), (Missions.starMission!.day, Missions.chest!.ends[..10]));
    }

    [Fact]
    public void AMachineThatHasLostItsDateKeepsTheWeeksChestAndTheDaysMission()
    {
        Change(static missions => (missions.chest!.score, missions.starMission!.score) = (19, missions.starMission.target));
        var (chest, today) = (Missions.chest!.ends, server.Clock.GetUtcNow());
        server.Clock.AdjustTime(new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero));
        server.Restart();
        robot.Call("Mission_RedeemStar", new { missionID = Missions.starMission!.id });
        robot.Call("Mission_Update");
        Assert.True(Missions.starMission!.redeemed);

        server.Clock.AdjustTime(today);
        server.Restart();
        robot.Call("Mission_Update");
        Assert.Equal((chest, 19 + Missions.starMission!.points), (Missions.chest!.ends, Missions.chest.score));
    }

    [Fact]
    public void AFullChestLeavesItsSparePointsToTheNextAndMondayBeginsAnew()
    {
        Change(missions => missions.chest!.score = 23);

        var rewards = robot.Call<Mission_RedeemChestEventDataOutput>("Mission_RedeemChest").rewards;

        Assert.NotEmpty(rewards);
        Assert.Equal((2, 3, 30), (Missions.chest!.rank, Missions.chest.score, Missions.chest.target));
        Assert.Equal("chestNotFull", robot.Try("Mission_RedeemChest").Refusal);

        // Full, and forgotten for ten weeks in which its prize was renamed: paid once.
        Change(missions => (missions.chest!.id, missions.chest.score) = ("renamed", 31));
        var coins = robot.Coins;
        server.Advance(TimeSpan.FromDays(70));
        robot.Call("Mission_Update");
        var paid = robot.Coins;
        robot.Call("Mission_Update");

        Assert.InRange(paid, coins + 1, long.MaxValue);
        Assert.Equal((paid, 1, 0), (robot.Coins, Missions.chest!.rank, Missions.chest.score));
    }

    [Theory]
    [InlineData("Mission_Redeem")]
    [InlineData("Mission_RedeemStar")]
    [InlineData("Mission_Change")]
    public void EachCallPaysOnceThoughTheServerDiesBeforeItAnswers(string name)
    {
        Change(missions =>
        {
            (missions.starMission!.score, missions.lastVideoChange) = (missions.starMission.target, "2027-03-10");
            var done = missions.normalMissions[0];
            (done.score, done.prize) = (done.target, [new() { id = "currency.tokens", amount = 1 }]);
        });
        var (mission, tokens) = name switch
        {
            "Mission_Redeem" => (Missions.normalMissions[0], 1L),
            "Mission_Change" => (Missions.normalMissions[1], -server.Amount("missions", "changeCost")),
            _ => (Missions.starMission!, server.Amount("prizes", "missionStarTokens")),
        };
        var (before, line) = (robot.Balances["tokens"], robot.LocalLine());

        line.Copies = static message => message.Kind == EnvelopeKind.Answer ? 0 : 1;
        var call = robot.Start(name, new { missionID = mission.id });
        server.RunFor(TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(0.1));
        Assert.False(call.IsDone);
        line.Copies = null;
        server.Restart();
        server.RunUntil(() => call.IsDone);

        Assert.True(call.Succeeded);
        Assert.Equal(before + tokens, robot.Balances["tokens"]);
    }

    void Give(string type, int score, int target) => Change(missions =>
    {
        var mission = missions.normalMissions[0];
        mission.id = $"{type}2";
        (mission.type, mission.score, mission.target) = (type, score, target);
    });

    void Change(Action<UserMissionData> change)
    {
        var missions = Missions;
        change(missions);
        server.Run(core => core.Player(robot.Id).Data.Set("missions", missions));
        server.Pump();
    }
}
