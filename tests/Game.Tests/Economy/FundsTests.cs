using Harbinet.App;
using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.Protocol;
using Harbinet.Tests.Home;
using Harbinet.Tests.Store;
using Harbinet.Tools;
using Harbinet.Zivazo.InsufficientFunds;
using Zivazo;

namespace Harbinet.Tests.Economy;

public sealed class FundsTests
{
    static bool IsShort(string id, string? scene = null) =>
        FundsController.ShouldShowNotEnoughCurrenciesPopup("test", [new PaymentAmount { id = id, amount = 1_000_000 }], sceneName: scene);

    static GameRig BrokeAtTheGift()
    {
        var rig = new GameRig(new() { Coins = 0 });
        rig.WaitFor(ActionDeniedCurrency.SceneName);
        rig.Click("free gift");
        rig.WaitFor(ActionDeniedGiftPopupController.SceneName);
        return rig;
    }

    [Theory]
    [InlineData(CurrencyType.Tokens, "tokens")]
    [InlineData(CurrencyType.ExpressTicket, Consts.SkipTicket)]
    public void ACounterCatchesUpWithWhatChangedWhileTheLineWasDown(CurrencyType currency, string id)
    {
        using var rig = new GameRig();
        rig.OnServer(player => player.Wallet.Add(id, 3, because: "test"));
        rig.Run(5);

        rig.Line.Cut();
        rig.OnServer(player => player.Wallet.Add(id, 4, because: "test"));
        rig.Run(10);

        var counters = rig.Roots.SelectMany(root => root.GetComponentsInChildren<UserCurrencyPanel>());
        Assert.Equal("7", Assert.Single(counters, counter => counter.currency == currency).value.Text);
    }

    [Fact]
    public void WhoComesHomeWithNothingIsHelpedBackToATable()
    {
        using var rig = BrokeAtTheGift();
        rig.Back();
        rig.Click("collect");
        rig.WaitFor("HomePanel");
        rig.AssertCounterShowsTheServersCoins();
        Assert.Equal(1, ServiceLocator.RuzuraDeze!.bankrupt.numFree);

        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        Assert.Empty(rig.Errors);
    }

    [Theory]
    [InlineData("HomePanel")]
    [InlineData("ChooseTablePanel")]
    public void AGameThatStaysOpenHasTheNextDaysGifts(string scene)
    {
        using var rig = BrokeAtTheGift();
        rig.Click("collect");
        rig.WaitFor("HomePanel");
        Assert.Equal(1, ServiceLocator.RuzuraDeze!.bankrupt.numFree);

        rig.Skip(TimeSpan.FromDays(1));
        rig.Open("StoreV3Panel");
        rig.Open(scene);
        rig.RunUntil(static () => ServiceLocator.RuzuraDeze!.bankrupt.numFree == 0, frame: 0.1);
    }

    [Fact]
    public void AGiftThatFailedCanBeTriedAgain()
    {
        using var rig = BrokeAtTheGift();
        rig.OnServer(player => player.Wallet.Add("coins", 100, "test"));
        rig.Click("collect");
        rig.RunUntil(() => rig.Errors.Count > 0);
        Assert.False(ServiceLocator.CgaController.Wait);

        rig.OnServer(player => player.Wallet.Take("coins", 100, "test"));
        rig.Tap("collect");
        rig.WaitFor("HomePanel");
        Assert.Equal(1, ServiceLocator.RuzuraDeze!.bankrupt.numFree);
        rig.AssertCounterShowsTheServersCoins();
    }

    [Fact]
    public void AGiftWaitsForAServerThatWasStopped()
    {
        using var rig = BrokeAtTheGift();
        rig.Server.Stop();
        rig.Click("collect");
        rig.RunUntil(() => !ServiceLocator.CgaController.Wait, frame: 0.1);
        rig.Server.Start();
        rig.RunUntil(() => !ConnectionLostComponent.IsShown, frame: 0.1);

        rig.Tap("collect");
        rig.WaitFor("HomePanel");
        Assert.Equal(($"{rig.Server.Amount("prizes", "bankruptFree")}", 1),
            (HomeRig.CoinCounter, ServiceLocator.RuzuraDeze!.bankrupt.numFree));
    }

    [Fact]
    public void AfterTheFreeGiftsTheSideButtonLeadsToOneForVideos()
    {
        using var rig = new GameRig(new() { Coins = 0, Server = it => it.Catalogue.Edit("bankrupt", json => json["numFree"]![0] = 0) });
        rig.Tap("bankrupt help");
        rig.WaitFor(ActionDeniedVideoPopupController.SceneName);
        for (var video = 1; video <= 2; video++)
        {
            Assert.False(rig.Shows("collect"));
            rig.Click($"video {video}");
            rig.RunUntil(() => ServiceLocator.RuzuraDeze!.bankrupt.videoViewed == video, frame: 0.1);
            rig.Run(1);
        }

        rig.Click("collect");
        rig.WaitFor("HomePanel");
        Assert.Equal(($"{rig.Server.Amount("prizes", "bankruptVideo")}", false),
            (HomeRig.CoinCounter, rig.Find("bankrupt help").GetComponent<HomeSlot>()!.IsShown));
        Assert.Empty(rig.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AVideoThatWasCountedWithoutAnAnswerEarnsItsGift(bool isSilentUntilThePopupIsOpenAgain)
    {
        using var rig = new GameRig(new()
        {
            Coins = 0, Server = it => it.Catalogue.Edit("bankrupt", json => (json["numFree"]![0], json["numVideo"]![0]) = (0, 1)),
        });
        rig.Run(1);
        OpenHelp();
        rig.Line.Copies = static message => message is { Kind: EnvelopeKind.Answer, Name: "Bankrupt_IncrementVideo" } ? 0 : 1;
        rig.Click("video 1");
        rig.WaitFor("HomePanel");
        if (isSilentUntilThePopupIsOpenAgain)
        {
            rig.Run(0.5);
            OpenHelp();
        }

        rig.Line.Copies = null;
        rig.Run(4);
        if (!isSilentUntilThePopupIsOpenAgain)
            OpenHelp();
        rig.Click("collect");
        rig.WaitFor("HomePanel");
        Assert.Equal(rig.Server.Amount("prizes", "bankruptVideo"), Balances.Of("coins"));

        void OpenHelp()
        {
            rig.Click("bankrupt help");
            rig.WaitFor(ActionDeniedVideoPopupController.SceneName);
        }
    }

    [Theory]
    [InlineData("accept", true)]
    [InlineData("refuse", false)]
    public void AVideoBeforeTheTableIsChosenDoublesThePrizeThatEachScreenPromises(string answer, bool isDoubled)
    {
        using var rig = new GameRig(new()
        {
            Player = static player =>
            {
                player.Data.Set("stat.total.matchesPlayed", 3);
                player.Data.Set("tableUnlockPoints", 10);
            },
        });
        rig.Open("ChooseTablePanel", new ChooseTableSceneContext("ZIVAZO_2"));
        rig.WaitFor("DoubleWinRequestPopup");
        rig.Click(answer);
        rig.RunUntil(() =>
            rig.Scene.StartsWith("ChooseTable", StringComparison.Ordinal) && ServiceLocator.NavigationSystem.IsUserNavigationOpen);
        MatchRoad.PressCardOf("ZIVAZO_2");
        rig.WaitFor("ChooseMultiplierPopup");
        Assert.Contains(isDoubled ? "2,880" : "1,440",
            rig.Find("stake-High").Transform.Parent!.GetComponentsInChildren<TextLabel>().Select(static label => label.Text));
        rig.Click("stake-NoMultiplier");
        rig.WaitFor("WaitingRoomPanel");
        Assert.Contains(isDoubled ? "960" : "480", SceneManager.FindComponent<WaitingRoomUI>()!.jackpotText.Text);
        rig.WaitForCards();
        Assert.Equal(isDoubled, rig.OnServer(player => player.Data.Number("lastPlayedMatchesDoubled")) == 3);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AStakeThatRisesUnderAnOpenGameIsShownBeforeItIsPaid()
    {
        using var rig = new GameRig(new() { Coins = 10_000, Player = static player => player.Data.Set("tableUnlockPoints", 10) });
        rig.ChooseTable("ZIVAZO_2");
        rig.WaitFor("ChooseMultiplierPopup");
        rig.Server.Catalogue.Edit("tables", static file => file["tables"]!.AsArray()
            .Single(static table => (string?)table!["shortCode"] == "ZIVAZO_2")!["enterTransaction"]!["costs"]![0]!["amount"] = 5000);
        rig.Server.Restart();
        rig.Run(5);
        rig.Click("stake-NoMultiplier");
        rig.WaitFor("WarningPopup");
        rig.Tap("confirm");
        rig.WaitForRestart();

        Assert.Equal((5000, 10_000), (ServiceLocator.GameTableCollection.Get("ZIVAZO_2")!.CoinCost, Balances.Of("coins")));
    }

    [Theory]
    [InlineData("points")]
    [InlineData("prize")]
    public void ATableIsOnlyPlayedForThePointsAndThePrizeThatTheGameShows(string changed)
    {
        using var rig = new GameRig(new() { Coins = 10_000 });
        rig.Open("ChooseTablePanel");
        rig.Server.Catalogue.Edit("tables", file =>
        {
            var table = file["tables"]!.AsArray().Single(static table => (string?)table!["shortCode"] == "ZIVAZO_1")!;
            if (changed == "points")
                table["targetScore"] = 501;
            else
                table["exitTransaction"]!["rewards"]![0]!["amount"] = 150;
        });
        rig.Server.Restart();
        rig.Run(5);
        MatchRoad.PressCardOf("ZIVAZO_1");

        rig.WaitFor("WarningPopup");
        rig.Tap("confirm");
        rig.WaitFor("HomePanel");

        Assert.Equal(10_000, Balances.Of("coins"));
    }

    [Fact]
    public void EachCurrencyHasItsOwnWayOut()
    {
        using var rig = new GameRig(new() { Coins = 250 });
        var table = ServiceLocator.GameTableCollection.Get("ZIVAZO_1");
        Assert.True(FundsController.CheckEnough(table, new() { value = 2.9f }));
        Assert.False(FundsController.CheckEnough(table, new() { value = 3 }));

        foreach (var (id, popup) in new[]
        {
            (Consts.CurrencyTokens, ActionDeniedCurrency.SceneName), (Consts.CurrencyMonthlyCoins, "NotEnoughStarsPopup"),
            (Consts.CurrencySkipTicket, ActionDeniedCurrency.SceneName),
        })
        {
            Assert.True(IsShort(id));
            rig.WaitFor(popup);
            Assert.False(rig.Shows("free gift"));
            rig.Back();
            rig.WaitFor("HomePanel");
        }

        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheShortfallOfferComesOnceInTenMinutes()
    {
        using var rig = new GameRig(new() { Coins = 250 });
        foreach (var (pause, popup) in new[] { (0, "HomeOfferPopup"), (500, ActionDeniedCurrency.SceneName), (120, "HomeOfferPopup") })
        {
            rig.Run(pause, frame: 0.3);
            Assert.True(IsShort(Consts.CurrencyCoins, "ChooseTablePanel"));
            rig.WaitFor(popup, within: 5);
            rig.Back();
            rig.WaitFor("HomePanel");
        }
    }

    [Fact]
    public void AShortfallOfferThatIsSoldOutIsPassedOverUntilItIsBack()
    {
        using var rig = new GameRig(new() { Coins = 250 });
        rig.OpenOffer("shortfallOffer");
        rig.PayFor("shortfallCoins");
        foreach (var (hours, popup) in new[] { (1, ActionDeniedCurrency.SceneName), (24, "HomeOfferPopup") })
        {
            rig.WaitFor("HomePanel");
            rig.Skip(TimeSpan.FromHours(hours));
            rig.Run(5);
            Assert.True(IsShort(Consts.CurrencyCoins, "ChooseTablePanel"));
            rig.Run(2);
            Assert.Equal(popup, rig.Scene);
            rig.Back();
        }

        Assert.Empty(rig.Errors);
    }
}
