namespace Harbinet.Tests.Home;

public sealed class GiftTests
{
    static readonly object Welcome = new { giftReason = "welcome", giftVgId = "welcomeGift" };

    static bool CanShow(Robot robot, object gift) => robot.Call<FreeGift_CanShowEventDataOutput>("FreeGift_CanShow", gift).canShow;

    [Fact]
    public void AGiftIsTakenOnceAndAskingChangesNothing()
    {
        using var server = new LocalServer();
        var robot = server.NewRobot(coins: 0);
        Assert.True(CanShow(robot, Welcome));
        Assert.True(CanShow(robot, Welcome));
        robot.Call("FreeGift_Redeem", Welcome);
        server.Restart();
        robot.ComeBack();

        Assert.False(CanShow(robot, Welcome));
        Assert.Equal("giftAlreadyTaken", robot.Try("FreeGift_Redeem", Welcome).Refusal);
        Assert.Equal(server.Amount("prizes", "welcomeGift"), robot.Coins);
    }

    [Theory]
    [InlineData("welcome", "storeChest3", "2100-01-01T00:00:00Z")]
    [InlineData("another", "welcomeGift", "2100-01-01T00:00:00Z")]
    [InlineData("welcome", "welcomeGift", "2021-01-01T00:00:00Z")]
    public void AGameCannotNameAPrizeOrAReasonOfItsOwnNorComeTooLate(string giftReason, string giftVgId, string end)
    {
        using var server = new LocalServer(it => it.Catalogue.Edit("infos", infos => infos[0]!["end"] = end));
        var robot = server.NewRobot(coins: 0);
        Assert.False(CanShow(robot, new { giftReason, giftVgId }));
        Assert.Equal("giftNotFound", robot.Try("FreeGift_Redeem", new { giftReason, giftVgId }).Refusal);
    }
}
