using Harbinet.Events;
using Harbinet.Tests.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Events;

public sealed class FireTests : IDisposable
{
    // An hour after a fire has begun.
    readonly LocalServer server = new(start: new DateTime(2027, 3, 10, 13, 0, 0, DateTimeKind.Utc));
    readonly Robot robot;

    public FireTests() => robot = server.NewPlayer(coins: 5000, unlockPoints: 20, tokens: 20);

    string Streak => robot.Data["shortEventWinStreak"];

    ShortEventData? Fire => robot.Call<Dictionary<string, ShortEvents>>("PlayerData_GetModulesData",
        new { moduleInfos = new[] { new { moduleName = ShortEvents.Module } } }).GetValueOrDefault(ShortEvents.Module)?.events[0];

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void ThreeVictoriesInARowBringAQuarterMoreUntilOneIsMissing()
    {
        Assert.Equal([200, 200, 200, 250, 250], Enumerable.Range(0, 5).Select(_ => Win()));
        Assert.Equal("5", Streak);

        server.Play(robot, "ZIVAZO_1", MatchResult.Lost);

        Assert.Equal(("0", 200), (Streak, Win()));
    }

    [Fact]
    public void ADrawKeepsTheStreakAndALeftMatchLosesIt()
    {
        Win();
        Win();
        server.Play(robot, "ZIVAZO_1", MatchResult.Draw);
        // The daily practice asks for no stake, and games say nothing of the fire there.
        server.Play(robot, "TIMED_BOT_ZIVAZO", MatchResult.Lost);
        Assert.Equal("2", Streak);

        robot.StartMatch("ZIVAZO_1", "left");
        Assert.Equal("0", Streak);
        Win();

        Assert.Equal("1", Streak);
    }

    [Fact]
    public void AVictoryWhoseResultHasWaitedOnAnotherDeviceAddsToTheStreak()
    {
        Win();
        robot.GoTo("laptop");
        robot.StartMatch("ZIVAZO_1", "late");
        robot.GoTo("desktop");
        Win();
        Win();
        robot.EndMatch("late", Tables.Matches.Result(MatchResult.Won));
        Assert.Equal("4", Streak);
    }

    [Fact]
    public void TheFireAndADoublingAreAddedUp()
    {
        for (var i = 0; i < 3; i++)
            Win();
        robot.WatchVideo(server, "DoubleMatchCoins");
        robot.Call("Match_DoubleCoins");

        Assert.Equal(450, Win());
    }

    [Fact]
    public void EachFireIsExtendedOnceAndTheNextBeginsWithoutAStreak()
    {
        Win();
        var (end, tokens) = (Fire!.phases[1].End, robot.Balances["tokens"]);

        Assert.True(robot.Buy("fireExtension3h"));
        Assert.Equal((end.AddHours(3), true, tokens - server.Amount("fire", "3h")),
            (Fire.phases[1].End, Fire.isExtended, robot.Balances["tokens"]));
        Assert.False(robot.Buy("fireExtension1h"));

        server.Advance(end.AddHours(2) - server.Now);
        Win();
        Assert.Equal("2", Streak);
        server.Advance(TimeSpan.FromHours(2));
        Win();
        Assert.Equal("2", Streak);

        server.Advance(TimeSpan.FromDays(2));
        Assert.False(Fire!.isExtended);
        Assert.Equal("0", Streak);
    }

    [Fact]
    public void NothingIsSaidBeforeThePlayerHasComeSoFar()
    {
        var newcomer = server.NewPlayer(coins: 5000);
        for (var i = 0; i < 4; i++)
            server.Play(newcomer, "ZIVAZO_1");

        Assert.Equal(("0", 5000 + 4 * 100), (newcomer.Data["shortEventWinStreak"], newcomer.Coins));
        Assert.Empty(newcomer.Call("PlayerData_GetModulesData", new { moduleInfos = new[] { new { moduleName = ShortEvents.Module } } }));
    }

    long Win() => server.Play(robot, "ZIVAZO_1")[MatchResult.Won].Coins;
}
