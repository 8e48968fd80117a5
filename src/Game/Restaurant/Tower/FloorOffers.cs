using Harbinet.Store.Backend;

namespace Harbinet.Restaurant;

/// <summary>The plates on which the next floor is for sale.</summary>
static class FloorOffers
{
    public static Element UpperInfo() => Driven<FloorUpperInfo>(static sale => Locked(sale));

    public static Element UpperInfoOfEvent() => Driven<FloorUpperInfoEvent>(static sale => Area(Locked(sale),
        EventFlag(it => (sale.previousDishNumber, sale.currentDishNumber, sale.timerText) = it).Do(built => sale.flag = built)))
        .Out<FloorUpperInfoEvent>(static sale => sale.timer = EventTimer(sale, sale.OnTimerEnded));

    public static Element UnlockedAndBuyable() => Driven<FloorUnlockedAndBuyable>(static sale => Area(
        Offer(sale,
            IconAndText(
                "glyphs/clock", 28, Theme.Sun, Text("", 27, Theme.Sun).Out<TextLabel>(label => sale.timeForBuildingFloorText = label)),
            SunButton("", size: 38).Named("build floor").Selling(it =>
            {
                sale.purchaseWithoutIapp = Quiet(it);
                it.OnPurchaseSuccess += sale.BuyFloorWithCurrency;
            }, sale.Asked),
            TealButton("", size: 38).Named("open at once").Selling(it =>
            {
                sale.purchaseWithIapp = Quiet(it);
                it.OnPurchaseSuccess += sale.FloorBuyCompletedSuccess;
            }, sale.Asked)),
        EventFlag(it => (sale.previousDishNumber, sale.currentDishNumber, sale.timerText) = it).Do(built => sale.flag = built)))
        .Out<FloorUnlockedAndBuyable>(static sale => sale.timerController = EventTimer(sale, sale.OnTimerEnded));

    /// <summary>The price of building can be read, but not paid yet.</summary>
    static Element Locked(FloorUpperInfo sale) => Offer(sale,
        IconAndText("home/menu-cloche", 34, null, Text("", 27, Theme.Sun).Out<TextLabel>(label => sale.missingDishesNumberText = label)),
        CreamButton("", size: 38).Named("locked price").Selling(it => (sale.tokensUnlockCost = it).turnOffIfNotAvailable = false)
            .Out<Button>(static button => button.Interactable = false),
        Area(TealButton("", size: 38).Fill().Named("open at once").Selling(it =>
        {
            sale.purchaseButton = Quiet(it);
            it.OnPurchaseSuccess += sale.FloorBuyCompletedSuccess;
        }, sale.Asked)).Do(built => sale.inAppPurchaseContainer = built));

    static Element Offer(FloorSale sale, Element line, Element build, Element atOnce) => Area(
        DarkPlate(),
        WhiteText("", 36).Box(24, 28, 504, 52).Out<TextLabel>(label => sale.floorNumberAndTitleText = label),
        line.Box(24, 98, 504, 44),
        Text("food_palace_build".GetLocalization(), Theme.SmallestText, Theme.Mist).Box(26, 170, 240, 32),
        Text("food_palace_open_now".GetLocalization(), Theme.SmallestText, Theme.Mist).Box(286, 170, 240, 32),
        build.Box(26, 212, 240, 98),
        atOnce.Box(286, 212, 240, 98)
    ).Box(228, 80, 552, 346).Named("floor offer");

    static Element EventFlag(Action<(TextLabel Before, TextLabel Now, TextLabel Time)> take) =>
        Picture("restaurant/event-flag").Box(792, 0, 192, 240).Named("event flag").Containing(
            WhiteText("food_palace_dishes".GetLocalization(), 26).Box(16, 22, 160, 36),
            WhiteText("", 32, FontWeight.Bold, color: Color.White.WithAlpha(0.75f)).Box(26, 68, 60, 50).Named("before"),
            Picture("store/strike").Box(28, 84, 56, 16),
            WhiteText("", 52).Box(92, 62, 70, 62).Named("now"),
            Picture("ui/pill-dark").Box(22, 130, 148, 42).Containing(Text("", 22, Theme.Sun).Fill(8, 2, 8, 0).Named("time"))
        ).Do(built =>
        {
            take((Label("before"), Label("now"), Label("time")));

            TextLabel Label(string name) => built.Find(name)!.GetComponent<TextLabel>()!;
        });

    static TimerController EventTimer(Component part, Action ended) => part.SceneObject.AddComponent<TimerController>(it =>
    {
        it.timeFormat = TimeFormatType.Adaptive4Numbers;
        it.OnEndTimer.AddListener(ended);
    });

    /// <summary>The tower says itself what was bought.</summary>
    static PurchaseButtonV2 Quiet(PurchaseButtonV2 seller)
    {
        (seller.feature, seller.defaultSuccessToastKey, seller.customSuccessToastKey) = (Analytics.Feature.FoodPalace, false, "");
        return seller;
    }
}
