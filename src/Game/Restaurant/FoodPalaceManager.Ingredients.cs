using Harbinet.Backend;
using Harbinet.Engine;
using Harbinet.Restaurant;

namespace Zivazo;

// The pantry and its ingredients. Their ids come in three forms: "currency.ingredient.eggs", "ingredient.eggs" and "eggs".
public sealed partial class FoodPalaceManager
{
    const string CurrencyPrefix = "currency.", IngredientPrefix = "ingredient.";

    /// <summary>The pictures of the ingredients, by their short names.</summary>
    public ITextSpriteSheet Ingredients => ConfigOrPackaged.ingredients;

    public int ConfigPantrySize => FoodPalaceConfig.GetPantrySoftLimit(ServiceLocator.RuzuraDeze?.Grade ?? 0) << (IsExpanded ? 1 : 0);

    public bool IsExpanded => PantryPowerupExpireDate() >= Now;

    public bool StockIsFull => TotalIngredients() >= ConfigPantrySize;

    /// <summary>One entry for each ingredient that is held.</summary>
    public (string id, long amount)[] Storage() =>
        [.. (Services.GetIfExists<ISorvelInventory>()?.GetCurrenciesOfType(IngredientPrefix) ?? []).Select(static held => (CurrencyPrefix + held.Key, held.Value))];

    public long TotalIngredients() => Storage().Sum(static held => held.amount);

    public DateTime PantryPowerupExpireDate() => (Services.GetIfExists<ISorvelInventory>()?.GetItemsOfType(ServerData_PantryPowerup.Item) ?? [])
        .FirstOrDefault()?.ExpirationDate ?? DateTime.MinValue;

    public int GetIngredientQuantity(string id) =>
        (int)(Services.GetIfExists<ISorvelInventory>()?.GetCurrency(id.Contains('.') ? id : IngredientPrefix + id) ?? 0);

    public string? GetIngredientLocKey(string ingredientId) => MainConfig.fp_ingredients.FirstOrDefault(entry => entry.ConfigId == ingredientId)?.loc_key;

    public bool HasIngredientSprite(string id) => Ingredients.GetSprite(ShortCode(id)) is not null;

    /// <summary>Writes the ingredient's icon into the label, alone or through a format; false when it has none.</summary>
    public bool SetIngredientSprite(TextLabel label, string id, bool iconOnly, string? format = null)
    {
        if (!HasIngredientSprite(id))
            return false;
        var icon = string.Format(Consts.ingredientFormat, ShortCode(id));
        label.SpriteAsset = Ingredients;
        label.Text = format is null ? icon : string.Format(format, icon);
        return true;
    }

    /// <summary>What the pantry holds, for analytics.</summary>
    public Harbinet.Analytics.Events.UserCtx_Ingredient GetIngredientsCtx() => default;

    public void AddIngredients(Dictionary<string, long> ingredients) { }

    /// <summary>Whether the pantry was full before so many ingredients came.</summary>
    public bool IsEndMatchStockFull(long earned) => TotalIngredients() - earned >= ConfigPantrySize;

    public IReadOnlyList<string> AllTableIngredients(string shortCode) => [];

    public IReadOnlyList<string> NewTableIngredients(string shortCode) => [];

    public int MaxIngredientDrop(string shortCode) => 5;

    public static string IconOf(string ingredientId) => "icons/ingredients";

    static string ShortCode(string id) => id[(id.LastIndexOf('.') + 1)..];
}
