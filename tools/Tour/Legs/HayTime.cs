using Harbinet.Robots;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>
/// For some days matches bring hay for the club's horse, and a booster more of it. Afterwards the magnet has its place back.
/// </summary>
sealed class HayTime : Leg
{
    public override RigOptions Start => new()
    {
        Coins = 62_450,
        Now = new DateTime(2027, 3, 20, 12, 0, 0, DateTimeKind.Utc),
        Player = static player =>
        {
            player.Data.Set("tableUnlockPoints", 80);
            player.Wallet.Add("tokens", 86, "test");
            player.Server.Feature<Server.Home.FeatureSwitches>().Set(player, "horseRace", true);
            for (var table = 1; table <= 3; table++)
                player.Record<Server.Store.PurchaseCounts>().counts[$"tableChest{table}"] = new(bought: 1, ends: null, repeat: null);
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.See("home-in-hay-time");
        rig.Relaunch(() => rig.NewTwin().FoundClub("The Lanterns", logo: new(4, 0, 8)));
        rig.OnServer(static player =>
            player.Wallet.Grant([new RewardAmount { id = "items.horseRaceIngredient", amount = 12 }], because: "test"));
        you.FindTable("ZIVAZO_4").Back().See("home-with-hay", after: 2).FindTable("ZIVAZO_4").See("table-with-hay", after: 2)
            .Tap("reward-HorseRaceSpecialIngredient").Reach("HorseRaceInfoHayPopup").See("hay-explained").Back();
        you.Tap("hay-booster").See("booster-explained", after: 1)
            .Tap("buy-hay-booster").Reach("NewPlinkoBuyCurrencyPopup").See("booster-shop", after: 1);
        you.Tap("buy hayBooster60").See("booster-bought", after: 3);
        you.FindTable("ZIVAZO_4").See("table-boosted", after: 2)
            .Tap("ZIVAZO_4").Reach("ChooseMultiplierPopup").See("stakes-with-hay").Tap("stake-NoMultiplier");
        rig.PlayToTheEnd();
        you.See("match-with-hay", after: 5);
    }
}
