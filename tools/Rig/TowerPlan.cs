using Harbinet.Restaurant;
using Harbinet.Server;
using Harbinet.Server.Home;
using Harbinet.Server.Restaurant;

namespace Harbinet.Tools;

/// <summary>One floor of a restaurant that a test or a tool begins with.</summary>
public sealed record FloorPlan
{
    /// <summary>Hours until it is built, at most as many as that takes; none for an open floor.</summary>
    public double? Building { get; init; }

    /// <summary>Hours until the dish is ready, at most as many as its portions take; none for one that isn't begun.</summary>
    public double? Cooking { get; init; }

    public bool HasCook { get; init; } = true;

    /// <summary>Which of the floor's dishes.</summary>
    public int Dish { get; init; }

    public int Portions { get; init; } = 1;

    public int DishesDone { get; init; } = 9;
}

public static class TowerPlan
{
    /// <summary>Gives the player a restaurant of these floors alone, the lowest first.</summary>
    public static void OpenRestaurant(this Caller player, params ReadOnlySpan<FloorPlan> floors)
    {
        player.Server.Feature<FeatureSwitches>().Set(player, Tower.Switch, true);
        var (catalogue, palace, now) = (player.Server.Feature<PalaceCatalogue>(), Tower.Of(player), player.Server.Now);
        palace.floors.Clear();
        palace.cooks.Clear();
        for (var index = 0; index < floors.Length; index++)
        {
            var (plan, config) = (floors[index], catalogue.Floors[index]);
            var recipe = catalogue.Recipes.GetById(config.producible_recipes[plan.Dish].id)!;
            palace.floors.Add(new()
            {
                id = config.ConfigId,
                state = plan.Building is null ? ServerData_Floor.Active : ServerData_Floor.Building,
                dishes_done = plan.DishesDone,
                BuildDate = now.AddHours(plan.Building ?? -50),
                recipes = plan.Building is not null ? [] : [new()
                {
                    id = recipe.ConfigId, qty = plan.Portions,
                    state = plan.Cooking is null ? ServerData_Recipe.Idle : ServerData_Recipe.Cooking,
                    RedeemDate = now.AddHours(plan.Cooking ?? 0),
                    costs = Array.ConvertAll(recipe.cost, cost => Amounts.Cost(cost.id, cost.amount * plan.Portions)),
                    rewards = Array.ConvertAll(recipe.rewards, reward => Amounts.Reward(reward.id, reward.amount * plan.Portions)),
                }],
            });
            if (plan is { Building: null, HasCook: true })
                palace.cooks.Add(new() { id = config.ConfigId });
        }
    }

    public static void Stock(this Caller player, int amount, params ReadOnlySpan<string> ingredients)
    {
        foreach (var ingredient in ingredients)
            player.Wallet.Add("ingredient." + ingredient, amount, "test");
    }
}
