using Harbinet.Ads;
using Harbinet.NewHome;

namespace Harbinet.MiniGames;

/// <summary>The peg board between the board's progress above (wide: at its left) and balls and energy below (at its right).</summary>
[Scene(NewPlinkoPanelViewController.SceneName)]
sealed class NewPlinkoPanelScene : PanelScene<NewPlinkoPanelViewController>
{
    const int Starts = 5;
    const float Column = 176, PegSize = 56, SideWidth = 420;

    /// <summary>From the board's edges to the first and to the last row of pegs.</summary>
    const float AbovePegs = 226, BelowPegs = 270;

    protected override void SetUp(NewPlinkoPanelViewController panel)
    {
        panel.visibilityP = panel.visibilityL = UserInfoBarComponent.InfoBarVisibility.CompleteShowWithBackButton;
        (panel.enableNavigationFromBar, panel.disableBackground) = (true, true);
    }

    protected override Element Content(NewPlinkoPanelViewController panel) => Area(
        PlaceBackdrop.Build("table/place-palm-cove")
            .Do(built => panel.backdrop = built.GetComponentInChildren<PlaceBackdrop>(includeInactive: true)!),
        ScreenTitle("plinko_event_title".GetLocalization()),
        Balls(panel),
        Progress(panel)
            .Either(static plate => plate.Top(230, 184, Theme.Margin), static plate => plate.LeftColumn(SideWidth).Do(LeftAside)),
        Board(panel).Either(static board => board.Fill(0, 232, 0, 444).Width(960), static board => board.Width(960).Do(static built =>
            (built.RectTransform!.OffsetMin, built.RectTransform.OffsetMax) = (new(-480, 14), new(480, -118)))),
        RoundButton("cream", "glyphs/info", panel.NavigateToInfoPopup, 78).Either(
            static button => button.Size(78, 83).At(Vector2.One, -298, -238),
            static button => button.Size(78, 83).At(Vector2.One, -90, -212)).Named("info"),
        Banner(panel, "plinko_unlocked", player => panel.newLevelSequencer = player,
            (title, name) => (panel.newLevelText, panel.levelUnlockedText) = (title, name)),
        Area().Named("flights").With<PlinkoFlights>(it => (panel.flights, it.Ball) = (it, panel.plinkoBall)));

    static void Enlarge(TextLabel label) => label.FontSize = label.MaxSize = 30;

    static void LeftAside(SceneObject plate) =>
        (plate.RectTransform!.OffsetMin, plate.RectTransform.OffsetMax) = (new(Theme.Margin, 38), new(Theme.Margin + SideWidth, -160));

    /// <summary>The place, how far its board is, and the chest.</summary>
    static Element Progress(NewPlinkoPanelViewController panel) => DarkPlate(Driven<NewPlinkoExpProgressBarController>(bar => Area(
        FramedPicture("table/place-palm-cove")
            .Either(static picture => picture.Hidden(), static picture => picture.Hidden(false).Top(256, 18, 18))
            .Do(built =>
                panel.plinkoBackground = built.GetComponentInChildren<AspectRatioFitter>(includeInactive: true)!.GetComponent<Image>()!),
        WhiteText("", 46).Either(static title => title.Fill(36, 144, 560, 26), static title => title.Top(60, 296, 16))
            .Aligned(TextAlignment.CapitalLeft, TextAlignment.CapitalCenter).Out<TextLabel>(label => panel.plinkoBoardTitle = label),
        WhiteText("", 28, FontWeight.Bold, color: Theme.Mist)
            .Either(static line => line.Fill(36, 104, 560, 88), static line => line.Top(40, 358, 16))
            .Aligned(TextAlignment.CapitalLeft, TextAlignment.CapitalCenter).Out<TextLabel>(label => panel.plinkoBoardProgression = label),
        Area(
            Picture("ui/glow").Size(330, 300).At(new Vector2(0.5f)),
            Picture("chests/wood").Fill().Out<Image>(image => (bar.plinkoChest, image.PreserveAspect) = (image, true))
                .Pressable(bar.OnChestClick).Named("chest")
        ).Either(static chest => chest.Size(190, 176).At(new Vector2(1, 0.5f), -116, -4),
            static chest => chest.Size(250, 210).At(new Vector2(0.5f, 1), 0, -512)),
        WhiteText("", 26, FontWeight.Bold, color: Theme.Sun)
            .Either(static line => line.Size(230, 36).At(new Vector2(1, 0), -118, 24), static line => line.Top(40, 622, 16))
            .Out<TextLabel>(label => bar.plinkoPrizeText = label),
        ProgressBar(0, onDark: true, format: "{0} / {1}").Named("experience").Either(
            static track => track.Size(640, 44).At(new Vector2(0, 0), 412, 52),
            static track => track.Size(320, 44).At(new Vector2(0.5f, 1), 24, -690))
            .Out<TextLabel>(Enlarge).Out<BarFillerV2>(filler => bar.plinkoExpProgressBar = filler),
        Icon("icons/plinko-xp", 84).Either(static icon => icon.Size(84, 84).At(new Vector2(0, 0), 80, 58, new Vector2(0.5f)),
            static icon => icon.Size(84, 84).At(new Vector2(0.5f, 1), -150, -684, new Vector2(0.5f))),
        TimerPill(250).Either(static timer => timer.Size(230, 56).At(Vector2.One, -432, -54),
            static timer => timer.Size(280, 58).At(new Vector2(0.5f, 0), 0, 66))
            .Do(built => built.AddComponent<NewPlinkoTimerController>(it =>
            {
                (it.timerController, it.timerText) =
                    (built.GetComponent<TimerController>()!, built.GetComponentInChildren<TextLabel>(includeInactive: true)!);
                it.timerController.OnEndTimer.AddListener(() => panel.FinishOnceOnTop().Forget());
            }))
    )).Do(built => panel.plinkoExpProgressScript = built.GetComponent<NewPlinkoExpProgressBarController>()!));

    static Element Board(NewPlinkoPanelViewController panel) => Area(
        Picture("plinko/field").Inset(40),
        Picture("plinko/board").Fill(),
        Lamps(),
        Area([.. Enumerable.Range(0, 36).Select(static _ => NewPlinkoPathNode.Build())]).Named("pegs")
            .With<NewPlinkoGridLayoutGroup>(static grid =>
            {
                grid.ElementsPerEvenIndexRow = Starts;
                grid.ElementsPerOddIndexRow = Starts - 1;
                grid.ChildAlignment = ChildAlignment.UpperCenter;
                (grid.CellSize, grid.CellSpacing) = (new(PegSize), new(Column - PegSize, 30));
            })
            .With<RowsFillHeight>()
            .Fill(0, BelowPegs - PegSize / 2, 0, AbovePegs - PegSize / 2)
            .Do(built => panel.pathFinder = built.AddComponent<NewPlinkoPathFinder>(it =>
                it.gridLayoutGroup = built.GetComponent<NewPlinkoGridLayoutGroup>()!)),
        Point().At(new Vector2(0.5f, 0), 0, 44).Named("slots")
            .With<NewPlinkoPrizesContainer>(it => (panel.slots, it.changePrizeButton) = (it, panel.changePrizeButton)),
        Area([.. Enumerable.Range(0, Starts).Select(start => Start(panel, start))]),
        Picture("plinko/start-pressed").At(new Vector2(0.5f, 1)).Hidden().Do(built => panel.usedStart = built),
        Icon("icons/plinko-ball", 112).At(new Vector2(0.5f, 1), pivot: new Vector2(0.5f)).Named("ball").Hidden()
            .Do(built => panel.plinkoBall = built),
        Picture("hosts/hand-cursor").Size(112, 140).At(new Vector2(0.5f, 1), Column + 52, -182).Named("hand")
            .Do(built => panel.hand = built),
        Pill("dark",
            IconAndText("icons/championship-point", 76, null, WhiteText("", 52).Out<TextLabel>(label => panel.extraCurrencyAmount = label)))
            .Size(320, 100).At(new Vector2(0.5f), 0, 40).Hidden().Do(built =>
                (panel.extraCurrencyHeader, panel.extraCurrencyIconSocket) =
                    (built, built.Find("championship-point")!.GetComponent<Image>()!))
    ).Named("board").Do(built => built.AddComponent<StepSequencePlayer>(player =>
    {
        panel.sequencerController = player;
        panel.fall = new() { target = panel.plinkoBall };
        panel.fall.Landed =
            point => Array.Find(built.GetComponentsInChildren<NewPlinkoPathNode>(), node => node.GetDestination() == point)?.Strike();
        player.Steps.Add(panel.fall.Step);
        player.OnFinished.AddListener(panel.OnBallLanded);
    }));

    static Element Start(NewPlinkoPanelViewController panel, int start) => Area().Size(150, 150)
        .At(new Vector2(0.5f, 1), Column * (start - (Starts - 1) / 2f), -118).Named($"start {start + 1}").Do(built =>
        {
            var funnel = Picture("plinko/start").At(new Vector2(0.5f))(built.Transform).GetComponent<Image>()!;
            built.AddComponent<Image>(static unseen => unseen.Color = Color.Clear);
            panel.startButtons = [.. panel.startButtons, built.AddComponent<Button>(button =>
            {
                (button.TargetGraphic, button.Transition, button.IsTabStop) = (funnel, SelectableTransition.SpriteSwap, true);
                button.SpriteState = new(null, Sprites.Get("plinko/start-pressed"), null, Sprites.Get("plinko/start-disabled"));
                button.OnClick.AddListener(() => panel.OnButtonClick(start));
            })];
            built.AddComponent<UIAudioButton>();
            panel.starts = [.. panel.starts, Point().At(new Vector2(0.5f), 0, 26)(built.Transform).Transform];
            panel.offTransform = panel.starts[0];
        });

    /// <summary>On the frame, every second one lit.</summary>
    static Element Lamps()
    {
        const int Across = 10, Down = 13;
        return Area(
        [
            .. Enumerable.Range(0, Across).SelectMany(static i =>
                (Element[])[Lamp(i, (i + 1f) / (Across + 1), 1, 0, -20), Lamp(i + 1, (i + 1f) / (Across + 1), 0, 0, 20)]),
            .. Enumerable.Range(0, Down).SelectMany(static i =>
                (Element[])[Lamp(i + 1, 0, (i + 1f) / (Down + 1), 20, 0), Lamp(i, 1, (i + 1f) / (Down + 1), -20, 0)]),
        ]).Named("lamps");

        static Element Lamp(int number, float x, float y, float aside, float up) =>
            (number % 2 == 0 ? Icon("plinko/peg", 26) : Icon("wheel/bulb", 46)).At(new Vector2(x, y), aside, up, new Vector2(0.5f));
    }

    /// <summary>Balls, energy and other prizes: upright side by side in one plate, wide one below the other.</summary>
    static Element Balls(NewPlinkoPanelViewController panel) => Area(
        DarkPlate().Either(static plate => plate.Hidden(false).Bottom(168, 38, Theme.Margin), static plate => plate.Hidden()),
        Plate("plinko_balls", 278, 160), Plate("plinko_energy", 330, 454), Plate("plinko_other_prizes", 242, 800),
        Area(
            Picture("ui/well-dark").Fill(),
            Icon("icons/plinko-ball", 80).At(new Vector2(0, 0.5f), 56, 0, new Vector2(0.5f)),
            WhiteText("0", 52).Fill(100, 0, 92, 0).Out<TextLabel>(label => panel.plinkoBallAmount = label),
            RoundButton("teal", "glyphs/plus", panel.NavigateToCurrencyPopup, 72).At(new Vector2(1, 0.5f), -50).Named("more balls"),
            WhiteText("", 52, color: Theme.Sun).Size(200, 70).At(new Vector2(0.5f, 1), 0, 34).Hidden()
                .Out<TextLabel>(label => panel.plinkoBallPurchasedText = label)
        ).Either(static well => well.Size(280, 108).At(Vector2.Zero, 204, 122),
            static well => well.Size(356, 108).At(Vector2.One, -246, -352)).Named("balls"),
        Area(
            WhiteText("plinko_energy".GetLocalization(), 26, FontWeight.Bold, color: Theme.Mist).Top(36).Either(
                static name => name.Hidden(false).Top(36), static name => name.Hidden()),
            ProgressBar(0, onDark: true, format: "{0} / {1}").Fill(44, 12, 0, 44)
                .Out<TextLabel>(Enlarge).Out<BarFillerV2>(filler => panel.SceneObject
                    .AddComponent<NewPlinkoEnergyProgressBarController>(it => it.plinkoPartialProgressBar = filler)),
            Icon("icons/plinko-energy", 88).At(new Vector2(0, 0.5f), 38, -16, new Vector2(0.5f))
        ).Either(static bar => bar.Size(300, 100).At(Vector2.Zero, 524, 126), static bar => bar.Size(350, 100).At(Vector2.One, -250, -596)),
        WhiteText("plinko_energy_hint".GetLocalization(NewPlinkoDataModel.EnergyForBall), 28, FontWeight.Bold, color: Theme.Mist)
            .Do(static built => built.GetComponent<TextLabel>()!.Wrapping = true)
            .Either(static line => line.Hidden(), static line => line.Hidden(false).Size(370, 90).At(Vector2.One, -246, -712)),
        TealButton("plinko_new_prizes".GetLocalization(), panel.OnVideoStart, "icons/video", 34).Named("new prizes")
            .WithVideo(VideoType.PlinkoChangeReward, panel.OnVideoCompleted, panel.OnVideoError)
            .Out<Button>(button => panel.changePrizeButton = button)
            .Either(static button => button.Size(320, 108).At(new Vector2(1, 0), -222, 122),
                static button => button.Size(356, 108).At(Vector2.One, -246, -956)));

    static Element Plate(string key, float height, float top) =>
        DarkPlate(WhiteText(key.GetLocalization(), 36).Top(52, 24, 30).Do(static built =>
            built.GetComponent<TextLabel>()!.Alignment = TextAlignment.CapitalLeft))
            .Either(static plate => plate.Hidden(), plate => plate.Hidden(false).Size(SideWidth, height)
                .At(Vector2.One, -Theme.Margin, -top, Vector2.One));

    /// <summary>Slides across when a new board begins.</summary>
    static Element Banner(
        NewPlinkoPanelViewController panel, string key, Action<StepSequencePlayer> take, Action<TextLabel, TextLabel> labels) => Area(
            Picture("ui/band-coral").Size(1400, 230).At(new Vector2(0.5f)).Named("band").Containing(
                WhiteText("", 60, shadow: Color.Hex("99291B")).Top(84, 24, 200).Named("level"),
                WhiteText("", 44, FontWeight.Bold, shadow: Color.Hex("99291B")).Top(60, 104, 200).Named("place"))
        ).Hidden().Named(key).Do(built =>
        {
            labels(built.Find("level")!.GetComponent<TextLabel>()!, built.Find("place")!.GetComponent<TextLabel>()!);
            take(Slide(1));
            // Back to the first board it comes from the other side.
            panel.restartLevelSequencer = Slide(-1);

            StepSequencePlayer Slide(int from) =>
                new SceneObject($"slide {from}", built.Transform.Parent).AddComponent<StepSequencePlayer>(player =>
                {
                    var band = built.Find("band")!.RectTransform!;
                    player.OnStarted.AddListener(() =>
                    {
                        built.SetActive(true);
                        band.AnchoredPosition = new(from * 2400, 0);
                        FXController.Instance?.PlaySound(SoundId.plinkoNewLevel);
                    });
                    player.Steps.Add(new("", _ => band.TweenAnchorPositionX(0, 0.55).SetEase(Ease.OutCubic), Delay: 0.4));
                    player.Steps.Add(new("", _ => band.TweenAnchorPositionX(from * -2400, 0.45).SetEase(Ease.InCubic), Delay: 1.6));
                    player.OnFinished.AddListener(() => built.SetActive(false));
                });
        });
}

/// <summary>The rows of pegs share the height of the board.</summary>
sealed class RowsFillHeight : Component
{
    const int Rows = 8;

    protected override void OnEnable() => OnRectChanged();

    protected override void OnRectChanged()
    {
        var grid = GetComponent<NewPlinkoGridLayoutGroup>()!;
        grid.CellSpacing = grid.CellSpacing with { Y = (RectTransform.Height - Rows * grid.CellSize.Y) / (Rows - 1) };
    }
}
