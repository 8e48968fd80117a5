using Harbinet.Events;

namespace Harbinet.Tests.Coupons;

public sealed class SeasonCouponsTests : IDisposable
{
    readonly LocalServer server = new(start: new DateTime(2027, 5, 20, 9, 0, 0, DateTimeKind.Utc));

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void CouponsAreLostOnceWithTheirSeasonAndThoseThatComeLaterStay()
    {
        var robot = server.NewRobot();
        robot.Call("openapp");
        Give(robot, 7);
        Assert.Equal(7, robot.Call<Coupon_UpdateEventDataOutput>("Coupon_Update").Response!.SeasonalCoupons);

        server.Advance(TimeSpan.FromDays(200));
        Give(robot, 2);
        var opened = robot.Call("openapp");

        Assert.Equal(2, robot.Balances["seasonCoupons"]);
        Assert.Contains("-7", RecordJson.WriteSet(opened["couponResetInfo"]!));
        Assert.Contains("\"amount\":7", RecordJson.WriteSet(opened["lapsed"]!));
        Assert.Empty(robot.Call("openapp").Keys.Intersect(["couponResetInfo", "lapsed"]));
        Assert.StartsWith("2028-03-01", robot.Data["couponNextResetDate"].Trim('"'));
    }

    void Give(Robot robot, long count)
    {
        server.Run(core => core.Player(robot.Id).Wallet.Grant([Amounts.Reward("currency.seasonCoupons", count)], "test"));
        server.Pump();
    }
}
