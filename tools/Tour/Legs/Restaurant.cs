using Harbinet.Server;
using Harbinet.Server.Restaurant;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>The first visit to the restaurant, from the builders to the first coins.</summary>
sealed class RestaurantOpening : Leg
{
    public override RigOptions Start => new() { Player = static player => player.OpenRestaurant() };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("restaurant_menu").Reach("FoodPalaceV2TutorialPanel").Spot("tutorial next").See("welcome", after: 1);
        you.Tap("tutorial next").Wait(2).Tap("tutorial next").Wait(2).Tap("tutorial next").See("first-floor", after: 2);
        you.Tap("build floor").See("being-built", after: 3).Spot("hand").Wait(1);
        you.Tap("open floor").See("opened", after: 2).Spot("hand");
        you.Tap("cook's place").See("first-cook", after: 2).Tap("first cook").Wait(3).Tap("hire cook");
        you.See("cook-in-the-street", after: 4).See("cook-in-the-lift", after: 6).See("cooking", after: 6);
        you.Tap("collect dish").Reach("FoodPalaceV2DefaultPanel").See("tower", after: 3);
    }
}

/// <summary>A tower with a floor in every state, and what can be opened from it.</summary>
sealed class RestaurantTower : Leg
{
    public override RigOptions Start => new() { Coins = 12_450, Player = Furnish };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("restaurant_menu").Reach("FoodPalaceV2DefaultPanel").See("top", after: 2);
        you.Scroll("tower", 0.25f).See("second", after: 2).Scroll("tower", 0.5f).See("third", after: 2);
        you.Scroll("tower", 0.75f).See("fourth", after: 2).Scroll("tower", 1).See("street", after: 2);
        you.Scroll("tower", 0.5f).Tap("dish info").See("dish", after: 1).Tap("close dish").Wait(1);
        you.Tap("about the restaurant").Reach("info_food_palace_v2_popup").See("about-1", after: 2);
        you.Tap("page").See("about-2", after: 2).Tap("page").See("about-3", after: 2).Back();
        you.Tap("restaurant_pantry").Reach("PantryPopup").Wait(1).Back().Tap("restaurant_market").Reach("MarketPopup").Wait(3).Back();
        you.Reach("FoodPalaceV2DefaultPanel").See("after-the-market", after: 2);
    }

    public static void Furnish(Caller player)
    {
        player.Wallet.Add("tokens", 900, "test");
        player.Stock(7, "eggs", "butter", "fish", "lemon", "tomato");
        player.OpenRestaurant(new() { Cooking = -1, Dish = 3 }, new() { Cooking = 2.6, Portions = 8 },
            new() { Portions = 3 }, new() { HasCook = false }, new() { Building = 3 });
    }
}

/// <summary>How the tower grows: the next floor is walled up, then for sale, then a building site.</summary>
sealed class RestaurantGrowth : Leg
{
    public override RigOptions Start =>
        new() { Coins = 30_000, Player = static player => player.OpenRestaurant(new FloorPlan { DishesDone = 3 }) };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("restaurant_menu").Reach("FoodPalaceV2DefaultPanel").See("walled-up", after: 2).Tap("menu_home").Reach("HomePanel");
        rig.OnServer(static player => Tower.Of(player).floors[0].dishes_done = 6);
        ServiceLocator.FoodPalaceManager.StartLoadFoodPalace();
        you.Wait(1).Tap("restaurant_menu").Reach("FoodPalaceV2DefaultPanel").See("for-sale", after: 2);
        you.Scroll("tower", 0.75f).Tap("build floor").Tap("confirm").See("bought", after: 3);
        rig.Skip(TimeSpan.FromMinutes(11));
        you.See("built", after: 2).Tap("open floor").See("new-floor", after: 0.2).See("first-dish", after: 5);
    }
}

/// <summary>On one weekend in four the next floor asks for fewer dishes, and a flag tells of it.</summary>
sealed class RestaurantFestival : Leg
{
    public override RigOptions Start => new()
    {
        Now = new(2027, 3, 13, 10, 0, 0, DateTimeKind.Utc),
        Coins = 30_000,
        Player = static player => player.OpenRestaurant(new FloorPlan { DishesDone = 1 }),
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("restaurant_menu").Reach("FoodPalaceV2DefaultPanel").Wait(1)
            .Scroll("tower", 0.7f).See("fewer-dishes", after: 2).Tap("menu_home").Reach("HomePanel");
        rig.OnServer(static player => Tower.Of(player).floors[0].dishes_done = 3);
        ServiceLocator.FoodPalaceManager.StartLoadFoodPalace();
        you.Wait(1).Tap("restaurant_menu").Reach("FoodPalaceV2DefaultPanel")
            .Wait(1).Scroll("tower", 0.7f).See("owed-to-the-festival", after: 2);
    }
}

/// <summary>A cook moves by lift, another is hired on the street, and videos shorten a dish and raise a prize.</summary>
sealed class RestaurantCooks : Leg
{
    public override RigOptions Start => new()
    {
        Coins = 12_450, Player = RestaurantTower.Furnish,
        Server = static server => server.Catalogue.Edit("restaurant", static file => file["videos"]!["offered"] = 1),
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("restaurant_menu").Reach("FoodPalaceV2DefaultPanel");
        you.Tap("cook's place").Reach("ChefChoosePopup").Wait(1).Tap("cook 3").See("chosen", after: 2).Tap("move cook");
        you.Reach("FoodPalaceV2DefaultPanel").See("leaves", after: 1.2)
            .See("in-the-lift", after: 6.5).See("walks", after: 1).See("there", after: 4);
        you.Tap("cook").See("cooks", after: 3);
        you.Scroll("tower", 0.75f).Tap("two hours less").See("shortened", after: 14);
        you.Scroll("tower", 0.9f).Tap("collect dish").Reach("FoodPalaceEnhanceRecipeRedeemPopup").See("bigger-prize", after: 1)
            .Tap("bigger prize").Wait(14);
        you.Reach("FoodPalaceV2DefaultPanel").See("collected", after: 1);

        rig.OnServer(static player => player.Stock(9, "tomato", "oil", "onion"));
        you.Tap("menu_home").Reach("HomePanel").Tap("restaurant_menu").Reach("FoodPalaceV2DefaultPanel");
        you.Scroll("tower", 0.5f).Tap("cook's place").Reach("ChefChoosePopup")
            .Tap("hire").See("hire", after: 1).Scroll("tower", 1).Tap("hire cook");
        you.Reach("FoodPalaceV2DefaultPanel").See("from-the-street", after: 3)
            .See("at-the-door", after: 2).Scroll("tower", 0.5f).See("hired", after: 9);
    }
}
