using static Harbinet.NewHome.InfoBar;

namespace Zivazo;

/// <summary>The month's picture with the player's points, and below or beside it the ladder of chests.</summary>
[Scene(MonthlyPassSceneController.SceneName)]
sealed class MonthlyPassScene : PanelScene<MonthlyPassSceneController>
{
    public const float DivisorHeight = 76;

    const float WideHeader = 504, TracksHeight = 200;

    /// <summary>Only the ladder scrolls; this is where it begins.</summary>
    const float LadderTop = 782, WideLadderTop = 344;

    /// <summary>The band before a step that time hasn't opened yet.</summary>
    public static Element Divisor(string text) => Band("coral",
        Row(18, WhiteText(text, 32, shadow: Color.Hex("99291B")), TimerPill(230).Layout(230, 54))).Named("next-step-opens");

    /// <summary>The band before the last step.</summary>
    public static Element FinalPrize() => Band("teal",
        IconAndText("chests/diamond", 58, null, WhiteText("pass_final_prize".GetLocalization(), 32, shadow: Theme.Night)))
        .Named("final-prize");

    protected override void SetUp(MonthlyPassSceneController panel)
    {
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.CompleteShowWithBackButton;
        panel.enableNavigationFromBar = true;
        panel.tutorial = panel.SceneObject.AddComponent<MonthlyPassTutorialController>(it => it.monthlyPassSceneController = panel);
    }

    protected override Element Content(MonthlyPassSceneController panel) => Area(
        ScrollView(Axis.Vertical, MonthlyPassStep.Gap).Named("ladder").Out<ScrollRect>(list => panel.scroll = list)
            .Shaped(static (list, isWide) =>
                list.Stretch(isWide ? WideHeader + 2 * Theme.Margin : 30, 0, Theme.Margin, isWide ? WideLadderTop : LadderTop)),
        ScreenTitle("pass_title".GetLocalization()),
        Header(panel).Size(0, 0).Shaped(static (card, isWide) => card.SizeDelta = isWide ? new(WideHeader, 884) : new(1008, 360))
            .In(new(0.5f, 1, 0, -364), new(0, 0.5f, WideHeader / 2 + Theme.Margin, -62)),
        Area(
            Icon("icons/pass-point", 84).At(new Vector2(0, 0.5f), 46),
            Area(
                PassTrackHeader.Build(MonthlyPassChestType.Free, null, track => panel.tracks = [.. panel.tracks, track])
                    .Part(Axis.Horizontal, 0, 3, 18),
                PassTrackHeader.Build(MonthlyPassChestType.Paid, panel.NavigateToPurchasePass,
                    track => panel.tracks = [.. panel.tracks, track]).Part(Axis.Horizontal, 1, 3, 18),
                PassTrackHeader.Build(MonthlyPassChestType.Extra, panel.NavigateToPurchaseExtraPass,
                    track => panel.tracks = [.. panel.tracks, track]).Part(Axis.Horizontal, 2, 3, 18)
            ).Fill(MonthlyPassStep.RailWidth)
        ).Shaped(static (row, isWide) =>
        {
            (row.AnchorMin, row.AnchorMax, row.Pivot) = (Vector2.UnitY, Vector2.One, new Vector2(0.5f, 1));
            var (left, top) = isWide ? (WideHeader + 2 * Theme.Margin, 130f) : (30, 564);
            (row.OffsetMin, row.OffsetMax) = (new Vector2(left, -top - TracksHeight), new Vector2(-Theme.Margin, -top));
        }),
        Area(
            Tab(
                Area(
                    Icon("chests/wood", 74).At(new Vector2(0, 0.5f), 56).Out<Image>(chest => panel.specialChestImage = chest),
                    Text("", 38, weight: FontWeight.ExtraBold).Fill(94, 0, 14, 0).Out<TextLabel>(text => panel.specialChestText = text)),
                panel.CenterOnNextSpecialChest, 170)
                .AsSwitch().At(new Vector2(0.5f)).Named("next-special-chest").Do(built => panel.specialChestButton = built))
            .Size(170, 92).In(new(0, 0, 106, 62), new(0, 0, WideHeader + 2 * Theme.Margin + 66, 62)),
        Tab(Icon("glyphs/up", 46, Theme.Ink).Do(arrow => panel.centerViewOnCurrentStepTransform = arrow.Transform),
            panel.CenterOnCurrentStep, 92).Named("to-my-step").At(new(1, 0), -67, 62)
            .Do(built => panel.centerViewOnCurrentStepButton = built.Transform));

    static Element Tab(Element face, Action pressed, float width) =>
        Area(Around("ui/shadow-button", 0.5f, 0.7f), Picture("ui/panel").Fill(), face).Size(width, 92).Pressable(pressed).Hidden();

    static Element Band(string color, Element content) =>
        Area(Picture($"ui/band-{color}").Fill(MonthlyPassStep.RailWidth).Containing(content.Fill(30, 12, 30, 4)))
            .Layout(height: DivisorHeight);

    /// <summary>In place of the points, once there is nothing left to climb for.</summary>
    static Element Completed(string icon, string key) => Area(
        Icon(icon, 84).At(new Vector2(0, 0.5f), 66),
        Text(key.GetLocalization(), 28, Color.White, FontWeight.Bold, TextAlignment.MiddleLeft, wrap: true)
            .Size(290, 92).At(new Vector2(0, 0.5f), 126, 0, new Vector2(0, 0.5f))).Hidden();

    static Element Header(MonthlyPassSceneController panel) => Area(
        Fill(Color.Clear),
        DarkPlate().Shaped(static (plate, isWide) => plate.LocalScale = isWide ? Vector3.One : Vector3.Zero),
        Area(
            // Upright the whole picture is seen, wide its calm left side is cut off.
            Picture("ui/plate-dark").Inset(3).With<Mask>().Containing(Picture("pass/header-autumn").Size(1008, 360)
                .Shaped(static (picture, isWide) =>
                {
                    picture.AnchorMin = picture.AnchorMax = picture.Pivot = new Vector2(1, 0.5f);
                    picture.SizeDelta = isWide ? new Vector2(1008, 360) * 1.05f : new Vector2(1004, 358.6f);
                    picture.AnchoredPosition = Vector2.Zero;
                }).Out<Image>(picture => panel.seasonHeaderBackground = picture)),
            Picture("ui/picture-frame").Fill()
        ).Shaped(static (picture, isWide) => picture.Stretch(isWide ? 22 : 0, isWide ? 490 : 0, isWide ? 22 : 0, isWide ? 22 : 0)),
        WhiteText("", 56, shadow: Theme.Night).Aligned(TextAlignment.CapitalLeft, TextAlignment.CapitalCenter).Size(460, 74)
            .In(new(0, 1, 268, -62), new(0.5f, 1, 0, -444)).Out<TextLabel>(title => panel.monthlyPassTitle = title),
        TimerPill(230).In(new(0, 1, 152, -140), new(0.5f, 1, 0, -524)).Out<TimerController>(timer => panel.seasonEndTimer = timer),
        DarkPlate(Area(
            Picture("ui/step-current").Size(84, 88).At(new Vector2(0, 0.5f), 66, pivot: new Vector2(0.5f)).Containing(
                Text("", 38, Theme.OnSun, FontWeight.ExtraBold).Out<TextLabel>(text => panel.passLevelText = text)),
            WhiteText("", 26, FontWeight.Bold, TextAlignment.CapitalLeft, Theme.Mist).Size(270, 36)
                .At(new Vector2(0, 1), 126, -34, new Vector2(0, 0.5f)).Out<TextLabel>(text => panel.nextLevelText = text),
            ProgressBar(0, onDark: true, tint: Theme.MintUnderWhite).Size(270, 44).At(new Vector2(0, 0), 126, 40, new Vector2(0, 0.5f))
                .Out<BarFillerV2>(bar => panel.passLevelSlider = bar)
                .Containing(WhiteText("", 28, shadow: Theme.Night).Out<TextLabel>(text => panel.passLevelPoints = text))
            ).Do(built => panel.passNotCompletedContainer = built),
            Completed("pass/ticket-free", "pass_free_done").Do(built => panel.freePassCompletedContainer = built),
            Completed("icons/crown", "pass_everything_done").Do(built => panel.everythingCompletedContainer = built),
            MonthlyPassBalloonController.Build(
                new Vector2(540, 170), Text("", 30, wrap: true).Inset(14).Out<TextLabel>(text => panel.passRequiredPointsText = text))
                .Out<MonthlyPassBalloonController>(balloon => panel.infoBalloon = balloon)
        ).Pressable(panel.OnBalloonClicked).Size(0, 0)
            .Shaped(static (plate, isWide) => plate.SizeDelta = new Vector2(isWide ? 444 : 620, isWide ? 140 : 122))
            .In(new(0, 0, 334, 86), new(0.5f, 0, 0, 260)).Named("my-step")
            .Do(plate => panel.tutorial.step1Transform = plate.RectTransform!),
        TealButton("pass_play".GetLocalization(), panel.OnPassTableButtonClicked).Named("play-monthly").Size(0, 0)
            .Shaped(static (button, isWide) => button.SizeDelta = isWide ? new Vector2(440, 124) : new Vector2(184, 92))
            .In(new(0, 0, 540, 86), new(0.5f, 0, 0, 98)),
        RoundButton("cream", "glyphs/info",
            static () => ServiceLocator.NavigationSystem.EnqueueNavigation(MonthlyPassRulesScene.SceneName), 78)
            .Named("rules").In(new(1, 1, -62, -62), new(0, 1, 76, -76)));
}
