using Harbinet.Restaurant;

namespace Harbinet.Robots;

/// <summary>The restaurant, from the first floor to the pantry.</summary>
static class Kitchen
{
    static readonly string[] Floors = ["brasserie", "creperie", "pizzeria"];

    public static IEnumerable<Func<bool>> Cook(Guest guest)
    {
        var (floor, chance) = (guest.OneOf(Floors), guest.Chance);
        foreach (var wait in Shopping.Buy(guest, "fpFloor_" + floor))
            yield return wait;
        yield return guest.After(5);
        var info = guest.Robot.Start("FP_GetInfo");
        yield return Guest.Answer(info);
        if (!info.Succeeded || info.Answer<Answer>().foodPalace is not { floors: { Count: > 0 } floors })
            yield break;
        var open = floors[chance.Next(floors.Count)];
        var at = new { floorId = open.id, recipeId = open.recipes.Count > 0 ? open.recipes[0].id : "" };
        yield return guest.Ask("FP_ActivateFloor2", at);
        foreach (var wait in Shopping.Buy(guest, $"fpCook{chance.Next(1, 4)}"))
            yield return wait;
        yield return guest.Ask("FP_AddCook", at);
        yield return guest.Ask("FP_StartProduction2", at);
        foreach (var wait in chance.Next(3) == 0 ? Shopping.Watch(guest, "FPReducePreparation") : [])
            yield return wait;
        yield return guest.Ask("FP_ReduceProductionTime", at);
        yield return guest.After(chance.Next(1, 20));
        foreach (var wait in chance.Next(3) == 0 ? Shopping.Watch(guest, "FPExtraCoins") : [])
            yield return wait;
        yield return guest.Ask("FP_RedeemProduct", new { at.floorId, at.recipeId, isAdvWatched = chance.Next(2) == 0 });
    }

    public static IEnumerable<Func<bool>> GoToMarket(Guest guest)
    {
        yield return guest.Ask("FP_Market_GetInfo");
        yield return guest.Ask("FP_Market_BuyIngredient", new { marketSlotIndex = guest.Chance.Next(4) });
        yield return guest.Chance.Next(4) switch
        {
            0 => guest.Ask("FP_Market_Reload"),
            1 => guest.Ask("FP_Market_BuySlot"),
            _ => guest.Ask("FP_RemoveFromPantry", new { ingredientId = "currency.ingredient.eggs", amount = 1 }),
        };
    }

    sealed record Answer(ServerData_FoodPalace? foodPalace);
}
