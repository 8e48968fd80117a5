using Harbinet.Store.Backend;
using static Harbinet.Store.Backend.StoreKit;

namespace Harbinet.Store;

/// <summary>The offers in the store's carousel: a banner upright, a card across.</summary>
static class CarouselTemplates
{
    [SceneTemplate("carousel_starter")]
    static Element Starter() => Banner("store/offer-starter", "plum");

    [SceneTemplate("carousel_luck")]
    static Element Luck() => Banner("store/coins-4", "teal");

    [SceneTemplate("carousel_treasure")]
    static Element Treasure() => Banner("store/offer-treasure", "plum");

    static Element Banner(string picture, string ground) => Offer(PaperPanel(
        Stage(ground,
            Picture("ui/rays", Color.White.WithAlpha(0.3f)).Size(900, 900).In(new(0.27f, 0.5f), new(0.5f, 0.45f)),
            Picture(picture).Size(420, 280).Out<Image>(static image => image.PreserveAspect = true)
                .In(new(0.27f, 0.48f), new(0.5f, 0.44f, Scale: 0.8f))
        ).Shaped(static (stage, isWide) => stage.Stretch(14, isWide ? 124 : 20, 14, 14)),
        Aligned(WhiteText("", 46).OfferTitle()).Size(440, 60).In(new(0.49f, 1, 220, -66), new(0.5f, 1, 0, -56, 0.9f)),
        OfferTimer(170).In(new(0.49f, 0, 85, 134), new(0.5f, 1, 0, -108)),
        ForSale<OfferButton>(0, sale => Area(
            Aligned(Row(30, Reward(sale), Reward(sale), Reward(sale))).Size(440, 50).In(new(0.49f, 1, 220, -132), new(0.5f, 0, 0, 164)),
            DiscountBurst(sale).In(new(0, 1, 76, -66), new(1, 1, -76, -140, 0.8f)),
            OldPrice(sale, Color.White).In(new(0.49f, 0, 85, 78), new(0, 0, 104, 72))
                .Shaped(static (price, isWide) =>
                    price.GetComponentInChildren<TextLabel>(includeInactive: true)!.Color = isWide ? Theme.Muted : Color.Hex("E3D3F5")),
            Limit(sale, WhiteText("", Theme.SmallestText, FontWeight.Bold)).Size(130, 30).In(new(0.49f, 0, 322, 44), new(0, 1, 88, -150)),
            SunButton("", sale.Purchase, size: 46).PriceOf(sale).Size(270, 100).In(new(0.49f, 0, 322, 110), new(1, 0, -166, 68))))
    ));

    static Element Reward(OfferButton sale) => RewardLine(sale, WhiteText("", 38));

    /// <summary>At the left beside the picture, in the middle above or below it.</summary>
    static Element Aligned(Element line) => line.Shaped(static (rect, isWide) =>
    {
        rect.GetComponent<TextLabel>()?.Alignment = isWide ? TextAlignment.CapitalCenter : TextAlignment.CapitalLeft;
        rect.GetComponent<LayoutGroup>()?.ChildAlignment = isWide ? ChildAlignment.MiddleCenter : ChildAlignment.MiddleLeft;
    });
}
