using Harbinet.Store.Backend;
using Harbinet.Store.OfferTool.Display;
using Zivazo.StoreV2;
using static Harbinet.Store.Backend.StoreKit;

namespace Harbinet.Store;

/// <summary>The popups of offers that sell one bundle, or one of three.</summary>
static class OfferTemplates
{
    /// <summary>Below the ribbon, the line and the timer.</summary>
    const float ContentTop = 226;

    /// <summary>Named after their floors. An offer that names none shows the first.</summary>
    static readonly string[] chefs = ["brasserie", "creperie", "pizzeria", "fishbar", "grill", "patisserie"];

    [SceneTemplate("offer_welcome")]
    static Element Welcome() =>
        Single<OfferButton>("store/offer-starter", "offer_welcome_line", static sale => sale.division = (DivisionMaterial)4);

    [SceneTemplate("offer_coins")]
    static Element Coins() => Single<OfferButton>("store/coins-4", "offer_coins_line");

    [SceneTemplate("offer_tickets")]
    static Element Tickets() => Single<OfferButton>("icons/express-ticket", "offer_tickets_line");

    [SceneTemplate("offer_fever")]
    static Element Fever() => Single<OfferButton>("notices/coin-fever", "offer_fever_line");

    static ChefArgs ChefOf(string floor) => new(floor, Sprites.Get("icons/ingredients"), floor);

    [SceneTemplate("offer_chef")]
    static Element Chef() => Single<StoreChefOfferConfiguration>("home/offer-icon-chef", "offer_chef_line", static sale =>
    {
        (sale.config, sale.chefTransform) = (new(ChefOf(""), [.. chefs.Select(ChefOf)]), sale.Transform);
        // Beside the price, where he covers nothing.
        (sale.chefOffset, sale.chefScale) = (new(-392, -167), new(0.5f));
    });

    [SceneTemplate("offer_upsell")]
    static Element Upsell() => Paper("store/offer-treasure", "offer_upsell_line", new(972, 920), new(1100, 920), WideRow(Theme.ButtonGap,
        Area(ForSale<OfferButton>(0, sale => Package(sale, "store/coins-2", Area()))),
        Area(ForSale<UpsellOffer>(1, sale => Package(sale, "store/coins-4", Comparison(sale)))),
        Area(ForSale<UpsellOffer>(2, sale => Package(sale, "store/coins-6", Area(Comparison(sale), Total()))))));

    /// <summary>An offer's paper, with its picture above it or, across, at its left.</summary>
    internal static Element Paper(string picture, string lineKey, Vector2 upright, Vector2 wide, Element content) =>
        Offer(PopupFrame.Around(
            Area(
                Area(
                    Picture("ui/rays", Color.White.WithAlpha(0.4f)).Size(1100, 1100).At(new Vector2(0.5f)),
                    Picture("ui/glow").Size(760, 620).At(new Vector2(0.5f)),
                    Picture(picture).Fill().Out<Image>(static image => image.PreserveAspect = true)
                ).Size(600, 400).In(new(0.5f, 1, 0, 210), new(0, 0.5f, -300, 0, 0.95f)),
                PopupPanel("", static () => { }, false,
                    Text(lineKey.GetLocalization(), 30, Theme.Muted).Top(44, 92, 60),
                    OfferTimer(320, "offer_ends_in").At(new Vector2(0.5f, 1), 0, -178),
                    Area(content).Fill(Theme.PanelPadding, 50, Theme.PanelPadding, ContentTop)
                ).Do(paper =>
                {
                    paper.Find("title")!.Adjust(static title => title.OfferTitle());
                    var close = paper.Find("close")!.GetComponent<Button>()!;
                    close.OnClick.AddListener(() => paper.GetComponentInParent<OfferContainerController>()?.OnBackBehaviour());
                    foreach (var step in paper.GetComponentsInChildren<CrazyOffer>(includeInactive: true))
                        step.backButtons = [close];
                })),
            () => ScreenShape.IsLandscape ? new(wide, 160, 290) : new(upright, 490)));

    static Element Single<T>(string picture, string lineKey, Action<T>? setUp = null) where T : OfferButton, new() =>
        Paper(picture, lineKey, new(972, 780), new(972, 780), ForSale<T>(0, sale => Area(
            Stage("plum", Fill(Theme.Night.WithAlpha(0.5f)).Bottom(104), Row(0, Reward(sale), Reward(sale), Reward(sale)).Fill(top: 60))
                .Fill(bottom: 160)
                .Do(stage => stage.AddComponent<OfferBackgroundHandler>(it => it.image = stage.Find("ground")!.GetComponent<Image>()!)),
            DiscountBurst(sale, 160).At(Vector2.One, -60, -20),
            Row(16,
                OldPrice(sale, Theme.Muted).Layout(200, 60),
                SunButton("", () => sale.Press(() => (Sprites.Get(picture), lineKey.GetLocalization())), size: Theme.MainButtonText)
                    .PriceOf(sale).Layout(480, 126)
            ).Bottom(126)
        ).Do(_ => setUp?.Invoke(sale))));

    static Element Reward(OfferButton sale) => RewardTile(sale, 166, WhiteText("", 48));

    static Element Package(OfferButton sale, string picture, Element argument) => Area(
        Picture(sale.order == 2 ? "ui/well-chosen" : "ui/well").Fill(),
        Picture(picture).Top(190, 14, 8).Out<Image>(static image => image.PreserveAspect = true),
        sale.order == 0
            ? Text("offer_upsell_base".GetLocalization(), 28, Theme.Muted, wrap: true).Top(70, 206, 14)
            : Text("offer_upsell_plus".GetLocalization(), 30, Theme.Ink, FontWeight.ExtraBold, wrap: true).Top(70, 206, 14),
        RewardLine(sale, Text("", 40, weight: FontWeight.ExtraBold)).Top(56, 280, 12),
        RewardLine(sale, Text("", 40, weight: FontWeight.ExtraBold)).Top(56, 340, 12),
        Area(argument).Bottom(110, 126, 10),
        (sale.order == 2 ? SunButton("", sale.Purchase) : TealButton("", sale.Purchase)).PriceOf(sale).Bottom(104, 16, 14),
        sale.order == 0 ? Area() : Picture("ui/score-medal").Size(76, 76).At(new Vector2(0, 1), -Theme.ButtonGap / 2, -104)
            .Containing(Icon("glyphs/plus", 40, Theme.Gain)));

    static Element Comparison(UpsellOffer sale) => Text("", 27, Theme.Gain, FontWeight.ExtraBold).Top(48)
        .Out<TextLabel>(label =>
            sale.compares = [new() { extraText = label, purchasable1Index = sale.order - 1, purchasable2Index = sale.order }]);

    static Element Total() => Area(StruckPrice(Theme.Muted).At(new Vector2(0.5f, 0), 0, 28)).Do(built =>
        built.AddComponent<AdvancedUpsellTotalCostDisplayer>(it =>
            (it.discountObj, it.discountVisualizer) = (built.Transform.GetChild(0).SceneObject, PriceOn(built))));
}
