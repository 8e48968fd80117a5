using System.Text.Json.Nodes;
using Harbinet.Tests.Tables;

namespace Harbinet.Tests.Prizes;

public sealed class BankruptTests : IDisposable
{
    const string Free = "Bankrupt_RedeemFree";

    readonly LocalServer server = new(it => it.Catalogue.Edit("bankrupt", json =>
        (json["numFree"], json["numNotFree"], json["numVideo"]) = (new JsonArray(2), new JsonArray(1), new JsonArray(2))));

    public void Dispose() => server.Dispose();

    [Theory]
    [InlineData(99, 0, true)]
    [InlineData(100, 0, false)]
    [InlineData(249, 10, true)]
    [InlineData(250, 10, false)]
    public void AFreeGiftIsForThoseTooPoorForTheirBestTable(long coins, int unlockPoints, bool isHelped)
    {
        var robot = server.NewPlayer(coins, unlockPoints);
        Assert.Equal(isHelped, robot.Try(Free).Refusal is null);
        Assert.Equal(isHelped, robot.Coins > coins);
    }

    [Fact]
    public void GiftsRunOutAndComeBackWithTheNextDay()
    {
        var robot = server.NewPlayer(0, unlockPoints: 500);
        robot.Call(Free);
        Assert.Equal(2, robot.Call<Bankrupt_RedeemFreeEventDataOutput>(Free).bankruptHelper.numFree);
        var coins = robot.Coins;

        server.Restart();
        robot.Call("openapp");
        Assert.NotNull(robot.Try(Free).Refusal);
        Assert.Equal(coins, robot.Coins);

        server.Advance(TimeSpan.FromDays(1));
        Assert.Equal(1, robot.Call<Bankrupt_RedeemFreeEventDataOutput>(Free).bankruptHelper.numFree);
    }

    [Fact]
    public void AVideoGiftTakesItsWholeRowOfWatchedVideos()
    {
        const string Count = "Bankrupt_IncrementVideo", Redeem = "Bankrupt_RedeemVideo";
        var robot = server.NewRobot();
        for (var video = 1; video <= 2; video++)
        {
            Assert.NotNull(robot.Try(Count).Refusal);
            Assert.NotNull(robot.Try(Redeem).Refusal);
            robot.WatchVideo(server, "BankruptHelper");
            Assert.Equal(video, robot.Call<Bankrupt_IncrementVideoEventDataOutput>(Count).bankruptHelper.videoViewed);
        }

        Assert.Equal(0, robot.Coins);
        // Nobody watches them in vain because it is past midnight.
        server.Advance(TimeSpan.FromDays(3));
        var counts = robot.Call<Bankrupt_RedeemVideoEventDataOutput>(Redeem).bankruptHelper;
        Assert.Equal((1, 0, true), (counts.numNonFree, counts.videoViewed, robot.Coins > 0));
        robot.WatchVideo(server, "BankruptHelper");
        Assert.NotNull(robot.Try(Count).Refusal);
    }
}
