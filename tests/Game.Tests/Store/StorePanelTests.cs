using System.Numerics;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Harbinet.Billing;
using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Server.Store;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using Harbinet.Tests.Home;
using Harbinet.Tools;
using Harbinet.Tools.RandomPlay;
using Zivazo;
using Zivazo.StoreV2;
using static Harbinet.Tests.Store.Shopping;

namespace Harbinet.Tests.Store;

public sealed class StorePanelTests
{
    [Fact]
    public void TheThirdPackIsConfirmedAndBoughtAndTheCountersFollow()
    {
        using var rig = Shopper(tokens: 200);
        rig.OpenStore(SectionType.BUNDLE);
        rig.Click("buy exchange3");
        rig.Run(0.5);
        Assert.Equal(200, Balances.Of("tokens"));
        rig.Click("confirm");
        rig.Run(5);

        var (coins, tokens) =
            (1000 + rig.Server.Amount("store", "exchange3", "coins"), 200 - rig.Server.Amount("store", "exchange3", "tokens"));
        Assert.Equal((coins, tokens), (Balances.Of("coins"), Balances.Of("tokens")));
        Assert.Equal(FormattableString.Invariant($"{coins:N0}"),
            NewHome.UserInfoBarComponent.Instance!.coinsCurrencyPanel.GetComponentInChildren<TextLabel>()!.Text);

        Assert.Empty(rig.Errors);
        rig.Click("buy exchange3");
        rig.Tap("confirm");
        rig.WaitFor("ActionDeniedCurrencyPopup");
        Assert.Equal(tokens, Balances.Of("tokens"));
    }

    [Fact]
    public void APurchaseThatIsNeverAnsweredLeavesItsButtonWorking()
    {
        using var rig = Shopper(tokens: 200);
        foreach (var copies in (int[])[0, 1])
        {
            rig.OpenStore(SectionType.BUNDLE);
            rig.Click("buy exchange1");
            rig.Run(0.5);
            rig.Line.Copies = _ => copies;
            rig.Click("confirm");
            rig.Run(37, MatchRoad.LongFrame);
            rig.Line.Copies = null;
        }

        Assert.Equal(200 - rig.Server.Amount("store", "exchange1", "tokens"), Balances.Of("tokens"));
    }

    /// <summary>Pressed before the game has heard of it, under a question that shows the former price, and on a plain button.</summary>
    [Theory]
    [InlineData("exchange1", 0)]
    [InlineData("exchange1", 5)]
    [InlineData("ticketLow1", 5)]
    public void APriceThatRisesUnderAnOpenGameIsShownBeforeItIsPaid(string id, double secondsLater)
    {
        const int Tokens = 300, Dearer = 100;
        using var rig = Shopper(Tokens, static player => player.Data.Set("tableUnlockPoints", 200));
        var (pack, pressed) = ("buy " + id, "buy " + id);
        if (id == "exchange1")
        {
            rig.OpenStore(SectionType.BUNDLE);
            rig.Click(pack);
            pressed = "confirm";
        }
        else
            rig.Open("TicketsPanel");
        rig.Run(2);
        rig.Server.Catalogue.Edit("store", file => file["containers"]!.AsArray().SelectMany(static box => box!["purchasables"]!.AsArray())
            .Concat(file["purchasables"]!.AsArray()).Single(sale => (string?)sale!["id"] == id)!["costs"]![0]!["amount"] = Dearer);
        rig.Server.Restart();
        rig.Run(secondsLater);
        var shown = PriceOn(pressed);
        rig.Click(pressed);
        rig.Run(5);

        Assert.InRange(Tokens - Balances.Of("tokens"), 0, shown);
        Assert.Equal(Dearer, PriceOn(pack));

        int PriceOn(string button) => int.Parse(rig.Find(button).GetComponentInChildren<TextLabel>()!.Text.Split(' ')[^1]);
    }

    [Fact]
    public void APurchaseKilledAfterTheSheetIsGrantedOnceAtTheNextStart()
    {
        using var rig = Shopper();
        rig.OpenStore();
        rig.Click("buy coins1");
        rig.WaitForSheet();
        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.Click("confirm");
        Assert.Equal(1000, rig.OnServer(player => player.Wallet.Balance("coins")));

        using var toasts = new Toasts();
        for (var start = 0; start < 2; start++)
        {
            rig.Relaunch(meanwhile: () => rig.Line.IsDown = false);
            rig.Run(3);
            Assert.Equal(1000 + rig.Server.Amount("store", "coins1", "coins"), Balances.Of("coins"));
        }

        Assert.Single(toasts.Shown, "purchase_recover_success".GetLocalization());
    }

    [Fact]
    public void AnAnswerLostOnTheWayIsAskedForAgainAndChargedOnce()
    {
        using var rig = Shopper(tokens: 30);
        rig.OpenStore(SectionType.BUNDLE);
        rig.Click("buy exchange1");
        rig.Run(0.5);
        rig.Line.Copies = message => message.Payload.Contains("transactionResult") || message.Kind == Protocol.EnvelopeKind.Push ? 0 : 1;
        rig.Click("confirm");
        rig.Run(0.5);
        rig.Line.Copies = null;
        rig.Server.Restart();
        rig.RunUntil(() => !Purchasing.Busy);
        rig.Run(1);
        var (coins, tokens) =
            (1000 + rig.Server.Amount("store", "exchange1", "coins"), 30 - rig.Server.Amount("store", "exchange1", "tokens"));
        Assert.Equal((coins, tokens), (Balances.Of("coins"), Balances.Of("tokens")));
    }

    [Fact]
    public void ATapOnTheCarouselOpensOneSheetAndADragNone()
    {
        using var rig = Shopper();
        using var toasts = new Toasts();
        rig.OpenStore();
        rig.Drag("offers", new Vector2(-200, 0));
        rig.Run(1.5);
        Assert.False(rig.Shows(PurchaseSheet.Name));
        Assert.Equal("Offer 2/3", rig.TextOf("position"));

        rig.Click("offers");
        rig.WaitForSheet();
        rig.Back();
        rig.Run(1.5);
        Assert.False(rig.Shows(PurchaseSheet.Name));
        Assert.Equal(("StoreV3Panel", 1000), (rig.Scene, Balances.Of("coins")));
        Assert.Empty(toasts.Shown);

        rig.PayFor("dailyDeal");
        Assert.Equal(1000 + rig.Server.Amount("store", "dailyDeal", "coins"), Balances.Of("coins"));
        Assert.Equal("Left: 2 / 3", rig.Find("offers").GetComponentInChildren<OfferButton>()!.limitText!.Text);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void WhatIsSoldOutLeavesTheStoreButTheFreeChestAndThePlayerStay()
    {
        using var rig = Shopper();
        rig.OnServer(player => player.Server.Feature<Checkout>().Sell(player, "freeChest"));
        rig.OpenStore();
        rig.PayFor("starterBundle");
        rig.Run(2);

        Assert.Equal(("StoreV3Panel", "Offer 1/2"), (rig.Scene, rig.TextOf("position")));
        Assert.Single(rig.Find("shelves").GetComponentsInChildren<OfferContainer>(), section => section.ContainerId == "freeChest");
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheDailyPackIsPaidWithOneVideoAndThenGone()
    {
        using var rig = Shopper();
        // Another offer ends meanwhile.
        rig.Skip(Purchasing.GetContainerCached("starterBundle")!.Window!.End - rig.Server.Now - TimeSpan.FromSeconds(6));
        rig.OpenStore();
        Assert.True(rig.Shows("buy starterBundle"));
        rig.Click("buy dailyVideoCoins");
        rig.Run(2);
        Assert.Equal(1000, Balances.Of("coins"));
        rig.RunUntil(() => !rig.Shows("clip count"));
        rig.Run(3);
        Assert.Equal(("StoreV3Panel", 1000 + rig.Server.Amount("store", "dailyVideoCoins", "coins")), (rig.Scene, Balances.Of("coins")));
        Assert.Equal((false, false), (rig.Shows("buy dailyVideoCoins"), rig.Shows("buy starterBundle")));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AChestIsShownAlsoWhenAnotherOfferEndsUnderItsQuestion()
    {
        using var rig = Shopper(tokens: 100);
        rig.Skip(Purchasing.GetContainerCached("starterBundle")!.Window!.End - rig.Server.Now - TimeSpan.FromSeconds(6));
        rig.OpenStore(SectionType.BUNDLE);
        rig.Click("buy storeChest1");
        rig.Run(8);
        // Another popup over the question doesn't end it.
        rig.Open("MedalsInfoPopup");
        rig.Run(1);
        rig.Back();
        rig.Click("confirm");
        rig.WaitFor("ChestV3Panel", within: 5);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void BeforeAChestIsBoughtItIsSaidWhatCanBeInIt()
    {
        using var rig = new GameRig(new()
        {
            Server = static server => server.Catalogue.Edit("prizes", static prizes => prizes["storeChest1"] = JsonNode.Parse("""
                {
                  "isSecret": true,
                  "always": [{ "id": "currency.coins", "amount": 100 }, { "id": "currency.rvSkipTicket", "amount": 7 }],
                  "draws": [
                    [{ "weight": 3, "id": "currency.coins", "amount": 10 }, { "weight": 1, "id": "currency.coins", "amount": 50 }],
                    [{ "weight": 1 }, { "weight": 1, "id": "currency.DoubleMatchCoins", "amount": 2 }]
                  ]
                }
                """)),
        });
        rig.OpenStore(SectionType.BUNDLE);
        rig.Click("buy storeChest1");
        rig.Run(0.5);
        var question = rig.Find("Confirmation").GetComponentsInChildren<TextLabel>().Select(static label => label.Text);
        Assert.Contains(question, static text => Regex.Replace(text, "<[^>]*>", "") == " 110–150     7     0–2");
    }

    [Fact]
    public void AfterAChestTheStoreShowsTheChestsAgain()
    {
        using var rig = Shopper(tokens: 100);
        rig.OpenStore();
        SceneManager.FindComponent<StoreSectionReceiverV3>()!.ScrollToSection(SectionType.BUNDLE);
        for (var chest = 0; chest < 2; chest++)
        {
            rig.Run(2);
            rig.Click("buy storeChest1");
            rig.Tap("confirm");
            rig.OpenTheChest();
            rig.WaitFor("StoreV3Panel");
        }
    }

    /// <summary>Where a video would shorten the wait for the next one.</summary>
    [Fact]
    public void AfterTheFreeChestTheStoreShowsItAgain()
    {
        using var rig = Shopper();
        rig.OpenStore(SectionType.TOKENS);
        SceneManager.FindComponent<StoreSectionReceiverV3>()!.ScrollToSection(SectionType.FREECHEST);
        rig.Tap("open chest");
        rig.OpenTheChest();
        rig.WaitFor("StoreV3Panel");
        rig.Tap("shorten chest");
    }

    [Fact]
    public void WithoutTestPurchasesTheStoreShowsNoEmptyPrice()
    {
        using var rig = new GameRig(new() { Server = server => server.Settings.allowTestPurchases = false });
        rig.OpenStore();
        var prices = rig.Find("shelves").GetComponentsInChildren<PurchasableCostVisualizer>();
        Assert.NotEmpty(prices);
        Assert.All(prices, price => Assert.Contains("<sprite", price.text!.Text));
        Assert.False(rig.Shows("information"));

        using var toasts = new Toasts();
        var counter = SceneManager.FindObject("Tokens counter")!.Transform;
        Reach.Pressables().Find(target => target.Object.Transform.IsChildOf(counter)).Click();
        rig.Run(0.5);
        Assert.Equal("shortfall_tokens".GetLocalization(), Assert.Single(toasts.Shown));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheStoreSaysThatStarsGoWithTheirMonth()
    {
        using var rig = new GameRig(new()
        {
            Server = static server => server.Settings.allowTestPurchases = false,
            Player = static player => player.Data.Set("tableUnlockPoints", 10),
            Now = new(2027, 1, 31, 20, 0, 0, DateTimeKind.Utc),
        });
        rig.OpenStore();
        Assert.StartsWith(
            "3h", Assert.Single(rig.Find("shelves").GetComponentsInChildren<TextLabel>(), static label => label.Name == "time left").Text);
    }

    [Fact]
    public void AFailedPurchaseGivesTheButtonAndTheCountersBack()
    {
        using var rig = Shopper(tokens: 30);
        using var toasts = new Toasts();
        rig.OpenStore(SectionType.BUNDLE);
        rig.Click("buy storeChest1");
        rig.Run(0.5);
        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.Click("confirm");
        Assert.True(ServiceLocator.CgaController.Wait);
        rig.RunUntil(() => !Purchasing.Busy);
        Assert.False(ServiceLocator.CgaController.Wait);
        Assert.Contains(PurchaseButtonV2.PurchaseFailKey.GetLocalization(), toasts.Shown);

        rig.Line.IsDown = false;
        rig.Run(5);
        rig.WaitUntilLoaded();
        rig.OpenStore(SectionType.BUNDLE);
        rig.Click("buy storeChest1");
        rig.Tap("confirm");
        rig.WaitFor("ChestV3Panel");
        Assert.Equal(
            (30 - rig.Server.Amount("store", "storeChest1", "tokens"), true), (Balances.Of("tokens"), ServiceLocator.CgaController.Wait));
    }

    [Fact]
    public void EveryTemplateHasTheButtonsThatTheCatalogueCountsOn()
    {
        using var rig = Shopper();
        var templates = new Dictionary<string, int>();
        rig.Server.Catalogue.Edit("store", store =>
            templates = store["templates"]!.AsObject().ToDictionary(entry => entry.Key, entry => (int)entry.Value!));
        var pack = ServiceLocator.StoreDirector.BundleConfig!;
        var hidden = SceneObject.Rect("Templates", active: false).Transform;
        Assert.Equal(templates, templates.Keys.ToDictionary(name => name, name =>
            (pack.GetOfferTemplate(name) ?? pack.GetStoreTemplate(name))!.Build(hidden)
                .GetComponentsInChildren<OfferButton>(includeInactive: true).Length));
    }

    [Fact]
    public void APeriodEndsOnTheDeviceOnlyWhenTheLatestKnownOneHas()
    {
        using var rig = Shopper();
        Purchasing.Purchase("freeChest");
        rig.Run(1);
        // A count-down to the first end is still running when the chest is opened again.
        rig.OnServer(player =>
            player.Record<PurchaseCounts>().Shorten(player.Server.Feature<Shop>().Find("freeChest")!, TimeSpan.FromHours(2)));
        rig.Skip(TimeSpan.FromHours(3));
        rig.OnServer(player => player.Server.Feature<Checkout>().Sell(player, "freeChest"));
        rig.Run(1);
        rig.Skip(TimeSpan.FromHours(2));
        rig.Run(1);
        Assert.False(Purchasing.GetPurchasableCached("freeChest")!.IsAvailable());

        rig.Line.Copies = _ => 0;
        rig.Skip(TimeSpan.FromHours(2.1));
        rig.Run(0.2);
        Assert.Equal(1, Purchasing.GetContainerCached("freeChest")!.Purchasables[0].remaining);
    }
}
