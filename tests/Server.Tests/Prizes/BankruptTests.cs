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
    public void GiftsRunOutAndComeBackWithTheNextDaysOpening()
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
        robot.Call("openapp");
        Assert.Equal(1, robot.Call<Bankrupt_RedeemFreeEventDataOutput>(Free).bankruptHelper.numFree);
    }

    [Fact]
    public void VideosThatWereNotWatchedEarnNothing()
    {
        var robot = server.NewRobot();
        Assert.NotNull(robot.Try("Bankrupt_IncrementVideo").Refusal);
        Assert.NotNull(robot.Try("Bankrupt_RedeemVideo").Refusal);
        Assert.Equal(0, robot.Coins);
    }
}
