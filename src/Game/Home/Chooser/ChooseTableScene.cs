using BalloonSystem;
using com.Harbinet.Layout;
using Harbinet.ClubWarTower;
using Harbinet.Events;
using Harbinet.MiniGames;
using Harbinet.NewHome;
using Harbinet.Players;

namespace Harbinet.Home;

/// <summary>The terrace with its bunting, the mode switch, and the tables side by side.</summary>
abstract class ChooseTableScene<T> : PanelScene<T> where T : ChooseTablePanelSceneControllerBase, new()
{
    const float WideScale = 0.76f;

    /// <summary>How much larger the cards, and what stands by them, are in a window that lies across but is rather high.</summary>
    static float Growth => MathF.Min(1.34f, 1 + ScreenShape.SpareHeight / 2160);

    protected override void SetUp(T screen)
    {
        screen.visibilityP = screen.visibilityL = UserInfoBarComponent.InfoBarVisibility.CompleteShowWithBackButton;
        (screen.enableNavigationFromBar, screen.disableBackground, screen.backBehaviour) = (true, true, BackBehaviour.Redirect);
        screen.hasNameBelowBar = true;
        screen.sceneBundles = [BundleGroup.Table, BundleGroup.TimeTable];
    }

    protected override Element Content(T screen) => Area(
        Backdrop("table/terrace"),
        ExpertVeil.Build(PlaceBackdrop.Build("table/place-city-rooftops")),
        Bunting.Build().Out<Animator>(flags => screen.curtainsAnimators = [flags]),
        Tables(screen),
        Header(),
        Window(ChangeModeSelector.Build().At(new Vector2(0.5f), 520).Do(built => screen.changeModePanel = built.RectTransform!)
                .Out<ChangeModeSelector>(static it =>
                    it.onGameModeChanged.AddListener(ServiceLocator.ChooserEvents.GameModeChangedEvent.RaiseEvent)))
            .Size(500, 100).In(new(0.5f, 1, 0, -370), new(0.5f, 1, 0, -80, 0.92f)),
        Corner(GridCorner.UpperLeft, ChooseTableDoubleCoinsBooster.Build(), CoinsFeverChooseTableIconController.Build())
            .In(new(0, 1, 84, -396, 0.74f), new(0, 1, 176, -200, 0.64f)),
        Corner(GridCorner.UpperRight, FlameLook.SideButton(ShortEventButtonType.ChooseTable), ChooseTableFireEventBooster.Build(),
                HayBoosterChooseTableIconController.Build())
            .In(new(1, 1, -84, -396, 0.74f), new(1, 1, -176, -200, 0.64f)),
        ChooseTableMonthlyPassCurrencyController.Build().In(new(0, 0, 158, 150, 0.9f), new(0, 0, 400, 130)),
        Area(
            WhiteText("", 30, FontWeight.Bold, color: Theme.Candle).Size(0, 0).In(new(0.5f, 0.5f, 0, -560), new(0.5f, 0.5f, 0, -436))
                // Across there are balloons and the pass's stars beside it.
                .Shaped(static (note, isWide) => note.SizeDelta = isWide ? new Vector2(500, 92) : new Vector2(900, 44))
                .Out<TextLabel>(label => (screen.topText, label.Wrapping) = (label, true)),
            TakingTurns.Of([.. Notes(screen), TimeBalloon().Out<TimeTableBalloonController>(it => screen.timeBalloonController = it),
                    IngredientBarFiller.Build(), StickersBarFiller.Build()])
                .Size(0, 0).In(new(0.5f, 0.5f, 0, -792), new(0.5f, 0.5f, 480, -416, 0.92f))
        ).Shaped(static (byTheCards, _) => byTheCards.LocalScale = new Vector3(Growth, Growth, 1)),
        ChooseTableBoosterOrchestrator.Build(),
        Area(ChooseTableClubWarFoxController.Build().In(new(0, 0, 0, 340, 0.66f), new(0, 0, 0, 136, 0.7f))).Named("checks")
            .With<AuthorityRunner>().Out<AuthorityRunner>(runner => screen.enterPanelAuthority = runner)
            .Do(static checks => HomeParts.Gather().BuildChecks(CheckPlace.Chooser, checks)));

    /// <summary>What else may be said of the table in the middle.</summary>
    protected virtual Element[] Notes(T screen) => [];

    /// <summary>
    /// What applies just now stands in the corners above the cards: below one another, or side by side where the window is wide.
    /// </summary>
    static Element Corner(GridCorner corner, params Element[] signs) => Area(signs).Size(0, 0)
        .With<GridLayoutGroup>(grid =>
            (grid.StartCorner, grid.CellSize, grid.Constraint) = (corner, HomeLook.SideButtonSize, GridConstraint.FixedColumnCount))
        .Shaped((shown, isWide) =>
        {
            var columns = isWide ? 3 : 1;
            var grid = shown.GetComponent<GridLayoutGroup>()!;
            (grid.ConstraintCount, grid.ChildAlignment) =
                (columns, corner == GridCorner.UpperLeft ? ChildAlignment.UpperLeft : ChildAlignment.UpperRight);
            shown.SizeDelta = HomeLook.SideButtonSize * new Vector2(columns, 4 - columns);
        });

    /// <summary>A balloon that grows out of its own middle, and is a button.</summary>
    protected static Element SideBalloon<TBalloon>(Func<TBalloon, Element> face) where TBalloon : TableBalloonControllerBase, new() =>
        Area().Size(470, 116).Named(typeof(TBalloon).Name).With<TBalloon>(it =>
            face(it).Pressable(it.OnBalloonClicked).With<CanvasGroup>(static group => (group.Alpha, group.BlocksRaycasts) = (0, false))
                .With<FillableBalloonController>(balloon =>
                {
                    (balloon.balloonTransform, balloon.balloonCanvasGroup) = (balloon.RectTransform, balloon.GetComponent<CanvasGroup>()!);
                    balloon.images = balloon.SceneObject.Find("pictures")?.GetComponentsInChildren<Image>(includeInactive: true) ?? [];
                    it.fillableBalloonController = balloon;
                })(it.Transform));

    static Element Tables(T screen) => Area(
        ScrollView(Axis.Horizontal, 0).Named("tables").Shaped(static (list, isWide) =>
            {
                // Across the cards are smaller, and the list reaches as far past the window's sides as it then shrinks.
                var scale = isWide ? WideScale * Growth : 1;
                var overhang = (1 / scale - 1) / 2;
                (list.AnchorMin, list.AnchorMax) = (new Vector2(-overhang, 0.5f), new Vector2(1 + overhang, 0.5f));
                (list.SizeDelta, list.AnchoredPosition) = (new Vector2(0, 1500), new Vector2(0, isWide ? 4 : -18));
                list.LocalScale = new Vector3(scale, scale, 1);
            })
            .With<SnappedScroll>(scroll =>
            {
                var channels = ServiceLocator.ChooserEvents;
                (screen.scroll, scroll.autoLayoutItems, scroll.lerpSpeed) = (scroll, false, 32);
                scroll.OnSnap.AddListener((page, _) => channels.ChooseTableCenteredEvent.OnPanelCentered(page));
                scroll.OnUnsnap.AddListener((_, _) => channels.ChooseTableBeginDragEvent.RaiseEvent());
            })
            .With<RefreshSnappedScrollOnOrientationChange>(),
        Row(16).Size(600, 30).In(new(0.5f, 0.5f, 0, -896), new(1, 0, -360, 44)).With<PageDots>(dots => dots.scroll = screen.scroll))
        .With<CanvasGroup>().Out<CanvasGroup>(group => screen.canvasGroup = group);

    static Element Header() => Area(
        Title("chooser_title", isExpert: false).Named("plain"),
        Title("chooser_title_expert", isExpert: true).Named("expert").With<CanvasGroup>(static group => group.Alpha = 0),
        ShortCut("monthly-pass", "icons/pass-point", "pass_short", MonthlyPassSceneController.SceneName,
            new(0.5f, 1, -452, -236, 0.76f), new(0, 1, 84, -226, 0.7f),
            static () => ServiceLocator.FeatureBlockModel.IsFeatureEnabled("monthlyPass")),
        ShortCut("safe", "home/side-safe", "safe", SafePanelControllerV2.SceneName,
            new(0.5f, 1, 452, -236, 0.76f), new(0, 1, 194, -226, 0.7f), static () => ServiceLocator.SafeDataModel.HasSafe)
    ).With<ChooseTableTopHeaderController>(static header =>
    {
        (header.mpShortCut, header.safeShortCut) = (header.SceneObject.Find("monthly-pass"), header.SceneObject.Find("safe"));
        (header.defaultController, header.expertController) =
            (Turn(header, "expert", "plain", 0.01), Turn(header, "plain", "expert", 0.01));
        (header.swapBackController, header.swapController) = (Turn(header, "expert", "plain", 0.18), Turn(header, "plain", "expert", 0.18));
        header.disableController = header.SceneObject.AddComponent<StepSequencePlayer>(static player => player.Steps.AddRange(
            ((string[])["plain", "expert"]).Select(static title =>
                new AnimationStep(title, static it => it.GetOrAdd<CanvasGroup>().TweenFade(0, 0.01), Together: true))));
        header.scrollController =
            header.SceneObject.AddComponent<StepSequencePlayer>(static player => player.Steps.AddRange(StepBack(true)));
    });

    static Element ShortCut(string name, string picture, string key, string scene, Spot upright, Spot wide, Func<bool> isOpen) => Area(
            HomeLook.SideButton(picture, key.GetLocalization(), () => ServiceLocator.NavigationSystem.NavigateImmediate(scene))
                .At(new Vector2(0.5f)))
        .Size(HomeLook.SideButtonSize.X, HomeLook.SideButtonSize.Y).Named(name).In(upright, wide)
        .With<ShownWhileOpen>(it => it.IsOpen = isOpen);

    /// <summary>On a ribbon while the window is upright, beside the back button while it lies across.</summary>
    static Element Title(string key, bool isExpert) => Area(
        Area(Ribbon(key.GetLocalization(), defeat: isExpert, size: 48).Fill().Named("ribbon"))
            .Named("upright").Size(640, 124).At(new Vector2(0.5f, 1), 0, -236)
            .Shaped(static (ribbon, isWide) => ribbon.LocalScale = isWide ? Vector3.Zero : Vector3.One),
        ScreenTitle(key.GetLocalization())
            .Shaped(static (title, isWide) => title.LocalScale = isWide ? Vector3.One : Vector3.Zero));

    static StepSequencePlayer Turn(Component header, string going, string coming, double seconds) =>
        header.SceneObject.AddComponent<StepSequencePlayer>(player => player.Steps.AddRange(
        [
            new AnimationStep(going, title => title.GetOrAdd<CanvasGroup>().TweenFade(0, seconds)),
            new AnimationStep(coming, title => title.GetOrAdd<CanvasGroup>().TweenFade(1, seconds)),
            .. StepBack(false),
        ]));

    /// <summary>Bare letters fade. A ribbon shrinks instead, or the bunting would show through it.</summary>
    static IEnumerable<AnimationStep> StepBack(bool isBack) => ((string[])["plain", "expert"]).SelectMany(title => (AnimationStep[])
    [
        new($"{title}/upright/ribbon", ribbon => ribbon.Transform.TweenScale(isBack ? 0.86f : 1, 0.18), Together: true),
        new($"{title}/screen-title", letters => letters.GetOrAdd<CanvasGroup>().TweenFade(isBack ? 0.45f : 1, 0.18), Together: true),
    ]);

    /// <summary>Below the chest it points up to it. Across it stands beside it.</summary>
    protected static Element Paper(params Element[] children) =>
        Balloon("up", hot: false, children).Shaped(static (balloon, isWide) => balloon.SceneObject.Find("Tail")!.SetActive(!isWide));

    static Element TimeBalloon() => SideBalloon<TimeTableBalloonController>(static it =>
    {
        (it.advTableSprite, it.botTableSprite) = (Sprites.Get("icons/video"), Sprites.Get("icons/hourglass"));
        return Balloon("up", hot: false, Row(12, Icon("icons/video", 64), Icon("icons/video", 64),
                Text("chooser_time_tables".GetLocalization(), 30, weight: FontWeight.ExtraBold)).Named("pictures"))
            .Do(static note => note.Find("Tail")!.SetActive(false));
    });
}

[Scene(SceneName)]
sealed class ChooseTablePanelScene : ChooseTableScene<ChooseTablePanelSceneController>
{
    public const string SceneName = "ChooseTablePanel";
}

[Scene(SceneName)]
sealed class ChooseTableBundlePanelScene : ChooseTableScene<ChooseTableBundlePanelSceneController>
{
    public const string SceneName = "ChooseTableBundlePanel";

    protected override Element[] Notes(ChooseTableBundlePanelSceneController screen) =>
    [
        SideBalloon<ChestTableBalloonController>(static it => Paper(
                Text("", Theme.LabelText).Top(34, 12, 16).Out<TextLabel>(label => it.words = label),
                Area().Size(560, 90).At(new Vector2(0.5f)).Scaled(0.7f).Do(built => it.prizes = built.RectTransform!)))
            .Out<ChestTableBalloonController>(it => screen.chestBalloonController = it),
    ];
}
