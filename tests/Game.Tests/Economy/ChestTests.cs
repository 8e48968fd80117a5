using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.Robots;
using Harbinet.Tests.Home;
using Harbinet.Tests.Store;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Economy;

public sealed class ChestTests
{
    static bool IsAnythingFlying => SceneManager.FindComponent<BaseCurrencyGained>() is not null;

    static ChestV2Context Chest(Action? redeemed = null) =>
        new(new ChestDataConfig(), Prizes.Of(("currency.coins", 300), ("currency.tokens", 2))) { RedeemAction = redeemed };

    [Fact]
    public void TheFreeChestOpensCardByCardAndItsCoinsFlyOnlyAfterTheRecap()
    {
        using var rig = new GameRig(new() { Coins = 500 });
        var storeButton = SceneManager.FindComponent<StoreButtonController>()!;
        Assert.Equal(1, storeButton.NotificationCount);
        rig.Click("store_menu_button");
        rig.WaitFor("StoreV3Panel");
        rig.RunUntil(() => rig.Shows("open chest"));
        rig.Run(1);
        rig.Click("open chest");
        rig.WaitFor(ChestV2Context.SceneName);

        rig.RunUntil(() => rig.Shows("Continue"), eachFrame: () =>
        {
            Assert.False(IsAnythingFlying);
            rig.Click("Tap to continue");
        });
        Assert.Equal("500", HomeRig.CoinCounter);
        rig.Click("Continue");
        rig.RunUntil(() => IsAnythingFlying, within: 1);
        rig.WaitFor("StoreV3Panel");
        Assert.NotEqual("500", HomeRig.CoinCounter);
        rig.AssertCounterShowsTheServersCoins();

        rig.RunUntil(() => rig.Shows("chest timer"));
        Assert.Equal((false, 0), (rig.Shows("open chest"), storeButton.NotificationCount));
        rig.Skip(TimeSpan.FromHours(4));
        rig.RunUntil(() => rig.Shows("open chest"), within: 2);
        rig.Run(1);
        rig.Click("open chest");
        rig.WaitFor(ChestV2Context.SceneName);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AWordOfAFormerMatchWaitsUntilTheChestHasBeenOpened()
    {
        using var rig = new GameRig();
        rig.Open(ChestV2Context.SceneName, Chest());
        new MissedMatchContext(new()).Show().Forget();
        rig.RunUntil(() => rig.Shows("Continue"), eachFrame: () => rig.Click("Tap to continue"));
        rig.Click("Continue");
        rig.WaitFor(MissedMatchContext.SceneName);
    }

    [Fact]
    public void AVideoTakesTwoHoursOffTheWaitOnceAndARestartRemembersIt()
    {
        using var rig = new GameRig(new() { Coins = 500, Size = (960, 540), Language = "French" });
        OpenStoreUntil("open chest");
        rig.Click("open chest");
        rig.WaitFor(ChestV2Context.SceneName);
        OpenStoreUntil("shorten chest");
        rig.Click("shorten chest");
        rig.RunUntil(() => !rig.Shows("shorten chest"), frame: 0.1);

        rig.Relaunch();
        OpenStoreUntil("chest timer");
        Assert.False(rig.Shows("shorten chest"));
        Assert.InRange((FreeChest.Date - rig.Server.Now).TotalMinutes, 118, 120);
        Assert.Empty(rig.Errors);

        void OpenStoreUntil(string shown)
        {
            rig.Open("StoreV3Panel");
            rig.RunUntil(() => rig.Shows(shown));
            rig.Run(1);
        }
    }

    [Fact]
    public void TheWaitForAChestOfAnotherComputerCanBeShortenedHere()
    {
        using var rig = Shopping.Shopper();
        rig.NewTwin().Buy(FreeChest.Id);
        rig.OpenStore();
        rig.Click("shorten chest");
        rig.RunUntil(() => !rig.Shows("shorten chest"), frame: 0.1);

        rig.Skip(TimeSpan.FromHours(2));
        rig.NewTwin().Buy(FreeChest.Id);
        rig.RunUntil(() => rig.Shows("shorten chest"), within: 5);
    }

    [Fact]
    public void AShorteningThatCantReachTheServerSaysSoAndStaysOnOffer()
    {
        using var rig = Shopping.Shopper();
        Shopping.Purchasing.Purchase(FreeChest.Id);
        rig.OpenStore();
        using var toasts = new Shopping.Toasts();
        rig.Line.Copies = message => message.Name == "Purchasing_StartPurchase" ? 0 : 1;
        rig.Click("shorten chest");
        rig.RunUntil(() => toasts.Shown.Contains("RequestError".GetLocalization()), within: 120, frame: 0.1);
        Assert.True(rig.Shows("shorten chest"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void HoweverItIsLeftAChestIsRedeemedOnceAndLetsTheGainsGo(bool byBackKey)
    {
        using var rig = new GameRig(new() { Coins = 500 });
        var redeemed = 0;
        rig.Open(ChestV2Context.SceneName, Chest(() => redeemed++));
        rig.Back();
        rig.Click("Skip all");
        rig.Run(2);
        Assert.Equal(2, rig.Find("Prizes").GetComponentsInChildren<ChestPrizeCard>().Length);
        Assert.Equal(2, SceneManager.ActiveScene.Roots.Sum(root => root.GetComponentsInChildren<ChestPrizeCard>().Length));

        if (byBackKey)
        {
            rig.Back();
        }
        else
        {
            rig.Click("Continue");
            rig.Click("Continue");
        }

        rig.WaitFor("HomePanel");
        Assert.Equal((1, false), (redeemed, ServiceLocator.CgaController.Wait));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void OnePrizeIsShownOnceAndSkippedPrizesAskForNothingMore()
    {
        using var rig = new GameRig(new() { Coins = 500 });
        rig.Open(ChestV2Context.SceneName, new ChestV2Context(new ChestDataConfig(), Prizes.Of(("currency.coins", 300))));
        rig.RunUntil(() => rig.Shows("Continue"), within: 5, eachFrame: () => Assert.False(rig.Shows("Skip all")));
        Assert.Single(SceneManager.ActiveScene.Roots.SelectMany(root => root.GetComponentsInChildren<ChestPrizeCard>()));
        rig.Click("Continue");
        rig.WaitFor("HomePanel", within: 5);

        rig.Open(ChestV2Context.SceneName, Chest());
        rig.Tap("Skip all");
        rig.WaitFor("HomePanel", within: 10);
    }

    [Fact]
    public void TheBackKeyInTheLastMomentOfTheClosingGoesBackOnlyOnce()
    {
        using var rig = new GameRig(new() { Coins = 500 });
        foreach (var moment in new[] { 0.95, 0.98, 1.0, 1.02 })
        {
            var isRedeemed = false;
            rig.Open("StoreV3Panel");
            rig.Open(ChestV2Context.SceneName, Chest(() => isRedeemed = true));
            rig.Tap("Skip all");
            rig.Click("Continue");
            rig.RunUntil(() => isRedeemed);
            rig.Run(moment);
            if (rig.Scene == ChestV2Context.SceneName)
                ServiceLocator.NavigationSystem.NavigateBackImmediate();
            rig.Run(2);
            Assert.Equal("StoreV3Panel", rig.Scene);
        }
    }

    [Fact]
    public void APacketWaitsForTheFirstTapAndLeadsToItsPopup()
    {
        using var rig = new GameRig(new() { Coins = 500 });
        var packet = new ChestDataConfig { containerType = ContainerType.Miscellaneous };
        rig.Open(ChestV2Context.SceneName, new ChestV2Context(packet, Chest().Prize) { AfterRedeemDestSceneName = "NotEnoughStarsPopup" });
        rig.Run(3);
        Assert.False(rig.Shows("Prize card"));

        rig.RunUntil(() => rig.Shows("Continue"), eachFrame: () => rig.Click("Tap to continue"));
        rig.Click("Continue");
        rig.WaitFor("NotEnoughStarsPopup");
        rig.Back();
        rig.WaitFor("HomePanel");
    }

    [Fact]
    public void AnEmojiIsAPrizeOnlyWhileItIsNotOwned()
    {
        using var rig = new GameRig(new() { Coins = 500 });
        Assert.Equal("emoji.211", Assert.Single(Prizes.Of(("emoji.200", 1), ("emoji.211", 1), ("emoji.9", 1)).Prizes).Id);
    }

    [Fact]
    public void AChestShowsAnEmojiThatReachesTheCollectionFirst()
    {
        using var rig = new GameRig();
        var chest = new ChestV2Context(new ChestDataConfig(), Prizes.Of(("emoji.211", 1)));
        rig.OnServer(player => player.Wallet.Grant([new() { id = "emoji.211", amount = 1 }], because: "test"));
        ServiceLocator.EmojiManager.GetEmojiCollection();
        rig.RunUntil(() => ServiceLocator.EmojiManager.CountOwnedEmoji() > 8, within: 5);
        rig.Open(ChestV2Context.SceneName, chest);
        rig.RunUntil(() => rig.Shows("Prize card"), within: 5);
    }

    [Fact]
    public void WhatIsWonWhileTheLineIsDownReachesTheCounter()
    {
        using var rig = new GameRig(new() { Coins = 500 });
        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.OnServer(player => player.Wallet.Add("coins", 250, "test"));
        rig.Run(1);
        rig.Line.IsDown = false;
        rig.RunUntil(() => HomeRig.CoinCounter == "750", within: 10);
    }
}
