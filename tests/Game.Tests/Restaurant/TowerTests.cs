using System.Text.Json.Nodes;
using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.Restaurant;
using Harbinet.Server;
using Harbinet.Server.Home;
using Harbinet.Server.Restaurant;
using Harbinet.Tests.Home;
using Harbinet.Tools;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Restaurant;

/// <summary>The tower as a player meets it, against the real server.</summary>
public sealed class TowerTests
{
    const string Panel = "FoodPalaceV2DefaultPanel";

    static GameRig AtTheTower(Action<Caller> prepare, int width = 1080, int height = 1920)
    {
        var rig = new GameRig(new()
        {
            Size = (width, height), Coins = 50_000, Player = prepare,
            Server = static server => server.Catalogue.Edit("restaurant", static file => file["videos"]!["offered"] = 1),
        });
        rig.Tap("restaurant_menu");
        rig.WaitFor(Panel);
        rig.Run(1);
        return rig;
    }

    /// <summary>For somebody who comes for the first time.</summary>
    static GameRig AtTheFirstFloorsOffer()
    {
        var rig = new GameRig(new() { Player = static player => player.OpenRestaurant() });
        rig.Tap("restaurant_menu");
        for (var page = 0; page < 3; page++)
            rig.Tap("tutorial next");
        rig.RunUntil(() => rig.Shows("hand"));
        return rig;
    }

    static int Calls(GameRig rig, string name = "FP_") => rig.Logged.Count(line => line.Contains("SEND") && line.Contains("id:" + name));

    static FloorManager CellOf(string floor) =>
        SceneManager.ActiveScene.Roots.SelectMany(static root => root.GetComponentsInChildren<FloorManager>())
            .Single(cell => cell.FloorId.EndsWith("." + floor));

    static T? PartOf<T>(string floor) where T : class => CellOf(floor).GetComponentInChildren<T>();

    static void ScrollTo(GameRig rig, float share)
    {
        rig.Find("tower").GetComponentInChildren<ScrollRect>()!.VerticalNormalizedPosition = share;
        rig.Run(0.5);
    }

    static ServerData_FoodPalace Palace(GameRig rig) => rig.OnServer(Tower.Of);

    /// <summary>The coins that a dish pays.</summary>
    static long PrizeOf(GameRig rig, string dish) => rig.OnServer(player =>
        player.Server.Feature<PalaceCatalogue>().Recipes.Single(recipe => recipe.image_id == dish).rewards[0].amount);

    /// <summary>The same after a video, which adds half.</summary>
    static long BiggerPrizeOf(GameRig rig, string dish) => PrizeOf(rig, dish) * 3 / 2;

    [Fact]
    public void AtARaisedStakeTheIngredientsOfAMatchCountUpFromThePlainOnes()
    {
        using var rig = AtTheTower(static player => player.OpenRestaurant(new FloorPlan()));
        var panel = EndMatchOtherCurrencyPanel.Build(new()
        {
            win = true, ingredients = [new() { id = "ingredient_egg", amount = 90 }],
            tableMultiplier = new(3, 1, TagMultiplierExtensions.MultiplierType.High),
        })(SceneManager.ActiveScene.Roots[0].Transform);
        panel.GetComponent<EndMatchOtherCurrencyPanel>()!.Fill();
        var shown = new List<string>();
        for (var frame = 0; frame < 120; frame++)
        {
            rig.Run(1 / 60.0);
            shown.Add(panel.GetComponentInChildren<CurrencyBox>()!.GetComponentInChildren<TextLabel>()!.Text);
        }

        Assert.Equal(("+30", "+90"), (shown[0], shown[^1]));
        Assert.InRange(shown.Distinct().Count(), 6, shown.Count);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1.7)]
    [InlineData(6)]
    public void IngredientsOfAMatchFlyOnceHoweverLateTheServerPays(double delay)
    {
        using var rig = AtTheTower(static player => player.OpenRestaurant(new FloorPlan()));
        var gains = ServiceLocator.CgaController;
        var args =
            new EndMatchPanelArgs { win = true, wonCoins = 50, ingredients = [new() { id = "currency.ingredient.eggs", amount = 3 }] };
        var parent = SceneManager.ActiveScene.Roots[0].Transform;
        var coins = EndMatchCurrencyContainer.Build(args)(parent).GetComponent<EndMatchCurrencyContainer>()!;
        var others = EndMatchOtherCurrencyPanel.Build(args)(parent).GetComponent<EndMatchOtherCurrencyPanel>()!;
        var flights = new HashSet<IngredientsCurrencyGainedAnimation>();
        gains.Wait = true;
        var (begin, isPaid, next) = (Time.Now, false, 0);
        Tween? show = null;
        rig.RunUntil(() => Time.Now > begin + 10, eachFrame: () =>
        {
            if (!isPaid && Time.Now >= begin + delay)
            {
                isPaid = true;
                rig.OnServer(static player => player.Stock(3, "eggs"));
            }

            if (next < 2 && Time.Now > begin + 0.5 && show is not { IsActive: true })
                show = next++ == 0 ? coins.Fill() : others.Fill();
            flights.UnionWith(SceneManager.Scenes.Append(gains.SceneObject.Scene!).SelectMany(static scene => scene.Roots)
                .SelectMany(static root => root.GetComponentsInChildren<IngredientsCurrencyGainedAnimation>()));
        });
        Assert.Single(flights);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ADishIsReadyWithoutAnotherCallAndPaysOnce()
    {
        using var rig = AtTheTower(static player =>
            player.OpenRestaurant(new FloorPlan { Cooking = 0.1 }, new FloorPlan { Building = 0.1 }));
        var bar = PartOf<FloorTimer>("brasserie")!.cooking.bar;
        rig.Skip(TimeSpan.FromMinutes(3));
        rig.Run(1);
        Assert.InRange(bar.CurrentValue, 170, 180);
        var (calls, coins) = (Calls(rig), rig.ServerCoins());

        // To the very moment: nothing is left to wait for, and nothing has passed.
        rig.Skip(Palace(rig).floors[0].recipes[0].RedeemDate - rig.Server.Now);
        rig.Run(3);
        Assert.NotNull(PartOf<FloorRedeemProduct>("brasserie"));
        Assert.False(PartOf<FloorAnimator>("brasserie")!.steam.ActiveSelf, "The cook works on.");
        Assert.True(SceneManager.FindComponent<FloorUnderConstruction>()!.activateFloorButton.ActiveSelf);
        Assert.Equal(calls, Calls(rig));

        rig.Find("collect dish").GetComponent<Button>()!.OnClick.Invoke();
        rig.Run(1);
        if (rig.Shows("no thanks"))
        {
            // Refusing the video leaves the dish, and the next press collects it.
            rig.Tap("no thanks");
            rig.WaitFor(Panel);
            rig.Tap("collect dish");
        }

        rig.RunUntil(() => PartOf<FloorRedeemProduct>("brasserie") is null);
        Assert.Equal(coins + PrizeOf(rig, "omelette"), rig.ServerCoins());
        Assert.Empty(rig.Errors);
    }

    [Theory]
    [InlineData("dish", null)]
    [InlineData("dish", 1.0)]
    [InlineData("ingredient", null)]
    public void AFloorGoesOnCookingWhenTheCatalogueHasRenamedItsDish(string renamed, double? cooking)
    {
        using var rig = new GameRig(new() { Player = player => player.OpenRestaurant(new FloorPlan { Cooking = cooking }) });
        var (coins, prize) = (rig.ServerCoins(), Palace(rig).floors[0].recipes[0].rewards[0].amount);
        rig.OnServer(player =>
        {
            var dish = Tower.Of(player).floors[0].recipes[0];
            if (renamed == "dish")
                dish.id += "_before";
            else
                dish.costs[0].id += "_before";
        });
        rig.Relaunch();
        var next = ServiceLocator.FoodPalaceManager.GetFloor(0)!.currentRecipe;
        Assert.NotNull(next);
        Assert.DoesNotContain(next.costs, static part => part.id.EndsWith("_before"));
        Assert.Equal(coins + (cooking is null ? 0 : prize), rig.ServerCoins());
    }

    [Fact]
    public void ADishWithoutAPictureGetsReadyLikeAnyOther()
    {
        using var rig = new GameRig(new()
        {
            Server = static server => server.Catalogue.Edit("restaurant", static file =>
                file["floors"]![0]!["recipes"]!["ratatouille"] =
                    new JsonObject { ["takes"] = new JsonObject { ["onion"] = 3 }, ["weight"] = 4 }),
            Player = static player => player.OpenRestaurant(new FloorPlan { Dish = 4, Cooking = 0.1 }),
        });
        rig.Tap("restaurant_menu");
        rig.WaitFor(Panel);
        rig.Skip(TimeSpan.FromMinutes(6));
        rig.Tap("collect dish");
    }

    [Fact]
    public void AFloorWithoutACookInThePackIsCookedOnAndEmptiesNoneBelow()
    {
        using var rig = new GameRig(new()
        {
            Server = static server => server.Catalogue.Edit("restaurant", static file => file["floors"]![1]!["name"] = "bistro"),
            Player = static player => player.OpenRestaurant(new FloorPlan { Cooking = -1 }, new FloorPlan { Cooking = -1 }),
        });
        rig.Tap("restaurant_menu");
        rig.WaitFor(Panel);
        rig.Run(1);
        Assert.All(["brasserie", "bistro"], static floor => Assert.NotNull(PartOf<FloorRedeemProduct>(floor)));
    }

    [Fact]
    public void AFloorThatTheDishesEventUnlocksIsOfferedInATowerThatStaysOpen()
    {
        using var rig = AtTheTower(static player => player.OpenRestaurant(new FloorPlan { DishesDone = 3 }));
        rig.Skip(FoodPalaceManager.EventInterval.From - rig.Server.Now + TimeSpan.FromSeconds(1));
        ScrollTo(rig, 1);
        ScrollTo(rig, 0);
        Assert.NotNull(PartOf<FloorUnlockedAndBuyable>("creperie"));
    }

    [Fact]
    public void AFloorThatLeavesTheCatalogueTakesNoOtherAlong()
    {
        using var rig = AtTheTower(static player =>
            player.OpenRestaurant(new FloorPlan { Cooking = 0.1 }, new FloorPlan(), new FloorPlan { HasCook = false }));
        rig.Relaunch(() =>
        {
            rig.Server.Catalogue.Edit("restaurant", static file => file["floors"]!.AsArray().RemoveAt(1));
            rig.Server.Restart();
        });
        rig.Tap("restaurant_menu");
        rig.WaitFor(Panel);
        rig.Skip(TimeSpan.FromHours(1));
        ScrollTo(rig, 0);
        Assert.NotNull(PartOf<FloorRedeemProduct>("brasserie"));
        Assert.Equal((true, 3), (ServiceLocator.FoodPalaceManager.GetFloor(1)!.hasChef, Palace(rig).floors.Count));
    }

    [Fact]
    public void TheTowerComesIntoSightAtItsHighestOpenFloor()
    {
        using var rig = AtTheTower(static player => player.OpenRestaurant(new FloorPlan(), new FloorPlan()));
        rig.Tap("menu_home");
        rig.WaitFor("HomePanel");
        rig.Tap("restaurant_menu");
        rig.RunUntil(() => rig.Scene == Panel, frame: 1 / 60.0);
        Assert.True(CellOf("creperie").IsActive);
    }

    [Fact]
    public void ADishThatEndsOutOfSightIsServedToo()
    {
        using var rig = AtTheTower(static player => player.OpenRestaurant(
            [new() { Cooking = 0.1 }, .. Enumerable.Range(0, 5).Select(static _ => new FloorPlan())]));
        var badge = ServiceLocator.FoodPalaceManager.GetFloorsState().Count(static floor => floor.recepyState == RecepyState.WaitingRedeem);
        ScrollTo(rig, 1);
        rig.Skip(TimeSpan.FromMinutes(10));
        rig.Run(1);
        Assert.Equal(badge + 1,
            ServiceLocator.FoodPalaceManager.GetFloorsState().Count(static floor => floor.recepyState == RecepyState.WaitingRedeem));
        ScrollTo(rig, 0);
        Assert.NotNull(PartOf<FloorRedeemProduct>("brasserie"));
        Assert.False(PartOf<FloorAnimator>("brasserie")!.steam.ActiveSelf, "The cook works on.");
    }

    /// <summary>It pays at once, when the offer has hardly come and can't be left yet, or while another popup comes over it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnExpressTicketRaisesAPrizeHoweverQuicklyItIsGiven(bool isCovered)
    {
        using var rig = AtTheTower(static player =>
        {
            player.Server.Feature<FeatureSwitches>().Set(player, "expressTicket", true);
            player.Wallet.Add("rvSkipTicket", 1, "test");
            player.OpenRestaurant(new FloorPlan { Cooking = -1 });
        });
        var coins = rig.ServerCoins();
        rig.Click("collect dish");
        rig.RunUntil(() => rig.Shows("bigger prize"), frame: 1 / 60.0);
        // Its buttons are dead while it comes in.
        rig.RunUntil(static () => BlackOverlayLoadingComponent.IsHeld, within: 2, eachFrame: () => rig.Click("bigger prize"));
        if (isCovered)
        {
            ServiceLocator.NavigationSystem.EnqueueNavigation("RedOrBlackInfoPopup");
            rig.WaitFor("RedOrBlackInfoPopup");
            rig.Run(1);
            rig.Back();
        }

        rig.Run(3);
        Assert.Equal((coins + BiggerPrizeOf(rig, "omelette"), Panel), (rig.ServerCoins(), rig.Scene));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void WhoeverTakesTheLastIngredientMakesTheOtherFloorWait()
    {
        // Both need a piece of cheese: the omelette, and the galette above.
        using var rig = AtTheTower(static player =>
        {
            player.Stock(9, "eggs", "butter", "flour");
            player.Stock(1, "cheese");
            player.Stock(32, "rice");
            player.OpenRestaurant(new(), new() { Dish = 1 });
        });
        Assert.True(rig.Shows("full"));
        Assert.NotNull(PartOf<FloorRecipeReady>("brasserie"));
        Assert.NotNull(PartOf<FloorRecipeReady>("creperie"));
        var calls = Calls(rig);
        rig.Run(5);
        Assert.Equal(calls, Calls(rig));

        rig.Click(CellOf("brasserie").SceneObject.Find("cook")!);
        rig.RunUntil(() => PartOf<FloorTimer>("brasserie") is not null);
        rig.Run(1);
        Assert.Null(PartOf<FloorRecipeReady>("creperie"));
        Assert.False(rig.Shows("full"));
        Assert.Equal("3 / 4", PartOf<FloorRecipeNotReady>("creperie")!.ingredientBar!.Text!.Text);
        Assert.Empty(rig.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADishCanBeCookedOnceAClubMateHasGivenWhatItLacked(bool isLineCut)
    {
        using var rig = AtTheTower(static player =>
        {
            player.Stock(9, "eggs", "butter");
            player.OpenRestaurant(new FloorPlan(), new FloorPlan { Cooking = 0.1 });
        });
        Assert.NotNull(PartOf<FloorRecipeNotReady>("brasserie"));
        var cookAbove = PartOf<GenericCharacterAnimator>("creperie");
        if (isLineCut)
            rig.Line.Cut();
        rig.OnServer(static player => player.Stock(1, "cheese"));
        rig.RunUntil(() => PartOf<FloorRecipeReady>("brasserie") is not null, within: 5);
        Assert.Same(cookAbove, PartOf<GenericCharacterAnimator>("creperie"));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void EachFloorKeepsItsOwnLookHoweverItIsScrolled()
    {
        using var rig = AtTheTower(static player => player.OpenRestaurant([.. Enumerable.Range(0, 6).Select(static _ => new FloorPlan())]));
        var seen = new Dictionary<string, (string Room, string Cook, string Dish)>();
        for (var round = 0; round < 2; round++)
            foreach (var share in (float[])[0, 0.2f, 0.4f, 0.6f, 0.8f, 1, 0.5f])
            {
                ScrollTo(rig, share);
                foreach (var cell in SceneManager.ActiveScene.Roots.SelectMany(static root => root.GetComponentsInChildren<FloorManager>())
                    .Where(static cell => cell.IsActive))
                {
                    var look = (cell.SceneObject.Find("room")!.GetComponentInChildren<Image>()!.Sprite!.Name,
                        cell.GetComponentInChildren<GenericCharacterAnimator>()!.Name,
                        cell.SceneObject.Find("dish")!.GetComponent<Image>()!.Sprite!.Name);
                    Assert.Equal(look, seen.GetValueOrDefault(cell.FloorId, look));
                    seen[cell.FloorId] = look;
                    if (round == 0 && cell.FloorId.EndsWith("brasserie")
                        && cell.SceneObject.Find("dish info") is { ActiveInHierarchy: true } info)
                        info.GetComponent<Button>()!.OnClick.Invoke();
                }
            }

        Assert.Equal((6, 6, 6, 6), (seen.Count, seen.Values.DistinctBy(static look => look.Room).Count(),
            seen.Values.DistinctBy(static look => look.Cook).Count(), seen.Values.DistinctBy(static look => look.Dish).Count()));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void OnePressIsOneVideoAndOneCall()
    {
        using var rig = AtTheTower(static player => player.OpenRestaurant(new() { Cooking = 5, Portions = 30 }, new()));
        var before = Palace(rig).floors[0].recipes[0].RedeemDate;
        rig.Tap("two hours less");
        rig.RunUntil(() => Calls(rig, "FP_ReduceProductionTime") > 0);
        rig.Run(2);
        Assert.Equal(before.AddHours(-2), Palace(rig).floors[0].recipes[0].RedeemDate);
        Assert.False(rig.Shows("two hours less"));

        // The same part then plays for another floor's change of dish.
        rig.Click(CellOf("creperie").SceneObject.Find("dish info")!);
        rig.Run(1);
        rig.Click(CellOf("creperie").SceneObject.Find("change dish")!);
        rig.RunUntil(() => Calls(rig, "FP_ChangeRecipe") > 0);
        rig.Run(2);
        Assert.Equal((1, 1), (Calls(rig, "FP_ReduceProductionTime"), Calls(rig, "FP_ChangeRecipe")));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AVideoOfALowFloorPaysThoughTheWindowIsTurnedMeanwhile()
    {
        using var rig = AtTheTower(static player =>
            player.OpenRestaurant([new() { Cooking = 5, Portions = 30 }, .. Enumerable.Range(0, 5).Select(static _ => new FloorPlan())]));
        ScrollTo(rig, 0);
        rig.Tap("two hours less");
        rig.WaitForClip();
        rig.Resize(1920, 1080);
        rig.Run(15);
        Assert.Equal(1, Calls(rig, "FP_ReduceProductionTime"));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ABiggerPrizeIsPaidForItsOwnDishThoughTheWindowIsTurnedMeanwhile()
    {
        using var rig = AtTheTower(static player =>
            player.OpenRestaurant(new(), new() { Cooking = -1 }, new(), new(), new() { Cooking = 0.05 }));
        var coins = rig.ServerCoins();
        ScrollTo(rig, 0);
        rig.Click(CellOf("creperie").SceneObject.Find("collect dish")!);
        rig.Tap("bigger prize");
        rig.WaitForClip();
        rig.Resize(1920, 1080);
        rig.Run(1);
        // Another floor's dish gets ready, and takes the part that the first has left.
        rig.Skip(TimeSpan.FromMinutes(5));
        rig.Run(15);
        Assert.Equal(coins + BiggerPrizeOf(rig, "sugar_crepe"), rig.ServerCoins());
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ADishThatTheServerDoesNotChangeKeepsItsCard()
    {
        using var rig = AtTheTower(static player => player.OpenRestaurant(new FloorPlan()));
        rig.Click("dish info");
        rig.Run(1);
        rig.OnServer(static player => player.Server.Feature<FeatureSwitches>().Set(player, Tower.Switch, false));
        rig.Click("change dish");
        rig.RunUntil(() => Calls(rig, "FP_ChangeRecipe") > 0);
        rig.Run(2);
        Assert.NotNull(PartOf<FloorRecipeNotReady>("brasserie"));
    }

    /// <summary>On his way out, in the lift, and on his way in.</summary>
    [Theory]
    [InlineData(1.5, true)]
    [InlineData(4, true)]
    [InlineData(6, true)]
    [InlineData(8, true)]
    [InlineData(1.5, false)]
    [InlineData(6, false)]
    public void ACookArrivesThoughTheWindowIsTurnedOrAPopupClosedOnHisWay(double seconds, bool isTurned)
    {
        using var rig = AtTheTower(static player =>
        {
            player.Stock(5, "eggs", "butter", "potatoes", "cheese", "onion", "lettuce", "flour", "milk", "sugar");
            player.OpenRestaurant(new(), new() { HasCook = false });
        });
        rig.Tap("cook's place");
        rig.WaitFor("ChefChoosePopup");
        rig.Tap("cook 1");
        rig.Tap("move cook");
        rig.WaitFor(Panel);
        rig.Run(seconds);
        if (isTurned)
        {
            rig.Resize(1920, 1080);
        }
        else
        {
            rig.Open("PantryPopup");
            rig.Back();
        }

        rig.Run(15);
        Assert.All(["brasserie", "creperie"],
            static floor => Assert.True(PartOf<FloorRecipeReady>(floor) is not null || PartOf<FloorRecipeNotReady>(floor) is not null));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ACookMovesOnceHoweverOftenTheTowerIsSeen()
    {
        using var rig = AtTheTower(static player =>
        {
            player.Stock(5, "meat", "pepper", "chocolate", "flour", "milk", "sugar");
            player.OpenRestaurant([.. Enumerable.Range(0, 6).Select(static _ => new FloorPlan())]);
        });
        rig.Open(Panel, new FoodPalacePanelContext { fromFloor = CellOf("grill").FloorId, toFloor = CellOf("patisserie").FloorId });
        rig.Run(1);
        Assert.Null(PartOf<FloorRecipeReady>("patisserie"));
        rig.Open("StoreV3Panel");
        rig.Back();
        rig.WaitFor(Panel);
        rig.Run(1);
        Assert.All(["grill", "patisserie"], static floor => Assert.NotNull(PartOf<FloorRecipeReady>(floor)));
    }

    [Fact]
    public void NobodyIsRemindedOfADishThatAVideoHasFinished()
    {
        using var rig = AtTheTower(static player => player.OpenRestaurant(new FloorPlan { Cooking = 0.1 }));
        SettingsController.NotificationsFoodPalace.Value = true;
        Assert.Equal(1, Reminded());
        rig.Tap("two hours less");
        rig.RunUntil(() => PartOf<FloorRedeemProduct>("brasserie") is not null);
        Assert.Equal(0, Reminded());

        static int Reminded()
        {
            ServiceLocator.LocalNotificationManager.ScheduleLocalNotifications();
            var count = Reminders.Scheduled.Count(static reminder => reminder.Extras["campaign"] == "FOODPALACE");
            ServiceLocator.NotificationManager.ClearLocalNotifications();
            return count;
        }
    }

    [Fact]
    public void TheMenuWaitsForTheTower()
    {
        using var rig = new GameRig(new() { Start = false, Player = static player => player.OpenRestaurant(new FloorPlan()) });
        rig.Line.Copies = static message => message.Name == "FP_GetInfo" ? 0 : 1;
        rig.Launch();
        rig.Tap("restaurant_menu");
        rig.Run(1);
        Assert.Equal("HomePanel", rig.Scene);

        // The press has asked again, and the next one asks once more.
        rig.Line.Copies = null;
        rig.Tap("restaurant_menu");
        rig.Run(1);
        rig.Tap("restaurant_menu");
        rig.WaitFor(Panel);
    }

    /// <summary>The game is killed as soon as the server knows of a step; the tower itself finishes the job, with the free cook.</summary>
    [Theory]
    [InlineData("bought")]
    [InlineData("opened")]
    [InlineData("hired")]
    [InlineData("cooking")]
    public void TheFirstVisitMayEndAnywhere(string last)
    {
        using var rig = new GameRig(new() { Player = static player => player.OpenRestaurant() });
        rig.Tap("restaurant_menu");
        bool Is(string step) => Palace(rig) is { floors: [var floor] } palace && step switch
        {
            "bought" => true,
            "opened" => floor.state == ServerData_Floor.Active,
            "hired" => palace.cooks.Count == 1,
            _ => floor.recipes is [{ state: ServerData_Recipe.Cooking }],
        };
        string[] presses = ["tutorial next", "build floor", "open floor", "cook's place", "first cook", "hire cook"];
        rig.RunUntil(() => Is(last), within: 120, eachFrame: () =>
        {
            foreach (var button in presses)
                if (rig.Shows(button) && rig.Find(button).GetComponent<Button>() is { Interactable: true }
                    && rig.CanClick(rig.Find(button)))
                    rig.Click(button);
        });
        rig.Kill();
        rig.Server.Advance(TimeSpan.FromMinutes(1));
        rig.ForgetErrors();
        rig.Launch();

        rig.Tap("restaurant_menu");
        rig.WaitFor(Panel);
        presses = ["open floor", "cook's place", "hire", "hire cook", "cook", "collect dish"];
        var coins = rig.ServerCoins();
        rig.RunUntil(() => Palace(rig).floors[0].dishes_done == 1, within: 120, eachFrame: () =>
        {
            foreach (var button in presses)
                if (rig.Shows(button) && rig.Find(button).GetComponentInChildren<Button>() is { Interactable: true }
                    && rig.CanClick(rig.Find(button)))
                    rig.Click(button);
        });
        Assert.Equal((coins + PrizeOf(rig, "fried_egg"), 1), (rig.ServerCoins(), Palace(rig).cooks.Count));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AFloorThatCouldNotBeBoughtIsOfferedAgain()
    {
        using var rig = AtTheFirstFloorsOffer();
        rig.OnServer(static player => player.Server.Feature<FeatureSwitches>().Set(player, Tower.Switch, false));
        rig.Click("build floor");
        rig.Run(0.2);
        rig.Find("build floor").GetComponent<Button>()!.OnClick.Invoke();
        rig.Run(4);
        Assert.Empty(Palace(rig).floors);

        rig.OnServer(static player => player.Server.Feature<FeatureSwitches>().Set(player, Tower.Switch, true));
        rig.RunUntil(() => rig.Shows("hand"));
        rig.Tap("build floor");
        rig.RunUntil(() => rig.Shows("open floor"));
        Assert.Single(Palace(rig).floors);
        rig.Open("HomePanel");
        Assert.False(ServiceLocator.CgaController.Wait);
    }

    [Fact]
    public void AFirstFloorThatIsReadyBeforeTheAnswerComesIsOpened()
    {
        using var rig = AtTheFirstFloorsOffer();
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(4);
        rig.Click("build floor");
        rig.Run(20);
        rig.Line.Delay = null;
        rig.RunUntil(() => rig.Shows("hand"));
        rig.Tap("open floor");
        rig.RunUntil(() => Palace(rig).floors[0].state == ServerData_Floor.Active);
    }

    [Fact]
    public void AFirstFloorThatTheServerDidNotOpenIsOfferedAgain()
    {
        using var rig = AtTheFirstFloorsOffer();
        rig.Click("build floor");
        rig.Run(10);
        rig.Server.Protect();
        rig.Tap("open floor");
        rig.RunUntil(() => rig.Shows("hand"), within: 25);
        rig.Server.Protect(false);
        rig.Tap("open floor");
        rig.RunUntil(() => Palace(rig).floors[0].state == ServerData_Floor.Active);
    }

    [Theory]
    [InlineData(0.45f, "second")]
    [InlineData(0.95f, "first")]
    public void ACookChoosesByWeight(float drawn, string chosen)
    {
        var place = new GenericCharacterAnimator.WaypointState
        {
            animations =
            [
                new() { animationID = "first", probability = 0.2f },
                new() { animationID = "second", probability = 0.3f },
                new() { animationID = "third", probability = 0.4f }
            ],
        };
        Assert.Equal(chosen, place.Choose(drawn).animationID);
    }

    [Theory]
    [InlineData("build floor")]
    [InlineData("open at once")]
    public void WhoLacksTheMoneyForAFloorIsHelped(string button)
    {
        using var rig = new GameRig(new() { Coins = 100, Player = static player => player.OpenRestaurant(new FloorPlan()) });
        rig.Tap("restaurant_menu");
        rig.WaitFor(Panel);
        rig.Tap(button);
        rig.Run(2);
        Assert.NotEqual(Panel, rig.Scene);
        Assert.Single(Palace(rig).floors);
        Assert.Empty(rig.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoLeavesWhileAFloorOpensAtOnceReadsOfNoFailureAndFindsItOpen(bool comesBackBefore)
    {
        using var rig = AtTheTower(static player =>
        {
            player.Wallet.Add("tokens", 1000, because: "test");
            player.OpenRestaurant(new FloorPlan());
        });
        rig.Line.Delay = static message => TimeSpan.FromSeconds(message.Name == "FP_Market_GetInfo" ? 3 : 0);
        rig.Tap("open at once");
        rig.Tap("confirm");
        rig.RunUntil(() => Palace(rig).floors.Count == 2, within: 3);
        // Some parts are no longer needed, and go with the tower.
        ScrollTo(rig, 0.5f);
        rig.Open("HomePanel");
        if (comesBackBefore)
            rig.Open(Panel);
        rig.Run(8);
        rig.Open(Panel);
        rig.Run(1);
        Assert.NotNull(PartOf<FloorRecipeNotReady>("creperie"));
        Assert.Empty(rig.Errors);
    }
}
