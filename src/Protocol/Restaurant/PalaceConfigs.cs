using Harbinet.Foundation;
using Harbinet.Sorvel;
using Zivazo;

namespace Harbinet.Restaurant;

/// <summary>The restaurant tower in general.</summary>
[ConfigType("foodPalace")]
public sealed class Serialization_FoodPalaceConfig : ConfigObject
{
    /// <summary>Seconds that a video saves.</summary>
    public int reduceProductionTime;

    public Pantry pantry = new();

    /// <summary>The dishes event that is on, or the next.</summary>
    public DishesEventWindow eventInterval = new();

    /// <summary>The share of its dishes that the next floor asks for during that event.</summary>
    public float dishesEventMultiplier = 1;

    /// <summary>The purchasable of each cook, in the order in which they are hired.</summary>
    public string[] cooksProgression = [];

    /// <summary>Ingredients that are no longer given out, by their ids.</summary>
    public string[] removedIngredients = [];

    /// <summary>The floors by their ids, the lowest first.</summary>
    public string[] slotProgression = [];

    public string recipeReduceTimeBonus = "";
    public EnhancedRedeem enhancedRedeem = new();

    public int ReduceProductionTime => reduceProductionTime;
    public int PantryAlertThreshold => pantry.pantryAlertThreshold;
    public PantryPowerup PantryPowerup => pantry.pantryPowerup;
    public Pantry Pantry => pantry;
    public DishesEventWindow EventInterval => eventInterval;
    public float DishesEventMultiplier => dishesEventMultiplier;
    public string[] CooksProgression => cooksProgression;
    public string[] RemovedIngredients => removedIngredients;
    public string[] SlotProgression => slotProgression;
    public string RecipeReduceTimeBonus => recipeReduceTimeBonus;
    public EnhancedRedeem EnhancedRedeem => enhancedRedeem;

    /// <summary>From how many ingredients on a player of that grade wins no more of them.</summary>
    public int GetPantrySoftLimit(int rank) => LimitOf(rank)?.pantrySoftLimit ?? 0;

    /// <summary>From how many on the market sells no more.</summary>
    public int GetPantryHardLimit(int rank) => LimitOf(rank)?.pantryHardLimit ?? 0;

    // Until the player's data arrive the grade is below the first.
    PantryLimit? LimitOf(int rank) => pantry.pantryLimits is [_, ..] limits ? limits.Nearest(rank) : null;
}

/// <summary>Both dates by ISO 8601.</summary>
public sealed class DishesEventWindow
{
    public string from = "";
    public string to = "";
}

public sealed class Pantry
{
    public PantryPowerup pantryPowerup = new();
    public int pantryAlertThreshold;

    /// <summary>By grade; the last one holds from there on.</summary>
    public PantryLimit[] pantryLimits = [];

    public PantryPowerup PantryPowerup => pantryPowerup;
    public int PantryAlertThreshold => pantryAlertThreshold;
    public PantryLimit[] PantryLimits => pantryLimits;
}

public sealed class PantryPowerup
{
    /// <summary>The purchasable that doubles the pantry.</summary>
    public string vgIAP = "";

    public int days;

    public string VG_IAP => vgIAP;
    public int Days => days;
}

public sealed class PantryLimit
{
    public int pantryHardLimit;
    public int pantrySoftLimit;

    public int PantryHardLimit => pantryHardLimit;
    public int PantrySoftLimit => pantrySoftLimit;
}

/// <summary>A video before a dish is collected adds to its coins.</summary>
public sealed class EnhancedRedeem
{
    public int timesPerDay;

    /// <summary>The share that is added.</summary>
    public float multiplier;

    /// <summary>By grade, the most coins of a dish for which this is offered.</summary>
    public long[] maxCoinsRewardSegmentation = [];

    public int TimesPerDay => timesPerDay;
    public float Multiplier => multiplier;
    public long[] MaxCoinsRewardSegmentation => maxCoinsRewardSegmentation;
}

[ConfigType("market")]
public sealed class Serialization_FoodPalaceMarketConfig : ConfigObject
{
    const int CostWithoutList = 10;

    /// <summary>A duration.</summary>
    public string refreshDelay = "";

    public ReloadConstData[] incrementalReloadTokensCost = [];

    /// <summary>All boxes that a market can have. The first have no price, and every market begins with them.</summary>
    public MarketSlot[] slots = [];

    public TimeSpan RefreshDelay => Duration.Parse(refreshDelay);
    public MarketSlot[] Slots => slots;
    public int MinReloadTokenCost => incrementalReloadTokensCost is [var first, ..] ? first.cost : CostWithoutList;

    /// <param name="index">How many reloads were paid before, on the same day.</param>
    public int GetCostByIndex(int index) =>
        (Array.Find(incrementalReloadTokensCost, step => step.until >= index) ?? incrementalReloadTokensCost[^1]).cost;
}

public sealed class ReloadConstData
{
    /// <summary>The last index that has this cost.</summary>
    public int until;

    public int cost;

    public int Until => until;
    public int Cost => cost;
}

/// <summary>It is paid with the costs, or with real money through the purchasable.</summary>
public sealed class MarketSlot
{
    public PaymentAmount[] costs = [];
    public string purchasable = "";
}

[ConfigType("conversionSystemSlot")]
public sealed class FPFloorsConfig : ConfigObject
{
    /// <summary>The key of its name.</summary>
    public string loc_key = "";

    /// <summary>Its place in the tower, from 0.</summary>
    public int sort_order;

    /// <summary>The dishes that the floor below must have made.</summary>
    public int dishes_to_unlock;

    /// <summary>The purchasable that begins the building.</summary>
    public string virtualgood_to_unlock = "";

    /// <summary>Seconds.</summary>
    public int time_to_build;

    /// <summary>What the floor brings when it opens.</summary>
    public FPIngredient[] free_ingredients = [];

    /// <summary>Its first recipes in their order, with their portions.</summary>
    public FPStartingRecipes[] starting_recipes = [];

    public FPProducibleRecipe[] producible_recipes = [];
    public int production_slots = 1;
    public int max_preparation_time;

    /// <summary>How often a video that shortens the cooking is offered.</summary>
    public float reduce_video_probability;

    /// <summary>The purchasable that opens the floor at once.</summary>
    public string vgUnlockAndActivate = "";

    /// <summary>The purchasable that brings a cook from another floor.</summary>
    public string vgMoveCookCost = "";
}

public record FPIngredient(string id = "", int amount = 0);

public record FPStartingRecipes(string id = "", int amount = 0);

public record FPProducibleRecipe(string id = "", float weight = 0);

/// <summary>Something that is made of other things in some time. Features derive their own recipes from it.</summary>
[ConfigType("conversionSystemRecipe")]
public class ConversionRecipeConfig : ConfigObject
{
    // For one portion.
    public PaymentAmount[] cost = [];
    public RewardAmount[] rewards = [];

    /// <summary>A duration.</summary>
    public string baseDuration = "";

    public PaymentAmount[] Cost => cost;
    public RewardAmount[] Rewards => rewards;

    /// <summary>Whole seconds.</summary>
    public int BaseDuration => (int)Duration.Parse(baseDuration).TotalSeconds;
}

[ConfigType("foodPalace")]
public sealed class FpRecipeConfig : ConversionRecipeConfig
{
    public string loc_key = "";

    /// <summary>The key of its picture; empty for its id.</summary>
    public string image_id = "";

    public string prizeVG = "";

    public new FPIngredient[] Cost => Array.ConvertAll(cost, static part => new FPIngredient(part.id, (int)part.amount));
}

[ConfigType("ingredient")]
public sealed class FPIngredientsConfig : CurrencyConfig
{
    public string _id = "";
    public string loc_key = "";

    /// <summary>How many a club member may ask for at once.</summary>
    public int req_qty;

    /// <summary>What the market asks for one.</summary>
    public BaseAmount[] marketValue = [];

    /// <summary>What a price in tokens is multiplied by.</summary>
    public float tokenMultiplier = 1;
}

/// <summary>What a victory at a table can bring.</summary>
[ConfigType("fp_tableIngredients")]
public sealed class FPTableIngredientsConfig : ConfigObject
{
    /// <summary>The table's short code.</summary>
    public string _id = "";

    public int minDrop;
    public int maxDrop;
    public FPDroppableIngredient[] ingredients = [];
}

public record FPDroppableIngredient(string id = "", int minQty = 1, int maxQty = 1, float weight = 1);

public static class PalaceConfigExtensions
{
    /// <summary>By the whole id.</summary>
    public static FPFloorsConfig? GetById(this IEnumerable<FPFloorsConfig> floors, string? id) =>
        floors.FirstOrDefault(floor => floor.ConfigId == id);

    /// <inheritdoc cref="GetById(IEnumerable{FPFloorsConfig}, string?)"/>
    public static FpRecipeConfig? GetById(this IEnumerable<FpRecipeConfig> recipes, string? id) =>
        recipes.FirstOrDefault(recipe => recipe.ConfigId == id);

    public static string? GetLocKey(this IEnumerable<FPIngredientsConfig> ingredients, string id) =>
        ingredients.FirstOrDefault(ingredient => ingredient._id == id)?.loc_key;
}
