using Harbinet.Restaurant;
using Harbinet.Robots;
using Harbinet.Server.Restaurant;
using Zivazo;
using Pantry = Harbinet.Server.Restaurant.Pantry;

namespace Harbinet.Bench;

/// <summary>
/// A player's restaurant: at each visit everything is collected, cooked, built and hired that can be had without stinting the matches.
/// </summary>
sealed class Restaurateur(LocalServer server, Robot robot)
{
    /// <summary>By floor, the lowest first: the day on which it opened.</summary>
    public List<int> OpenedOn { get; } = [];

    IReadOnlyList<FPFloorsConfig> Floors => field ??= server.Run(static core => core.Feature<PalaceCatalogue>().Floors);

    /// <param name="spare">Coins that aren't needed for matches.</param>
    public void Visit(int day, long spare)
    {
        if (server.Run(core => !core.Feature<Server.Home.FeatureSwitches>().IsOn(core.Player(robot.Id), Tower.Switch)))
            return;
        var palace = Call("FP_GetInfo");
        foreach (var floor in palace.floors.ToArray())
            palace = Tend(palace, floor);
        if (palace.floors.Count > 0)
            BuyWhatIsMissing(palace, spare / 20);
        if (palace.floors.Count < Floors.Count && (palace.floors.Count == 0 || spare >= PriceOf(palace.floors.Count))
            && robot.Buy(Floors[palace.floors.Count].virtualgood_to_unlock))
        {
            if (palace.floors.Count == 0)
                server.Advance(TimeSpan.FromSeconds(5));
            palace = Call("FP_GetInfo");
            Tend(palace, palace.floors[^1]);
        }

        MakeRoom();
        while (OpenedOn.Count < palace.floors.Count(static floor => floor.state == ServerData_Floor.Active))
            OpenedOn.Add(day);
    }

    /// <summary>From the market, as long as it costs little of what there is.</summary>
    void BuyWhatIsMissing(ServerData_FoodPalace palace, long most)
    {
        var missing = palace.floors.SelectMany(static floor => floor.recipes).Where(static dish => dish.state == ServerData_Recipe.Idle)
            .SelectMany(static dish => dish.costs).Where(cost => Held(cost.id) < cost.amount).Select(static cost => cost.id).ToHashSet();
        foreach (var (index, box) in Call("FP_Market_GetInfo").market.slots.Index())
            if (!box.purchased && missing.Contains(box.id)
                && box.slotCosts[0] is { id: "currency.coins", amount: var price } && price <= most)
                robot.Try("FP_Market_BuyIngredient", new { marketSlotIndex = index });
    }

    /// <summary>What no kitchen uses is thrown away when the pantry is full.</summary>
    void MakeRoom()
    {
        var (isFull, useless) = server.Run(core =>
        {
            var (pantry, player) = (core.Feature<Pantry>(), core.Player(robot.Id));
            return (pantry.IsFull(player),
                pantry.Ingredients.Except(pantry.Wanted(player)).Where(id => player.Wallet.Balance(id) > 0).ToList());
        });
        foreach (var ingredient in isFull ? useless : [])
            Call("FP_RemoveFromPantry", new { ingredientId = ingredient, amount = Held(ingredient) });
    }

    long Held(string ingredient) => robot.Balances.GetValueOrDefault(ingredient["currency.".Length..]);

    long PriceOf(int floor) =>
        server.Run(core => core.Feature<Server.Store.Shop>().Find(Floors[floor].virtualgood_to_unlock)!.costs.Sum(cost => cost.amount));

    ServerData_FoodPalace Tend(ServerData_FoodPalace palace, ServerData_Floor floor)
    {
        if (floor.state == ServerData_Floor.Building)
        {
            if (floor.BuildDate > server.Now)
                return palace;
            palace = Call("FP_ActivateFloor2", new { floorId = floor.id });
        }

        if (!palace.cooks.Exists(cook => cook.id == floor.id) && (palace.cooks.Count == 0 || robot.Buy($"fpCook{palace.cooks.Count + 1}")))
            palace = Call("FP_AddCook", new { floorId = floor.id });
        var dish = palace.floors.Single(known => known.id == floor.id).recipes[0];
        if (dish.state == ServerData_Recipe.Cooking && dish.RedeemDate <= server.Now)
        {
            palace = Call("FP_RedeemProduct", new { floorId = floor.id, recipeId = dish.id });
            dish = palace.floors.Single(known => known.id == floor.id).recipes[0];
        }

        return dish.state == ServerData_Recipe.Idle && palace.cooks.Exists(cook => cook.id == floor.id)
            && Array.TrueForAll(dish.costs, cost => Held(cost.id) >= cost.amount)
            ? Call("FP_StartProduction2", new { floorId = floor.id, recipeId = dish.id })
            : palace;
    }

    ServerData_FoodPalace Call(string name, object? request = null) => robot.Call<Answer>(name, request).foodPalace!;

    sealed record Answer(ServerData_FoodPalace? foodPalace);
}
