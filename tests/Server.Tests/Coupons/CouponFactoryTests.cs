using Harbinet.Events;
using Harbinet.Tests.Tables;
using static Harbinet.Tests.Tables.Matches;

namespace Harbinet.Tests.Coupons;

/// <summary>The factory runs for three days from a Tuesday on, and the server starts on the Wednesday.</summary>
public sealed class CouponFactoryTests : IDisposable
{
    const string Table = "FACTORY_ZIVAZO";
    const string Small = "conversionSystemSlot.couponFactory.small", Large = "conversionSystemSlot.couponFactory.large";

    readonly LocalServer server = new();
    readonly Robot robot;

    public CouponFactoryTests() => robot = server.NewPlayer(coins: 0, unlockPoints: 62, tokens: 20);

    long Coupons => robot.Balances.GetValueOrDefault("seasonCoupons");

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void AVictoryBringsWhatAPressMakesIntoCouponsOnceItsTimeIsOver()
    {
        var (before, tokens) = (Coupons, robot.Balances["tokens"]);
        Assert.Equal("insufficientFunds", Refused("StartRecipe", Small));
        Win();
        Assert.Equal((5, tokens - 2), (Held(), robot.Balances["tokens"]));

        Assert.Equal(RecipeState.Running, Press("StartRecipe", Small).State);
        Assert.Equal((1, "pressBusy"), (Held(), Refused("StartRecipe", Small)));
        Assert.Equal("notMadeYet", Refused("RedeemRecipe", Small));
        // A video must have been watched, and helps once.
        Assert.Equal("videoNotWatched", Refused("WatchVideo", Small));
        robot.WatchVideo(server, "CouponFactory");
        Press("WatchVideo", Small);
        robot.WatchVideo(server, "CouponFactory");
        Assert.Equal("nothingToShorten", Refused("WatchVideo", Small));

        server.Advance(TimeSpan.FromMinutes(10));
        Assert.Equal(RecipeState.Waiting, Press("RedeemRecipe", Small).State);
        Assert.Equal((before + 1, "notMadeYet"), (Coupons, Refused("RedeemRecipe", Small)));
    }

    [Theory]
    [InlineData(2, true)]
    [InlineData(100, false)]
    public void WhatIsLeftWhenPlayIsOverIsPaidOnceHoweverLateThePlayerComes(int days, bool isCollected)
    {
        Win();
        Win();
        Press("StartRecipe", Small);
        var (coupons, coins) = (Coupons, robot.Coins);
        Assert.Equal("factoryNotOver", robot.Try("CouponFactory_RedeemRemaining").Refusal);
        server.Advance(TimeSpan.FromDays(days));
        Assert.False(robot.StartMatch(Table, "late").confirm);
        robot.Call("openapp");
        if (isCollected)
        {
            Assert.Equal((coupons + 1, coins, 6), (Coupons, robot.Coins, Held()));
            Assert.Equal("factoryClosed", Refused("StartRecipe", Large));
            robot.Call("CouponFactory_RedeemRemaining");
            robot.Call("CouponFactory_RedeemRemaining");
        }

        Assert.Equal((coins + 6 * server.Amount("factory", "coinsForItem"), 0), (robot.Coins, Held()));
    }

    [Fact]
    public void TheItemsOfANewFactoryAreNotPaidForWithTheLastOnes()
    {
        Win();
        server.Advance(TimeSpan.FromDays(14));
        Win();
        Assert.Equal(RecipeState.Running, Press("StartRecipe", Small).State);
    }

    [Fact]
    public void WhoNeverPlayedThereLosesNothingByItsEnd()
    {
        var coins = robot.Coins;
        robot.Call("openapp");
        server.Advance(TimeSpan.FromDays(14));
        robot.Call("openapp");
        Assert.Equal(coins, robot.Coins);
    }

    [Fact]
    public void TheTutorialsCouponComesOnceForLife()
    {
        var before = Coupons;
        robot.Call("CouponFactory_RedeemTutorial");
        server.Advance(TimeSpan.FromDays(14));
        robot.Call("CouponFactory_RedeemTutorial");
        Assert.Equal(before + 1, Coupons);
    }

    void Win() => server.Play(robot, Table);

    long Held() => server.Run(core =>
        new[] { "paper", "ink", "glue", "stamp" }.Sum(item => core.Player(robot.Id).Wallet.Items.HeapOf("couponFactory." + item)));

    string? Refused(string call, string slotId) => robot.Try("CouponFactory_" + call, RequestFor(slotId)).Refusal;

    ConversionSystemRecipe Press(string call, string slotId) =>
        robot.Call<CouponFactory_StartRecipeEventDataOutput>("CouponFactory_" + call, RequestFor(slotId))
            .Slots.Single(slot => slot.recipeId == slotId.Replace("Slot", "Recipe"));

    static object RequestFor(string slotId) =>
        new { slotId, bonusId = "halfTime." + slotId.Split('.')[^1], featureId = "", now = "2099-01-01T00:00:00.00Z" };
}
