using Harbinet.App;
using Harbinet.Billing;
using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.Protocol;
using Harbinet.Server.Home;
using Harbinet.Server.Tables;
using Harbinet.Store;
using Harbinet.Tools;
using Zivazo;
using static Harbinet.Tests.Store.Shopping;

namespace Harbinet.Tests.Store;

/// <summary>The back key, the line and the billing get in the way of a purchase.</summary>
public sealed class InterruptionTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheBackKeyClosesTheSheetAndLeavesTheOfferBelowIt(bool liesOverAnotherScreen)
    {
        using var rig = Shopper(prepare: player => player.Server.Feature<FeatureSwitches>().Set(player, "expressTicket", true));
        var isRefused = false;
        if (liesOverAnotherScreen)
            OfferContainerController.ShowOver(Purchasing.GetContainerCached("ticketOffer")!, () => isRefused = true);
        else
            rig.OpenOffer("ticketOffer", () => isRefused = true);
        rig.Tap("buy ticketOffer");
        rig.WaitForSheet();
        rig.Back();
        rig.Run(1);

        Assert.Equal((false, true, false), (rig.Shows(PurchaseSheet.Name), rig.Shows("buy ticketOffer"), isRefused));
        rig.Back();
        Assert.True(isRefused);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheBackKeyWaitsWhileAPaidOfferIsCompleted()
    {
        using var rig = Shopper();
        List<string> told = [];
        rig.OpenOffer("welcomeOffer", () => told.Add("refused"), () => told.Add("bought"));
        rig.Click("buy welcomeOffer");
        rig.WaitForSheet();
        rig.Line.Delay = _ => TimeSpan.FromSeconds(1);
        rig.Click("confirm");
        rig.Run(0.5);
        rig.Press(Key.Escape);

        rig.WaitFor("ChestV3Panel", within: 5);
        Assert.Equal(["bought"], told);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void APriceThatCouldntBeAskedForShowsOnceTheLineIsBack()
    {
        using var rig = Shopper(prepare: static player => player.Data.Set(UnlockPoints.Key, 42));
        Purchasing.ClearCache();
        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.Open(SafePanelControllerV2.SceneName);
        rig.Run(17);
        Assert.Equal("", rig.TextOf("buy"));
        rig.Line.IsDown = false;
        rig.RunUntil(() => rig.TextOf("buy") != "", within: 5);
    }

    [Fact]
    public void APriceThatIsKnownDoesntWaitForTheAnswer()
    {
        using var rig = Shopper(prepare: static player => player.Data.Set(UnlockPoints.Key, 42));
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(5);
        rig.Open(SafePanelControllerV2.SceneName);
        Assert.Equal("2.99 €", rig.TextOf("buy"));
    }

    [Fact]
    public void APressBeforeTheAnswerDoesntHoldUpTheNextOne()
    {
        using var rig = Shopper(prepare: static player => player.Data.Set(UnlockPoints.Key, 62));
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(0.4);
        rig.Open(MonthlyPassBuySceneController.GoldSceneName,
            new MonthlyPassBuySceneController.MonthlyPassBuySceneContext("passGold", MonthlyPassChestType.Paid));
        rig.Click("buy");
        rig.Run(0.5);
        rig.Click("buy");
        rig.WaitForSheet();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ASafeThatEndsUnderItsPaymentMakesRoomForTheNextAfterwards(bool isPaid)
    {
        using var rig = Shopper(prepare: static player => player.Data.Set(UnlockPoints.Key, 42));
        rig.NewTwin()
            .Call("Match_Start", new StartMatchEventDataInput { matchConfigKey = "ZIVAZO_1", matchId = "one", tableMultiplier = 1 });
        rig.Open(SafePanelControllerV2.SceneName);
        rig.Run(2);
        var coins = Balances.Of("coins");
        rig.Click("buy");
        rig.WaitForSheet();
        rig.Skip(ServiceLocator.SafeDataModel.ResetSafeDate - rig.Server.Now);
        rig.Run(5);
        Assert.Contains("50", rig.TextOf("obtainable"));

        if (isPaid)
            rig.Click("confirm");
        else
            rig.Back();
        rig.Run(10);
        Assert.Equal(("Empty for now", coins + (isPaid ? 50 : 0)), (rig.TextOf("obtainable"), Balances.Of("coins")));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void EnterAsksForTheDaysCouponsAndDoesNotAnswer()
    {
        using var rig = new GameRig(new()
        {
            Player = static player =>
            {
                player.Data.Set(UnlockPoints.Key, 42);
                player.Wallet.Add("tokens", 100, "test");
            },
        });
        rig.Open(SeasonalCouponsBuySceneController.SceneName);
        rig.Run(1);
        rig.Press(Key.Enter);
        rig.Run(1);
        Assert.True(rig.Shows("confirm"));
        rig.Press(Key.Enter);
        rig.Run(3);
        Assert.Equal(100, Balances.Of("tokens"));
    }

    [Fact]
    public void WhereTheSafeCostsTokensItAsksFirstAndOnlyForWhatItHolds()
    {
        using var rig = new GameRig(new()
        {
            Server = static server => server.Settings.allowTestPurchases = false,
            Player = static player =>
            {
                player.Data.Set(UnlockPoints.Key, 42);
                player.Wallet.Add("tokens", 100, "test");
            },
        });
        var twin = rig.NewTwin();
        Fill("one");
        rig.Open(SafePanelControllerV2.SceneName);
        rig.Run(2);
        rig.Click("buy");
        rig.Skip(ServiceLocator.SafeDataModel.ResetSafeDate - rig.Server.Now);
        rig.Run(5);
        Assert.Equal((100, false), (Balances.Of("tokens"), rig.Shows("confirm")));

        Fill("two");
        rig.Open("HomePanel");
        rig.Open(SafePanelControllerV2.SceneName);
        rig.Run(2);
        rig.Click("buy");
        rig.Run(0.5);
        rig.Press(Key.Enter);
        Assert.Equal(100, Balances.Of("tokens"));
        rig.Click("confirm");
        rig.Run(10);
        var tokens = 100 + rig.Server.Amount("safe", "tokens") - rig.Server.Amount("safe", "tokensInstead");
        Assert.Equal((tokens, "Empty for now"), (Balances.Of("tokens"), rig.TextOf("obtainable")));

        void Fill(string match) =>
            twin.Call("Match_Start", new StartMatchEventDataInput { matchConfigKey = "ZIVAZO_1", matchId = match, tableMultiplier = 1 });
    }

    [Fact]
    public void NewsThatWasLostWithTheSocketIsFetchedWhenItIsBack()
    {
        using var rig = Shopper();
        rig.OpenOffer("treasureTrail");
        rig.Line.Copies = message => message.Kind == EnvelopeKind.Push ? 0 : 1;
        rig.Click("buy trail1");
        rig.Run(1.5);
        rig.Line.Copies = null;
        rig.Line.Cut();
        rig.Run(5);

        rig.PayFor("trail2");
        Assert.Equal(
            1000 + rig.Server.Amount("store", "trail1", "coins") + rig.Server.Amount("store", "trail2", "coins"), Balances.Of("coins"));
    }

    [Fact]
    public void WhatWasPaidWithoutALineIsGrantedWhenThatIsBack()
    {
        using var rig = Shopper();
        using var toasts = new Toasts();
        rig.OpenOffer("welcomeOffer");
        rig.Click("buy welcomeOffer");
        rig.WaitForSheet();
        rig.Server.Stop();
        rig.Click("confirm");
        rig.RunUntil(() => !Purchasing.Busy, frame: 0.1);
        rig.Server.Start();

        rig.RunUntil(() => toasts.Shown.Contains("purchase_recover_success".GetLocalization()), frame: 0.1);
        rig.WaitFor("HomePanel", within: 5);
        Assert.Equal(
            (1000 + rig.Server.Amount("store", "welcomeOffer", "coins"), false), (Balances.Of("coins"), ServiceLocator.CgaController.Wait));
        Assert.Contains("guest", ServiceLocator.RuzuraDeze!.OwnedAvatars);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APassThatWasPaidWithoutALineIsThePlayersWhenThatIsBack(bool leavesItsPopupBefore)
    {
        using var rig = Shopper(prepare: static player => player.Data.Set(UnlockPoints.Key, 62));
        using var toasts = new Toasts();
        rig.Open(MonthlyPassSceneController.SceneName);
        rig.Click("buy-gold");
        rig.WaitFor(MonthlyPassBuySceneController.GoldSceneName);
        rig.Click("buy");
        rig.WaitForSheet();
        rig.Server.Stop();
        rig.Click("confirm");
        rig.RunUntil(() => !Purchasing.Busy, frame: 0.1);
        rig.Server.Start();

        if (leavesItsPopupBefore)
        {
            rig.RunUntil(() => !ConnectionLostComponent.IsShown, frame: 0.1);
            rig.Back();
            rig.Open(GenericPopupScene.SceneName, new GenericPopupDataContext());
        }

        rig.RunUntil(() => toasts.Shown.Contains("purchase_recover_success".GetLocalization()), frame: 0.1);
        rig.Back();
        rig.Run(2);
        Assert.True(ServiceLocator.MonthlyPassDataGetter.PassPurchased);
    }

    [Fact]
    public void WithoutPricesNothingIsOfferedForMoney()
    {
        using var rig = new GameRig(new() { Coins = 1000, Start = false });
        rig.Line.Copies = message => message.Name == "Billing_GetPrices" ? 0 : 1;
        rig.Launch();
        rig.Run(1);
        Assert.False(rig.Shows("offer icon"));

        rig.OpenStore();
        Assert.Equal((false, false, true), (rig.Shows("carousel"), rig.Shows("buy coins1"), rig.Shows("buy exchange1")));
    }

    [Fact]
    public void AnOfferThatRepeatsCountsDownAnew()
    {
        using var rig = Shopper();
        rig.OpenOffer("treasureTrail");
        var end = Purchasing.GetContainerCached("treasureTrail")!.Window!.End;
        rig.Skip(end - rig.Server.Now + TimeSpan.FromHours(1));
        rig.Run(5);
        Assert.Contains("6d", rig.TextOf("time left"));
    }
}
