using Harbinet.Restaurant;
using Harbinet.Server.Tables;
using Harbinet.Sorvel;

namespace Harbinet.Server.Restaurant;

/// <summary>Makes restaurant.json into the sections that games read, and which the rules here go by as well.</summary>
public sealed class PalaceCatalogue : Feature
{
    /// <summary>What a token counts when prices are compared.</summary>
    public const long CoinsPerToken = 60;

    /// <summary>What the store gives for one at best: a recipe that pays tokens mustn't be a way to buy them for less.</summary>
    const long MostForAToken = 75;

    /// <summary>The calendar's entry of the days on which the next floor asks for fewer dishes.</summary>
    public const string DishesEvent = "dishes";

    const string FloorType = "conversionSystemSlot";
    const string RecipeType = "conversionSystemRecipe.foodPalace";
    const string IngredientType = "currency.ingredient";

    /// <summary>A table's newest ingredients come most often, then those of the table before it.</summary>
    static readonly float[] WeightsByAge = [3, 2, 1];

    internal RestaurantFile File => Server.Catalogue.Read<RestaurantFile>(RestaurantFile.Name);

    public Serialization_FoodPalaceConfig General { get; private set; } = new();

    public Serialization_FoodPalaceMarketConfig Market { get; private set; } = new();

    /// <summary>The lowest first.</summary>
    public IReadOnlyList<FPFloorsConfig> Floors { get; private set; } = [];

    public IReadOnlyList<FpRecipeConfig> Recipes { get; private set; } = [];

    public IReadOnlyList<FPIngredientsConfig> Ingredients { get; private set; } = [];

    /// <summary>By the short code of their table.</summary>
    public IReadOnlyDictionary<string, FPTableIngredientsConfig> Drops { get; private set; } =
        new Dictionary<string, FPTableIngredientsConfig>();

    public static string IngredientId(string name) => $"{IngredientType}.{name}";

    protected internal override void SetUp(Setup setup)
    {
        if (File.floors.SelectMany(floor => floor.first.Where(recipe => !floor.recipes.ContainsKey(recipe))).FirstOrDefault()
            is { } missing)
            throw Fault(missing, "a first recipe must be one of its floor's");
        Ingredients = [.. File.ingredients.Select(entry => Named(IngredientOf(entry.Key, entry.Value), IngredientType, entry.Key))];
        Recipes = [.. File.floors.SelectMany(floor =>
            floor.recipes.Select(entry => Named(RecipeOf(floor, entry.Key, entry.Value), RecipeType, entry.Key)))];
        Floors = [.. File.floors.Select((floor, place) => Named(FloorOf(floor, place), FloorType, floor.name))];
        Drops = File.drops
            .SelectMany((_, step) => File.drops[step].tables.Select(table => Named(DropOf(table, step), "fp_tableIngredients", table)))
            .ToDictionary(drop => drop._id);
        (General, Market) = (MakeGeneral(), MakeMarket());

        foreach (var section in (IEnumerable<ConfigObject>)[.. Ingredients, .. Recipes, .. Floors, .. Drops.Values])
            setup.Config(section.ConfigType, section.ConfigName, section);
        setup.Config("foodPalace", "default", General);
        setup.Config("market", "default", Market);
        setup.Check(Check);
        setup.On<ServerStarted>(_ => AnnounceDishesEvent());
    }

    static T Named<T>(T section, string type, string name) where T : ConfigObject
    {
        section.SetMetadata(type, name, $"{type}.{name}", "");
        return section;
    }

    static FPIngredientsConfig IngredientOf(string name, IngredientEntry entry) => new()
    {
        _id = IngredientId(name),
        loc_key = "ingredient_" + name,
        req_qty = entry.request,
        marketValue = [Amounts.Cost(Goods.Coins, entry.price)],
        tokenMultiplier = entry.tokenMultiplier,
    };

    FpRecipeConfig RecipeOf(FloorEntry floor, string name, RecipeEntry entry) => new()
    {
        loc_key = "fp_recipe_" + name,
        image_id = name,
        cost = [.. entry.takes.Select(part => Amounts.Cost(IngredientId(part.Key), part.Value))],
        rewards = [Amounts.Reward(Goods.Coins, PayFor(entry)),
            .. entry.tokens > 0 ? [Amounts.Reward(Goods.Tokens, entry.tokens)] : (RewardAmount[])[]],
        baseDuration = entry.time == "" ? floor.time : entry.time,
    };

    long PayFor(RecipeEntry entry) =>
        entry.takes.Sum(part => part.Value * (File.ingredients.GetValueOrDefault(part.Key)?.price ?? 0)) - entry.tokens * MostForAToken;

    FPFloorsConfig FloorOf(FloorEntry floor, int place) => new()
    {
        loc_key = "fp_floor_" + floor.name,
        sort_order = place,
        dishes_to_unlock = floor.dishes,
        virtualgood_to_unlock = "fpFloor_" + floor.name,
        vgUnlockAndActivate = floor.tokensAtOnce > 0 ? $"fpFloor_{floor.name}_now" : "",
        vgMoveCookCost = Cooks.MoveSale,
        reduce_video_probability = File.videos.offered,
        time_to_build = (int)Duration.Parse(floor.building).TotalSeconds,
        free_ingredients = [.. floor.recipes[floor.first[0]].takes.Select(part =>
            new FPIngredient(IngredientId(part.Key), place == 0 ? part.Value : (part.Value + 1) / 2))],
        starting_recipes = [.. floor.first.Select(recipe => new FPStartingRecipes($"{RecipeType}.{recipe}", 1))],
        producible_recipes = [.. floor.recipes.Where(entry => entry.Value.weight > 0)
            .Select(entry => new FPProducibleRecipe($"{RecipeType}.{entry.Key}", entry.Value.weight))],
    };

    FPTableIngredientsConfig DropOf(string table, int step) => new()
    {
        _id = table,
        minDrop = File.drops[step].least,
        maxDrop = File.drops[step].most,
        ingredients = [.. File.drops[..(step + 1)].SelectMany((entry, since) => entry.adds.Select(name =>
            new FPDroppableIngredient(IngredientId(name), 1, 2, WeightsByAge[Math.Min(step - since, WeightsByAge.Length - 1)])))],
    };

    Serialization_FoodPalaceConfig MakeGeneral() => new()
    {
        reduceProductionTime = (int)Duration.Parse(File.videos.saves).TotalSeconds,
        pantry = new()
        {
            pantryPowerup = new() { vgIAP = Pantry.ExpansionSale, days = File.pantry.expansion.days },
            pantryLimits =
                [.. File.pantry.limits.Select(limit => new PantryLimit { pantrySoftLimit = limit.wins, pantryHardLimit = limit.market })],
        },
        dishesEventMultiplier = File.dishesEvent,
        cooksProgression = [.. Enumerable.Range(1, File.cooks.tokens.Length).Select(Cooks.SaleOfCook)],
        slotProgression = [.. Floors.Select(floor => floor.ConfigId)],
        enhancedRedeem = new()
        {
            timesPerDay = File.videos.bonusesADay, multiplier = File.videos.bonus, maxCoinsRewardSegmentation = File.videos.mostCoins,
        },
    };

    Serialization_FoodPalaceMarketConfig MakeMarket()
    {
        var (market, takesMoney) = (File.market, Server.Settings.allowTestPurchases);
        return new()
        {
            refreshDelay = market.every,
            incrementalReloadTokensCost = [.. market.reloads.Select((cost, index) => new ReloadConstData { until = index, cost = cost })],
            slots =
            [
                .. Enumerable.Range(0, market.freeBoxes).Select(_ => new MarketSlot()),
                .. (takesMoney ? market.boxes : [.. market.boxes, market.lastBox.tokensInstead])
                    .Select(tokens => new MarketSlot { costs = [Amounts.Cost(Goods.Tokens, tokens)] }),
                .. takesMoney ? [new MarketSlot { purchasable = Restaurant.Market.BoxSale }] : (MarketSlot[])[],
            ],
        };
    }

    /// <summary>Games are told of the event that is on, or of the next.</summary>
    void AnnounceDishesEvent()
    {
        var edition = Server.Feature<Calendar>().At(DishesEvent);
        General.eventInterval = new() { from = Window.Write(edition.Start), to = Window.Write(edition.End) };
        Server.Feature<RemoteConfiguration>().Renew("foodPalace.default", General);
        Server.Deadlines.At(edition.Gone, AnnounceDishesEvent);
    }

    void Check()
    {
        if (Ingredients.FirstOrDefault(ingredient => !Server.Goods.IsCost(ingredient._id)) is { } unknown)
            throw Fault(unknown.ConfigName, "goods.json has no such currency");
        if (Drops.Values.SelectMany(drop => drop.ingredients).FirstOrDefault(drop => !Ingredients.Any(known => known._id == drop.id))
            is { } strange)
            throw Fault(strange.id, "it is dropped, and no ingredient");
        foreach (var recipe in Recipes)
            if (ProblemOf(recipe) is { } problem)
                throw Fault(recipe.ConfigName, problem);
        foreach (var table in Server.Feature<TableCatalogue>().File.AllTables)
            if (Array.Find(table.Jackpot, reward => reward.id == IngredientDrops.Reward) is { } drop
                && !Drops.ContainsKey(drop.@params?.configName ?? ""))
                throw Catalogue.Fault(TablesFile.Name, table.shortCode, $"there are no drops \"{drop.@params?.configName}\"");
    }

    string? ProblemOf(FpRecipeConfig recipe) =>
        recipe.cost.Length is < 1 or > 4 ? "a recipe takes one to four ingredients"
            : recipe.cost.FirstOrDefault(part => !Drops.Values.Any(drop => drop.ingredients.Any(found => found.id == part.id))) is { } never
                ? $"no table drops \"{never.id}\""
            : recipe.rewards[0].amount < 1 ? "its tokens are worth more than it may pay"
            : null;

    static Exception Fault(string entry, string problem) => Catalogue.Fault(RestaurantFile.Name, entry, problem);
}
