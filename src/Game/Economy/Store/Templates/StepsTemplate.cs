using Harbinet.Store.Backend;
using Harbinet.Store.OfferTool.Display;
using static Harbinet.Store.Backend.StoreKit;

namespace Harbinet.Store;

/// <summary>The popup of an offer in steps: a ladder that runs down when upright, and to the right when across.</summary>
static class StepsTemplate
{
    const int Steps = 5;
    const float Gap = 8;

    /// <summary>The room of the marks and their line.</summary>
    const float Rail = 100;

    [SceneTemplate("offer_steps")]
    static Element Ladder() => OfferTemplates.Paper("store/offer-treasure", "offer_trail_line", new(972, 1330), new(1300, 900), Area(
        [.. Enumerable.Range(0, Steps)
            .Select(order => ForSale<CrazyOffer>(order, Step).Shaped((rect, isWide) => Place(rect, order, isWide)))]
    ).Do(ladder =>
    {
        var steps = ladder.GetComponentsInChildren<CrazyOffer>(includeInactive: true);
        foreach (var (before, step) in steps.Zip(steps.Skip(1)))
        {
            step.previousCrazyStep = before;
            before.OnPurchasableUpdated += step.OnPreviousOfferPurchasableUpdated;
            // A step's hand and line reach into the next one, and must lie over it.
            step.Transform.SetAsFirstSibling();
        }
    }));

    static void Place(RectTransform step, int order, bool isWide)
    {
        var (from, to) = ((float)order / Steps, (order + 1f) / Steps);
        (step.AnchorMin, step.AnchorMax) =
            isWide ? (new Vector2(from, 0), new Vector2(to, 1)) : (new Vector2(0, 1 - to), new Vector2(1, 1 - from));
        step.OffsetMin = step.OffsetMax = Vector2.Zero;
    }

    static Element Step(CrazyOffer step)
    {
        var (done, current, later) = (step.onPurchased, step.onPurchasable, step.onBlocked);
        // The tick says that it is bought; a toast would cover the next step.
        (step.defaultSuccessToastKey, step.customSuccessToastKey) = (false, "");
        return Area(
            step.order == Steps - 1 ? Area() : Area(Line(Color.Hex("DCC79F")), While(done, Line(Theme.Mint))),
            Area(
                While(done, Picture("ui/step-done")),
                While(current, Picture("ui/step-current")
                    .Containing(Text($"{step.order + 1}", 32, Theme.OnSun, FontWeight.ExtraBold).Fill(bottom: 4))),
                While(later, Picture("ui/step-later").Containing(WhiteText($"{step.order + 1}", 32).Fill(bottom: 4)))
            ).Size(80, 84).In(new(0, 0.5f, 40), new(0.5f, 1, 0, -42)),
            Area(
                Picture("ui/well").Fill(),
                While(current, Picture("ui/well-chosen").Fill()),
                Area(Reward(step).In(new(0, 0.5f, 100), new(0.5f, 1, 0, -96)), Reward(step).In(new(0, 0.5f, 260), new(0.5f, 1, 0, -262)))
                    .With<CanvasGroup>(rewards => OnEachState(state => rewards.Alpha = state == done ? 0.5f : 1)),
                Area(
                    While(done, Collected()),
                    While(current, SunButton("", step.Purchase).PriceOf(step).Fill()),
                    While(later, Locked(step)),
                    Hand(step)
                ).Size(260, 112).In(new(1, 0.5f, -158), new(0.5f, 0, 0, 72, 0.8f))
            ).Shaped(static (well, isWide) => well.Stretch(isWide ? Gap : Rail, isWide ? 0 : Gap, isWide ? Gap : 0, isWide ? Rail : Gap)),
            Area().Hidden().With<BackBlocker>().Do(blocker => step.backBlocker = blocker));

        Element While(SceneEvent shownIn, Element part) => part.Do(built => OnEachState(state => built.SetActive(state == shownIn)));

        void OnEachState(Action<SceneEvent> show)
        {
            foreach (var state in new[] { done, current, later })
                state.AddListener(() => show(state));
        }
    }

    static Element Collected() =>
        IconAndText(
            "glyphs/check", 28, Theme.Gain, Text("offer_collected".GetLocalization(), 30, Theme.Gain, FontWeight.ExtraBold), gap: 8);

    /// <summary>From below this step's mark to the next one.</summary>
    static Element Line(Color color) => Fill(color).Shaped(static (line, isWide) =>
    {
        (line.AnchorMin, line.AnchorMax) =
            isWide ? (new Vector2(0.5f, 1), new Vector2(1.5f, 1)) : (new Vector2(0, -0.5f), new Vector2(0, 0.5f));
        (line.SizeDelta, line.AnchoredPosition) =
            isWide ? (new Vector2(-70, 14), new Vector2(0, -42)) : (new Vector2(14, -72), new Vector2(40, 0));
    });

    /// <summary>Its amount as a number, since words have no room there.</summary>
    static Element Reward(CrazyOffer step) => RewardTile(step, 100, Text("", 36, weight: FontWeight.ExtraBold)).Size(155, 148)
        .Out<PurchasableRewardVisualizer>(static reward => reward.forceNumericQuantity = true);

    /// <summary>It looks disabled, and says why when it is pressed.</summary>
    static Element Locked(CrazyOffer step) => Picture("ui/button-cream-disabled").Fill().Named($"locked{step.order + 1}")
        .Containing(IconAndText("glyphs/lock", 36, Color.Hex("7D7566"), Text("", 38, Color.Hex("7D7566"), FontWeight.ExtraBold), 10)
            .Fill(16, 6, 16, 0))
        .Pressable()
        .Do(built =>
        {
            built.AddComponent<ToastMessageVisualizer>(it =>
                (it.button, it.messageLocalizationId) = (built.GetComponent<Button>()!, "offer_step_locked"));
            var price = PriceOn(built);
            step.onPurchasableUpdated.AddListener(purchasable => price.Visualize(purchasable, purchasable.Costs.FirstOrDefault()));
        });

    static Element Hand(CrazyOffer step) => Picture("hosts/hand-cursor").Size(112, 140)
        .At(new Vector2(1, 0.5f), -50, -16).Turned(20).Named("hand").With<StepSequencePlayer>(hand =>
        {
            (step.handController, hand.Loops) = (hand, 6);
            hand.Steps.Add(new("", static shown => shown.Transform.TweenScale(0.86f, 0.35)));
            hand.Steps.Add(new("", static shown => shown.Transform.TweenScale(1, 0.35)));
        });
}
