using Harbinet.Economy;
using Harbinet.Store.Backend;
using static Harbinet.Store.Backend.StoreKit;

namespace Harbinet.Store;

/// <summary>The sections of the store, by the names that the server's containers ask for.</summary>
static class SectionTemplates
{
    const float HeaderHeight = 76;
    const float Gap = 16;

    /// <summary>The cards' pictures are drawn for larger ones than these.</summary>
    const float CardScale = 0.78f;

    [SceneTemplate("section_coins")]
    static Element Coins() =>
        Shelf([.. Enumerable.Range(0, 6).Select(order => Pack(order, $"store/coins-{order + 1}", isFeatured: order == 5))]);

    [SceneTemplate("section_tokens")]
    static Element Tokens() =>
        Shelf([.. Enumerable.Range(0, 6).Select(order => Pack(order, $"store/tokens-{order + 1}", isFeatured: order == 5))]);

    [SceneTemplate("section_exchange")]
    static Element Exchange() => Shelf(Pack(0, "store/coins-1"), Pack(1, "store/coins-2"), Pack(2, "store/coins-3", isFeatured: true));

    [SceneTemplate("section_chests")]
    static Element Chests() => Shelf(
        Chest(0, "bronze", "store_chest_small"), Chest(1, "silver", "store_chest_medium"), Chest(2, "gold", "store_chest_large"));

    [SceneTemplate("section_coupons")]
    static Element Coupons() => Heaps("icons/coupon-season");

    [SceneTemplate("section_stars")]
    static Element Stars() => Heaps("icons/monthly-coin");

    [SceneTemplate("section_tickets")]
    static Element Tickets() => Heaps("icons/express-ticket");

    /// <summary>The chest opens itself; its offer button is only there because every section has one.</summary>
    [SceneTemplate("section_free_chest")]
    static Element FreeChest() =>
        Offer(FreeChestSection.Build(), ForSale<OfferButton>(0, _ => Area())).Layout(height: FreeChestSection.Height);

    [SceneTemplate("section_video")]
    static Element Video() => Offer(DarkPlate(
        Picture("store/coins-1").Size(160, 130).At(new Vector2(0, 0.5f), 100),
        WhiteText("", 36, align: TextAlignment.CapitalLeft).OfferTitle().Fill(190, 76, 380, 20),
        ForSale<OfferButton>(0, sale => Area(
            RewardLine(sale, Text("", 30, Theme.Sun, align: TextAlignment.CapitalLeft)).Fill(190, 26, 380, 74),
            TealButton("", sale.Purchase, size: 36).PriceOf(sale).Size(300, 96).At(new Vector2(1, 0.5f), -182)))
    )).Layout(height: FreeChestSection.Height);

    /// <summary>A title on a thin line, and packs below it: three in a row upright, all in one row across.</summary>
    static Element Shelf(params Element[] packs) => Offer(
    [
        Header(WhiteText("", 34, shadow: Color.Hex("0B5461")).OfferTitle()),
        OfferTimer(170).At(new Vector2(1, 1), -93, -(HeaderHeight - 6) / 2),
        .. packs.Select((pack, place) => pack.Shaped((rect, isWide) => Place(rect, place, isWide ? packs.Length : 3, isWide))),
    ]).Shaped((rect, isWide) => rect.SceneObject.GetOrAdd<LayoutElement>().PreferredHeight =
        HeaderHeight + (isWide ? 1 : (packs.Length + 2) / 3) * (CardHeight(isWide) + Gap) - Gap);

    internal static Element Header(Element title) => SectionHeader(title).Top(HeaderHeight - 6);

    static float CardHeight(bool isWide) => isWide ? 282 : 304;

    static void Place(RectTransform card, int place, int columns, bool isWide)
    {
        var (row, column) = Math.DivRem(place, columns);
        (card.AnchorMin, card.AnchorMax) = (new Vector2((float)column / columns, 1), new Vector2((column + 1f) / columns, 1));
        var top = -HeaderHeight - row * (CardHeight(isWide) + Gap);
        card.OffsetMin = new Vector2(Gap * column / columns, top - CardHeight(isWide));
        card.OffsetMax = new Vector2(-Gap * (columns - 1 - column) / columns, top);
    }

    static Element Heaps(string icon) =>
        Shelf([.. Enumerable.Range(0, 3).Select(order => Card(order, icon, isFeatured: order == 2, Amount, Area(
            [.. Enumerable.Range(0, order + 1).Select(piece =>
                Icon(icon, 110).Turned((order / 2f - piece) * 16).At(new Vector2(0.5f), (piece - order / 2f) * 46))])))]);

    static Element Pack(int order, string picture, bool isFeatured = false) => Card(order, picture, isFeatured, Amount, Fitted(picture));

    static Element Chest(int order, string material, string nameKey) => Card(order, $"chests/{material}", isFeatured: order == 2, sale =>
    {
        (sale.division, sale.materialName) = ((DivisionMaterial)(order + 2), material);
        return WhiteText(nameKey.GetLocalization(), 32);
    }, Fitted($"chests/{material}").Fill(-14, 0, -14, -28));

    static Element Amount(OfferButton sale) => WhiteText("", 36).Do(label => sale.rewardVisualizers = [AmountOn(label)]);

    static Element Fitted(string picture) => Picture(picture).Fill().Out<Image>(static image => image.PreserveAspect = true);

    /// <summary>The whole card takes the press, since its button is low.</summary>
    static Element Card(int order, string picture, bool isFeatured, Func<OfferButton, Element> title, Element art) =>
        ForSale<OfferButton>(order, sale =>
        {
            var handler = sale.SceneObject.AddComponent<StoreCustomConfirmHandler>(it =>
                (it.purchaseButton, it.sprite) = (sale, Sprites.Get(picture)));
            return Area(Area(
                Picture(isFeatured ? "store/card-featured" : "store/card").Fill()
                    .Out<Image>(static card => card.PixelsPerUnitMultiplier = 1 / CardScale),
                Area(art).Fill(8, 94, 8, 64),
                title(sale).Top(46, 20, 28),
                Bonus(sale).At(new Vector2(1, 0), -40, 116),
                Limit(sale, WhiteText("", Theme.SmallestText, align: TextAlignment.CapitalLeft)).Bottom(28, 100, 24),
                TealButton("", handler.OnClick, size: 33).PriceOf(sale).Bottom(70, 20, 18).Flat()
            ).Named("Face")).Pressable(handler.OnClick);
        });

    static Element Bonus(OfferButton sale) => Picture("ui/badge").Size(92, 42).Containing(WhiteText("", 25).Fill(6, 2, 6, 0)).Do(pill =>
        sale.onPurchasableUpdated.AddListener(pack =>
        {
            var bonus = pack.GetProperties<PurchasableProperties>()?.bonus ?? 0;
            pill.SetActive(bonus > 0);
            pill.GetComponentInChildren<TextLabel>(includeInactive: true)!.Text = "+" + "percent".GetLocalization(bonus);
        }));

    /// <summary>Rounds a button's corners less, as befits a low one.</summary>
    static Element Flat(this Element button) =>
        button.Do(built => ((Image)built.GetComponent<Button>()!.TargetGraphic!).PixelsPerUnitMultiplier = 1.45f);
}
