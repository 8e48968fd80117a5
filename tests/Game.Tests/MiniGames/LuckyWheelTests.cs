using Harbinet.LuckyWheel;
using Harbinet.Server.Home;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Tests.Home;
using Harbinet.Tools;
using Zivazo;
using Zivazo.StoreV2;

namespace Harbinet.Tests.MiniGames;

public sealed class LuckyWheelTests : IDisposable
{
    GameRig rig = null!;

    public void Dispose() => rig.Dispose();

    [Fact]
    public void TheFreeSpinAloneSellsTheOfferOutAndThePopupStaysForItsPrize()
    {
        Begin(takesMoney: false);
        rig.Click("buy freeSpin");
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
    public void AFreeSpinThatWasTakenAndNeverSpunIsPlayedAtTheNextStart()
    {
        Begin(takesMoney: false);
        rig.Click("buy freeSpin");
        rig.RunUntil(() => Spins() == 1);
        rig.Relaunch();
        rig.WaitFor("HomeOfferPopup", within: 20);
        rig.Run(1);
        Assert.Equal(0, Spins());
        rig.WaitFor("HomePanel", within: 30);
        rig.Run(3);
        Assert.Equal("HomePanel", rig.Scene);
        Assert.Empty(rig.Errors);
    }

    void Begin(bool takesMoney, Action<Harbinet.Server.Caller>? prepare = null)
    {
        rig = new(new()
        {
            Server = server => server.Settings.allowTestPurchases = takesMoney,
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
