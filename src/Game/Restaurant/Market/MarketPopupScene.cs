namespace Harbinet.Restaurant;

/// <summary>The stall: upright the grocer stands over his shelves, wide he stands beside them.</summary>
[Scene(MarketPopupController.SceneName)]
sealed class MarketPopupScene : PopupScene<MarketPopupController>
{
    static readonly Vector2 Upright = new(996, 1816), Wide = new(1640, 1040);

    static readonly Color CounterInk = Theme.Muted;

    protected override PopupShape? Shape => new(ScreenShape.IsLandscape ? Wide : Upright);

    protected override Element Content(MarketPopupController market) => Area(
        Back(12, 268, 972, 1400, 23, 120, 657, 800),
        Back(0, 0, 0, 0, 646, 10, 971, 910),
        Grocer(market).At(new Vector2(0, 1)).Shaped(static (grocer, isWide) =>
        {
            (grocer.AnchoredPosition, var scale) = isWide ? (new Vector2(347, -845), 0.625f) : (new Vector2(222, -762), 0.57f);
            grocer.LocalScale = new Vector3(scale, scale, 1);
        }),
        Shelves(market).Either(static it => it.Box(48, 790, 900, 820), static it => it.Box(682, 72, 900, 820)),
        Picture("market/shelf").Either(static it => it.Box(48, 758, 900, 60), static it => it.Box(52, 845, 600, 60)),
        Picture("market/shelf").Either(static it => it.Box(0, 0, 0, 0), static it => it.Box(646, 4, 971, 44)),
        Area(Picture("market/stall").Fill(), DecemberMarket.Lights(),
                WhiteText("market_title".GetLocalization(), 68, shadow: Color.Hex("99291B")).Size(420, 90).At(new Vector2(0, 1), 486, -148))
            .Size(972, 360).In(new(0, 1, 498, -186), new(0, 1, 346, -130, 0.693f)),
        Greeting(market),
        DecemberMarket.Build(),
        Counter(market).Either(static it => it.Box(0, 1604, 996, 212), static it => it.Box(0, 890, 1640, 150)),
        RoundButton("coral", "glyphs/close", market.Close, 92).Named("close").In(new(0, 1, 947, -105), new(0, 1, 1619, -53)),
        Area().Named("confirmations").With<MarketBuyPopup>(it => (market.marketPopup = it).layer = Area()(market.Transform).Transform));

    /// <summary>Boards behind the stall. A part without a width is left out.</summary>
    static Element Back(float x, float y, float width, float height, float wideX, float wideY, float wideWidth, float wideHeight) =>
        Picture("market/back").Either(it => it.Box(x, y, width, height), it => it.Box(wideX, wideY, wideWidth, wideHeight));

    static Element Grocer(MarketPopupController market) =>
        Picture("market/grocer").With<Animator>(static it => it.Controller = new AnimatorController()
                .State("Idle", new AnimationClip("Idle") { Length = 5 }, 1, new StateMachineBehaviourLifeCycleEvents())
                .State("Breath",
                    new AnimationClip("Breath").Animate<Transform>("", AnimationCurve.Smooth((0, 1), (0.5f, 1.015f), (1, 1)), Stretch))
                .State("Buy",
                    new AnimationClip("Buy").Animate<Transform>("", AnimationCurve.Smooth((0, 0), (0.2f, -2), (0.5f, 2), (0.8f, 0)), Lean))
                .State("WHISTLE", new AnimationClip("WHISTLE").Call(0, static grocer => Show(grocer, "market/grocer-whistle"))
                    .Call(1.4f, static grocer => Show(grocer, "market/grocer")))
                .Go("Idle", "Breath", on: "Breath").Go("Idle", "Buy", on: "Buy").Go("Idle", "Idle")
                .Go("Breath", "Idle").Go("Buy", "Idle").Go("WHISTLE", "Idle"))
            .With<ChefAnimatorController>(it => (market.chefAnimator = it).chefAnimator = it.GetComponent<Animator>()!);

    static void Stretch(Transform grocer, float share) => grocer.LocalScale = grocer.LocalScale with { Y = grocer.LocalScale.X * share };

    static void Lean(Transform grocer, float angle) => grocer.LocalRotation = angle;

    static void Show(Animator grocer, string picture) => grocer.GetComponent<Image>()!.Sprite = Sprites.Get(picture);

    static Element Greeting(MarketPopupController market) => Area(
            GreetingBalloon("left").Shaped(static (balloon, isWide) => balloon.SceneObject.SetActive(!isWide)),
            GreetingBalloon("down").Shaped(static (balloon, isWide) => balloon.SceneObject.SetActive(isWide)),
            Text("", 36, wrap: true).Fill(28, 14, 28, 8).Out<TextLabel>(label => market.greeting = label))
        .Named("greeting").Size(489, 152).In(new(0, 1, 674, -572), new(0, 1, 350, -326))
        .Do(built => market.chefBaloon = built);

    static Element GreetingBalloon(string tail) => Balloon(tail, hot: false);

    static Element Shelves(MarketPopupController market) => Window(
        ScrollView(Axis.Vertical, 0).Named("shelves").With<MarketScrollRect>()
            .Out<ScrollRect>(scroll => market.scrollRect = scroll).Do(built => market.shelves = built),
        Area(
            Area([.. Enumerable.Range(0, 2).Select(side => Picture("market/shutter").Part(Axis.Horizontal, side, 2, 0))])
                .Do(built => market.shutters = [.. built.Transform.Children.Select(static shutter => (RectTransform)shutter)]),
            Picture("ui/plate-dark").Size(700, 300).At(new Vector2(0.5f), 0, 20).Containing(
                Icon("icons/pantry", 150).At(new Vector2(0.5f, 1), 0, -16),
                WhiteText("", 42).Top(56, 104, 28).Out<TextLabel>(label => market.marketCloseOwned = label),
                Text("", 30, Theme.Mist, wrap: true).Bottom(96, 32, 40).Out<TextLabel>(label => market.marketCloseLimit = label)))
            .Named("closed").Hidden().Do(built => market.closed = built),
        DarkPlate(
                WhiteText("market_failed_title".GetLocalization(), 40).Top(60, 50, 30),
                SunButton("loading_error_retry".GetLocalization(), market.Retry).Size(420, 110).At(new Vector2(0.5f, 0), 0, 90))
            .Size(640, 280).At(new Vector2(0.5f)).Named("failed").Hidden().Do(built => market.failed = built));

    static Element Counter(MarketPopupController market) => PaperPanel(Area(
        Text("market_next_delivery".GetLocalization(), 28, CounterInk, align: TextAlignment.CapitalLeft)
            .Either(static it => it.Box(44, 28, 420, 40), static it => it.Box(45, 50, 240, 50)),
        TimerPill(210).Out<TimerController>(timer => market.timerController = timer).In(new(0, 1, 150, -102), new(0, 1, 408, -75)),
        Area(
                Icon("icons/token", 44).At(new Vector2(0, 0.5f), 24),
                Text("8", 36, CounterInk, FontWeight.ExtraBold).Size(40, 50).At(new Vector2(1, 0.5f), -24),
                Picture("store/strike").Size(44, 14).Turned(6).At(new Vector2(1, 0.5f), -24))
            .Size(100, 50).In(new(0, 1, 514, -82), new(0, 1, 1168, -75)).Named("full price").Do(built => market.reloadFullprice = built),
        SunButton("", market.ReloadAndRefresh, size: 40).OnlyByClick().Named("reload").Do(built => market.reloadButton = built)
            .Either(static it => it.Box(572, 34, 388, 100), static it => it.Box(1226, 24, 378, 104)),
        Text("", 26, CounterInk).Out<TextLabel>(label => market.reloadNote = label)
            .Either(static it => it.Box(40, 146, 916, 44), static it => it.Box(560, 50, 540, 50)),
        Row(8, Text("", 26, CounterInk).Out<TextLabel>(label => market.nextCheapRefreshText = label),
                Text("", 26, CounterInk).Out<TextLabel>(label => market.nextCheapRefreshTimerText = label))
            .Named("cheaper again")
            .With<TimerController>(timer => (market.cheapRefreshTimer = timer).timeFormat = TimeFormatType.Adaptive4Numbers)
            .Either(static it => it.Box(40, 146, 916, 44), static it => it.Box(560, 50, 540, 50))
    ).Hidden().Do(built => market.newGoods = built));
}
