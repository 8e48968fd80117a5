using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Restaurant;
using Harbinet.Server;
using Harbinet.Server.Restaurant;
using Harbinet.Tools;
using Zivazo;
using Pantry = Harbinet.Server.Restaurant.Pantry;

namespace Harbinet.Tests.Restaurant;

/// <summary>The market and the pantry as a player uses them, also when the line breaks.</summary>
public sealed class MarketTests : IDisposable
{
    readonly GameRig rig = new(new() { Coins = 50000, Player = Prepare });

    public void Dispose() => rig.Dispose();

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    static MarketPopupController Market => SceneManager.FindComponent<MarketPopupController>()!;

    public static IEnumerable<object[]> Cuts =>
        from ware in new[] { "box 0", "new box", "reload" } from cut in Enum.GetValues<Cut>() select new object[] { ware, cut };

    /// <summary>One purchase after the other, each cut one message later than the last, until one gets through untouched.</summary>
    [Theory]
    [MemberData(nameof(Cuts))]
    public void HoweverItIsCutAPurchaseIsPaidOnceAndDeliveredOrNeither(string ware, Cut cut)
    {
        for (var (point, wasCut) = (0, true); wasCut; point++)
        {
            rig.OnServer(static player => Tower.Of(player).market = new());
            rig.Open("MarketPopup");
            rig.Run(2, MatchRoad.LongFrame);
            var (before, messages) = (State(), 0);
            rig.Line.Copies = _ => messages++ < point ? 1 : 0;
            Buy(ware);
            rig.RunUntil(() => messages > point || State() != before, frame: MatchRoad.LongFrame);
            rig.Run(0.5, MatchRoad.LongFrame);
            rig.Line.Copies = null;
            wasCut = messages > point;
            if (wasCut)
                rig.Suffer(cut);
            rig.Run(8, MatchRoad.LongFrame);
            rig.WaitUntilLoaded();

            var after = State();
            var payments = after.Payments - before.Payments;
            Assert.InRange(payments, wasCut ? 0 : 1, 1);
            Assert.Equal(payments == 1, after.Market != before.Market);
            Assert.Equal((after.Tokens, after.Coins), (Balances.Of("tokens"), Balances.Of("coins")));
            if (rig.Scene == "MarketPopup")
                Assert.Equal(Boxes(), Market.scrollRect.GetComponentsInChildren<IngredientBox>().Length);
            rig.Open("HomePanel");
        }

        Assert.Empty(rig.Server.Errors);

        int Boxes() => rig.OnServer(static player => Tower.Of(player).market.slots.Count);
    }

    [Fact]
    public void ACrateThatComesAfterTheMarketWasLeftIsPaidAndNoFailure()
    {
        rig.Open("MarketPopup");
        rig.Run(2);
        var before = State();
        rig.Click("box 0");
        rig.Run(0.5);
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(1.5);
        // The crate in the question buys as its button does.
        rig.Click(SceneManager.FindObject("confirmation")!.GetComponentInChildren<IngredientBox>()!.SceneObject);
        rig.RunUntil(() => rig.Scene != "MarketPopup", eachFrame: () => rig.Press(Key.Escape));
        Assert.Equal(before, State());
        rig.Run(5);
        Assert.Equal(before.Payments + 1, State().Payments);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void WhatIsBoughtSlowlyAnswersNoOtherQuestion()
    {
        rig.Open("MarketPopup");
        rig.Run(2);
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(1);
        Buy("box 0");
        rig.Press(Key.Escape);
        rig.Run(0.5);
        rig.Click("box 1");
        rig.Run(2);
        rig.Click("buy");
        rig.Run(2);
        Assert.Equal(2, rig.OnServer(static player => Tower.Of(player).market.slots.Count(static box => box.purchased)));
    }

    [Fact]
    public void NewGoodsComeByThemselvesWhenTheirTimeIsOver()
    {
        rig.Open("MarketPopup");
        rig.Run(2);
        var before = Market.SceneObject.Find("box 0");
        var changed = Palace.ServerDataFoodPalace.market.lastChanged;
        rig.Click("box 1");
        rig.Run(0.5);
        rig.Server.Clock.Advance(TimeSpan.FromHours(4));
        rig.Run(4);
        Assert.NotEqual(changed, Palace.ServerDataFoodPalace.market.lastChanged);
        Assert.False(rig.Shows("buy"));
        Assert.True(before!.IsDestroyed);
        Assert.True(Palace.NextMarketRefresh() > ServiceLocator.NowProvider.UtcNow);
    }

    [Fact]
    public void BehindTheShuttersTheClockGoesOnToTheNextGoods()
    {
        rig.OnServer(static player => player.Wallet.Add("currency.ingredient.eggs", 200, "test"));
        rig.Run(0.5);
        rig.Open("MarketPopup");
        rig.Run(2);
        Assert.True(Market.closed.ActiveSelf);
        rig.Server.Clock.Advance(TimeSpan.FromHours(4));
        rig.Run(4);
        Assert.True(Market.timerController.TotalSeconds > 0);
    }

    [Fact]
    public void InDecemberTheGrocerWishesForWhatAKitchenStillWaitsFor()
    {
        rig.Skip(new DateTime(2027, 12, 10, 12, 0, 0, DateTimeKind.Utc) - rig.Server.Now);
        // Both take eggs, of which there are none.
        rig.OnServer(static player => player.OpenRestaurant(new() { Cooking = 0.1 }, new() { Dish = 1 }));
        Palace.LoadFoodPalace();
        rig.Run(0.5);
        rig.Open("MarketPopup");
        rig.Run(1);
        Assert.Equal(Palace.GetFloor(1)!.currentRecipe!.costs.Select(static cost => Palace.GetIngredientSprite(cost.id)),
            rig.Active<ChristmasIngredientTemplate>().Select(static wish => wish.ingredientImage.Sprite));
    }

    [Fact]
    public void TheDoubledPantryIsSmallerAgainWhenItsTimeIsOver()
    {
        rig.Open("PantryPopup");
        rig.OnServer(static player => player.Wallet.Items.Add(ServerData_PantryPowerup.Item, 1, expires: player.Server.Now.AddDays(7)));
        rig.Run(0.5);
        Assert.True(Palace.IsExpanded);
        var doubled = Palace.ConfigPantrySize;

        rig.Open("HomePanel");
        rig.Open("PantryPopup");
        Assert.False(rig.Shows("double"));
        rig.Skip(Palace.PantryPowerupExpireDate() - ServiceLocator.NowProvider.UtcNow);
        rig.RunUntil(() => rig.Shows("double"), within: 5);
        Assert.Equal(doubled / 2, Palace.ConfigPantrySize);
    }

    [Fact]
    public void ManyUnitsAreChosenByHoldingTheButton()
    {
        rig.OnServer(static player => player.Wallet.Add("currency.ingredient.eggs", 100, "test"));
        rig.Run(0.5);
        rig.Open("PantryPopup");
        rig.Click("eggs");
        rig.Run(0.5);
        // Of a hundred, fifty are proposed.
        rig.Click("fewer");
        rig.Hold(rig.Find("more"), 8);
        rig.Click("fewer");
        rig.Click("throw away now");
        rig.Run(1);
        Assert.Equal(1, rig.OnServer(static player => player.Wallet.Balance("currency.ingredient.eggs")));
    }

    [Fact]
    public void ATableTellsWhatIsNewThereInItsOwnGame()
    {
        Assert.Equal(["flour", "milk", "sugar"], Palace.NewTableIngredients("ZIVAZO_2").Select(id => id.Split('.')[^1]));
        Assert.Equal(Palace.NewTableIngredients("ZIVAZO_2"), Palace.NewTableIngredients("COINCHE_2"));
        Assert.Empty(Palace.NewTableIngredients("ZIVAZO_1"));
        Assert.Empty(Palace.NewTableIngredients("ZIVAZO_8"));
        Assert.Equal((20, 7, 5),
            (Palace.AllTableIngredients("EXPERT_ZIVAZO").Count, Palace.MaxIngredientDrop("ZIVAZO_5"), Palace.MaxIngredientDrop("nowhere")));
    }

    [Theory]
    [InlineData("currency.ingredient.tomato", true, "<sprite name=\"tomato\">")]
    [InlineData("ingredient_tomato", true, "<sprite name=\"tomato\">")]
    [InlineData("Missing_Ingredient", true, "<sprite name=\"eggs\">")]
    [InlineData("currency.ingredient.truffle", false, "<sprite name=\"generic_ingredient\">")]
    public void AnIngredientIsNamedInThreeWaysOrMeant(string id, bool isKnown, string text)
    {
        var label = new SceneObject("label").AddComponent<TextLabel>();
        Assert.Equal((isKnown, text), (Palace.SetIngredientSprite(label, id, iconOnly: true), label.Text));
    }

    void Buy(string ware)
    {
        rig.Click(ware);
        if (ware == "reload")
            return;
        rig.Tap("buy");
    }

    /// <summary>As the server has it.</summary>
    (long Tokens, long Coins, int Payments, string Market) State() =>
        rig.OnServer(player => (player.Wallet.Balance("tokens"), player.Wallet.Balance("coins"),
            (int)player.Server.Database.Query<long>($"select count(*) from ledger where change < 0 and reason like 'market%'").Single(),
            string.Join(' ', Tower.Of(player).market.slots.Select(static box => (box.id, box.qty, box.purchased)))));

    static void Prepare(Caller player)
    {
        player.OpenRestaurant();
        player.Wallet.Add("tokens", 500, "test");
        foreach (var ingredient in player.Server.Feature<Pantry>().Ingredients.Skip(1))
            player.Wallet.Add(ingredient, 2, "test");
    }
}
