using Harbinet.Restaurant;
using Harbinet.Server;
using Harbinet.Server.Home;
using Harbinet.Server.Restaurant;

namespace Harbinet.Tools.Touring;

/// <summary>The first visit to the restaurant, from the builders to the first coins.</summary>
sealed class RestaurantOpening : Leg
{
    public override RigOptions Start => new() { Player = static player => player.Server.Feature<FeatureSwitches>().Set(player, Tower.Switch, true) };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("restaurant_menu").Reach("FoodPalaceV2TutorialPanel").Spot("tutorial next").See("welcome", after: 1);
        you.Tap("tutorial next").Wait(2).Tap("tutorial next").Wait(2).Tap("tutorial next").See("first-floor", after: 2);
        you.Tap("build floor").See("being-built", after: 3);
        you.Tap("open floor").See("opened", after: 2);
        you.Tap("cook's place").See("first-cook", after: 2).Tap("first cook").Wait(2).Tap("hire cook");
        you.See("cook-in-the-street", after: 4).See("cook-in-the-lift", after: 6).See("cooking", after: 6);
        you.Tap("collect dish").Reach("FoodPalaceV2DefaultPanel").See("tower", after: 3);
    }
}

/// <summary>A tower with a floor in every state.</summary>
sealed class RestaurantTower : Leg
{
    public override RigOptions Start => new() { Coins = 12_450, Player = static player => Furnish(player) };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("restaurant_menu").Reach("FoodPalaceV2DefaultPanel").See("top", after: 2);
        you.Scroll("tower", 0.25f).See("second", after: 2).Scroll("tower", 0.5f).See("third", after: 2);
        you.Scroll("tower", 0.75f).See("fourth", after: 2).Scroll("tower", 1).See("street", after: 2);
    }

    static void Furnish(Caller player)
    {
        player.Server.Feature<FeatureSwitches>().Set(player, Tower.Switch, true);
        player.Wallet.Add("tokens", 900, "test");
        foreach (var ingredient in (string[])["eggs", "butter", "fish", "lemon", "tomato"])
            player.Wallet.Add("ingredient." + ingredient, 7, "test");
        var catalogue = player.Server.Feature<PalaceCatalogue>();
        var palace = Tower.Of(player);
        (string State, string Dish, double Hours, bool HasCook)[] floors =
        [
            (ServerData_Floor.Active, ServerData_Recipe.Cooking, -1, true),
            (ServerData_Floor.Active, ServerData_Recipe.Cooking, 2.6, true),
            (ServerData_Floor.Active, ServerData_Recipe.Idle, 0, true),
            (ServerData_Floor.Active, ServerData_Recipe.Idle, 0, false),
            (ServerData_Floor.Building, "", 3, false),
        ];
        foreach (var (index, floor) in floors.Index())
        {
            var config = catalogue.Floors[index];
            var recipe = catalogue.Recipes.GetById(config.producible_recipes[index == 0 ? 3 : 0].id)!;
            palace.floors.Add(new()
            {
                id = config.ConfigId, state = floor.State, dishes_done = 9, BuildDate = player.Server.Now.AddHours(floor.State == ServerData_Floor.Building ? floor.Hours : -50),
                recipes = floor.Dish == "" ? [] : [new()
                {
                    id = recipe.ConfigId, state = floor.Dish, qty = index % 3 + 1, RedeemDate = player.Server.Now.AddHours(floor.Hours),
                    costs = recipe.cost, rewards = recipe.rewards,
                }],
            });
            if (floor.HasCook)
                palace.cooks.Add(new() { id = config.ConfigId });
        }
    }
}
