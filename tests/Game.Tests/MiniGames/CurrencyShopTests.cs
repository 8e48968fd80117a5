using Harbinet.App;
using Harbinet.Economy;
using Harbinet.MiniGames;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.MiniGames;

public sealed class CurrencyShopTests : IDisposable
{
    readonly GameRig rig = new(new() { Player = static player => player.Wallet.Add("tokens", 500, "test") });

    public void Dispose() => rig.Dispose();

    [Fact]
    public void APurchaseLeadsBackAndTellsHowMuchWasBought()
    {
        var offers = Services.Get<ISorvelPurchasing>().GetContainerCached("exchange")!.Purchasables;
        string? bought = null;
        rig.Open(NewPlinkoCurrencyPopupViewController.SceneName, new CurrencyPopupViewContext
        {
            PurchasableAndSpriteArray =
                [.. offers.Select(static offer => (offer, HeapPurchasableController.Build("store/coins-2", "store_coins")))],
            LocalizedTitle = "Coins",
            AfterPurchaseNavigationSceneName = "HomePanel",
            OnPurchaseSuccess = (purchasable, _) => bought = purchasable.id,
        });
        rig.Run(1);
        var coins = Balances.Of("coins");

        rig.Click("buy " + offers[0].id);
        rig.Run(3);

        Assert.Equal((offers[0].id, "HomePanel"), (bought, rig.Scene));
        var told = Assert.IsType<NewPlinkoPanelSceneContext>(ScenesOmnibus.GetSceneContext("HomePanel"));
        Assert.Equal(Balances.Of("coins") - coins, told.PurchasedBall);
    }

    [Fact]
    public void ItClosesWithItsEvent()
    {
        rig.Open(NewPlinkoCurrencyPopupViewController.SceneName, new CurrencyPopupViewContext
        {
            LocalizedTitle = "Balls",
            EventExpirationDate = ServiceLocator.NowProvider.UtcNow.AddSeconds(8)
        });
        rig.Run(4);
        Assert.Equal(NewPlinkoCurrencyPopupViewController.SceneName, rig.Scene);
        rig.Run(8);
        Assert.Equal("HomePanel", rig.Scene);
    }
}
