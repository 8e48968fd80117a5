namespace Harbinet.Server.Restaurant;

/// <summary>restaurant.json: the tower as a designer writes it. The comments in the file say what is what.</summary>
sealed record RestaurantFile(
    string pack, FloorEntry[] floors, int mostPortions, Dictionary<string, IngredientEntry> ingredients,
    DropEntry[] drops, CooksEntry cooks, PantryEntry pantry, MarketEntry market, PalaceVideosEntry videos, float dishesEvent)
{
    public const string Name = "restaurant";
}

/// <param name="time">That a portion takes.</param>
sealed record FloorEntry(
    string name, int dishes, long coins, long tokensAtOnce, string building, string time,
    Dictionary<string, RecipeEntry> recipes, string[] first);

/// <param name="time">In place of the floor's own.</param>
sealed record RecipeEntry(Dictionary<string, int> takes, float weight, long tokens = 0, string time = "");

sealed record IngredientEntry(long price, int request, float tokenMultiplier = 1);

sealed record DropEntry(string[] tables, int least, int most, string[] adds);

sealed record CooksEntry(long[] tokens, long move);

sealed record PantryEntry(PantryLimitEntry[] limits, ExpansionEntry expansion);

sealed record PantryLimitEntry(int wins, int market);

sealed record ExpansionEntry(int days, string product, long tokensInstead);

sealed record MarketEntry(
    string every, int least, int most, double pricedInTokens, int freeBoxes, long[] boxes, MoneyPrice lastBox, int[] reloads);

sealed record MoneyPrice(string product, long tokensInstead);

sealed record PalaceVideosEntry(string saves, float offered, float bonus, int bonusesADay, long[] mostCoins);
