using Harbinet.Players;
using Harbinet.Restaurant;
using Harbinet.Server.Groups;
using Harbinet.Server.Home;
using Harbinet.Server.Restaurant;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Restaurant;

/// <summary>A robot with the tower's calls at hand.</summary>
public abstract class PalaceTests : IDisposable
{
    protected const string Brasserie = "conversionSystemSlot.brasserie";
    protected const string Creperie = "conversionSystemSlot.creperie";
    protected const string Eggs = "currency.ingredient.eggs";

    protected readonly LocalServer server;
    protected readonly Robot robot;

    protected PalaceTests(Action<LocalServer>? prepare = null)
    {
        server = new(prepare);
        robot = server.NewRobot(coins: 100_000);
        server.Give(robot.Id, "tokens", 5_000);
        server.Run(core => core.Feature<FeatureSwitches>().Set(core.Player(robot.Id), Tower.Switch, true));
    }

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    protected ServerData_FoodPalace Palace => Call("FP_GetInfo");

    protected ServerData_FoodPalace Call(string name, object? request = null) => robot.Call<Answer>(name, request).foodPalace!;

    protected string? Refusal(string name, object? request = null) => robot.Try(name, request).Refusal;

    protected ServerData_Floor Floor(string id) => Palace.floors.Single(floor => floor.id == id);

    protected ServerData_Recipe Recipe(string id) => Floor(id).recipes[0];

    protected long Held(string ingredient) => robot.Balances.GetValueOrDefault("ingredient." + ingredient);

    protected void Stock(string floor)
    {
        foreach (var cost in Recipe(floor).costs)
            server.Give(robot.Id, cost.id, cost.amount);
    }

    /// <summary>As after the tutorial's building: open, with a cook.</summary>
    protected void OpenBrasserie()
    {
        Assert.True(robot.Buy("fpFloor_brasserie"));
        server.Advance(TimeSpan.FromSeconds(5));
        Call("FP_ActivateFloor2", new { floorId = Brasserie });
        Call("FP_AddCook", new { floorId = Brasserie, withoutFloor = 1 });
    }

    protected object Order(string floor, bool isAdvWatched = false) => new { floorId = floor, recipeId = Recipe(floor).id, isAdvWatched };

    protected void Cook(string floor)
    {
        Stock(floor);
        Call("FP_StartProduction2", Order(floor));
        server.Advance(TimeSpan.FromDays(1));
        Call("FP_RedeemProduct", Order(floor));
    }

    protected void CookUntil(string floor, int dishes)
    {
        while (Floor(floor).dishes_done < dishes)
            Cook(floor);
    }

    protected sealed record Answer(ServerData_FoodPalace? foodPalace);
}

public sealed class FloorTests : PalaceTests
{
    [Fact]
    public void AFloorIsBuiltOpenedAndCooksWhatItWasPaidFor()
    {
        Assert.Empty(Palace.floors);
        Assert.True(robot.Buy("fpFloor_brasserie"));
        Assert.False(robot.Buy("fpFloor_brasserie"));
        Assert.Equal("floorNotBuilt", Refusal("FP_ActivateFloor2", new { floorId = Brasserie }));
        // The game's clock may run two seconds ahead.
        server.Advance(TimeSpan.FromSeconds(3));
        var recipe = Call("FP_ActivateFloor2", new { floorId = Brasserie }).floors[0].recipes[0];
        Assert.Equal(("conversionSystemRecipe.foodPalace.fried_egg", 1, 3L, 1L), (recipe.id, recipe.qty, Held("eggs"), Held("butter")));
        Assert.Equal("1", robot.Data["stat.total.fpFloors"]);

        Assert.Equal("noCook", Refusal("FP_StartProduction2", Order(Brasserie)));
        Call("FP_AddCook", new { floorId = Brasserie, withoutFloor = 1 });
        var order = Order(Brasserie);
        Call("FP_StartProduction2", order);
        Assert.Equal((0, 0), (Held("eggs"), Held("butter")));
        Assert.Equal("recipeNotThere", Refusal("FP_StartProduction2", order));
        Assert.Equal("dishNotReady", Refusal("FP_RedeemProduct", order));
        server.Restart();
        server.Advance(TimeSpan.FromDays(35));
        // From here on the championship is open, and what the kitchen earns counts there.
        server.Run(core => core.Player(robot.Id).Data.Set(PlayerKeys.TableUnlockPoints, 10));

        // Three eggs and butter, at the market's prices.
        var prize = 3 * server.Amount("restaurant", "ingredients", "eggs", "price")
            + server.Amount("restaurant", "ingredients", "butter", "price");
        var coins = robot.Coins;
        Assert.Equal(1, Call("FP_RedeemProduct", order).floors[0].dishes_done);
        Assert.Equal("recipeNotThere", Refusal("FP_RedeemProduct", order));
        Assert.Equal((coins + prize, "1"), (robot.Coins, robot.Data["stat.total.fpRecipes"]));
        Assert.Equal(prize,
            server.Run(core => core.Feature<Scores>().Of("championship", core.Feature<Calendar>().At("championship").Number, robot.Id)));
    }

    [Fact]
    public void TheNextFloorWaitsForDishesUnlessItIsOpenedForTokens()
    {
        Assert.False(robot.Buy("fpFloor_creperie"));
        Assert.False(robot.Buy("fpFloor_creperie_now"));
        OpenBrasserie();
        Assert.False(robot.Buy("fpFloor_creperie"));
        Assert.False(robot.Buy("fpFloor_pizzeria_now"));
        Assert.True(robot.Buy("fpFloor_creperie_now"));
        Assert.False(robot.Buy("fpFloor_creperie"));
        Assert.Equal((ServerData_Floor.Active, 1L), (Floor(Creperie).state, Held("flour")));
        CookUntil(Brasserie, 5);
        Assert.False(robot.Buy("fpFloor_creperie"));
    }

    [Fact]
    public void ADishesEventHalvesWhatTheNextFloorAsksForOnAServerThatRunsForMonths()
    {
        var configuration = server.Run(core => core.Feature<Harbinet.Server.Configuration.RemoteConfiguration>());
        DateTime Start() =>
            DateTime.Parse(configuration.Read<Serialization_FoodPalaceConfig>("foodPalace.default").eventInterval.from).ToUniversalTime();
        OpenBrasserie();
        CookUntil(Brasserie, 2);
        var first = Start();
        server.RunFor(first - server.Now - TimeSpan.FromMinutes(1), step: TimeSpan.FromDays(1));
        Assert.False(robot.Buy("fpFloor_creperie"));
        server.Advance(TimeSpan.FromMinutes(2));
        Assert.True(robot.Buy("fpFloor_creperie"));
        server.RunFor(TimeSpan.FromDays(30), step: TimeSpan.FromDays(1));
        Assert.Equal(first.AddDays(56), Start());
    }

    [Fact]
    public void VideosShortenChangeAndAddOnlyWithTheirCredits()
    {
        OpenBrasserie();
        Cook(Brasserie);
        Assert.Equal("videoNotWatched", Refusal("FP_ChangeRecipe", Order(Brasserie)));
        for (var i = 0; i < 8; i++)
        {
            var former = Recipe(Brasserie).id;
            robot.WatchVideo(server, "FPChangeRecipe");
            Assert.NotEqual(former, Call("FP_ChangeRecipe", Order(Brasserie)).floors[0].recipes[0].id);
        }

        CookUntil(Brasserie, 2);
        Stock(Brasserie);
        var (order, recipe) = (Order(Brasserie, isAdvWatched: true), Recipe(Brasserie));
        Call("FP_StartProduction2", order);
        Assert.Equal("videoNotWatched", Refusal("FP_ReduceProductionTime", order));
        robot.WatchVideo(server, "FPReducePreparation");
        Call("FP_ReduceProductionTime", order);
        Assert.Equal("dishIsReady", Refusal("FP_ReduceProductionTime", order));
        Assert.Equal("videoNotWatched", Refusal("FP_RedeemProduct", order));
        robot.WatchVideo(server, "FPExtraCoins");
        var coins = robot.Coins;
        Assert.Equal(1, Call("FP_RedeemProduct", order).rewardEnhance.timesPerDay);
        // Half as much again.
        var pay = server.Run(core => core.Feature<PalaceCatalogue>()
            .Recipes.First(known => recipe.id.EndsWith("." + known.ConfigName, StringComparison.Ordinal)).rewards[0].amount);
        Assert.Equal(coins + pay * recipe.qty * 3 / 2, robot.Coins);
    }

    [Fact]
    public void ADishThatWasBegunWhileTheClockRanAheadIsReadyWithTheRightTime()
    {
        OpenBrasserie();
        Stock(Brasserie);
        var order = Order(Brasserie);
        server.Clock.AdjustTime(server.Clock.GetUtcNow().AddDays(365));
        Call("FP_StartProduction2", order);
        Call("FP_Market_GetInfo");
        server.Clock.AdjustTime(server.Clock.GetUtcNow().AddDays(-365));
        server.Restart();
        robot.Call("openapp");
        Call("FP_RedeemProduct", order);
        server.Advance(TimeSpan.FromDays(1));
        Assert.Equal(server.Now, Call("FP_Market_GetInfo").market.LastChanged);
        Assert.Empty(server.Differences(robot));
    }

    [Fact]
    public void TheBonusHasATurnsLimitThatEndsWithTheDay()
    {
        OpenBrasserie();
        CookUntil(Brasserie, 2);
        string? Collect()
        {
            Stock(Brasserie);
            Call("FP_StartProduction2", Order(Brasserie));
            server.Advance(TimeSpan.FromMinutes(40));
            robot.WatchVideo(server, "FPExtraCoins");
            return Refusal("FP_RedeemProduct", Order(Brasserie, isAdvWatched: true));
        }

        server.Advance(server.Now.Date.AddDays(1) - server.Now);
        Assert.Equal(" , , ,noBonus", string.Join(",", Enumerable.Range(0, 4).Select(_ => Collect() ?? " ")));
        server.Advance(TimeSpan.FromDays(1));
        robot.WatchVideo(server, "FPExtraCoins");
        Assert.Null(Refusal("FP_RedeemProduct", Order(Brasserie, isAdvWatched: true)));
    }

    [Fact]
    public void ACookIsPlacedOnceAndOneLeftBetweenTheTwoCallsIsSettled()
    {
        OpenBrasserie();
        Assert.True(robot.Buy("fpFloor_creperie_now"));
        Assert.Equal("noCookHired", Refusal("FP_AddCook", new { floorId = Creperie }));
        Assert.False(robot.Buy("fpCook1"));
        Assert.False(robot.Buy("fpCook3"));

        // Moving is paid, and then the game is killed.
        var coins = robot.Coins;
        Assert.Equal("moveNotPaid", Refusal("FP_MoveCook", new { floorId = Creperie, originId = Brasserie }));
        Assert.True(robot.Buy("fpMoveCook"));
        Assert.False(robot.Buy("fpMoveCook"));
        Assert.Equal(coins - server.Amount("restaurant", "move"), robot.Coins);
        // The next look at the tower gives the price back.
        Call("FP_GetInfo");
        Assert.Equal(coins, robot.Coins);

        Stock(Brasserie);
        Call("FP_StartProduction2", Order(Brasserie));
        Assert.True(robot.Buy("fpMoveCook"));
        Assert.Equal("cookIsBusy", Refusal("FP_MoveCook", new { floorId = Creperie, originId = Brasserie }));
        server.Advance(TimeSpan.FromHours(1));
        Assert.Equal("cookIsBusy", Refusal("FP_MoveCook", new { floorId = Creperie, originId = Brasserie }));
        var collect = new { floorId = Brasserie, recipeId = "conversionSystemRecipe.foodPalace.fried_egg" };
        Call("FP_RedeemProduct", collect);
        Assert.Equal([Creperie], Call("FP_MoveCook", new { floorId = Creperie, originId = Brasserie }).cooks.Select(cook => cook.id));

        Assert.True(robot.Buy("fpCook2"));
        Assert.False(robot.Buy("fpCook2"));
        server.Restart();
        Assert.Equal([Creperie, Brasserie], Palace.cooks.Select(cook => cook.id));
        Assert.Equal("floorHasCook", Refusal("FP_AddCook", new { floorId = Brasserie }));
    }

    [Fact]
    public void WhoseOnlyFloorHasAnotherNameNowFindsTheirCookOnIt()
    {
        OpenBrasserie();
        server.Catalogue.Edit("restaurant", static file => file["floors"]![0]!["name"] = "bistro");
        server.Restart();
        // A game that was open meanwhile still shows the former one.
        Assert.Equal("floorNotOpen",
            Refusal("FP_ChangeRecipe", new { floorId = Brasserie, recipeId = "conversionSystemRecipe.foodPalace.fried_egg" }));
        Assert.Empty(Palace.floors);
        Assert.True(robot.Buy("fpFloor_bistro"));
        server.Advance(TimeSpan.FromSeconds(5));
        var palace = Call("FP_ActivateFloor2", new { floorId = "conversionSystemSlot.bistro" });
        Assert.Equal([palace.floors.Single().id], palace.cooks.Select(cook => cook.id));
    }

    /// <summary>The purchase's answer brings no tower, so the game asks for the market's.</summary>
    [Fact]
    public void AFloorThatIsOpenedAtOnceUnderItsNewNameHasItsCook()
    {
        OpenBrasserie();
        Assert.True(robot.Buy("fpFloor_creperie_now"));
        Assert.True(robot.Buy("fpCook2"));
        Call("FP_AddCook", new { floorId = Creperie });
        server.Catalogue.Edit("restaurant", static file => file["floors"]![1]!["name"] = "bistro");
        server.Restart();
        Assert.True(robot.Buy("fpFloor_bistro_now"));
        Assert.Equal([Brasserie, "conversionSystemSlot.bistro"], Call("FP_Market_GetInfo").cooks.Select(cook => cook.id));
    }

    /// <summary>The price comes back each time, so this costs nothing.</summary>
    [Fact]
    public void APurchaseThatIsGivenBackWithoutEndFillsNoDiskAndTheBooksBalance()
    {
        OpenBrasserie();
        var coins = robot.Coins;
        for (var i = 0; i < 2000; i++)
        {
            Assert.True(robot.Buy("fpMoveCook"));
            Call("FP_GetInfo");
            server.Clock.Advance(TimeSpan.FromSeconds(0.3));
        }

        Assert.Equal(coins, robot.Coins);
        var (purchases, lines, sum) = server.Run(core => core.Database.Query<(long, long, long)>($"""
            select (select count(*) from purchases), count(*), sum(iif(currency = 'coins', change, 0)) from ledger where account = {robot.Id}
            """).Single());
        Assert.InRange(purchases, 1, 101);
        Assert.InRange(lines, 1, 3300);
        Assert.Equal(coins, sum);
        server.Advance(TimeSpan.FromDays(2));
        Assert.Equal(0, server.Run(static core => core.Database.First<long>($"select count(*) from purchases")));
    }

    [Fact]
    public void WhileItIsOffOnlyTheTowerItselfIsAnswered()
    {
        server.Run(core => core.Feature<FeatureSwitches>().Set(core.Player(robot.Id), Tower.Switch, false));
        Assert.Empty(Palace.floors);
        Assert.False(robot.Buy("fpFloor_brasserie"));
        Assert.Equal("foodPalaceClosed", Refusal("FP_Market_GetInfo"));
        Assert.Equal("foodPalaceClosed", Refusal("FP_AddCook", new { floorId = Brasserie }));
    }
}

public sealed class PantryTests : PalaceTests
{
    [Theory]
    [InlineData(Eggs, -5)]
    [InlineData(Eggs, 0)]
    [InlineData(Eggs, 11)]
    [InlineData("currency.coins", 5)]
    [InlineData("ingredient.eggs", 5)]
    [InlineData(null, 5)]
    public void OnlyIngredientsThatAreThereCanBeThrownAway(string? id, int amount)
    {
        server.Give(robot.Id, Eggs, 10);
        var before = new Dictionary<string, long>(robot.Balances);
        Assert.NotNull(Refusal("FP_RemoveFromPantry", new { ingredientId = id, amount }));
        Assert.Equal(before, robot.Balances);
        Call("FP_RemoveFromPantry", new { ingredientId = Eggs, amount = 4 });
        Assert.Equal(6, Held("eggs"));
    }

    [Fact]
    public void AVictoryBringsWhatWasPromisedUntilThePantryIsFull()
    {
        var promise = Start("one");
        Assert.InRange(promise.Sum(drop => drop.amount), 3, 5);
        Win("one");
        Assert.All(promise, drop => Assert.Equal(drop.amount, Held(drop.id.Split('.')[^1])));

        Assert.InRange(Start("two", "ZIVAZO_2", multiplier: 3).Sum(drop => drop.amount), 9, 15);
        server.Give(robot.Id, Eggs, 60);
        Assert.Empty(Start("three"));
        server.Run(core => core.Player(robot.Id).Wallet.Items.Add(ServerData_PantryPowerup.Item, 1, expires: core.Now.AddDays(7)));
        Assert.NotEmpty(Start("four"));
        Assert.Equal(120, Palace.pantry.size);
        server.Advance(TimeSpan.FromDays(8));
        Assert.Equal(60, Palace.pantry.size);
        server.Run(core => core.Feature<FeatureSwitches>().Set(core.Player(robot.Id), Tower.Switch, false));
        Assert.Empty(Start("five"));
    }

    [Fact]
    public void ARandomIngredientIsOneThatTheKitchensNeed()
    {
        RewardAmount[] Grant() => server.Run(core =>
            core.Player(robot.Id).Wallet.Grant([new() { id = Server.Restaurant.Pantry.RandomIngredient, amount = 30 }], "test"));
        OpenBrasserie();
        var granted = Grant();
        Assert.Equal(30, granted.Sum(drop => drop.amount));
        Assert.Equal(granted.DistinctBy(drop => drop.id), granted);
        Assert.DoesNotContain(granted, drop => drop.id.EndsWith("flour"));
        Assert.True(robot.Buy("fpFloor_creperie_now"));
        Assert.Contains(Grant(), drop => drop.id.EndsWith("flour"));
    }

    RewardAmount[] Start(string matchId, string table = "ZIVAZO_1", int multiplier = 1)
    {
        server.Run(core => core.Player(robot.Id).Data.Set("tableUnlockPoints", 10));
        return robot.Call<StartMatchEventDataOutput>("Match_Start", new { matchConfigKey = table, matchId, tableMultiplier = multiplier })
            .outcomeRewards![MatchResult.Won].Ingredients!;
    }

    void Win(string matchId)
    {
        server.Advance(TimeSpan.FromMinutes(10));
        robot.Call("Match_End", new
        {
            matchId,
            matchResult = new CloudOpsMatchResult
            {
                result = MatchResult.Won,
                totalPoints = 320,
                oppositeTeamTotalPoints = 100,
                playManches = 4,
                wonTricks = 20
            },
        });
    }
}

public sealed class MarketTests : PalaceTests
{
    [Fact]
    public void ABoxIsSoldOnceAtItsPriceAndStaysUntilTheMarketIsFilledAnew()
    {
        var market = Call("FP_Market_GetInfo").market;
        Assert.Equal(3, market.slots.DistinctBy(box => box.id).Count());
        Assert.Equal("noSuchBox", Refusal("FP_Market_BuyIngredient", new { marketSlotIndex = -1 }));
        Assert.Equal("noSuchBox", Refusal("FP_Market_BuyIngredient", new { marketSlotIndex = 3 }));

        var (box, before) = (market.slots[1], new Dictionary<string, long>(robot.Balances));
        var price = box.PriceWith(1)!;
        server.Advance(TimeSpan.FromHours(5));
        foreach (var other in new object[]
                 {
                     new { marketSlotIndex = 0, ingredient = box.id, quantity = box.qty, price },
                     new { marketSlotIndex = 1, ingredient = box.id, quantity = box.qty + 1, price },
                     new
                     {
                         marketSlotIndex = 1,
                         ingredient = box.id,
                         quantity = box.qty,
                         price = new PaymentAmount { id = price.id, amount = price.amount - 1 }
                     },
                     new { marketSlotIndex = 1, ingredient = box.id },
                 })
            Assert.Equal("boxHasChanged", Refusal("FP_Market_BuyIngredient", other));
        Call("FP_Market_BuyIngredient", new { marketSlotIndex = 1, ingredient = box.id, quantity = box.qty, price });
        Assert.Equal("boxIsSold", Refusal("FP_Market_BuyIngredient", new { marketSlotIndex = 1 }));
        Assert.Equal(box.qty, Held(box.id.Split('.')[^1]));
        Assert.Equal(before[price.id.Split('.')[1]] - price.amount, robot.Balances[price.id.Split('.')[1]]);

        Assert.DoesNotContain(Call("FP_Market_GetInfo").market.slots, slot => slot.purchased);
        server.Give(robot.Id, Eggs, 150);
        Assert.Equal("pantryIsFull", Refusal("FP_Market_BuyIngredient", new { marketSlotIndex = 0 }));
    }

    [Fact]
    public void ReloadsGetDearerUntilTheNextDay()
    {
        Call("FP_Market_GetInfo");
        var tokens = robot.Balances["tokens"];
        var costs = Enumerable.Range(0, 5).Select(_ => Call("FP_Market_Reload").market.reloadTokenCost).ToList();
        Assert.Equal([4, 4, 8, 8, 8], costs);
        Assert.Equal(tokens - 2 - 4 - 4 - 8 - 8, robot.Balances["tokens"]);
        server.Advance(TimeSpan.FromDays(35));
        Assert.Equal(2, Palace.market.reloadTokenCost);
        var boxes = Call("FP_Market_GetInfo").market;
        Assert.Equal((2, RecordJson.Write(boxes)), (boxes.reloadTokenCost, RecordJson.Write(Call("FP_Market_GetInfo").market)));
    }

    [Fact]
    public void ABoughtBoxIsFilledAtOnceAndTheOthersStay()
    {
        var before = Call("FP_Market_GetInfo").market.slots;
        Assert.False(robot.Buy("fpMarketBox"));
        for (var bought = 1; bought <= 8; bought++)
            Assert.Equal((bought, 3 + bought), (Call("FP_Market_BuySlot").market.boughtSlots, Palace.market.slots.Count));
        Assert.Equal("noBoxToBuy", Refusal("FP_Market_BuySlot"));
        Assert.Equal(before.Select(box => (box.id, box.qty)), Palace.market.slots.Take(3).Select(box => (box.id, box.qty)));
        server.Advance(TimeSpan.FromHours(4));
        Assert.Equal(11, Call("FP_Market_GetInfo").market.slots.Count);
    }

    [Fact]
    public void WhereNothingIsSoldForMoneyTheLastBoxAndTheExpansionCostTokens()
    {
        server.Settings.allowTestPurchases = false;
        server.Restart();
        Call("FP_Market_GetInfo");
        for (var bought = 1; bought <= 9; bought++)
            Call("FP_Market_BuySlot");
        Assert.Equal("noBoxToBuy", Refusal("FP_Market_BuySlot"));
        Assert.True(robot.Buy("fpPantryExpansion"));
        Assert.False(robot.Buy("fpPantryExpansion"));
        Assert.Equal(120, Palace.pantry.size);
        server.Advance(TimeSpan.FromDays(8));
        Assert.True(robot.Buy("fpPantryExpansion"));
    }
}
