using Harbinet.Server;
using Harbinet.Server.Tables;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>The pass's tour, its first chests, both purchases, and the end of the month.</summary>
sealed class MonthlyPassOfTheHome : Leg
{
    public override RigOptions Start => new()
    {
        Now = new(2027, 10, 8, 9, 0, 0, DateTimeKind.Utc),
        Coins = 12_450,
        Player = static player =>
        {
            player.Wallet.Add("tokens", 86, "test");
            player.Data.Set(UnlockPoints.Key, 42);
            player.Wallet.Grant([Amounts.Reward("currency.passPoints", 700), Amounts.Reward("currency.monthlyCoins", 12)], "test");
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.See("home-with-a-pass").Tap("monthly-pass").Reach(MonthlyPassSceneController.SceneName).See("tour-begins", after: 3);
        you.Tap("confirm").See("tour-first-chest").Tap("collect-free-1").EmptyTheChest()
            .Tap("Continue").Reach(MonthlyPassSceneController.SceneName);
        you.See("tour-goes-on", after: 3).Tap("confirm").See("tour-ends")
            .Tap("rules").Reach("MonthlyPassRulesV2Popup").See("rules").Back()
            .Reach(MonthlyPassSceneController.SceneName).See("pass", after: 2);
        you.Tap("buy-gold").Reach(MonthlyPassBuySceneController.GoldSceneName).See("gold").Pay("buy").Reach("MonthlyPassBoughtPopup");
        you.See("gold-bought", after: 5).Tap("to-the-chests").Reach(MonthlyPassSceneController.SceneName).See("pass-with-gold", after: 2);
        you.Tap("buy-ultra").Reach(MonthlyPassBuySceneController.UltraSceneName).See("ultra").Pay("buy").Reach("MonthlyPassBoughtPopup");
        you.See("ultra-bought", after: 5).Tap("to-the-chests").Reach(MonthlyPassSceneController.SceneName).See("pass-with-ultra", after: 2);
        you.Tap("play-monthly").Reach("ChooseTableBundlePanel").See("monthly-table", after: 3);

        rig.Skip(TimeSpan.FromDays(30));
        you.Open("HomePanel").Reach("EventStartInfoPopup").See("news-of-the-month")
            .Tap("to-the-event").Reach("MonthlyPassFinalRedeemPopup").See("month-over");
        you.Tap("collect-all").EmptyTheChest().See("all-of-it")
            .Tap("Continue").Reach(MonthlyPassSceneController.SceneName).See("next-month", after: 3);
        you.Open(MonthlyPassCompletedSceneController.SceneName, new MonthlyPassCompletedSceneContext(MonthlyPassChestType.Paid))
            .See("track-completed");
        you.Open("Gallery.SpecialChestPopup").See("special-chest", after: 1);
    }
}
