using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.OfferTool.Display;

namespace Harbinet.Store.Backend;

/// <summary>The parts that whatever sells something is made of. Those that take a button hand themselves to it.</summary>
public static class StoreKit
{
    /// <summary>A purchase is dear from so much of a currency on.</summary>
    const long Dear = 30;

    /// <summary>Makes a button of the kit buy when it is pressed, with the price as its label. Whoever can't pay it is helped.</summary>
    /// <param name="asked">What is bought, for the question before a dear purchase. Before money is spent, the billing asks.</param>
    public static Element Selling(
        this Element button, Action<PurchaseButtonV2>? setUp = null, Func<(Sprite? Picture, string Words)>? asked = null) =>
        button.OnlyByClick().Do(built =>
    {
        var seller = built.AddComponent<PurchaseButtonV2>(it =>
        {
            it.costVisualizers = [PriceOn(built)];
            setUp?.Invoke(it);
        });
        built.GetComponent<Button>()!.OnClick.AddListener(() => seller.Press(asked));
    });

    /// <summary>Whoever can't pay is helped, and a dear purchase asks first where it is said what is bought.</summary>
    public static void Press(this PurchaseButtonV2 seller, Func<(Sprite? Picture, string Words)>? asked)
    {
        if (seller.LacksFunds())
            return;
        if (asked is not null && seller.Purchasable?.Costs.Any(static cost => cost.IsCurrency() && cost.amount >= Dear) == true)
            StoreConfirmPopupController.Ask(seller, asked());
        else
            seller.Purchase();
    }

    /// <summary>Lets the first label in an object show a price.</summary>
    public static PurchasableCostVisualizer PriceOn(SceneObject shown)
    {
        var label = shown.GetComponentInChildren<TextLabel>(includeInactive: true)!;
        return label.SceneObject.AddComponent<PurchasableCostVisualizer>(it =>
            (it.text, it.showIcon, it.reverseElementsOnFormat) = (label, true, true));
    }

    /// <summary>Lets the first label in an object show how much a reward is.</summary>
    public static PurchasableRewardVisualizer AmountOn(SceneObject shown, bool withIcon = false) =>
        shown.AddComponent<PurchasableRewardVisualizer>(it =>
        {
            it.text = shown.GetComponentInChildren<TextLabel>(includeInactive: true);
            it.showIcon = withIcon;
            it.reverseElementsOnFormat = true;
        });

    /// <summary>The root of an offer's template. It wakes when all in it is built, so that the parts find the offer around them.</summary>
    public static Element Offer(params Element[] children) => parent =>
    {
        var root = SceneObject.Rect("Offer", parent, active: false);
        root.RectTransform!.Stretch();
        root.AddComponent<OfferContainer>();
        root.Transform.Build(children);
        root.SetActive(true);
        return root;
    };

    /// <summary>What belongs to the purchasable at this place of the container. It is hidden until it has got one.</summary>
    public static Element ForSale<T>(int order, Func<T, Element> content) where T : OfferButton, new() => parent =>
    {
        var root = SceneObject.Rect($"sale{order + 1}", parent, active: false);
        root.RectTransform!.Stretch();
        content(root.AddComponent<T>(it => (it.order, it.turnOffIfNotAvailable) = (order, false)))(root.Transform);
        return root;
    };

    /// <summary>A button of the kit that shows the seller's price, and can't be pressed while that isn't on sale.</summary>
    public static Element PriceOf(this Element button, OfferButton seller) => button.OnlyByClick().Do(built =>
    {
        var press = built.GetComponent<Button>()!;
        seller.costVisualizers = [PriceOn(built)];
        seller.OnPurchasableUpdated += purchasable => built.Name = "buy " + purchasable.id;
        seller.onAvailable.AddListener(() => press.Interactable = true);
        seller.onNotAvailable.AddListener(() => press.Interactable = false);
    });

    /// <summary>The seller's next reward as a picture with its amount below.</summary>
    public static Element RewardTile(OfferButton seller, float size, Element label) => Area(
        Area().With<Image>(static image => (image.PreserveAspect, image.RaycastTarget) = (true, false)).Top(size),
        label.Bottom(size * 0.42f)
    ).Layout(size * 1.55f, size * 1.48f).Do(built =>
    {
        var reward = AmountOn(built);
        reward.image = built.GetComponentInChildren<Image>(includeInactive: true);
        reward.currencySprites = new();
        reward.keepsImageSize = true;
        seller.rewardVisualizers = [.. seller.rewardVisualizers, reward];
    });

    /// <summary>The seller's next reward as its icon and amount in one line.</summary>
    public static Element RewardLine(OfferButton seller, Element label) =>
        label.Do(built => seller.rewardVisualizers = [.. seller.rewardVisualizers, AmountOn(built, withIcon: true)]);

    public static Element DiscountBurst(OfferButton seller, float size = 130) => Icon("store/burst", size).Turned(-10)
        .Containing(WhiteText("", size * 0.23f, shadow: Color.Hex("99291B")).Fill(size * 0.17f, 4, size * 0.17f, 0)
            .Out<TextLabel>(label => seller.discountAmountText = label))
        .Do(built => (seller.discountAmountObj, seller.discountAmountFormat) = (built, "−" + "percent".GetLocalization()));

    public static Element OldPrice(OfferButton seller, Color ink) =>
        StruckPrice(ink).Do(built => (seller.discountObj, seller.discountVisualizer) = (built, PriceOn(built)));

    public static Element StruckPrice(Color ink) =>
        Area(Text("", 36, ink), Picture("store/strike").Size(140, 24).Turned(6).At(new Vector2(0.5f))).Size(170, 50);

    /// <summary>How many are left, where the purchasable has a limit.</summary>
    public static Element Limit(OfferButton seller, Element label) => label.Named("limit").Do(built =>
    {
        seller.limitObj = built;
        seller.limitText = built.GetComponentInChildren<TextLabel>(includeInactive: true);
        seller.preLimitLocalizationKey = "store_left";
    });

    /// <summary>Gives the first label in the element the title of the offer around it.</summary>
    public static Element OfferTitle(this Element label) =>
        label.Do(built =>
            built.AddComponent<OfferTitleHandler>(it => it.titleText = built.GetComponentInChildren<TextLabel>(includeInactive: true)));

    /// <summary>The time that the offer around it has left; absent when it has no end.</summary>
    public static Element OfferTimer(float width, string sentenceKey = "") => Area(
        Picture("ui/pill-dark").Fill().Containing(
            Area(IconAndText("glyphs/clock", 26, Theme.Sun, Text("", 26, Theme.Sun).Named("time left"), gap: 8)).Fill(14, 0, 10, 0))
    ).Size(width, 48).Do(built => built.AddComponent<OfferTimerDisplayer>(it =>
    {
        (it.timerContainer, it.timerText) =
            (built.Transform.GetChild(0).SceneObject, built.GetComponentInChildren<TextLabel>(includeInactive: true)!);
        it.timerController = built.AddComponent<TimerController>(timer =>
            (timer.timeFormat, timer.preTimerSentence) = (TimeFormatType.Adaptive4Numbers, sentenceKey));
    }));
}
