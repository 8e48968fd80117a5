using Harbinet.Analytics;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.MiniGames;

/// <summary>What "NewPlinkoBuyCurrencyPopup" sells, and for which feature. All of it may stay unset.</summary>
public sealed class CurrencyPopupViewContext : ISceneContext
{
    /// <summary>
    /// The offers in their order, each with the content of its cell: an element with a <see cref="CurrencyPurchasableController"/>.
    /// </summary>
    public (PurchasableInstance Purchasable, Element Content)[] PurchasableAndSpriteArray { get; set; } = [];

    /// <summary>The popup counts down to it and closes with it.</summary>
    public DateTime EventExpirationDate { get; set; }

    public string? LocalizedTitle { get; set; }

    /// <summary>Opened after a purchase, with a <see cref="NewPlinkoPanelSceneContext"/>.</summary>
    public string? AfterPurchaseNavigationSceneName { get; set; }

    /// <summary>An element with a <see cref="NewPlinkoBallCellSectionController"/>, in place of the usual cell.</summary>
    public Element? OverrideCellSectionTemplate { get; set; }

    /// <summary>The same for offers that a video pays.</summary>
    public Element? OverrideVideoCellSectionTemplate { get; set; }

    public string? LocalizedBody { get; set; }

    public TextSpriteSheet? BodySpriteAsset { get; set; }

    public string? LocalizedFooter { get; set; }

    public TextSpriteSheet? FooterSpriteAsset { get; set; }

    /// <summary>Stands above the ribbon, or beside the offers when the window lies across; the room is 440 by 340.</summary>
    public Element? CustomTemplate { get; set; }

    public string? CustomExpirationDateLocalization { get; set; }

    public Feature Feature { get; set; }

    public Action<PurchasableInstance, TransactionResult>? OnPurchaseSuccess { get; set; }

    /// <summary>The offers with that tag that give this reward and nothing else, the smallest first, as far as there are cells.</summary>
    public static (PurchasableInstance, Element)[] OffersOf(string tag, string reward, Element[] cells) =>
        [.. Services.Get<ISorvelPurchasing>().GetPurchasablesCached(tag).Where(offer => offer.Rewards is [var only] && only.id == reward)
            .OrderBy(static offer => offer.Rewards[0].amount).Zip(cells)];
}
