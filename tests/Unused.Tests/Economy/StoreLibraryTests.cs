using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Ui.Gallery;
using Zivazo;
using static Harbinet.Tests.Store.Shopping;

namespace Harbinet.Tests.Economy;

public sealed class StoreLibraryTests
{
    public StoreLibraryTests() => UnusedScenes.Register();

    [Fact]
    public void TheLibrarysPopupSellsAndTellsOfItWhenItIsLeft()
    {
        using var rig = Shopper();
        rig.Open("GalleryOfferLibraryPanel");
        rig.Run(1);
        rig.Press(Key.Enter);
        rig.Run(1);
        Assert.False(rig.Shows("confirm"), "Enter buys nothing.");
        rig.Click("buy");
        rig.WaitForSheet();
        rig.Press(Key.Enter);
        rig.Run(1.5);
        Assert.True(rig.Find("buy").GetComponent<Button>()!.Interactable, "Nor does it on the sheet.");
        rig.Click("buy");
        rig.WaitForSheet();
        rig.Click("confirm");
        rig.Run(1.5);
        Assert.False(rig.Find("buy").GetComponent<Button>()!.Interactable);
        rig.Click("leave");
        Assert.Contains("The offer was left after a purchase.", rig.Logged);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void TheSectionStoreBuysThroughItsThreeCallsAndKeepsCount()
    {
        using var rig = Shopper(tokens: 10);
        rig.Open("GallerySectionStorePanel");
        rig.Run(1.5);
        rig.Click("next offer");
        rig.Run(1);
        rig.PayFor("dailyDeal");
        rig.Click("buy freeChest");
        rig.Run(1.5);
        var coins = Balances.Of("coins");
        rig.Find("buy exchange1").GetComponent<Button>()!.OnClick.Invoke();
        rig.Run(1);

        var director = ServiceLocator.StoreDirector;
        director.Initialize();
        Assert.Equal([1, 1, 1], new[] { "dailyDeal", "freeChest", "exchange1" }.Select(director.GetNumPurchase));
        Assert.Null(director.FindPendingPurchase("dailyDeal"));
        Assert.Equal(coins + 600, Balances.Of("coins"));
        rig.Skip(TimeSpan.FromHours(25));
        director.Initialize();
        Assert.Equal(0, director.GetNumPurchase("dailyDeal"));
        Assert.Empty(rig.Errors);
    }
}
