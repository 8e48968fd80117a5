using System.Text.Json.Nodes;
using Harbinet.Avatars;
using Harbinet.IAP;
using Harbinet.Players;
using Harbinet.Server.Store;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Tests.Store;

public sealed class StoreTests : IDisposable
{
    const int News = PurchasingConstants.NotificationCodes.UPDATE;

    // On Sundays the upsell offers are on sale, too.
    static readonly DateTime Sunday = new(2027, 3, 14, 9, 0, 0, DateTimeKind.Utc);

    readonly LocalServer server = new(extraFeatures: () => [new Extras()]);
    readonly Robot robot;

    public StoreTests()
    {
        robot = server.NewRobot();
        Change(player => player.Wallet.Add("tokens", 100, "test"));
    }

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void AnExchangeIsChargedOnceHoweverOftenItIsCompleted()
    {
        var (coins, tokens, price) = (robot.Coins, robot.Balances["tokens"], 3 * server.Amount("store", "exchange1", "tokens"));
        var transaction = Start("exchange1", amount: 3);
        Assert.Equal(tokens, robot.Balances["tokens"]);

        var answer = Complete(transaction);
        server.Restart();
        Assert.Equal(RecordJson.Write(answer), RecordJson.Write(Complete(transaction)));
        Assert.Equal((coins + 3 * server.Amount("store", "exchange1", "coins"), tokens - price), (robot.Coins, robot.Balances["tokens"]));
        Assert.Equal(-price, answer.userDelta.GetCurrencyDelta("currency.tokens"));
        Assert.Equal(PurchasableEntry.Unlimited - 3, answer.purchasable!.remaining);
    }

    [Theory]
    [InlineData("exchange1", 0)]
    [InlineData("exchange1", -1)]
    [InlineData("exchange1", 500)]
    [InlineData("exchange1", int.MaxValue)]
    [InlineData("coins1", 2)]
    [InlineData("starterPack", 2)]
    [InlineData("trail3", 1)]
    [InlineData("tomorrow", 1)]
    [InlineData("forVeterans", 1)]
    [InlineData("unknownGift", 1)]
    [InlineData("nothing", 1)]
    public void WhatCantBeBoughtIsRefusedAtTheStart(string id, int amount) => Assert.Equal("", Start(id, amount));

    [Fact]
    public void CompletionChecksAgainAndOnlyForTheOwner()
    {
        var (first, second, dear, dearToo) = (Start("trail1"), Start("trail1"), Start("exchange2", 2), Start("exchange2", 2));
        Assert.False(Complete(first, by: server.NewRobot()).transactionResult.success);
        Assert.True(Complete(first).transactionResult.success);
        Assert.True(Complete(dear).transactionResult.success);

        var before = new Dictionary<string, long>(robot.Balances);
        Assert.False(Complete(second).transactionResult.success);
        Assert.False(Complete(dearToo).transactionResult.success);
        Assert.Equal(before, robot.Balances);
    }

    [Fact]
    public void OfTwoDevicesThatBuyTheLastOneOnlyOneGetsIt()
    {
        var first = Start("trail1");
        var device = server.NewRobot(secret: robot.Secret);
        var second = device.Call<StartPurchaseResponse>(
            "Purchasing_StartPurchase", new StartPurchaseRequest { purchasableId = "trail1", amount = 1 });
        robot.Start("Purchasing_CompletePurchase", new CompletePurchaseRequest { transactionId = first });
        device.Start("Purchasing_CompletePurchase", new CompletePurchaseRequest { transactionId = second.transactionId });
        server.RunFor(TimeSpan.FromSeconds(30));

        Assert.Single([first, second.transactionId!], transaction => Complete(transaction, by: device).transactionResult.success);
        Assert.Equal(server.Amount("store", "trail1", "coins"), server.Run(core => core.Player(robot.Id).Wallet.Balance("coins")));
    }

    [Fact]
    public void NoRequestThrowsInsideAHandler()
    {
        string[] calls =
        [
            "Purchasing_GetActiveContainers", "Purchasing_GetActiveContainer",
            "Purchasing_GetActivePurchasables", "Purchasing_GetActivePurchasable",
            "Purchasing_StartPurchase", "Purchasing_CompletePurchase",
            "Purchasing_RecoverPendingPurchase", "Purchasing_DeletePendingPurchase",
            "Store_PurchaseWithCurrency", "Store_PurchaseIAP", "Store_ConsumeChest", "Prizes_GenerateSome",
        ];
        string[] texts =
            ["container", "purchasable", "purchasableId", "productId", "storeElementId", "chestShortCode", "nextScheduling", "receipt"];
        string?[] oddities =
        [
            null, "", "null", "[]", "5", "@", "9999999w", "-9999999w", "\0", """{"Payload":5}""", """{"Payload":"{\"json\":\"[1]\"}"}""",
            Receipt("order-1", null!, null!),
        ];
        var transaction = Start("coins1");
        foreach (var call in calls)
            foreach (var odd in oddities)
            {
                var request = texts.ToDictionary(key => key, object? (_) => odd);
                request["tags"] = request["prizeIds"] = odd == "" ? null : new[] { odd };
                (request["transactionId"], request["amount"]) = (odd is null ? null : transaction, 1);
                robot.Try(call, request);
                server.RunFor(TimeSpan.FromSeconds(1));
            }

        Assert.Equal(0, robot.Coins);
    }

    [Fact]
    public void NobodyLooksIntoAChestBeforeBuyingIt() =>
        Assert.DoesNotContain("storeChest3", robot.Call("Prizes_GenerateSome", new { prizeIds = new[] { "prizes.storeChest3" } }).Keys);

    [Fact]
    public void AStepOpensTheNextAndTheWholeOfferFollowsTheAnswer()
    {
        var transaction = Start("trail1");
        robot.History!.Clear();
        var call = robot.Try("Purchasing_CompletePurchase", new CompletePurchaseRequest { transactionId = transaction });
        server.RunFor(TimeSpan.FromSeconds(1));

        var trail = Assert.Single(Assert.Single(robot.Pushes<PurchasingNotification>(News)).Containers);
        Assert.Equal([false, false, true, true, true], trail.Purchasables.Select(step => step.locked));
        Assert.Same(call.Reply, robot.History[^2]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheGiftOfAPaidStepWaitsBeyondItsWeek(bool takesMoney)
    {
        server.Settings.allowTestPurchases = takesMoney;
        server.Restart();
        Complete(Start("trail1"));
        var paid = Start("trail2");
        Complete(paid, Receipt("order-1", "trail2", paid));
        server.Advance(TimeSpan.FromDays(7));

        Assert.Equal("", Start("trail1"));
        Assert.True(Complete(Start("trail3")).transactionResult.success);
        Assert.NotEqual("", Start("trail1"));
    }

    [Fact]
    public void AnOfferThatIsPaidOverItsEndIsThereInItsNextWindow()
    {
        server.Advance(Sunday - server.Now);
        server.Advance(server.Run(static core => core.Feature<Calendar>().At("bundles").Play.End) - server.Now - TimeSpan.FromSeconds(5));
        var transaction = Start("upsell2");
        server.Advance(TimeSpan.FromMinutes(1));
        Assert.True(Complete(transaction, Receipt("order-1", "upsell2", transaction)).transactionResult.success);

        server.Advance(TimeSpan.FromDays(6));
        Assert.NotEqual("", Start("upsell2"));
    }

    [Fact]
    public void AReceiptPaysOnePurchaseOnceByEitherCallEvenAfterTheOfferHasEnded()
    {
        var (coins, transaction, other) = (robot.Coins, Start("starterBundle"), Start("coins1"));
        var receipt = Receipt("order-1", "starterBundle", transaction);
        Assert.False(Complete(transaction).transactionResult.success);
        Assert.False(Complete(transaction, "{ no receipt").transactionResult.success);
        Assert.False(Complete(transaction, Receipt("order-1", "coins1", transaction)).transactionResult.success);
        Assert.False(Recover(receipt, server.NewRobot()).transactionResult.success);
        robot.Call("Purchasing_DeletePendingPurchases");
        server.RunFor(TimeSpan.FromDays(8), step: TimeSpan.FromHours(6));

        Assert.True(Recover(receipt).transactionResult.success);
        Assert.True(Complete(transaction, receipt).transactionResult.success);
        Assert.False(Complete(other, Receipt("order-1", "coins1", other)).transactionResult.success);
        Assert.Equal(coins + server.Amount("store", "starterBundle", "coins"), robot.Coins);
        var price = server.Catalogue.Read<StoreCatalogue>(StoreCatalogue.File).products["starterBundle"].price;
        Assert.Equal(FormattableString.Invariant($"{price}"), robot.Data[PurchasingConstants.USERDATA_PURCHASING_MONEY_SPENT]);
    }

    [Fact]
    public void WithoutTestPurchasesNothingIsSoldForMoney()
    {
        var transaction = Start("coins1");
        server.Settings.allowTestPurchases = false;
        server.Restart();

        Assert.Empty(robot.Call<GetProductsResponse>("Purchasing_GetProducts").products!);
        Assert.DoesNotContain(Containers().SelectMany(container => container.Purchasables), purchasable => purchasable.IsIap());
        Assert.DoesNotContain(Containers(), container => container.id == "weeklyTreasure");
        Assert.False(Recover(Receipt("order-1", "coins1", transaction)).transactionResult.success);
    }

    [Fact]
    public void ABanBarsOnlyRealMoneyAndOnlyUntilItsDate()
    {
        Change(player => player.Data.Set(PurchasingConstants.USERDATA_PURCHASING_BAN, $"fraud@{server.Now.AddHours(1):O}"));
        Assert.Equal("", Start("coins1"));
        Assert.NotEqual("", Start("exchange1"));
        server.Advance(TimeSpan.FromHours(2));
        Assert.NotEqual("", Start("coins1"));
    }

    [Fact]
    public void TheFreeChestComesBackAfterFourHoursOrAfterOneVideoAndTwo()
    {
        Assert.Equal("", Start("freeChestShortenDuration"));
        var opened = Complete(Start("freeChest"));
        Assert.DoesNotContain(opened.transactionResult.rewards, reward => reward.id.StartsWith("prizes."));
        Assert.Equal("purchaseRefused", robot.Try("ConsumeChest").Refusal);

        Assert.True(Complete(Start("freeChestShortenDuration")).transactionResult.success);
        server.Restart();
        Assert.Equal("", Start("freeChestShortenDuration"));
        Assert.Equal(opened.purchasable!.Expire.AddHours(-2), Purchasable("freeChest")!.Expire);

        server.Advance(TimeSpan.FromHours(2));
        Assert.Equal((1, ""), (Purchasable("freeChest")!.remaining, Purchasable("freeChest")!.expire));
        robot.Call("ConsumeChest");
        Assert.NotEqual("", Start("freeChestShortenDuration"));
    }

    [Fact]
    public void AChestThatWasOpenedWhileTheClockRanAheadIsThereWhenItIsRight()
    {
        server.Clock.AdjustTime(server.Clock.GetUtcNow().AddDays(365));
        robot.Call("ConsumeChest");
        server.Clock.AdjustTime(server.Clock.GetUtcNow().AddDays(-365));
        server.Restart();
        robot.Call("ConsumeChest");
        Assert.Equal("purchaseRefused", robot.Try("ConsumeChest").Refusal);
        Assert.Equal(server.Now.AddHours(4), Purchasable("freeChest")!.Expire);
        Assert.Empty(server.Differences(robot));
    }

    [Fact]
    public void TheStarterPackIsClaimedOnceByEitherCall()
    {
        robot.Call("StarterPack");
        Assert.Equal("true", robot.Data["matchTutorialDone"]);
        Assert.Equal("", Start("starterPack"));
        Assert.Equal("purchaseRefused", robot.Try("StarterPack").Refusal);
    }

    [Fact]
    public void ARepeatingWindowIsAnnouncedWhenItOpensAndBeginsWithNewCounts()
    {
        Assert.Null(Purchasable("tomorrow", lookAhead: "1h"));
        Assert.False(Purchasable("tomorrow")!.IsAvailable(server.Now));
        for (var day = 0; day < 2; day++)
        {
            robot.History!.Clear();
            server.RunFor(server.Now.Date.AddDays(1).AddHours(6.5) - server.Now, step: TimeSpan.FromMinutes(30));
            var told = robot.Pushes<PurchasingNotification>(News)
                .SelectMany(news => news.Purchasables).Last(offer => offer.id == "tomorrow");
            Assert.True(told.IsAvailable(server.Now));
            Assert.Equal(0, Complete(Start("tomorrow")).purchasable!.remaining);
        }
    }

    [Fact]
    public void AnOfferComesAndGoesWithThePlayersAudiences()
    {
        Change(player => player.Data.Set("fakeAudiencesIds", "new,veterans"));
        Assert.True(LastTold().IsAvailable(server.Now));
        Change(player => player.Data.Set("fakeAudiencesIds", ""));
        Assert.False(LastTold().IsAvailable(server.Now));

        PurchasableInstance LastTold() => Assert.Single(robot.Pushes<PurchasingNotification>(News)[^1].Purchasables);
    }

    [Theory]
    [InlineData("starterBundle", "starterBundle")]
    [InlineData("upsell1", "upsell3")]
    public void TheLastOneIsKeptForWhoeverIsPayingAndAReceiptThatComesLateIsStillHonoured(string first, string second)
    {
        server.Advance(Sunday - server.Now);
        Start(first);
        Assert.Equal("", Start(second));
        robot.Call("Purchasing_DeletePendingPurchase", new DeletePendingPurchaseRequest { productId = first });
        var slow = Start(first);
        server.Advance(TimeSpan.FromMinutes(6));
        var quick = Start(second);

        Assert.True(Complete(quick, Receipt("a", second, quick)).transactionResult.success);
        Assert.Equal("", Start(first));
        var coins = robot.Coins;
        var late = Recover(Receipt("b", first, slow));
        Assert.Equal((true, 0), (late.transactionResult.success, late.purchasable!.remaining));
        Assert.InRange(robot.Coins, coins + 1, long.MaxValue);
    }

    /// <summary>Portraits come with victories, too, and none comes twice.</summary>
    [Fact]
    public void TheWelcomeOfferGivesAllThatItShowsAlsoToWhoeverHasPlayedMuchByThen()
    {
        Change(static player => Array.ForEach(["matchesPlayed", "matchesWon"], counter => player.Data.Set(PlayerKeys.Total + counter, 49)));
        robot.Call(GetPlayerAvatarsRequest.Call);
        var shown = Purchasable("welcomeOffer")!.Rewards;
        var transaction = Start("welcomeOffer");
        var given = Complete(transaction, Receipt("order-1", "welcomeOffer", transaction)).transactionResult.rewards!;
        Assert.Equal(shown.Select(static reward => reward.id), given.Select(static reward => reward.id));
    }

    [Fact]
    public void TheSectionStoreSellsFromTheSameCatalogue()
    {
        var list = robot.Call<Store_ListEventDataOutput>("Store_List");
        Assert.All(list.sections, section => Assert.InRange(server.Now, section.StartValidity, section.EndValidity));
        Assert.Equal("coins1", list.elements.Single(element => element.Id == "coins1").VgCost);

        var coins = robot.Coins;
        var paid = new Store_PurchaseIAPEventDataInput { storeElementId = "coins1", receipt = Receipt("order-1", "coins1", "") };
        robot.Call("Store_PurchaseIAP", paid);
        robot.Call("Store_PurchaseIAP", paid);
        robot.Call("Store_PurchaseWithCurrency", new Store_PurchaseWithCurrencyEventDataInput { storeElementId = "exchange1" });
        Assert.NotNull(
            robot.Try("Store_PurchaseWithCurrency", new Store_PurchaseWithCurrencyEventDataInput { storeElementId = "coins6" }).Refusal);
        Assert.Equal(coins + server.Amount("store", "coins1", "coins") + server.Amount("store", "exchange1", "coins"), robot.Coins);
    }

    [Theory]
    [InlineData("template", "\"section_none\"", "no template")]
    [InlineData("template", "\"\"", "no template")]
    [InlineData("template", "\"section_exchange\"", "3 buttons for 6")]
    [InlineData("tags", "[\"Stroe\"]", "no tag")]
    [InlineData("tags", "[\"Home\"]", "buttonAssetId")]
    [InlineData("schedule", "{ \"start\": \"2027-01-01\" }", "an end after it")]
    public void AWrongCatalogueIsNamedAtTheStart(string key, string value, string problem)
    {
        var error = Assert.Throws<ServerStartException>(() => new LocalServer(wrong => wrong.Catalogue.Edit("store", store =>
            store["containers"]!.AsArray().Single(container => (string?)container!["id"] == "coins")![key] = JsonNode.Parse(value))));
        Assert.Contains("\"coins\"", error.Message);
        Assert.Contains(problem, error.Message);
    }

    /// <summary>Friends would wait for a server that doesn't start, and for a picture nobody has to.</summary>
    [Fact]
    public void TheServerSaysAtItsStartWhichPicturesItLacks()
    {
        using var lacking = new LocalServer(server =>
        {
            server.Catalogue.Edit("store", store => store["containers"]!.AsArray()
                .Single(container => (string?)container!["id"] == "coins")!["properties"]!["popupBackgroundUrl"] = "/offers/the%20party.png");
            server.Catalogue.Edit("news", news => news["news"]![0]!["imageId"] = "party.png");
        });
        Assert.Contains(lacking.Log, static line => line.Contains("\"coins\": the catalogue has no offers/the party.png"));
        Assert.Contains(lacking.Log, static line => line.Contains("\"welcome\"") && line.Contains("news-images/party.png"));
    }

    /// <summary>Hosts change their photographs while friends play.</summary>
    [Fact]
    public void TheServerSaysWhichPictureHasGoneSinceItsStart()
    {
        var picture = Path.Combine(AppContext.BaseDirectory, "assets", "catalogue", "offers", "gone.jpg");
        File.WriteAllText(picture, "");
        using var lacking = new LocalServer();
        File.Delete(picture);
        var reply = lacking.Connect().Request(WebCall.Get("/offers/gone.jpg"));
        lacking.RunUntil(() => reply.IsCompleted);
        Assert.False(reply.Result.IsSuccess);
        Assert.Contains(lacking.Errors, static error => error.Contains("gone.jpg"));
    }

    static string Receipt(string order, string product, string transaction) =>
        new PlatformStoreReceiptJson { orderId = order, productId = product, transactionId = transaction }.ToReceipt("TestStore");

    void Change(Action<Caller> change)
    {
        server.Run(core => change(core.Player(robot.Id)));
        server.RunFor(TimeSpan.FromSeconds(1));
    }

    string Start(string id, int amount = 1) =>
        robot.Call<StartPurchaseResponse>(
            "Purchasing_StartPurchase", new StartPurchaseRequest { purchasableId = id, amount = amount }).transactionId!;

    CompletePurchaseResponse Complete(string transaction, string? receipt = null, Robot? by = null) => (by ?? robot)
        .Call<CompletePurchaseResponse>(
            "Purchasing_CompletePurchase", new CompletePurchaseRequest { transactionId = transaction, receipt = receipt });

    CompletePurchaseResponse Recover(string receipt, Robot? by = null) =>
        (by ?? robot)
            .Call<CompletePurchaseResponse>("Purchasing_RecoverPendingPurchase", new RecoverPendingPurchaseRequest { receipt = receipt });

    ContainerInstance[] Containers() => robot.Call<GetActiveContainersResponse>("Purchasing_GetActiveContainers").containers!;

    PurchasableInstance? Purchasable(string id, string lookAhead = "24h") => robot
        .Call<GetActivePurchasableResponse>("Purchasing_GetActivePurchasable",
        new GetActivePurchasableRequest { purchasable = id, nextScheduling = lookAhead })
        .purchasable;

    /// <summary>Entries of the kinds that the catalogue has none of, and videos that count as seen.</summary>
    sealed class Extras : Feature
    {
        protected internal override void SetUp(Setup setup)
        {
            RewardAmount[] coin = [Amounts.Reward("currency.coins", 1)];
            var morning = LocalServer.DefaultStart.Date.AddDays(1).AddHours(6);
            var shop = setup.Feature<Shop>();
            shop.Add(new PurchasableEntry
            {
                id = "tomorrow", rewards = coin, limit = 1,
                schedule = new() { start = morning, end = morning.AddHours(1), repeat = "daily" },
            });
            shop.Add(new PurchasableEntry { id = "forVeterans", rewards = coin, limit = 1, audiences = ["veterans"] });
            shop.Add(new PurchasableEntry { id = "unknownGift", rewards = [Amounts.Reward("unicorn.white", 1)], limit = 1 });
            setup.Cost("video.", (_, _) => true, (_, _, _) => { });
        }
    }
}
