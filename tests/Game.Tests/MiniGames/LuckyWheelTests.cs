using Harbinet.LuckyWheel;
using Harbinet.Server.Home;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Tests.Home;
using Harbinet.Tools;
using Harbinet.Tools.RandomPlay;
using Zivazo;
using Zivazo.StoreV2;

namespace Harbinet.Tests.MiniGames;

public sealed class LuckyWheelTests : IDisposable
{
    GameRig rig = null!;

    public void Dispose() => rig.Dispose();

    [Fact]
    public void WithoutMoneySpinsCostTokensAndThePopupStaysForTheLastOnesPrize()
    {
        Begin(takesMoney: false, static player => player.Wallet.Add("tokens", 50, "test"));
        foreach (var spin in (string[])["freeSpin", "spin3", "spin1", "spin1"])
        {
            rig.Click("buy " + spin);
            rig.RunUntil(static () => ServiceLocator.CgaController.Wait);
            rig.RunUntil(static () => !ServiceLocator.CgaController.Wait);
            rig.Run(1);
        }

        rig.Click("buy spin1");
        rig.Run(4);
        Assert.Equal("HomeOfferPopup", rig.Scene);
        Assert.Single(rig.Active<LuckyWheelOfferDisplayer>());
        rig.Run(1, 1 / 30.0);
        rig.Back();
        Assert.Equal("HomeOfferPopup", rig.Scene);
        rig.WaitFor("HomePanel", within: 20);
        Assert.False(ServiceLocator.CgaController.Wait);
        Assert.Equal(0, Spins());
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void SpinsThatWereLeftOverArePlayedOnceWhenTheOfferOpens()
    {
        // As if the game had been killed between a purchase and its spins.
        Begin(takesMoney: true, static player => player.Wallet.Add("lucky_wheel_spin", 3, "test"));
        rig.Run(2);
        Assert.Equal(0, Spins());
        // Nothing has risen before the wheel comes to rest.
        Assert.All(rig.Active<LuckyWheelSliceController>(), static slice => Assert.Equal(1, slice.Slice!.LayerIndex));
        var coins = rig.ServerCoins();
        rig.RunUntil(static () => !ServiceLocator.CgaController.Wait);
        rig.Run(15);
        Assert.Equal((coins, 0), (rig.ServerCoins(), Spins()));
        rig.Back();
        Assert.Equal("HomePanel", rig.Scene);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ASpinThatTheLastWheelHasLeftLeavesTheFreeOneOnOffer()
    {
        Begin(takesMoney: true, static player => player.Wallet.Add("lucky_wheel_spin", 1, "test"));
        rig.Run(15);
        Assert.Equal(0, Spins());
        rig.Click("buy freeSpin");
        rig.Run(2);
        Assert.True(ServiceLocator.CgaController.Wait);
    }

    [Fact]
    public void AFreeSpinThatWasTakenAndNeverSpunIsPlayedAtTheNextStart()
    {
        Begin(takesMoney: false);
        rig.Click("buy freeSpin");
        rig.RunUntil(() => Spins() == 1);
        rig.Relaunch();
        rig.WaitFor("HomeOfferPopup", within: 20);
        rig.Run(1);
        Assert.Equal(0, Spins());
        rig.RunUntil(static () => !ServiceLocator.CgaController.Wait);
        rig.Run(1);
        rig.Back();
        rig.Run(3);
        Assert.Equal("HomePanel", rig.Scene);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ADoubleClickInASlowFramePlaysLeftoverSpinsOnce()
    {
        Begin(takesMoney: true);
        rig.Back();
        rig.OnServer(static player => player.Wallet.Add("lucky_wheel_spin", 3, "test"));
        rig.Run(2);
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(0.4);
        var icon = Reach.Pressables().Find(static target =>
            target.Name == "offer icon" && target.Object.Transform.IsChildOf(SceneManager.FindObject("offer1")!.Transform));
        for (var half = 0; half < 2; half++)
        {
            icon.Click();
            rig.Step(0.1);
        }

        rig.Run(2);
        Assert.Equal(0, Spins());
        Assert.True(ServiceLocator.CgaController.Wait);
        Assert.Empty(rig.Errors);
    }

    void Begin(bool takesMoney, Action<Harbinet.Server.Caller>? prepare = null)
    {
        rig = new(new()
        {
            Server = server =>
            {
                server.Settings.allowTestPurchases = takesMoney;
                // The offer for newcomers would stand in the wheel's place.
                server.Catalogue.Edit("store", static store =>
                    store["containers"]!.AsArray()
                        .Single(static container => (string?)container!["id"] == "welcomeOffer")!["enabled"] = false);
            },
            Player = player =>
            {
                player.Data.Set(FirstSteps.Key, "[]");
                player.Data.Set("tableUnlockPoints", 60);
                prepare?.Invoke(player);
            },
        });
        rig.Open("HomeOfferPopup", new HomeOfferSceneContext(Services.Get<ISorvelPurchasing>().GetContainerCached("luckyWheel")));
        rig.Run(1);
    }

    long Spins() => rig.OnServer(static player => player.Wallet.Balance("lucky_wheel_spin"));
}
