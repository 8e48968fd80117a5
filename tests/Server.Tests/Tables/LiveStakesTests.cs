using Harbinet.Protocol.Matches;
using Harbinet.Tests.Matches;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Tables;

public sealed class LiveStakesTests
{
    [Fact]
    public void AStrangerGetsNoSeatInALiveMatch()
    {
        using var table = new LiveTable();
        var stranger = table.Server.NewPlayer(1000);

        Assert.False(stranger.StartMatch("ZIVAZO_1", table.Id).confirm);
    }

    [Fact]
    public void APlayerCanNeitherNameARicherTableNorWaitForTheOutcomeBeforePaying()
    {
        using var server = new LocalServer();
        var players = Enumerable.Range(0, 2).Select(_ => server.NewMatchRobot("ZIVAZO_1", coins: 1000)).ToArray();
        var cheat = players[0];
        server.Run(core => core.Player(cheat.Robot.Id).Data.Set("tableUnlockPoints", 10));
        (cheat.PlaysForStakes, cheat.ThinkTime, players[1].ThinkTime) = (false, null, null);
        Array.ForEach(players, player => player.Find());
        server.RunUntil(() => cheat.Course is not null);
        Assert.False(cheat.Robot.StartMatch("ZIVAZO_2", cheat.MatchId!).confirm);

        Array.ForEach(players, player => player.ThinkTime = TimeSpan.Zero);
        server.RunUntil(() => cheat.IsOver, TimeSpan.FromMinutes(20));

        Assert.False(cheat.Robot.StartMatch("ZIVAZO_1", cheat.MatchId!).confirm);
        Assert.Equal(1000, cheat.Robot.Coins);
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void OnlyASeatThatWasPaidForIsOfferedAgain(bool hasPaid, int offers)
    {
        using var server = new LocalServer();
        var players = Enumerable.Range(0, 2).Select(_ => server.NewMatchRobot("ZIVAZO_1", coins: 1000)).ToArray();
        players[0].PlaysForStakes = hasPaid;
        Array.ForEach(players, player => player.Find());
        server.RunUntil(() => players[0].Course is not null);
        server.RunFor(TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(0.1));

        players[0].Leave();
        server.RunFor(TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(0.1));

        Assert.Equal(offers, players[0].Robot.Pushes<RejoinNotice>(NotificationCodeId.MatchRejoin).Count);
    }

    [Fact]
    public void APrizeThatItsWinnerNeverClaimsIsPaidOnceWhenTheRoomCloses()
    {
        using var table = new LiveTable();
        Array.ForEach(table.Players, player => player.PlaysForStakes = false);
        table.PlayUntil(() => table.Players.All(player => player.IsOver));
        var winner = table.Players.First(player => player.Course!.ResultOf(player.Seat) == MatchResult.Won);
        Assert.Equal(table.Purse - 100, winner.Robot.Coins);

        Array.ForEach(table.Players, player => player.Leave());
        table.Settle();
        Assert.Equal(table.Purse + 100, winner.Robot.Coins);

        Assert.Equal(200, winner.Robot.EndMatch(table.Id, Matches.Result(MatchResult.Won))[MatchResult.Won].Coins);
        Assert.Equal(table.Purse + 100, winner.Robot.Coins);
    }
}
