using Harbinet.Server;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Events;

public sealed class SeasonTests
{
    [Fact]
    public void ThePlayersCouponsAreRememberedOnceInEachSpanBeforeEachSeasonsEnd()
    {
        // Spring ends with May.
        using var rig = new GameRig(new()
        {
            Now = new DateTime(2027, 5, 29, 9, 0, 0, DateTimeKind.Utc),
            Player = static player => player.Wallet.Add("seasonCoupons", 3, "test"),
        });
        rig.WaitFor("SeasonEndingPopup");
        rig.Run(1);
        rig.Back();
        rig.WaitFor("HomePanel");
        rig.Open("StoreV3Panel");
        rig.Run(2);
        rig.Back();
        rig.WaitFor("HomePanel");
        rig.Run(3);
        Assert.Equal("HomePanel", rig.Scene);

        // The last three days of summer.
        rig.Skip(TimeSpan.FromDays(92));
        rig.OnServer(static player => player.Wallet.Grant([Amounts.Reward("currency.seasonCoupons", 2)], because: "test"));
        rig.Relaunch();
        rig.WaitFor("SeasonEndingPopup");
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheCouponsOfAPastSeasonAreGoneWhereverThePlayerIsWhenItEnds()
    {
        using var rig = new GameRig(new()
        {
            Now = new DateTime(2027, 5, 31, 21, 0, 0, DateTimeKind.Utc),
            Player = static player =>
            {
                player.Data.Set("tableUnlockPoints", 30);
                player.Wallet.Add("seasonCoupons", 3, "test");
            },
        });
        rig.Open("EventsPanel");
        rig.Skip(TimeSpan.FromHours(9));
        rig.Run(5);
        // Otherwise each event would be entered with them, and the server would refuse.
        Assert.Equal((0, "EventsPanel"), (ServiceLocator.RuzuraDeze!.SeasonalCoupons, rig.Scene));
        Assert.Empty(rig.Errors);
    }
}
