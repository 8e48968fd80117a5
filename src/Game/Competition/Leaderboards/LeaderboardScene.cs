using static Harbinet.NewHome.InfoBar;

namespace LeaderboardsPanel;

/// <summary>One leaderboard, with the own row at its foot when it isn't among the best.</summary>
[Scene(LeaderboardSceneController.SceneName)]
sealed class LeaderboardScene : PanelScene<LeaderboardSceneController>
{
    protected override void SetUp(LeaderboardSceneController panel) =>
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.OnlyBackButton;

    protected override Element Content(LeaderboardSceneController panel) => Area(
        ScreenTitle("", hasCounters: false).Out<TextLabel>(text => panel.leaderboardTitle = text),
        PaperPanel(
            ScrollView(Axis.Vertical, 0).With<RecyclingList>(list => (panel.clubScroll, list.Spacing) = (list, Theme.ButtonGap))
                .WithScrollbar().Fill(38, 38, 26, 38).Do(built => panel.listArea = built.RectTransform!),
            PersonalLeaderboardCell.Build<PersonalLeaderboardCell>()
                .Bottom(PersonalLeaderboardCell.Height, 42, 38).Do(BesideScrollbar).Hidden()
                .Do(built =>
                    (panel.yourPersonalPosition, panel.yourPersonalCell) = (built, built.GetComponent<PersonalLeaderboardCell>()!)),
            ClubWarLeaderboardMemberViewCell.Build<ClubWarLeaderboardMemberViewCell>()
                .Bottom(ClubWarLeaderboardMemberViewCell.Height, 42, 38).Do(BesideScrollbar).Hidden()
                .Do(built =>
                    (panel.yourClubPosition, panel.yourClubCell) = (built, built.GetComponent<ClubWarLeaderboardMemberViewCell>()!)),
            Area(
                Icon("notices/empty-ranking", 400).At(new Vector2(0.5f), 0, 120),
                Text("leaderboard_empty".GetLocalization(), 44, weight: FontWeight.ExtraBold).Size(800, 60).At(new Vector2(0.5f), 0, -130),
                Text("leaderboard_empty_hint".GetLocalization(), 32, Theme.Muted, wrap: true).Size(760, 110).At(new Vector2(0.5f), 0, -220)
            ).Hidden().Do(built => panel.empty = built),
            Picture("war/swords-2").Size(150, 150).At(Vector2.One, -96, 20).Hidden().Do(built => panel.clubWarHeader = built),
            FailedNotice(panel.Retry).Hidden().Do(built => panel.failed = built)
        ).Shaped(static (paper, isWide) => paper.Stretch(isWide ? 304 : 36, 60, isWide ? 304 : 36, isWide ? 160 : 184)));

    /// <summary>As wide as the rows above it.</summary>
    static void BesideScrollbar(SceneObject row) => row.RectTransform!.OffsetMax -= new Vector2(16, 0);
}
