using Harbinet.MiniGames;
using Harbinet.Store;
using Harbinet.Store.Backend;
using Zivazo.StoreV2;
using static Harbinet.Store.Backend.StoreKit;

namespace Harbinet.LuckyWheel;

/// <summary>The wheel's offer: the wheel above its paper, or to the left of it.</summary>
static class LuckyWheelTemplate
{
    const float WheelSize = 900;

    static readonly Vector2 Upright = new(1008, 1690), Wide = new(1848, 980);

    [SceneTemplate("offer_wheel")]
    static Element Offer() => StoreKit.Offer(PopupFrame.Around(Driven<LuckyWheelOfferDisplayer>(static it => Area(
        // Behind what moves, a processor would paint them in every frame.
        Picture("ui/rays", Color.White.WithAlpha(0.35f)).Hidden(Screen.IsPaintedByProcessor)
            .Size(1500, 1500).In(new(0.5f, 1, 0, -470), new(0, 0.5f, 462, 20)),
        Wheel(it).Size(WheelSize, WheelSize).In(new(0.5f, 1, 0, -450), new(0, 0.5f, 462, 26, 0.98f)),
        Panel(it).Either(static panel => panel.Bottom(680, 0, 18), static panel => panel.Fill(1010, 16, 18, 150)),
        Area().Hidden().With<BackBlocker>().Do(built => it.backBlocker = built))),
        static () => ScreenShape.IsLandscape ? new(Wide, 0) : new(Upright, 120)));

    [SceneTemplate("icon_wheel")]
    static Element HomeIcon() => Picture("home/offer-icon-wheel").Inset(-6);

    [SceneTemplate("wheel_free_spin")]
    static Element FreeSpin() =>
        ForSale<OfferButton>(0, static sale => SunButton("", sale.Purchase, size: Theme.MainButtonText).PriceOf(sale).Fill()
            .Do(_ =>
            {
                Silence(sale);
                sale.costVisualizers[0].customFreeCostKey = "wheel_free_spin";
            }));

    [SceneTemplate("wheel_spins_1")]
    static Element FewSpins() => Spins(1);

    [SceneTemplate("wheel_spins_2")]
    static Element MoreSpins() => Spins(2);

    [SceneTemplate("wheel_spins_3")]
    static Element ManySpins() => Spins(3);

    /// <param name="place">The offer's place, from 1 on. Its sign has as many small wheels.</param>
    static Element Spins(int place) => ForSale<OfferButton>(place, sale =>
    {
        Silence(sale);
        sale.limitFormat = "wheel_spins_left".GetLocalization();
        return Well(
            Area([.. Enumerable.Range(0, place).Reverse().Select(wheel =>
                Icon("icons/free-spin", 118 - 14 * wheel).At(new Vector2(0.5f), (wheel - (place - 1) / 2f) * 42))]).LeftColumn(220),
            Text("", 46, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft).Fill(232, 56, 270, 14).Named("spins")
                .Out<TextLabel>(label => sale.OnPurchasableUpdated += purchasable =>
                {
                    label.Text = SpinsText(purchasable.Rewards.GetAmount(Consts.CurrencyLuckyWheelSpin));
                    // Once sold out, no second line is below it.
                    label.RectTransform.Stretch(232, purchasable.remaining > 0 ? 56 : 14, 270, 14);
                }),
            Text("", 28, Theme.Muted, align: TextAlignment.CapitalLeft).Fill(232, 16, 270, 74)
                .Do(built => (sale.limitObj, sale.limitText) = (built, built.GetComponent<TextLabel>())),
            TealButton("", sale.Purchase).PriceOf(sale).Size(236, 104).At(new Vector2(1, 0.5f), -136));
    });

    static string SpinsText(long spins) => (spins == 1 ? "wheel_spins_one" : "wheel_spins").GetLocalization(spins);

    /// <summary>The wheel turns at once, which says enough; it tells of the purchase together with the prizes.</summary>
    static void Silence(OfferButton sale) =>
        (sale.defaultSuccessToastKey, sale.customSuccessToastKey, sale.sendDefaultPurchaseEndAnalytics) = (false, "", false);

    static Element Wheel(LuckyWheelOfferDisplayer it) => Area(
        Picture("wheel/stand").At(new Vector2(0.5f), 0, -410, new Vector2(0.5f)),
        Area(
            Area().Size(2 * 400, 2 * 400).At(new Vector2(0.5f)).Named("turning").Do(turning => Turning(it, turning)),
            Area().Size(2 * 400, 2 * 400).At(new Vector2(0.5f)).Named("as one").With<TurningPicture>(picture =>
            {
                (picture.RaycastTarget, picture.Turned) = (false, it.rotatingContent.rotatingContent);
                picture.Content = it.slicesController.GetComponentInChildren<CanvasGroup>(includeInactive: true)!;
                it.slicesController.picture = picture;
            }),
            Picture("wheel/frame").At(new Vector2(0.5f)).Named("rim").Containing(Bulbs(20, 417, 64, 9, lights => it.outerLights = lights)),
            Picture("wheel/hub").At(new Vector2(0.5f)).Containing(
                Bulbs(10, 82, 40, 18, lights => it.innerLight = lights),
                WhiteText("", 56).Size(130, 80).At(new Vector2(0.5f)).Hidden().Named("counter").Do(built => it.counterController =
                    built.AddComponent<LuckyWheelCounterController>(counter => counter.counterText = built.GetComponent<TextLabel>()!))),
            Picture("wheel/pointer").At(new Vector2(0.5f), 0, 438).Named("pointer")
                .Do(built => built.AddComponent<LuckyWheelIndicatorController>(pointer =>
                    (pointer.targetTransform, pointer.indicatorTweenAngle) = (it.rotatingContent.rotatingContent, 18)))
        ).Do(built => it.rotatingContent.wheelTransform = built.Find("rim")!.RectTransform!),
        LuckyWheelRedeemContainerController.Build()
            .Out<LuckyWheelRedeemContainerController>(redeem => it.redeemContainerController = redeem));

    static void Turning(LuckyWheelOfferDisplayer it, SceneObject turning)
    {
        var slices = Area([.. Enumerable.Range(0, 10).Select(LuckyWheelSliceController.Build)]).With<CanvasGroup>()(turning.Transform);
        it.rotatingContent = turning.AddComponent<LuckyWheelRotatingContentController>(motion =>
            (motion.rotatingContent, motion.totalFullRotations) = (turning.RectTransform!, 3));
        it.slicesController = turning.AddComponent<LuckyWheelSlicesController>(all =>
            all.slices = [.. slices.GetComponentsInChildren<LuckyWheelSliceController>(includeInactive: true)]);
    }

    /// <param name="first">Degrees from the top to the first, clockwise.</param>
    static Element Bulbs(int count, float radius, float size, float first, Action<LuckyWheelLightsController> take) =>
        Driven<LuckyWheelLightsController>(ring => Area([.. Enumerable.Range(0, count).Select(place =>
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(first + place * 360f / count));
            return Icon("wheel/bulb", size).At(new Vector2(0.5f), radius * sin, radius * cos);
        })]).Do(built =>
        {
            ring.lightsOn = built.GetComponentsInChildren<Image>(includeInactive: true);
            ring.lightOnDelay = ring.lightFadeDuration / count;
        })).Out(take);

    static Element Panel(LuckyWheelOfferDisplayer it) => PopupPanel("", static () => { }, false,
        Text("wheel_line".GetLocalization(), 32, Theme.Muted).Top(44, 86, 60),
        OfferTimer(320, "offer_ends_in").At(new Vector2(0.5f, 1), 0, -168),
        Area(
            Area().With<VerticalLayoutGroup>(static rows =>
            {
                rows.Spacing = Theme.ButtonGap;
                rows.ChildControlWidth = rows.ChildControlHeight = true;
                rows.ChildForceExpandWidth = rows.ChildForceExpandHeight = true;
            }).Do(built => it.spinPurchasableContainer = built.Transform),
            Buttons("paid", on => it.paidPurchasableTurnOnAnimation = on, off => it.paidPurchasableTurnOffAnimation = off)
        ).Fill(Theme.PanelPadding, 44, Theme.PanelPadding, 214).With<CanvasGroup>().Named("paid spins").Hidden(),
        Area(
            Icon("icons/free-spin", 230).At(new Vector2(0.5f), 0, 104),
            Area().Size(640, 140).At(new Vector2(0.5f), 0, -112).Do(built => it.freeSpinPurchasableContainer = built.Transform),
            Buttons("free", on => it.freePurchasableTurnOnAnimation = on, off => it.freePurchasableTurnOffAnimation = off)
        ).Fill(Theme.PanelPadding, 44, Theme.PanelPadding, 214).With<CanvasGroup>().Named("free spin").Hidden(),
        SunButton("wheel_spin_again".GetLocalization(), () => it.StartLuckyWheelRedeem(null, isFreeSpin: false), size: Theme.MainButtonText)
            .Size(640, 150).At(new Vector2(0.5f, 0), 0, 240).Hidden().Named("spin again").Do(built => it.spinAgain = built),
        RoundButton(
            "cream", "glyphs/info", static () => ServiceLocator.NavigationSystem.EnqueueNavigation(LuckyWheelInfoScene.SceneName), 92)
            .At(new Vector2(0, 1), 20, -12).Named("info")
    ).Do(paper =>
    {
        Element title = _ => paper.Find("title")!;
        title.OfferTitle()(paper.Transform);
        paper.Find("close")!.GetComponent<Button>()!.OnClick.AddListener(() =>
            paper.GetComponentInParent<OfferContainerController>()?.OnBackBehaviour());
        it.objectToDisable = [paper.GetOrAdd<CanvasGroup>()];
    });

    /// <summary>The way in and out of the area around it.</summary>
    static Element Buttons(string name, Action<StepSequencePlayer> on, Action<StepSequencePlayer> off) => Point().Named(name).Do(built =>
    {
        var area = built.Transform.Parent!.SceneObject;
        on(Way("on", 1, Ease.OutBack));
        off(Way("off", 0, Ease.InCubic));

        StepSequencePlayer Way(string direction, float end, Ease ease) =>
            Point().Named(direction)(built.Transform).AddComponent<StepSequencePlayer>(player =>
            {
                player.OnStarted.AddListener(() =>
                {
                    area.SetActive(true);
                    area.Transform.LocalScale = new Vector3(end == 1 ? 0.8f : 1);
                    area.GetComponent<CanvasGroup>()!.Alpha = 1 - end;
                });
                player.Steps.Add(new("", _ => area.Transform.TweenScale(end == 1 ? 1 : 0.8f, 0.3).SetEase(ease)));
                player.Steps.Add(new("", _ => area.GetComponent<CanvasGroup>()!.TweenFade(end, 0.25), Together: true));
                player.OnFinished.AddListener(() => area.SetActive(end == 1));
            });
    });
}

/// <summary>How the wheel grows, and the odds.</summary>
[Scene(SceneName)]
sealed class LuckyWheelInfoScene : PopupScene<LuckyWheelInfoPopupSceneController>
{
    public const string SceneName = "LuckyWheelInfoPopup";

    protected override PopupShape? Shape => GameInfo.Shape;

    protected override Element Content(LuckyWheelInfoPopupSceneController popup) => GameInfo.Build(popup, "wheel_title", "wheel", [],
        Icon("icons/free-spin", 140),
        Area(Icon("wheel/slice-1-b", 150).At(new Vector2(0.5f), -34, 0, new Vector2(0.5f)),
            Icon("wheel/slice-2-b", 150).At(new Vector2(0.5f), 40, 0, new Vector2(0.5f))),
        Icon("wheel/jackpot", 150));
}

public sealed class LuckyWheelInfoPopupSceneController : PopupSceneController
{
    /// <summary>To the wheel on which it was opened.</summary>
    public override BackButtonData GetBackCustomData() =>
        new(BackBehaviour.Redirect, CloseOfferPopup.SceneName,
            new HomeOfferSceneContext(ServiceLocator.LuckyWheelDataModel.LastNavigatedContainerId));
}
