using Harbinet.Restaurant;
using Harbinet.Server.Home;
using Harbinet.Server.Players;

namespace Harbinet.Server.Restaurant;

/// <summary>A floor's dish was collected. Raised inside the transaction, when it is paid.</summary>
/// <param name="Floor">The id of the floor's configuration.</param>
public sealed record DishCollected(Caller Player, string Floor, int Portions, long Coins);

/// <summary>The whole of a player's tower, as every "FP_" call answers it.</summary>
sealed record PalaceAnswer(ServerData_FoodPalace foodPalace);

/// <summary>
/// The floors of the restaurant tower: bought, built, opened, and what they cook. All of it waits for the player for ever.
/// </summary>
public sealed class Tower : Feature
{
    public const string Switch = "foodPalace";

    const string ShortenVideo = "video.FPReducePreparation";
    const string ChangeVideo = "video.FPChangeRecipe";
    const string BonusVideo = "video.FPExtraCoins";

    /// <summary>By how much a game's clock may run ahead of this one.</summary>
    static readonly TimeSpan Leeway = TimeSpan.FromSeconds(2);

    PalaceCatalogue Catalogue => Server.Feature<PalaceCatalogue>();

    /// <summary>The player's tower, for whoever only asks about it. Without a first floor it is empty.</summary>
    public static ServerData_FoodPalace Of(Caller player) => player.Record<ServerData_FoodPalace>();

    /// <summary>The opened floors, the lowest first.</summary>
    public IEnumerable<FPFloorsConfig> OpenFloors(Caller player) =>
        Catalogue.Floors.Where(floor =>
            Of(player).floors.Exists(built => built.id == floor.ConfigId && built.state == ServerData_Floor.Active));

    /// <summary>Whether a dish of the open floors takes it, or one of the lowest while none is open.</summary>
    public bool Uses(Caller player, string ingredient) => OpenFloors(player).DefaultIfEmpty(Catalogue.Floors[0])
        .SelectMany(static floor => floor.producible_recipes)
        .Any(dish => Catalogue.Recipes.Any(recipe => recipe.ConfigId == dish.id && recipe.Cost.Any(part => part.id == ingredient)));

    internal bool IsOpenFor(Caller player) => Server.Feature<FeatureSwitches>().IsOn(player, Switch);

    /// <summary>The player's tower, for a call that changes something.</summary>
    internal ServerData_FoodPalace Enter(Caller player) => IsOpenFor(player) ? Of(player) : throw new Refusal("foodPalaceClosed");

    internal PalaceAnswer Answer(Caller player)
    {
        var palace = Of(player);
        palace.pantry.size = Server.Feature<Pantry>().Size(player);
        Server.Feature<Market>().BeginDay(palace.market);
        return new(new()
        {
            _id = palace._id, pantry = palace.pantry, cooks = palace.cooks, market = palace.market, rewardEnhance = palace.rewardEnhance,
            floors = FloorsOf(palace),
        });
    }

    internal bool IsOver(DateTime moment) => moment <= Server.Now + Leeway;

    internal ServerData_Floor OpenFloor(ServerData_FoodPalace palace, string id) =>
        FloorsOf(palace).Find(floor => floor.id == id && floor.state == ServerData_Floor.Active) ?? throw new Refusal("floorNotOpen");

    protected internal override void SetUp(Setup setup)
    {
        setup.On<AppOpened>(opened =>
        {
            JudgeWaits(Of(opened.Player));
            ReplaceLostDishes(opened.Player);
        });
        setup.Check(() =>
        {
            var sales = Server.Feature<PalaceSales>();
            foreach (var (entry, floor) in Catalogue.File.floors.Zip(Catalogue.Floors))
            {
                sales.Add(floor.virtualgood_to_unlock, entry.coins == 0 ? [] : [Amounts.Cost(Goods.Coins, entry.coins)],
                    player => IsNext(player, floor) && HasDishesFor(player, floor), player => Build(player, floor), limit: 1);
                if (floor.vgUnlockAndActivate != "")
                    sales.Add(floor.vgUnlockAndActivate, [Amounts.Cost(Goods.Tokens, entry.tokensAtOnce)],
                        player => IsNext(player, floor), player => Open(player, Build(player, floor)), limit: 1);
            }
        });
    }

    [Call("FP_GetInfo")]
    PalaceAnswer GetInfo(Caller player)
    {
        Server.Feature<Cooks>().SettleCredits(player);
        return Answer(player);
    }

    [Call("FP_ActivateFloor2")]
    PalaceAnswer ActivateFloor(Caller player, FP_ActivateFloor2EventDataInput request)
    {
        var floor = FloorsOf(Enter(player)).Find(built => built.id == request.FloorId && built.state == ServerData_Floor.Building);
        if (floor is null || !IsOver(floor.BuildDate))
            throw new Refusal("floorNotBuilt");
        Open(player, floor);
        return Answer(player);
    }

    [Call("FP_StartProduction2")]
    PalaceAnswer StartProduction(Caller player, FP_StartProduction2EventDataInput request)
    {
        var palace = Enter(player);
        var recipe = RecipeOn(OpenFloor(palace, request.FloorId), request.RecipeId, ServerData_Recipe.Idle);
        if (!palace.cooks.Exists(cook => cook.id == request.FloorId))
            throw new Refusal("noCook");
        player.Wallet.Pay(recipe.costs, because: "cook:" + recipe.id);
        recipe.state = ServerData_Recipe.Cooking;
        recipe.RedeemDate = Server.Now + TimeFor(recipe);
        return Answer(player);
    }

    [Call("FP_ReduceProductionTime")]
    PalaceAnswer ReduceTime(Caller player, FP_ReduceProductionTimeEventDataInput request)
    {
        var recipe = RecipeOn(OpenFloor(Enter(player), request.FloorId), request.RecipeId, ServerData_Recipe.Cooking);
        if (recipe.RedeemDate <= Server.Now)
            throw new Refusal("dishIsReady");
        player.Wallet.Pay([Amounts.Cost(ShortenVideo, 1)], because: "shorten:" + recipe.id);
        recipe.RedeemDate = recipe.RedeemDate.AddSeconds(-Catalogue.General.reduceProductionTime);
        return Answer(player);
    }

    [Call("FP_ChangeRecipe")]
    PalaceAnswer ChangeRecipe(Caller player, FP_ChangeRecipeEventDataInput request)
    {
        var floor = OpenFloor(Enter(player), request.FloorId);
        var former = RecipeOn(floor, request.RecipeId, ServerData_Recipe.Idle);
        player.Wallet.Pay([Amounts.Cost(ChangeVideo, 1)], because: "change:" + former.id);
        floor.recipes = [Draw(Catalogue.Floors.GetById(floor.id)!, except: former.id)];
        return Answer(player);
    }

    [Call("FP_RedeemProduct")]
    PalaceAnswer RedeemProduct(Caller player, FP_RedeemProductEventDataInput request)
    {
        var palace = Enter(player);
        var floor = OpenFloor(palace, request.FloorId);
        var recipe = RecipeOn(floor, request.RecipeId, ServerData_Recipe.Cooking);
        if (!IsOver(recipe.RedeemDate))
            throw new Refusal("dishNotReady");

        Collect(player, floor, recipe, request.IsAdvWatched ? WithBonus(player, palace, floor, recipe) : recipe.rewards);
        return Answer(player);
    }

    /// <summary>The tower's floors without those that have left the catalogue: games can't show one, nor any other beside it.</summary>
    List<ServerData_Floor> FloorsOf(ServerData_FoodPalace palace) =>
        palace.floors.FindAll(floor => Catalogue.Floors.GetById(floor.id) is not null);

    static ServerData_Recipe RecipeOn(ServerData_Floor floor, string recipeId, string state) =>
        floor.recipes is [var recipe, ..] && recipe.id == recipeId && recipe.state == state ? recipe : throw new Refusal("recipeNotThere");

    void Collect(Caller player, ServerData_Floor floor, ServerData_Recipe recipe, RewardAmount[] rewards)
    {
        player.Wallet.Grant(rewards, because: "dish:" + recipe.id);
        floor.dishes_done += recipe.qty;
        floor.recipes = [Next(Catalogue.Floors.GetById(floor.id)!, floor.dishes_done)];
        PlayerStatistics.Count(player, "fpRecipes");
        Server.Raise(new DishCollected(
            player, floor.id, recipe.qty, rewards.Where(reward => reward.id == Goods.Coins).Sum(reward => reward.amount)));
    }

    /// <summary>That the video was watched is a claim of the game's.</summary>
    RewardAmount[] WithBonus(Caller player, ServerData_FoodPalace palace, ServerData_Floor floor, ServerData_Recipe recipe)
    {
        var (rule, count) = (Catalogue.General.enhancedRedeem, palace.rewardEnhance);
        var used = count.LastEnhance.Date == Server.Now.Date ? count.timesPerDay : 0;
        var most = rule.maxCoinsRewardSegmentation.Nearest(player.Grade());
        if (used >= rule.timesPerDay
            || recipe.rewards.Any(reward => reward.id == Goods.Coins && reward.amount > most)
            || (floor.id == Catalogue.Floors[0].ConfigId && floor.dishes_done <= 1))
            throw new Refusal("noBonus");
        player.Wallet.Pay([Amounts.Cost(BonusVideo, 1)], because: "bonus:" + recipe.id);
        palace.rewardEnhance = new() { LastEnhance = Server.Now, timesPerDay = used + 1 };
        return [.. recipe.rewards.Select(reward =>
            reward.id == Goods.Coins ? Amounts.Reward(reward.id, (long)(reward.amount * (1 + (decimal)rule.multiplier))) : reward)];
    }

    /// <summary>It isn't bought yet, and the floor below is open.</summary>
    bool IsNext(Caller player, FPFloorsConfig floor) =>
        !Of(player).floors.Exists(built => built.id == floor.ConfigId)
        && (floor.sort_order == 0 || Below(player, floor)?.state == ServerData_Floor.Active);

    bool HasDishesFor(Caller player, FPFloorsConfig floor) =>
        floor.sort_order == 0 || Below(player, floor)!.dishes_done >= DishesToUnlock(floor);

    TimeSpan TimeFor(ServerData_Recipe recipe) =>
        TimeSpan.FromSeconds((double)recipe.qty * (Catalogue.Recipes.GetById(recipe.id)?.BaseDuration ?? 0));

    void JudgeWaits(ServerData_FoodPalace palace)
    {
        palace.market.LastChanged = palace.market.LastChanged.JudgedAnew(Server.Now, TimeSpan.Zero);
        foreach (var floor in palace.floors)
        {
            if (floor.state == ServerData_Floor.Building && Catalogue.Floors.GetById(floor.id) is { } rules)
                floor.BuildDate = floor.BuildDate.JudgedAnew(Server.Now, TimeSpan.FromSeconds(rules.time_to_build));
            foreach (var recipe in floor.recipes.Where(static recipe => recipe.state == ServerData_Recipe.Cooking))
                recipe.RedeemDate = recipe.RedeemDate.JudgedAnew(Server.Now, TimeFor(recipe));
        }
    }

    /// <summary>
    /// Games can't show a dish that the catalogue has renamed or taken out, and nobody can cook with such an ingredient: the floor would be
    /// of no use any more. What was begun is paid.
    /// </summary>
    void ReplaceLostDishes(Caller player)
    {
        foreach (var floor in FloorsOf(Of(player)))
        {
            if (floor.recipes is not [var dish, ..]
                || (Catalogue.Recipes.GetById(dish.id) is not null
                    && Array.TrueForAll(dish.costs, part => Server.Feature<Pantry>().IsIngredient(part.id))))
                continue;
            if (dish.state == ServerData_Recipe.Cooking)
                Collect(player, floor, dish, dish.rewards);
            else
                floor.recipes = [Next(Catalogue.Floors.GetById(floor.id)!, floor.dishes_done)];
        }
    }

    /// <summary>Rounded as games do.</summary>
    int DishesToUnlock(FPFloorsConfig floor) =>
        Server.Feature<Calendar>().At(PalaceCatalogue.DishesEvent).Play.Holds(Server.Now)
            ? (int)MathF.Round(Catalogue.General.dishesEventMultiplier * floor.dishes_to_unlock)
            : floor.dishes_to_unlock;

    ServerData_Floor? Below(Caller player, FPFloorsConfig floor) =>
        Of(player).floors.Find(built => built.id == Catalogue.Floors[floor.sort_order - 1].ConfigId);

    ServerData_Floor Build(Caller player, FPFloorsConfig floor)
    {
        var built = new ServerData_Floor
        {
            id = floor.ConfigId,
            state = ServerData_Floor.Building,
            BuildDate = Server.Now.AddSeconds(floor.time_to_build)
        };
        Of(player).floors.Add(built);
        return built;
    }

    void Open(Caller player, ServerData_Floor built)
    {
        var floor = Catalogue.Floors.GetById(built.id)!;
        built.state = ServerData_Floor.Active;
        built.recipes = [Next(floor, built.dishes_done)];
        player.Wallet.Grant(
            floor.free_ingredients.Select(part => Amounts.Reward(part.id, part.amount)), because: "floor:" + floor.ConfigName);
        PlayerStatistics.Count(player, "fpFloors");
        // The cook of a floor that has left the catalogue may have waited for it.
        Server.Feature<Cooks>().SettleCredits(player);
    }

    /// <summary>The floor's first recipes in their order, then by chance.</summary>
    ServerData_Recipe Next(FPFloorsConfig floor, int dishesDone)
    {
        foreach (var first in floor.starting_recipes)
        {
            if (dishesDone < first.amount)
                return Order(first.id, first.amount);
            dishesDone -= first.amount;
        }

        return Draw(floor);
    }

    ServerData_Recipe Draw(FPFloorsConfig floor, string? except = null) => Order(
        Server.Chance.Pick([.. floor.producible_recipes.Where(recipe => recipe.id != except)], recipe => recipe.weight).id,
        Server.Chance.Next(1, Catalogue.File.mostPortions + 1));

    ServerData_Recipe Order(string recipeId, int portions)
    {
        var recipe = Catalogue.Recipes.GetById(recipeId)!;
        return new()
        {
            id = recipeId,
            state = ServerData_Recipe.Idle,
            qty = portions,
            costs = Array.ConvertAll(recipe.cost, part => Amounts.Cost(part.id, part.amount * portions)),
            rewards = Array.ConvertAll(recipe.rewards, reward => Amounts.Reward(reward.id, reward.amount * portions)),
        };
    }
}
