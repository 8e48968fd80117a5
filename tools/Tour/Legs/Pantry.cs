using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.Server;
using Harbinet.Server.Restaurant;
using Harbinet.Server.Tables;
using Harbinet.Sorvel.Purchasing;
using Zivazo;
using Zivazo.StoreV2;

namespace Harbinet.Tools.Touring;

/// <summary>The market and the pantry, with all that can be bought and thrown away there.</summary>
sealed class PantryAndMarket : Leg
{
    public override RigOptions Start => new()
    {
        Coins = 12_450,
        Player = static player =>
        {
            player.OpenRestaurant();
            player.Wallet.Add("tokens", 86, "test");
            foreach (var (index, ingredient) in player.Server.Feature<Pantry>().Ingredients.Index())
                player.Wallet.Add(ingredient, 1 + index * 7 % 3, "test");
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Open("MarketPopup").See("market", after: 3);
        you.Tap("box 1").See("box").Tap("buy").See("bought", after: 0.7).See("sold", after: 4);
        you.Tap("new box").See("one-more-crate").Tap("buy").See("more-crates", after: 3);
        you.Tap("reload").See("new-goods", after: 3).Back();

        you.Open("PantryPopup").See("pantry").Tap("limits").Reach("PantryExplanationPopup").See("limits").Back().Reach("PantryPopup");
        you.Tap("throw away").See("throwing-away").Tap("eggs").See("how-many").Tap("throw away now").See("thrown-away", after: 1);
        you.Tap("double").See("double", after: 3).Pay("buy").See("doubled", after: 3).Back();

        rig.OnServer(static player => player.Wallet.Add("currency.ingredient.eggs", 90, "test"));
        you.Wait(1).Open("PantryPopup").See("pantry-too-full").Back();
        var room = ServiceLocator.FoodPalaceManager.MarketLimit - ServiceLocator.FoodPalaceManager.TotalIngredients();
        rig.OnServer(player => player.Wallet.Add("currency.ingredient.eggs", room - 1, "test"));
        you.Wait(1).Open("MarketPopup").Wait(2).Tap("box 0").Tap("buy").See("shutters", after: 0.8).See("market-closed", after: 4).Back();
        rig.OnServer(static player =>
        {
            foreach (var ingredient in player.Server.Feature<Pantry>().Ingredients)
                player.Wallet.Take(ingredient, player.Wallet.Balance(ingredient), "test");
        });
        you.Wait(1).Open("PantryPopup").See("pantry-empty").Back();

        you.FindTable("ZIVAZO_1").See("card", after: 3).Tap("ingredients")
            .Reach("IngredientsByDivisionPopup").See("ingredients-of-the-table");
    }
}

/// <summary>In December the market has lights, and tells what a kitchen still lacks.</summary>
sealed class MarketInDecember : Leg
{
    public override RigOptions Start => new()
    {
        Now = new(2027, 12, 12, 17, 0, 0, DateTimeKind.Utc),
        Coins = 12_450,
        Player = static player =>
        {
            player.Stock(1, "eggs", "cheese");
            player.OpenRestaurant(new FloorPlan { Portions = 2 });
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Open("FoodPalaceV2DefaultPanel").Wait(1).Tap("restaurant_market").Reach("MarketPopup").See("december", after: 3);
        you.Tap("wish 1").See("december-wish", after: 1).Wait(3).Tap("box 0")
            .Tap("buy").See("december-baubles", after: 0.5).See("december-sold", after: 3);
    }
}

/// <summary>A victory brings ingredients home, and a chest brings more.</summary>
sealed class Harvest : Leg
{
    public override RigOptions Start => new()
    {
        // With this seed a victory comes soon; any other only takes longer.
        Seed = 4,
        // A day with an offer from the kitchen.
        Now = new(2027, 3, 12, 9, 0, 0, DateTimeKind.Utc),
        Coins = 12_450,
        Player = static player =>
        {
            player.Data.Set(UnlockPoints.Key, 15);
            player.OpenRestaurant(new FloorPlan { DishesDone = 1, Cooking = -1 });
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.FindTable("ZIVAZO_2").See("promised", after: 2);
        while (!IsWon())
            you.ReturnToTables(rig.Shows("lobby") ? "lobby" : "continue");
        you.See("won", after: 4).ReturnToTables("lobby").Back();

        you.Open("HomeOfferPopup", new HomeOfferSceneContext(Services.Get<ISorvelPurchasing>().GetContainerCached("chefOffer"), null, null))
            .See("basket");
        you.Pay("buy chefOffer").See("unpacked", after: 1).Wait(4);

        var gift = new (string Id, long Amount)[] { ("coins", 300), ("ingredient.eggs", 4), ("ingredient.tomato", 6), ("ingredient.chocolate", 2) };
        you.Open("ChestV3Panel", new ChestV2Context(new ChestDataConfig { containerType = ContainerType.Gift },
            new PrizeContainer([.. gift.Select(static it => Amounts.Reward("currency." + it.Id, it.Amount))])));
        you.Wait(2).Tap("Tap to continue").See("from-the-chest").EmptyTheChest().See("all-of-it", after: 4).Tap("Continue");

        you.Open("FoodPalaceV2DefaultPanel").Wait(2).Tap("collect dish").See("points-for-the-championship", after: 0.9);

        bool IsWon()
        {
            // Every few matches a video for a larger prize is offered.
            you.Wait(1);
            if (rig.Scene == DoublePrizeSceneController.SceneName)
                you.Tap("refuse");
            you.FindTable("ZIVAZO_2").Tap("ZIVAZO_2").Reach("ChooseMultiplierPopup").Tap("stake-High").Wait(1);
            rig.PlayToTheEnd();
            return ServiceLocator.FoodPalaceManager.TotalIngredients() > 0;
        }
    }
}
