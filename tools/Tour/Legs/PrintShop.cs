using Harbinet.Server;
using Harbinet.Server.Tables;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>The coupon factory, from its first coupon to the coins for what is left.</summary>
sealed class PrintShop : Leg
{
    public override RigOptions Start => new()
    {
        Coins = 12_450,
        Player = static player =>
        {
            player.Wallet.Add("tokens", 86, "test");
            player.Data.Set(UnlockPoints.Key, 62);
            player.Wallet.Grant(
                [.. new[] { "paper", "ink", "glue", "stamp" }
                    .Select(static (item, index) => Amounts.Reward($"items.couponFactory.{item}", 6 - index))],
                "test");
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("events").Reach("EventsPanel").See("factory-among-events", after: 1).Tap("event-CouponFactory");
        you.Reach(CouponsFactoryTutorialSceneController.SceneName).See("what-it-takes", after: 3)
            .Tap("continue").See("own-press", after: 3);
        you.Tap("press-Small").See("first-coupon-printing", after: 3).See("first-coupon", after: 10).Tap("press-Small");
        you.Reach(BastilleEventPanelController.SceneName).See("factory", after: 3);
        you.Tap("info").Reach(CouponFactoryInfoSceneController.SceneName).See("factory-explained", after: 1).Back();
        you.Tap("press-Small").See("press-at-work", after: 3).Tap("press-Small")
            .Reach(BastilleEventVideoSceneController.SceneName).See("faster").Tap("watch").Wait(20);
        you.Reach(BastilleEventPanelController.SceneName).See("press-is-faster", after: 2);
        rig.Skip(TimeSpan.FromMinutes(20));
        you.See("coupon-ready", after: 4).Tap("press-Small").See("coupon-flies", after: 1.6).Wait(3);
        you.Tap("play").Reach("WaitingRoomPanel").See("waiting-at-the-factory", after: 0.1);
        rig.PlayToTheEnd();
        you.See("factory-match-won", after: 3);

        rig.Skip(TimeSpan.FromDays(2));
        you.Open("HomePanel").Reach(BastilleEventConcludedSceneController.SceneName).See("factory-over", after: 2)
            .Tap("collect").Reach("HomePanel").See("coins-for-items", after: 2);
    }
}
