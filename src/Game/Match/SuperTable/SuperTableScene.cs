using static Harbinet.NewHome.InfoBar;

namespace Zivazo;

/// <summary>The grand prize, and the ladder of victories that leads to it.</summary>
[Scene(SuperTableV2PanelController.SceneName)]
sealed class SuperTableScene : PanelScene<SuperTableV2PanelController>
{
    protected override void SetUp(SuperTableV2PanelController panel)
    {
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.CompleteShowWithBackButton;
        (panel.enableNavigationFromBar, panel.disableBackground) = (true, true);
        panel.panelEnterAuthorityRunner = panel.SceneObject.AddComponent<AuthorityRunner>();
    }

    protected override Element Content(SuperTableV2PanelController panel) => Area(
        PlaceBackdrop.Build("table/place-palm-cove"),
        ScreenTitle("super_table_title".GetLocalization()),
        GrandPrize(panel).Size(0, 0).Shaped(static (card, isWide) => card.SizeDelta = isWide ? new(504, 884) : new(1008, 760))
            .In(new(0.5f, 0.5f, 0, 390), new(0.5f, 0.5f, -672, -62)),
        Ladder(panel).Size(0, 0).Shaped(static (paper, isWide) => paper.SizeDelta = isWide ? new(1312, 884) : new(1008, 900))
            .In(new(0.5f, 0.5f, 0, -472), new(0.5f, 0.5f, 268, -62)),
        Icon("icons/gem", SuperTableCheckPoint.GemSize).Named("flying-gem").Hidden().Do(built => panel.gemTemplate = built.Transform));

    static Element GrandPrize(SuperTableV2PanelController panel) => PaperPanel(
        Stage("plum",
                Picture("ui/rays", Color.White.WithAlpha(0.3f)).Size(1100, 1100),
                Area().Do(built => panel.gemBarSocket = built.Transform),
                FilterChecksController.Build().Size(240, 84).In(new(0, 1, 142, -62), new(0.5f, 1, 0, -58))
                    .Out<FilterChecksController>(built => panel.modeFilter = built),
                Area(SuperTableBaloonFiller.Build().At(new Vector2(0.5f)).Out<SuperTableBaloonFiller>(built => panel.prizeBalloon = built))
                    .Size(0, 0).In(new(0.5f, 1, 309, -168), new(0.5f, 1, 0, -148)))
            .Fill(22, 290, 22, 22),
        Band("super_table_grand_prize".GetLocalization()).Bottom(108, 204, -12),
        IconAndText("icons/coin", 70, null, Text("", 54, weight: FontWeight.ExtraBold)).Bottom(80, 112, 30)
            .Out<TextLabel>(built => panel.coinWinText = built),
        Text("", 30, Theme.Muted).Named("missing-victories").Bottom(44, 58, 30)
            .Out<TextLabel>(built => panel.missingVictoriesText = built));

    static Element Ladder(SuperTableV2PanelController panel) => PaperPanel(
        Icon("icons/super-table", 120).At(new Vector2(0, 1), 94, -84),
        Text("super_table_heading".GetLocalization(), 44, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft)
            .Top(56, 36).Do(Beside),
        Text("", 28, Theme.Muted, align: TextAlignment.CapitalLeft).Named("ladder-progress").Top(40, 94).Do(Beside)
            .Out<TextLabel>(built => panel.progressText = built),
        TimerPill().At(Vector2.One, -Theme.PanelPadding, -54, Vector2.One).Out<TimerController>(built => panel.timerController = built),
        Stage("teal", ScrollView(Axis.Horizontal, 0,
                    Area(SuperTableMultipleBar.Build().At(new Vector2(0.5f), -SuperTableCheckPoint.Width / 2, -90)
                        .Out<SuperTableMultipleBar>(built => panel.bar = built))
                    .Out<SceneObject>(built => panel.barRoom = built.GetOrAdd<LayoutElement>()))
                .Out<ScrollRect>(built => panel.scroll = built).With<CanvasGroup>(built => panel.barRaycastCanvasGroup = built))
            .Fill(Theme.PanelPadding, 238, Theme.PanelPadding, 160),
        WideRow(Theme.GroupGap,
            Well(
                BetLine("mise_dentree_colon", built => panel.betAmountText = built).Top(54, 10).Named("bet"),
                BetLine("super_table_jackpot", built => panel.prizeAmountText = built).Bottom(54, 10).Named("win"))
                .Layout(width: 0, flexibleWidth: 5),
            SunButton("", panel.OnMainButtonPressed, size: Theme.MainButtonText).Named("super-main")
                .Out<TextLabel>(built => panel.buttonText = built).Layout(width: 0, flexibleWidth: 4)).Bottom(130, 86, Theme.PanelPadding),
        Text("super_table_stake_rises".GetLocalization(), 26, Theme.Muted).Bottom(36, 34, Theme.PanelPadding));

    static Element BetLine(string key, Action<TextLabel> amount) => Area(
        Text(key.GetLocalization(), 28, Theme.Muted, align: TextAlignment.CapitalLeft).Fill(34, 0, 210, 0),
        Text("", 38, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalRight).Fill(200, 0, 34, 0).Out(amount));

    static void Beside(SceneObject line)
    {
        var rect = line.RectTransform!;
        (rect.OffsetMin, rect.OffsetMax) = (rect.OffsetMin with { X = 170 }, rect.OffsetMax with { X = -270 });
    }
}
