using Harbinet.Analytics.Events;
using Harbinet.Economy;
using Harbinet.Foundation;
using Harbinet.Restaurant;
using R3;

namespace Zivazo;

/// <summary>Which ingredient an id stands for.</summary>
public enum IngredientType { Normal, Missing, Race }

// The pantry and its ingredients. Their ids come in three forms: "currency.ingredient.eggs", "ingredient.eggs" and "eggs".
public sealed partial class FoodPalaceManager
{
    const string CurrencyPrefix = "currency.", IngredientPrefix = "ingredient.";
    const string LastResort = "rice";
    const int UsualDrop = 5;

    /// <summary>What rewards name in place of a real ingredient.</summary>
    public enum IngredientShortcodes
    {
        UNKNOWN, random_ingredient, random_ingredient_floor, single_random_ingredient,
        single_random_ingredient_floor, missing_ingredient, race_ingredient,
    }

    /// <summary>The pictures of the ingredients, by their short names.</summary>
    public ITextSpriteSheet Ingredients => ConfigOrPackaged.ingredients;

    /// <summary>From how many ingredients on victories bring no more.</summary>
    public int ConfigPantrySize => FoodPalaceConfig.GetPantrySoftLimit(ServiceLocator.RuzuraDeze?.Grade ?? 0) << (IsExpanded ? 1 : 0);

    /// <summary>From how many on the market sells no more.</summary>
    public int MarketLimit => FoodPalaceConfig.GetPantryHardLimit(ServiceLocator.RuzuraDeze?.Grade ?? 0);

    public bool IsExpanded => PantryPowerupExpireDate() >= Now;

    public bool StockIsFull => TotalIngredients() >= ConfigPantrySize;

    static ISorvelInventory? Inventory => Services.GetIfExists<ISorvelInventory>();

    static IEnumerable<FPIngredientsConfig> GivenOut =>
        MainConfig.fp_ingredients.Where(static ingredient => !FoodPalaceConfig.RemovedIngredients.Contains(ingredient._id));

    /// <summary>One entry for each ingredient that the inventory knows, also for one of which there is nothing left.</summary>
    public (string id, long amount)[] Storage() =>
        [.. (Inventory?.GetCurrenciesOfType(IngredientPrefix) ?? []).Select(static held => (CurrencyPrefix + held.Key, held.Value))];

    public long TotalIngredients() => Storage().Sum(static held => held.amount);

    /// <summary>The end of the doubled pantry; the earliest date of all without one.</summary>
    public DateTime PantryPowerupExpireDate() =>
        Inventory?.GetItemsOfType(ServerData_PantryPowerup.Item).FirstOrDefault()?.ExpirationDate ?? DateTime.MinValue;

    public int GetIngredientQuantity(string id) => id == Consts.HorseRaceIngredient
        ? ServiceLocator.RaceManager.GetHorseRaceSpecialIngredientAmount()
        : (int)(Inventory?.GetCurrency(InventoryName(id)) ?? 0);

    /// <summary>The quantity now and whenever it changes.</summary>
    public Observable<int> GetObservableQuantity(string id) => id == Consts.HorseRaceIngredient
        ? ServiceLocator.RaceManager.ObserveSpecialIngredientAmount()
        : Services.Get<ISorvelInventory>().ObserveCurrencyUpdate(InventoryName(id), emitCurrentValue: true)
            .Select(static amount => (int)amount);

    /// <summary>Whether the pantry was full before so many ingredients came.</summary>
    public bool IsEndMatchStockFull(long earned) => TotalIngredients() - earned >= ConfigPantrySize;

    /// <summary>Does nothing: the pantry changes only when the server has changed the inventory.</summary>
    public void AddIngredients(Dictionary<string, long> ingredients) { }

    public bool HasIngredientSprite(string id) =>
        Ingredients.GetSprite(id.StartsWith(CurrencyPrefix + IngredientPrefix, StringComparison.Ordinal) ? id.Split('.')[2] : id)
            is not null;

    /// <summary>None where only a text could tell.</summary>
    public Sprite? GetIngredientSprite(string id) => Classify(id) switch
    {
        (IngredientType.Normal, var name) => Ingredients.GetSprite(name),
        (IngredientType.Missing, _) => Ingredients.GetSprite(ShortName(GetMissinIngredient())),
        _ => null,
    };

    /// <summary>
    /// Writes the ingredient's icon into the label, alone or through a format. One without a picture gets the general icon with its
    /// name below, and the answer is false. The race's ingredient follows when it is known.
    /// </summary>
    public bool SetIngredientSprite(TextLabel label, string id, bool iconOnly, string? format = null, bool tint = false)
    {
        var (type, name) = Classify(id);
        if (type == IngredientType.Normal && Ingredients.GetSprite(name) is null)
        {
            label.SpriteAsset = TextIcons.Currencies;
            var called = name.GetLocalization() is { Length: > 0 } known ? known : "???";
            Write(iconOnly ? Consts.genericIngredientFormat : $"{Consts.genericIngredientFormat}<br>{called}");
            return false;
        }

        label.SpriteAsset = Ingredients;
        if (type == IngredientType.Race)
        {
            label.Text = "";
            ServiceLocator.RaceManager.GetRaceIngredient(WriteRaceIngredient);
        }
        else
            Write(IconOf(type == IngredientType.Missing ? ShortName(GetMissinIngredient()) : name));
        return true;

        void WriteRaceIngredient(string? ingredient)
        {
            var name = ShortName(ingredient ?? "");
            var hasPicture = name.Length > 0 && Ingredients.GetSprite(name) is not null;
            label.SpriteAsset = hasPicture ? Ingredients : TextIcons.Currencies;
            Write(IconOf(hasPicture ? name : Consts.genericIngredient));
        }

        string IconOf(string picture) => string.Format(tint ? Consts.ingredientFormatTint : Consts.ingredientFormat, picture);

        void Write(string icon) => label.Text = string.IsNullOrEmpty(format) ? icon : string.Format(format, icon);
    }

    /// <summary>All that a victory at the table can bring.</summary>
    public IReadOnlyList<string> AllTableIngredients(string shortCode) => DropsAt(ServiceLocator.GameTableCollection.Get(shortCode));

    /// <summary>Those that the table before it, of the same game, doesn't bring. At the first table nothing is new.</summary>
    public IReadOnlyList<string> NewTableIngredients(string shortCode)
    {
        if (ServiceLocator.GameTableCollection.Get(shortCode) is not { } table)
            return [];
        var before = ServiceLocator.GameTableCollection.GetVisible()
            .Where(other => other.GameMode == table.GameMode && other.ChooseTableOrder < table.ChooseTableOrder
                && other.HasTypeFeature(TableTypeFeature.Material))
            .MaxBy(static other => other.ChooseTableOrder);
        return before is null ? [] : [.. DropsAt(table).Except(DropsAt(before))];
    }

    /// <summary>The most that one match can bring at the plain stake.</summary>
    public int MaxIngredientDrop(string shortCode) =>
        MainConfig.fp_tableIngredients.FirstOrDefault(drops => drops._id == shortCode)?.maxDrop ?? UsualDrop;

    public float GetIngredientTokenMultiplier(string id) => ConfigOf(id)?.tokenMultiplier ?? 1;

    /// <summary>What club members may give each other, the scarcest first.</summary>
    public (string id, long amount)[] ReceivableIngredients() => ByScarcity(GivenOut.Select(static ingredient => ingredient._id));

    /// <summary>What the recipes of the open floors take, or the lowest one's while none is open; the scarcest first.</summary>
    public (string id, long amount)[] AskableIngredients() => ByScarcity(
        from floor in FloorsConfig.Where(floor => GetFloor(floor.ConfigId)?.floorState == FloorState.Active).DefaultIfEmpty(FloorsConfig[0])
        from producible in floor.producible_recipes
        let recipe = RecipesConfig.GetById(producible.id)
        where recipe is not null
        from part in recipe.Cost
        select part.id);

    /// <summary>How many a club member may ask for at once.</summary>
    public int RequestableQuantity(string id) => ConfigOf(id)?.req_qty ?? 0;

    public string? GetIngredientLocKey(string ingredientId) =>
        MainConfig.fp_ingredients.FirstOrDefault(entry => entry.ConfigId == ingredientId)?.loc_key;

    public string GetIngredientLocalizedName(string ingredientId) => GetIngredientLocKey(ingredientId)?.GetLocalization() ?? "";

    public string GetIngredientVirtualGood(string ingredientId) => ingredientId;

    /// <summary>What the pantry holds, for analytics.</summary>
    public UserCtx_Ingredient GetIngredientsCtx() =>
        RecordJson.Convert<UserCtx_Ingredient>(
            Storage().ToDictionary(static held => ShortName(held.id), static held => (object?)held.amount));

    /// <summary>
    /// The ingredient that the player lacks most: for the dishes that wait for some, else of what the pantry holds. It never fails.
    /// </summary>
    public string GetMissinIngredient()
    {
        try
        {
            var balances = new OrderedDictionary<string, long>();
            foreach (var floor in GetFloors()
                .Where(static floor => floor is { floorState: FloorState.Active, recepyState: RecepyState.WaitingIngredients }))
                foreach (var cost in floor.currentRecipe!.costs.Where(static cost => cost.amount > 0))
                    balances[cost.id] = balances.GetValueOrDefault(cost.id) + GetIngredientQuantity(cost.id) - cost.amount;
            return balances.Count > 0 ? balances.MinBy(static balance => balance.Value).Key : ReceivableIngredients()[0].id;
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            return LastResort;
        }
    }

    static (IngredientType Type, string Name) Classify(string id)
    {
        var name = ShortName(id);
        if (name.Length == 0)
            throw new ArgumentException("Ingredient ID cannot be null or empty");
        if (!Enum.TryParse<IngredientShortcodes>(name, ignoreCase: true, out var placeholder)
            || placeholder == IngredientShortcodes.UNKNOWN)
            return (IngredientType.Normal, name.StartsWith(Consts.IngredientShortCode, StringComparison.Ordinal)
                ? name.Replace(Consts.IngredientShortCode, "")
                : name);
        return placeholder switch
        {
            IngredientShortcodes.missing_ingredient => (IngredientType.Missing, name),
            IngredientShortcodes.race_ingredient => (IngredientType.Race, name),
            > IngredientShortcodes.race_ingredient => throw new ArgumentException($"Id {name} not recognized"),
            _ => throw new ArgumentException("Random not handled in sprite text"),
        };
    }

    static IReadOnlyList<string> DropsAt(GameTable? table)
    {
        var set = table?.AllRewards.FirstOrDefault(static reward => reward.id.Contains("match.ingredients"))?.@params?.configName;
        return [.. (MainConfig.fp_tableIngredients.FirstOrDefault(drops => drops._id == set)?.ingredients ?? [])
            .Select(static drop => drop.id)];
    }

    static FPIngredientsConfig? ConfigOf(string id) => Array.Find(MainConfig.fp_ingredients, ingredient => ingredient._id == id);

    static string InventoryName(string id) => id.Contains('.') ? id : IngredientPrefix + id;

    static string ShortName(string id) => id[(id.LastIndexOf('.') + 1)..];

    (string id, long amount)[] ByScarcity(IEnumerable<string> ids)
    {
        var held = Storage().ToDictionary(static entry => entry.id, static entry => entry.amount);
        return [.. ids.Distinct().Select(id => (id, amount: held.GetValueOrDefault(id))).OrderBy(static entry => entry.amount)];
    }
}
