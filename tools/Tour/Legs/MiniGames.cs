using Harbinet.Engine;
using Harbinet.MiniGames;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.Tools.Touring;

/// <summary>The shop in which events sell what they are played with, here with coins.</summary>
sealed class CurrencyShop : Leg
{
    public override void Walk(Tourist you, GameRig rig)
    {
        var offers = Services.Get<ISorvelPurchasing>().GetContainerCached("exchange")!.Purchasables;
        you.Open(NewPlinkoCurrencyPopupViewController.SceneName, new CurrencyPopupViewContext
        {
            PurchasableAndSpriteArray =
                [.. offers.Append(offers[0]).Select(static (offer, place) => (offer, HeapPurchasableController.Build($"plinko/balls-{place + 1}", "shop_balls")))],
            LocalizedTitle = "shop_more_balls".GetLocalization(),
            LocalizedBody = "shop_no_balls".GetLocalization(),
            LocalizedFooter = "shop_balls_lapse".GetLocalization(),
            CustomTemplate = Icon("plinko/event", 330).At(new(0.5f)),
            EventExpirationDate = ServiceLocator.NowProvider.UtcNow.AddHours(76),
        }).See("shop").Back();
    }
}
