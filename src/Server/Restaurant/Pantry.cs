using Harbinet.Restaurant;
using Harbinet.Server.Store;

namespace Harbinet.Server.Restaurant;

/// <summary>
/// The ingredients, which are currencies, and how many a player can hold. Its two sizes stop only what matches drop and what the
/// market sells; whatever else brings ingredients ignores them.
/// </summary>
public sealed class Pantry : Feature
{
    /// <summary>Units of whatever the player's kitchens need.</summary>
    public const string RandomIngredient = "randomIngredient";

    internal const string ExpansionSale = "fpPantryExpansion";

    PalaceCatalogue Catalogue => Server.Feature<PalaceCatalogue>();

    Tower Tower => Server.Feature<Tower>();

    /// <summary>All that exist, as "currency.ingredient.NAME".</summary>
    public IEnumerable<string> Ingredients => Catalogue.Ingredients.Select(ingredient => ingredient._id);

    public bool IsIngredient(string? id) => Ingredients.Contains(id);

    /// <summary>How many a club member may ask for at once.</summary>
    public int RequestableQuantity(string id) => Catalogue.Ingredients.FirstOrDefault(ingredient => ingredient._id == id)?.req_qty ?? 0;

    public long Total(Caller player) => Ingredients.Sum(player.Wallet.Balance);

    /// <summary>From how many ingredients on victories bring no more.</summary>
    public int Size(Caller player) => Catalogue.General.GetPantrySoftLimit(player.Grade()) * (IsExpanded(player) ? 2 : 1);

    public bool IsFull(Caller player) => Total(player) >= Size(player);

    internal bool IsFullForMarket(Caller player) => Total(player) >= Catalogue.General.GetPantryHardLimit(player.Grade());

    /// <summary>Those that the recipes of the open floors take, or the first table's while there is no floor.</summary>
    public string[] Wanted(Caller player)
    {
        string[] wanted = [.. Tower.OpenFloors(player).SelectMany(floor => floor.producible_recipes)
            .SelectMany(recipe => Catalogue.Recipes.GetById(recipe.id)!.cost).Select(part => part.id).Distinct()];
        return wanted is [] ? [.. Catalogue.Drops.Values.First().ingredients.Select(drop => drop.id)] : wanted;
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.Reward(RandomIngredient, GrantRandom, id => id == RandomIngredient);
        setup.Check(() =>
        {
            var (sales, expansion) = (Server.Feature<PalaceSales>(), Catalogue.File.pantry.expansion);
            sales.Add(ExpansionSale, Server.Feature<Shop>().Money(expansion.product, expansion.tokensInstead),
                player => !IsExpanded(player), Expand);
        });
    }

    static bool IsExpanded(Caller player) => player.Wallet.Items.Of(ServerData_PantryPowerup.Item).Count > 0;

    /// <summary>Money that was paid twice buys twice the time.</summary>
    void Expand(Caller player)
    {
        var items = player.Wallet.Items;
        var from = items.Of(ServerData_PantryPowerup.Item) is [var running, ..] ? running.ExpirationDate : Server.Now;
        items.Take(ServerData_PantryPowerup.Item, items.Of(ServerData_PantryPowerup.Item).Count);
        items.Add(ServerData_PantryPowerup.Item, 1, expires: from.AddDays(Catalogue.General.PantryPowerup.days));
    }

    IEnumerable<RewardAmount> GrantRandom(Caller player, RewardAmount reward, string because)
    {
        var wanted = Wanted(player);
        return player.Wallet.Grant(Enumerable.Range(0, checked((int)reward.amount)).Select(_ => wanted[Server.Chance.Next(wanted.Length)])
            .CountBy(id => id).Select(drawn => Amounts.Reward(drawn.Key, drawn.Value)), because);
    }

    [Call("FP_RemoveFromPantry")]
    PalaceAnswer Remove(Caller player, FP_RemoveFromPantryEventDataInput request)
    {
        Tower.Enter(player);
        if (!IsIngredient(request.IngredientId) || request.Amount < 1)
            throw new Refusal("nothingToRemove");
        player.Wallet.Take(request.IngredientId, request.Amount, because: "thrownAway");
        return Tower.Answer(player);
    }
}
