using static Harbinet.NewHome.InfoBar;

namespace Harbinet.Competition;

/// <summary>The grades in a hall of banners, and the player's group of the week.</summary>
[Scene(SceneName)]
sealed class ChampionshipPanelScene : PanelScene<ChampionshipPanelSceneController>
{
    public const string SceneName = "ChampionshipPanel";

    protected override void SetUp(ChampionshipPanelSceneController panel)
    {
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.CompleteShow;
        (panel.showMenuBar, panel.enableNavigationFromBar) = (true, true);
    }

    protected override Element Content(ChampionshipPanelSceneController panel) => Area(
        PaperPanel(Hall(panel).Inset(16)).Size(0, 0).Shaped(static (hall, isWide) =>
        {
            (hall.AnchorMin, hall.AnchorMax) = isWide ? (Vector2.Zero, Vector2.UnitY) : (Vector2.UnitY, Vector2.One);
            (hall.OffsetMin, hall.OffsetMax) =
                isWide ? (new Vector2(36, 146), new Vector2(540, -160)) : (new Vector2(36, -604), new Vector2(-36, -184));
        }),
        PaperPanel(
            Text("championship_this_week".GetLocalization(), 44, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft)
                .Top(84, 28, 46),
            TimerPill(230).At(new Vector2(1, 1), -272, -70).Scaled(0).Out<TimerController>(timer => panel.timer = timer),
            RoundButton("teal", "glyphs/trophy", panel.OpenOwnGrade, 84).Named("ranking").At(new Vector2(1, 1), -96, -74),
            ChampionshipLeaderboardScroll.Build(list => panel.leaderboardScroll = list).Fill(38, 24, 26, 132).Hidden()
                .Do(built => panel.championshipActive = built),
            Area(
                Icon("championship/logo", 300).At(new Vector2(0.5f), 0, 110),
                Text("", 36, Theme.Muted, wrap: true).Size(760, 150).At(new Vector2(0.5f), 0, -130)
                    .Out<TextLabel>(text => panel.waitingMessage = text)
            ).Hidden().Do(built => panel.championshipInactive = built)
        ).Shaped(static (paper, isWide) => paper.Stretch(isWide ? 572 : 36, isWide ? 146 : 196, 36, isWide ? 160 : 628))
    ).With<CanvasGroup>(group => panel.mainGroup = group);

    /// <summary>The strip of grades with the player's in the middle, between two banners.</summary>
    static Element Hall(ChampionshipPanelSceneController panel) => Stage("teal",
        Flag(-168).Do(panel.flags.Add), Flag(168).Mirrored().Do(panel.flags.Add),
        ScrollView(Axis.Horizontal, 0).Do(built =>
        {
            panel.gradeScroll = built.GetComponent<ScrollRect>()!;
            panel.gradeScroll.Content!.GetComponent<HorizontalLayoutGroup>()!.ChildControlHeight = true;
            built.AddComponent<DragEnd>(it => it.Ended = panel.OnDragEnded);
        }).Shaped((strip, isWide) =>
        {
            strip.Stretch(0, isWide ? SmallGradesHeight : 0, 0, 0);
            panel.Centre();
        }),
        // A narrow strip shows the own grade alone, so all of them stand below it.
        Column(6).Bottom(SmallGradesHeight, 0, 14).Do(built => panel.smallGrades = built.Transform)
            .Shaped(static (grades, isWide) => grades.SceneObject.SetActive(isWide)));

    const float SmallGradesHeight = 262;

    static Element Flag(float side) =>
        Picture("championship/flag").Size(100, 200).At(new Vector2(0.5f, 1), side, 0, new Vector2(0.5f, 0.96f)).Hidden();
}

/// <summary>Tells when the strip has been let go.</summary>
sealed class DragEnd : Component, IEndDragHandler
{
    public Action Ended = null!;

    public void OnEndDrag(PointerEvent pointer) => Ended();
}
