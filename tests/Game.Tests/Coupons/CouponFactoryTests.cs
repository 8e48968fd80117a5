using Harbinet.Economy;
using Harbinet.Events;
using Harbinet.Server;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Coupons;

/// <summary>The print shop as its customer meets it.</summary>
public sealed class CouponFactoryTests
{
    static CouponFactoryDataGetter Factory => ServiceLocator.CouponsFactoryDataGetter;

    [Fact]
    public void AVideoMakesThePressFasterAndItsCouponComesOnce()
    {
        using var rig = Open();
        rig.Tap("press-Small");
        rig.Run(3);
        Assert.Equal(RecipeState.Running, Factory.ActiveRecipes[0].State);
        rig.Tap("press-Small");
        rig.WaitFor(BastilleEventVideoSceneController.SceneName);
        rig.Run(1);
        rig.Tap("watch");
        rig.Run(15);
        rig.WaitFor(BastilleEventPanelController.SceneName);
        Assert.False(Factory.ActiveRecipes[0].CanWatchVideo, string.Join("\n", rig.Logged.TakeLast(25)));

        rig.Skip(TimeSpan.FromMinutes(10));
        rig.Run(4);
        var coupons = ServiceLocator.RuzuraDeze!.SeasonalCoupons;
        rig.Tap("press-Small");
        rig.RunUntil(static () => SceneManager.FindComponent<DeltaCurrencyGainedAnimation>() is not null);
        Assert.NotEqual(Engine.Screen.Width / 2, SceneManager.FindComponent<DeltaCurrencyGainedAnimation>()!.startingTransform.Position.X);
        rig.Run(5);
        Assert.Equal((coupons + 1, RecipeState.Waiting), (ServiceLocator.RuzuraDeze!.SeasonalCoupons, Factory.ActiveRecipes[0].State));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheHomeCallsToAPressThatCanBeginAndToOneThatHasFinished()
    {
        using var rig = Open();
        var shop = SceneManager.Find("HomePanel")!.FindComponent<CouponFactorySpecialEvent>(includeInactive: true)!;
        Assert.Equal((1, false), (shop.Notifications, shop.CanCollect));
        Factory.StartRecipe(Factory.ActiveRecipes[0].recipeId, null);
        rig.Run(1);
        Assert.Equal((0, false), (shop.Notifications, shop.CanCollect));
        rig.Skip(TimeSpan.FromHours(12));
        Assert.Equal((1, true), (shop.Notifications, shop.CanCollect));
    }

    [Fact]
    public void TheItemsThatAreLeftAreOfferedForWhatTheyPay()
    {
        using var rig = Open();
        rig.OnServer(static player => player.Wallet.Grant([Amounts.Reward("items.couponFactory.paper", 5)], "test"));
        rig.Skip(TimeSpan.FromDays(3));
        rig.WaitFor(BastilleEventConcludedSceneController.SceneName);
        rig.Run(1);
        Assert.Equal($"{(4 * 2 + 5) * rig.Server.Amount("factory", "coinsForItem")}",
            SceneManager.FindComponent<BastilleEventConcludedSceneController>()!.coinText.Text);
    }

    static GameRig Open()
    {
        var rig = new GameRig(new()
        {
            Player = static player =>
            {
                player.Data.Set("tableUnlockPoints", 62);
                player.Wallet.Grant([.. new[] { "paper", "ink", "glue", "stamp" }.Select(static item =>
                    Amounts.Reward($"items.couponFactory.{item}", 2))], "test");
            },
        });
        rig.NewTwin().Call("CouponFactory_RedeemTutorial");
        Factory.Reload(static () => { });
        rig.Run(1);
        rig.Open(BastilleEventPanelController.SceneName);
        rig.Run(2);
        return rig;
    }
}
