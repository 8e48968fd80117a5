using Harbinet.Economy;
using Harbinet.Protocol;
using Harbinet.Server.Home;
using Harbinet.Store;
using Harbinet.Store.Backend;
using Harbinet.Store.OfferTool.AssetLoaders;
using Harbinet.Store.OfferTool.Display;
using Harbinet.Tools;
using R3;
using Zivazo;
using static Harbinet.Tests.Store.Shopping;

namespace Harbinet.Tests.Store;

public sealed class OfferTests
{
    const string Background = "/offers/festival.jpg";

    [Fact]
    public void AOneTimeOfferOpensItsChestEndsOnTheHomeAndGivesWayToTheNext()
    {
        using var rig = Shopper();
        rig.Run(1);
        Assert.Equal(2, Icons());
        Assert.True(rig.Shows("confetti-star"));
        List<string> told = [];
        rig.OpenOffer("welcomeOffer", () => told.Add("refused"), () => told.Add("bought"));
        rig.PayFor("welcomeOffer");
        rig.WaitFor("ChestV3Panel");
        rig.Run(3);
        Assert.Equal(("ChestV3Panel", true), (rig.Scene, ServiceLocator.CgaController.Wait));

        rig.Click("Skip all");
        rig.Run(3);
        rig.Click("Continue");
        rig.Run(5);
        Assert.Equal(("HomePanel", false), (rig.Scene, ServiceLocator.CgaController.Wait));
        Assert.Equal(["bought"], told);
        Assert.Contains("guest", ServiceLocator.RuzuraDeze!.OwnedAvatars);

        rig.Click("offer1");
        rig.WaitFor("HomeOfferPopup");
        Assert.True(rig.Shows("buy upsell3"));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AnOfferThatEndsForTwoReasonsIsLeftOnce()
    {
        using var rig = Shopper();
        rig.OpenStore();
        List<string> told = [];
        rig.OpenOffer("upsellOffer", () => told.Add("refused"), () => told.Add("bought"));
        rig.Back();
        rig.OpenOffer("upsellOffer", () => told.Add("refused"), () => told.Add("bought"));
        rig.PayFor("upsell2");
        rig.Run(2);

        Assert.Equal(("StoreV3Panel", 1000 + rig.Server.Amount("store", "upsell2", "coins")), (rig.Scene, Balances.Of("coins")));
        Assert.Equal(["refused", "bought"], told);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AnOfferWhoseTimeIsUpLeavesThePopupAndTheStore()
    {
        using var rig = Shopper();
        rig.OpenStore();
        Assert.True(rig.Shows("buy starterBundle"));
        rig.OpenOffer("upsellOffer");
        SleepOver("upsellOffer");
        Assert.Equal("StoreV3Panel", rig.Scene);
        SleepOver("starterBundle");
        Assert.False(rig.Shows("buy starterBundle"));
        Assert.NotEmpty(rig.Find("offers").GetComponentsInChildren<OfferButton>());
        Assert.Empty(rig.Errors);

        void SleepOver(string offer)
        {
            rig.Skip(Purchasing.GetContainerCached(offer)!.Window!.End - rig.Server.Now + TimeSpan.FromHours(1));
            rig.Run(3);
        }
    }

    [Theory]
    [InlineData("confirm", "bought", "ChestV3Panel")]
    [InlineData("cancel", "refused", "HomePanel")]
    public void AnOfferThatEndsUnderItsSheetWaitsForTheAnswer(string answer, string expected, string scene)
    {
        using var rig = Shopper();
        List<string> told = [];
        rig.Skip(Purchasing.GetContainerCached("welcomeOffer")!.Window!.End - rig.Server.Now - TimeSpan.FromSeconds(5));
        rig.OpenOffer("welcomeOffer", () => told.Add("refused"), () => told.Add("bought"));
        rig.Click("buy welcomeOffer");
        rig.WaitForSheet();
        rig.Run(10);
        Assert.Empty(told);
        rig.Click(answer);
        rig.WaitFor(scene);
        Assert.Equal([expected], told);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheStepsAreTakenInOrderAndAPaidGiftCantBeLeftBehind(bool takesMoney)
    {
        using var rig = Shopper(tokens: 100, takesMoney: takesMoney);
        rig.OpenOffer("treasureTrail");
        var coins = Purchasing.GetContainerCached("treasureTrail")!
            .Purchasables.Sum(static step => step.Rewards.GetAmount(Consts.CurrencyCoins));
        Assert.Equal(5, SceneManager.ActiveScene.Roots.Sum(root => root.GetComponentsInChildren<CrazyOffer>().Length));
        Take("trail1");
        foreach (var (paid, gift) in new[] { ("trail2", "trail3"), ("trail4", "trail5") })
        {
            if (takesMoney)
                rig.PayFor(paid);
            else
                Take(paid);
            rig.Back();
            rig.Click("close");
            rig.Run(1);
            Assert.Equal("HomeOfferPopup", rig.Scene);
            Take(gift);
        }

        rig.WaitFor("HomePanel");
        rig.Run(1);
        Assert.Equal((1000 + coins, takesMoney ? 1 : 0), (Balances.Of("coins"), Icons()));
        Assert.Empty(rig.Errors);

        void Take(string step)
        {
            rig.Click("buy " + step);
            rig.Run(1.5);
        }
    }

    [Theory]
    [InlineData(false, "HomeOfferPopup")]
    [InlineData(true, "HomePanel")]
    public void WhatIsLeftForTokensOnlyDoesntOpenByItself(bool isGiftTaken, string expected)
    {
        using var rig = Shopper(tokens: 100, takesMoney: false);
        rig.OpenOffer("treasureTrail");
        if (isGiftTaken)
            rig.Click("buy trail1");
        rig.Run(1);
        rig.Back();
        rig.Open("SettingsPanel");
        rig.Skip(TimeSpan.FromDays(1));
        rig.Open("HomePanel");
        rig.Run(2);
        Assert.Equal((expected, isGiftTaken ? 1 : 0), (rig.Scene, Icons()));
    }

    [Fact]
    public void AnOfferForManyTokensAsksFirst()
    {
        using var rig = Shopper(tokens: 100, static player => player.Data.Set("tableUnlockPoints", 400), takesMoney: false);
        rig.Skip(TimeSpan.FromDays(6));
        rig.Run(2);
        rig.OpenOffer("feverExtension");
        var price = Purchasing.GetContainerCached("feverExtension")!.Purchasables[0].Costs[0].amount;
        rig.Click("buy feverExtension");
        rig.Run(1);
        Assert.Equal(100, Balances.Of("tokens"));
        rig.Click("confirm");
        rig.Run(2);
        Assert.Equal(100 - price, Balances.Of("tokens"));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AnOfferOverAnotherScreenGoesWithoutTakingThatAlong()
    {
        using var rig = Shopper(prepare: player => player.Server.Feature<FeatureSwitches>().Set(player, "expressTicket", true));
        rig.OpenStore();
        List<string> told = [];
        Show();
        rig.Back();
        Show();
        rig.PayFor("ticketOffer");

        Assert.Equal(["refused", "bought"], told);
        Assert.Equal(("StoreV3Panel", 30), (rig.Scene, Balances.Of("rvSkipTicket")));
        rig.Back();
        Assert.Equal("HomePanel", rig.Scene);
        Assert.Empty(rig.Errors);

        void Show()
        {
            OfferContainerController.ShowOver(
                Purchasing.GetContainerCached("ticketOffer")!, () => told.Add("refused"), () => told.Add("bought"));
            rig.Run(0.5);
        }
    }

    [Fact]
    public void AtMidnightTheHomeKeepsItsOffersInSightAndTheNextOneComesByItself()
    {
        using var rig = Shopper(prepare: static player => player.Data.Set("tableUnlockPoints", 80));
        // Only from the second visit on do the buttons wait outside the window.
        rig.Open("SettingsPanel");
        rig.Open("HomePanel");
        rig.Run(2);
        rig.Skip(rig.Server.Now.Date.AddDays(1) - rig.Server.Now);
        rig.Run(20, 0.1);
        var icons = SceneManager.ActiveScene.Roots.SelectMany(static root => root.GetComponentsInChildren<OfferIconController>()).ToArray();
        Assert.Equal(2, icons.Length);
        Assert.All(icons, static icon => Assert.Equal(0, ((Engine.RectTransform)icon.Transform.GetChild(0)).AnchoredPosition.X, 0.5f));
    }

    /// <summary>
    /// The home has one place for the choice of three, the wheel and the restaurant's basket, and each says how long it stays.
    /// </summary>
    [Theory]
    [InlineData("2027-03-08T23:00:00Z", "upsellOffer")]
    [InlineData("2027-03-09T01:00:00Z", "luckyWheel")]
    [InlineData("2027-03-11T23:00:00Z", "luckyWheel")]
    [InlineData("2027-03-12T01:00:00Z", "chefOffer")]
    [InlineData("2027-03-14T01:00:00Z", "upsellOffer")]
    public void AWeeklyOfferKeepsItsPlaceUntilItsEnd(string now, string offer)
    {
        using var rig = new GameRig(new()
        {
            Now = DateTime.Parse(now).ToUniversalTime() - TimeSpan.FromDays(4),
            Player = static player => player.Data.Set("tableUnlockPoints", 80),
        });
        rig.Skip(TimeSpan.FromDays(4));
        rig.Relaunch();
        rig.Run(2);
        string[] shown = [];
        using var following = rig.Find("offer1").GetComponentInParent<OfferButtonControllerHomeV2>()!
            .ShownOffers.Subscribe(offers => shown = offers);
        Assert.Equal([offer], shown);
        Assert.InRange(Purchasing.GetContainerCached(offer)!.Window!.End, rig.Server.Now, rig.Server.Now + TimeSpan.FromDays(3));
    }

    [Fact]
    public void AnOfferThatWasSoldOutAtTheStartIsThereAgainNextWeek()
    {
        using var rig = new GameRig(new() { Now = Monday.AddDays(4), Player = static player => player.Data.Set("tableUnlockPoints", 80) });
        rig.Skip(TimeSpan.FromDays(7));
        rig.OpenOffer("chefOffer");
        rig.PayFor("chefOffer");
        rig.Relaunch();
        rig.Run(2);
        string[] shown = [];
        using var following = rig.Find("offer1").GetComponentInParent<OfferButtonControllerHomeV2>()!
            .ShownOffers.Subscribe(offers => shown = offers);
        Assert.Empty(shown);
        rig.Skip(TimeSpan.FromDays(7));
        rig.RunUntil(() => shown is ["chefOffer"], within: 20);
    }

    [Fact]
    public void AnOfferOpensByItselfOnceADay()
    {
        using var rig = new GameRig(new() { MeetsOffers = true });
        Assert.Equal([true, false, false, false, false], Enumerable.Range(0, 5).Select(_ => ComesHomeToAnOffer()));
        rig.Skip(TimeSpan.FromDays(1));
        Assert.True(ComesHomeToAnOffer());
        Assert.Empty(rig.Errors);

        bool ComesHomeToAnOffer()
        {
            rig.Run(1);
            if (rig.Scene == "HomePanel")
            {
                rig.OpenStore();
                rig.Back();
                rig.Run(1);
            }

            var isShown = rig.Scene == "HomeOfferPopup";
            if (isShown)
                rig.Back();
            return isShown;
        }
    }

    [Fact]
    public void AnOfferWhoseBackgroundCantBeHadGetsNoIconAndADamagedOneIsFetchedAgain()
    {
        using var rig = new GameRig(new() { Start = false, Now = Monday });
        rig.Line.Intercept = call => call.Path == Background ? WebReply.Bytes([1, 2, 3], "image/jpeg") : null;
        rig.Launch();
        rig.Run(1);
        rig.Click("offer1");
        rig.WaitFor("HomeOfferPopup");
        Assert.True(rig.Shows("buy upsell1"));
        Assert.False(File.Exists(TextureAssetLoader.GetPath(Background)));

        rig.Line.Intercept = null;
        rig.Relaunch(meanwhile: () => File.WriteAllText(TextureAssetLoader.GetPath(Background), "damaged"));
        rig.Run(1);
        rig.Click("offer1");
        rig.WaitFor("HomeOfferPopup");
        Assert.True(rig.Shows("buy welcomeOffer"));
        Assert.Equal("1099313834", Path.GetFileName(TextureAssetLoader.GetPath("abc")));
    }

    /// <summary>Otherwise the newest would be fetched each time that it is shown, until the others are a month old.</summary>
    [Fact]
    public void ANewPictureFindsRoomAmongThoseOfLastWeek()
    {
        using var rig = new GameRig(new() { Start = false, Now = Monday });
        var former = Directory.CreateDirectory(TextureAssetLoader.GetPath("")).FullName + "/1";
        using (var file = File.Create(former))
            file.SetLength(513 << 20);
        File.SetLastAccessTimeUtc(former, Monday.AddDays(-7));
        rig.Launch();
        rig.RunUntil(static () => File.Exists(TextureAssetLoader.GetPath(Background)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CouponsThatAreOnSaleGoOnWithTheSeason(bool isAlreadyOpen)
    {
        using var rig = new GameRig(new()
        {
            Now = new(2027, 5, 31, 23, 50, 0, DateTimeKind.Utc),
            Player = static player => player.Wallet.Add("seasonCoupons", 4, "test")
        });
        rig.Open(isAlreadyOpen ? "SeasonalCouponBuyPopup" : "SettingsPanel");
        rig.Skip(TimeSpan.FromMinutes(10));
        rig.Run(4);
        rig.Open("SeasonalCouponBuyPopup");
        rig.Run(1);
        Assert.Equal(("31/08/2027", 0), (rig.TextOf("season end"), Balances.Of("seasonCoupons")));
        // Nothing trips over the game's end either.
        rig.Relaunch();
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void CouponsAreChosenBoughtAtOnceAndComeBackAtMidnight()
    {
        using var rig = Shopper(tokens: 100, player => player.Server.Feature<FeatureSwitches>().Set(player, "coupons", true));
        rig.Run(4);
        rig.Click("next");
        rig.Click("coupons");
        rig.WaitFor("SeasonalCouponBuyPopup");
        rig.Click("fewer");
        rig.Click("fewer");
        rig.Open("NewsPopup");
        rig.Back();
        Buy();
        var tokens = 100 - 3 * rig.Server.Amount("store", "seasonCoupon4", "tokens");
        Assert.Equal((3, tokens, "2/5", "2"),
            (Balances.Of("seasonCoupons"), Balances.Of("tokens"), rig.TextOf("available"), rig.TextOf("quantity")));

        Buy();
        Assert.True(rig.Shows("next coupons"));
        rig.Skip(TimeSpan.FromHours(15));
        rig.RunUntil(() => rig.Scene != "SeasonalCouponBuyPopup", within: 5);
        Assert.Equal(5, Purchasing.GetPurchasableCached("seasonCoupon4")!.remaining);
        Assert.Empty(rig.Errors);

        void Buy()
        {
            rig.Click("buy");
            rig.Tap("confirm");
            rig.Run(1.5);
        }
    }

    [Fact]
    public void CouponsThatBecomeDearerUnderAnOpenPopupSaySo()
    {
        using var rig = Shopper(prepare: static player => player.Server.Feature<FeatureSwitches>().Set(player, "coupons", true));
        rig.Open("SeasonalCouponBuyPopup");
        rig.Server.Catalogue.Edit("store", static file =>
            file["purchasables"]!.AsArray().Single(static sale => (string?)sale!["id"] == "seasonCoupon4")!["costs"]![0]!["amount"] = 100);
        rig.Server.Restart();
        rig.Run(5);
        Assert.Contains(" 500 ", rig.TextOf("buy"));
    }

    [Fact]
    public void ADrawnPrizeIsKeptForTheDayAndADamagedFileCountsAsEmpty()
    {
        using var rig = Shopper();
        var calls = 0;
        rig.Line.Copies = message =>
        {
            calls += message is { Kind: EnvelopeKind.Call, Name: "Prizes_GenerateSome" } ? 1 : 0;
            return 1;
        };
        File.WriteAllText(StoreManager.FilePath, "{ damaged");
        Assert.Equal([1, 1], [Fetch(), Fetch()]);
        rig.Skip(TimeSpan.FromDays(1));
        Assert.Equal(2, Fetch());

        int Fetch()
        {
            BaseGeneratedPrize?[]? drawn = null;
            ServiceLocator.StoreManager.FetchGeneratedPrizes(prizes => drawn = prizes, error => throw error, "prizes.firstStepsDone");
            rig.RunUntil(() => drawn is not null);
            Assert.NotEmpty(Assert.Single(drawn!)!.prizes);
            return calls;
        }
    }

    static int Icons() => SceneManager.ActiveScene.Roots.Sum(root => root.GetComponentsInChildren<OfferIconController>().Length);
}
