using Harbinet.Server.Home;
using Harbinet.Sorvel.Purchasing;
using Zivazo;
using Zivazo.StoreV2;

namespace Harbinet.Tools.Touring;

/// <summary>The shelves, the free chest, and both ways to pay.</summary>
sealed class Shopping : Leg
{
    public override RigOptions Start => new() { Coins = 12_450, Player = static player => player.Wallet.Add("tokens", 86, "test") };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("store_menu_button").Reach("StoreV3Panel").See("store");
        you.Tap("bar-settings").Reach("SettingsPanel").Back().Reach("StoreV3Panel");
        if (you.TakesMoney)
            you.Tap("next offer").See("second-offer");
        you.Tap("open chest").EmptyTheChest().Tap("Continue").Reach("StoreV3Panel").See("chest-taken", after: 4);
        you.Tap(you.TakesMoney ? "buy coins1" : "buy tickets1").See("sheet").Tap("confirm").See("bought", after: 1).Wait(4);
        you.Scroll("shelves", 0.5f).See("middle").Scroll("shelves", 1).See("end");
        you.Tap("buy exchange1").See("confirmation").Tap("cancel");
        you.Tap("buy storeChest3").See("gold-chest").Tap("confirm").Reach("ActionDeniedCurrencyPopup");
        // Every warning toast is also written to the log.
        rig.ForgetErrors();
        you.See("too-few-tokens");
    }
}

/// <summary>Every look that an offer can have.</summary>
sealed class Offers : Leg
{
    // A Monday has the most of them.
    public override RigOptions Start => new() { MeetsOffers = true, Now = new(2027, 3, 8, 9, 0, 0, DateTimeKind.Utc) };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Reach("HomeOfferPopup").See("by-itself").Back();
        you.Tap("offer2").Reach("HomeOfferPopup").See("trail").Tap("buy trail1").See("trail-begun", after: 3).Back();
        // The others sell only coins and tokens.
        if (!you.TakesMoney)
            return;
        foreach (var offer in (string[])["upsellOffer", "tableVideoOffer"])
            you.Open("HomeOfferPopup", ContextOf(offer)).See(offer).Back();
        you.Open("HomeOfferPopup", ContextOf("welcomeOffer")).Tap("buy welcomeOffer", "confirm").Reach("ChestV3Panel").Wait(2);
        for (var prize = 1; prize <= 2; prize++)
            you.Tap("Tap to continue").See($"prize-{prize}", after: 2);
        you.EmptyTheChest().See("prizes");

        static HomeOfferSceneContext ContextOf(string offer) =>
            new(Services.Get<ISorvelPurchasing>().GetContainerCached(offer), null, null);
    }
}

/// <summary>Coupons, which are switched off until there is something to spend them on.</summary>
sealed class Coupons : Leg
{
    public override RigOptions Start => new()
    {
        Player = static player =>
        {
            player.Wallet.Add("tokens", 100, "test");
            player.Server.Feature<FeatureSwitches>().Set(player, "coupons", true);
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Spot("next").See("introduction").Tap("next").See("pointer").Tap("coupons");
        you.Reach("SeasonalCouponBuyPopup").See("coupons").Tap("buy").See("confirmation").Tap("confirm").See("sold-out", after: 4);
        you.Back().Tap("store_menu_button").Reach("StoreV3Panel").See("store");
    }
}
