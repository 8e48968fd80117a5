using Harbinet.Restaurant;
using Harbinet.Sorvel.Purchasing;

namespace Zivazo;

/// <summary>
/// The restaurant tower. It holds what the server said last, makes the floors of it that screens show, and sends what the player
/// does. A floor stays as <see cref="PrepareData"/> has made it, which runs again by itself when time changes a floor.
/// </summary>
public sealed partial class FoodPalaceManager : BaseBundleDownloader<FoodPalaceAssetsConfig>
{
    const int MostRetries = 3;
    const string ShopTag = "foodPalace";

    readonly FoodPalaceData currentFoodPalace = new();

    /// <summary>Whether a dish's video is offered is drawn once for each dish.</summary>
    readonly Dictionary<string, bool> canReduceTimeCache = [];

    int loadFPRetry;

    /// <summary>The first date at which time changes a floor.</summary>
    DateTime nextChange = DateTime.MaxValue;

    /// <summary>The floors are new ones.</summary>
    public event EventHandler? DataUpdated;

    public override string BundleAssetName => MainConfig.bundles_name.food_palace is { Length: > 0 } name ? name : DefaultBundleAssetName;

    public override string DefaultBundleAssetName => "default_palace_config";

    /// <summary>The player's tower has come from the server; until then an empty one stands in.</summary>
    public bool Initialized { get; private set; }

    public ServerData_FoodPalace ServerDataFoodPalace
    {
        get => currentFoodPalace.serverPalace;
        set => currentFoodPalace.serverPalace = value;
    }

    public int ActiveFloors => GetFloors().Count(static floor => floor.floorState == FloorState.Active);

    public int OwnedCooks => ServerDataFoodPalace.cooks.Count;

    public int MaxCooks => FoodPalaceConfig.CooksProgression.Length;

    public bool CanBuyCook => OwnedCooks < MaxCooks;

    /// <summary>The purchasable of the next cook, while <see cref="CanBuyCook"/>.</summary>
    public string BuyCookVG => FoodPalaceConfig.CooksProgression[OwnedCooks];

    /// <summary>The purchasable of the last cook, whose price shows what a free one is worth.</summary>
    public string NextCookVG => FoodPalaceConfig.CooksProgression[^1];

    public int ReloadTokenCost => ServerDataFoodPalace.market.reloadTokenCost;

    public int MinMarketRefreshCost => MarketConfig.MinReloadTokenCost;

    public int NextMarketRefreshCost => MarketConfig.GetCostByIndex(ServerDataFoodPalace.market.reloadIndex + 1);

    static DerivaDezuri MainConfig => ServiceLocator.MainConfig;

    static Serialization_FoodPalaceConfig FoodPalaceConfig => MainConfig.foodPalace;

    static Serialization_FoodPalaceMarketConfig MarketConfig => MainConfig.foodPalaceMarket;

    static FPFloorsConfig[] FloorsConfig => MainConfig.fp_floors;

    static FpRecipeConfig[] RecipesConfig => MainConfig.fp_recipes;

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    public List<Floor> GetFloors() => currentFoodPalace.floors;

    public int GetFloorCount() => GetFloors().Count;

    public Floor? GetFloor(int position) => GetFloors().ElementAtOrDefault(position);

    public Floor? GetFloor(string? id) => GetFloors().Find(floor => floor.id == id);

    /// <summary>A dish without a cook counts as out of reach: whoever has fewer cooks than floors would be called for nothing.</summary>
    public FloorCompleteState[] GetFloorsState() =>
        [.. GetFloors().Select(floor =>
            new FloorCompleteState(floor.floorState, floor.recepyState, floor.hasChef && IsRecipeProducible(floor.currentRecipe)))];

    public RecepyState[] GetFloorRecipeStatus()
    {
        PrepareData();
        return [.. GetFloors().Select(static floor => floor.recepyState)];
    }

    public bool IsRecipeProducible(Recipe? recipe) => !string.IsNullOrWhiteSpace(recipe?.id)
        && Array.TrueForAll(recipe.costs, cost => GetIngredientQuantity(cost.id) >= cost.amount);

    public bool IsReadyToStart(Floor floor) => IsRecipeProducible(floor.currentRecipe);

    public bool EnoughIngredientsForRecipe(PaymentAmount[] costs)
    {
        var held = Storage();
        return Array.TrueForAll(costs, cost => held.FirstOrDefault(entry => entry.id == cost.id).amount >= cost.amount);
    }

    /// <summary>The earliest date of all for a floor that wasn't bought.</summary>
    public DateTime GetFloorBuildDate(string floorId) =>
        ServerDataFoodPalace.floors.Find(floor => floor.id == floorId)?.build_date.ToDateTime() ?? DateTime.MinValue;

    public string GetUnlockFloorVG(int position) => GetFloor(position) is { } floor ? GetUnlockFloorVG(floor.id) : "";

    /// <summary>The purchasable that opens the floor at once.</summary>
    public string GetUnlockFloorVG(string floorId) => FloorsConfig.GetById(floorId)?.vgUnlockAndActivate ?? "";

    /// <summary>The purchasable that brings a cook there from another floor.</summary>
    public string? VgMoveCook(string floorId) => FloorsConfig.GetById(floorId)?.vgMoveCookCost;

    public int CountMarketSlots() => ServerDataFoodPalace.market.boughtSlots;

    public DateTime NextMarketRefresh() => ServerDataFoodPalace.market.lastChanged.ToDateTime() + MarketConfig.RefreshDelay;

    public MarketSlot? GetSlot(int index) => MarketConfig.Slots.ElementAtOrDefault(index);

    /// <summary>Whether the floor's dish may be shortened by a video.</summary>
    public bool CanReduceTime(int position)
    {
        if (GetFloor(position) is not { } floor)
            return false;
        if (canReduceTimeCache.TryGetValue(floor.id, out var known))
            return known;
        return FloorsConfig.GetById(floor.id) is { } config
            && (canReduceTimeCache[floor.id] = config.reduce_video_probability >= Harbinet.Engine.Chance.Shared.NextSingle());
    }

    /// <summary>Whether the next dish that is collected may pay more for a video.</summary>
    public bool IsRecipeRedeemEnhanceable(Floor? floor)
    {
        // The first dishes of all are part of learning how it goes.
        if (floor is null || floor is { orderInBuilding: 0, dishesPrepared: <= 1 } || FoodPalaceConfig.EnhancedRedeem.TimesPerDay <= 0)
            return false;
        var enhanced = ServerDataFoodPalace.Enhance_Data;
        return enhanced.lastEnhance.ToDateTime().Date != Now.Date || enhanced.TimesPerDay < FoodPalaceConfig.EnhancedRedeem.TimesPerDay;
    }

    public static string ProduceAnalyticsSubtype(Floor floor) => $"produce_{floor.AnalyticsId}_{floor.currentRecipe?.AnalyticsId}";

    public void StartLoadFoodPalace()
    {
        loadFPRetry = 0;
        LoadFoodPalace();
    }

    public void LoadFoodPalace() => LoadData(null, error =>
    {
        ExceptionHandler.HandleException(error);
        if (++loadFPRetry <= MostRetries)
            LoadFoodPalace();
    }, null);

    /// <summary>
    /// Works out all floors anew, from the server's newest answer or from the one before with what time and pantry have changed.
    /// </summary>
    public void PrepareData(ServerData_FoodPalace? state = null)
    {
        if (state is not null)
            (currentFoodPalace.serverPalace, Initialized) = (state, true);
        Services.GetIfExists<ISorvelPurchasing>()?.GetActivePurchasables([ShopTag], includeExpired: false, "24h").Forget();
        currentFoodPalace.floors = [.. FoodPalaceConfig.SlotProgression.Select(MakeFloor)];
        foreach (var kept in ServerDataFoodPalace.floors)
            Fill(GetFloor(kept.id) ?? throw new InvalidOperationException($"[PalaceManager] Floor {kept.id} not found in floors"), kept);

        Floor? below = null;
        foreach (var floor in GetFloors())
        {
            if (floor.floorState == FloorState.Locked && (below is null || below.dishesPrepared >= floor.DishesToUnlock))
                floor.floorState = FloorState.Unlocked;
            below = floor;
        }

        nextChange = GetFloors().SelectMany(static floor => new[] { floor.maxBuildDate, floor.currentRecipe?.completionDate ?? default })
            .Append(EventInterval.From).Append(EventInterval.To).Where(static date => date > Now).DefaultIfEmpty(DateTime.MaxValue).Min();
        DataUpdated?.Invoke(this, EventArgs.Empty);
    }

    protected override void OnUpdate()
    {
        if (Now >= nextChange)
            PrepareData();
    }

    Floor MakeFloor(string id, int order)
    {
        var config = FloorsConfig.GetById(id) ?? throw new InvalidOperationException($"[PalaceManager] No floor is configured as '{id}'.");
        return new()
        {
            id = id,
            orderInBuilding = order,
            nameKey = config.loc_key,
            floorState = FloorState.Locked,
            vgToUnlockShortCode = config.virtualgood_to_unlock,
            dishesToUnlockConfig = config.dishes_to_unlock,
            buildTime = config.time_to_build,
            hasChef = ServerDataFoodPalace.cooks.Exists(cook => cook.id == id),
            eventInterval = EventInterval,
            eventDishMultiplier = FoodPalaceConfig.DishesEventMultiplier,
        };
    }

    /// <summary>While it runs, the next floor asks for fewer dishes.</summary>
    public static SerializedDateTimeInterval EventInterval =>
        new() { from = FoodPalaceConfig.EventInterval.from, to = FoodPalaceConfig.EventInterval.to };

    void Fill(Floor floor, ServerData_Floor kept)
    {
        // A video may have ended what they wait for.
        ServiceLocator.LocalNotificationManager.RemoveFloorRecipeNotification(floor.id);
        ServiceLocator.LocalNotificationManager.RemoveFloorReadyNotification(floor.id);
        (floor.currentRecipe, floor.dishesPrepared) = (CreateRecipe(kept.recipes), kept.dishes_done);
        if (kept.state == ServerData_Floor.Active)
            floor.floorState = FloorState.Active;
        else if (kept.state == ServerData_Floor.Building)
            FillBuilding(floor, kept);
        if (floor.currentRecipe is not { } recipe)
            return;

        var dish = kept.recipes[0];
        floor.maxPreparationDate = dish.RedeemDate;
        if (dish.state == ServerData_Recipe.Idle && EnoughIngredientsForRecipe(dish.costs))
            floor.recepyState = RecepyState.ProductionReady;
        if (dish.state != ServerData_Recipe.Cooking)
            return;
        recipe.completionDate = dish.RedeemDate;
        floor.recepyState = dish.RedeemDate <= Now ? RecepyState.WaitingRedeem : RecepyState.InProduction;
        if (floor.recepyState == RecepyState.InProduction)
            ServiceLocator.LocalNotificationManager.AddFloorRecipeNotification(floor.id, dish.RedeemDate.ToLocalTime());
    }

    static void FillBuilding(Floor floor, ServerData_Floor kept)
    {
        floor.maxBuildDate = kept.BuildDate;
        floor.floorState = floor.maxBuildDate <= Now ? FloorState.ReadyToBeActivated : FloorState.UnderConstruction;
        if (floor.floorState == FloorState.UnderConstruction)
            ServiceLocator.LocalNotificationManager.AddFloorConstructionNotification(floor.id, floor.maxBuildDate.ToLocalTime());
    }

    static Recipe? CreateRecipe(List<ServerData_Recipe> recipes) =>
        recipes is not [var ordered, ..] || RecipesConfig.GetById(ordered.id) is not { } config ? null : new()
        {
            id = ordered.id,
            nameKey = config.loc_key,
            imageId = config.image_id is { Length: > 0 } picture ? picture : ordered.id,
            vgShortCode = config.prizeVG,
            quantity = ordered.qty,
            duration = ordered.qty * config.BaseDuration,
            costs = ordered.costs,
            rewards = ordered.rewards,
            completionDate = ordered.RedeemDate,
        };
}
