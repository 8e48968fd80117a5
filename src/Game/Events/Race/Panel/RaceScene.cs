using Harbinet.Club;
using Harbinet.Home;
using Harbinet.Social;
using static Harbinet.NewHome.InfoBar;

namespace Harbinet.Events;

public sealed class RaceSceneController : PanelSceneController;

/// <summary>
/// The horse's yard, the player's own goals, and the race of the clubs. For whoever has no club, clubs to join stand in place of the lanes.
/// </summary>
[Scene(RacePanelControllerV2.SceneName)]
sealed class RaceScene : PanelScene<RaceSceneController>
{
    const float Gap = 22, StripHeight = 192, ColumnWidth = 908;

    protected override void SetUp(RaceSceneController panel) =>
        (panel.visibilityP, panel.visibilityL) = (InfoBarVisibility.OnlyBackButton, InfoBarVisibility.OnlyBackButton);

    protected override Element Content(RaceSceneController panel) =>
        Driven<RacePanelControllerV2>(static race =>
            Driven<HeaderFiller>(header => Driven<PersonalGoalsController>(goals => Screen(race, header, goals))));

    static Element Screen(RacePanelControllerV2 race, HeaderFiller header, PersonalGoalsController goals)
    {
        var parts = new Parts();
        race.panelEnterAuthorityRunner = race.SceneObject.AddComponent<AuthorityRunner>();
        race.userInClub = race.SceneObject.AddComponent<UserInClubEvents>();
        (race.header, race.personalGoals, race.goalsData) = (header, goals, ServiceLocator.HorseRaceGoalsDataGetter);
        (goals.racePanel, goals.goalsData, goals.header) = (race, race.goalsData, header);
        goals.ShownChanged = isShown => parts.Arrange(ScreenShape.IsLandscape, isShown);
        header.hayBuyControllers = RaceHeaderLook.HayPacks();
        header.horseFed.AddListener(race.OnHorseFed);
        header.horseFed.AddListener(race.goalsData.AddTemporaryScore);
        return Area(
            ScreenTitle("race_title".GetLocalization())
                // Upright, the league and two buttons are near.
                .Shaped(static (title, isWide) =>
                    title.SizeDelta = title.SizeDelta with { X = isWide ? 540 : MathF.Min(380 + ScreenShape.SpareWidthUpright, 540) }),
            TopButtons(race),
            Area(
                RaceHeaderLook.Build(header).With<CanvasGroup>().Out<CanvasGroup>(group => header.canvasGroup = group)
                    .Do(built => parts.Header = built.RectTransform!),
                GoalsStrip.Build(race, goals).Do(built => parts.Strip = built.RectTransform!),
                Area(
                    Standings(race).Do(built => race.raceSection = built),
                    Clubs(race).Hidden().Do(built => race.clubSection = built)).Do(built => parts.List = built.RectTransform!)
            ).Either(static it => it.Fill(Theme.Margin, Theme.Margin, Theme.Margin, 184),
                static it => it.Fill(Theme.Margin, 40, Theme.Margin, 160))
            .Shaped((_, isWide) => parts.Arrange(isWide, goals.strip.ActiveSelf)),
            RaceHeaderLook.Tutorial(header)
        ).Do(_ =>
        {
            header.raceTimer.OnEndTimer.AddListener(race.OnRaceTimerEnded);
            header.waitTimer.OnEndTimer.AddListener(race.OnRaceTimerEnded);
        });
    }

    static Element TopButtons(RacePanelControllerV2 race) => Area(
        RoundButton("cream", "glyphs/info", size: Theme.TouchTarget).Named("info").At(new Vector2(1, 0.5f), -Theme.TouchTarget / 2)
            .With<LoadSceneButton>(static button => button.sceneName = RaceInfoPopupController.SceneName)
            .Out<LoadSceneButton>(button => race.infoButton = button),
        RoundButton("cream", "glyphs/friends", () => OpenMembers(race), Theme.TouchTarget).Named("members")
            .At(new Vector2(1, 0.5f), -Theme.TouchTarget * 1.5f - 20).Hidden().Do(built => race.portraitResultToggle = built),
        Pill("dark", WhiteText("", 28, FontWeight.Bold).Out<TextLabel>(label => race.leagueText = label)).Size(270, 58).Hidden()
            .Do(built => race.leaguePill = built).At(new Vector2(1, 0.5f), -350))
        .Size(520, 90).At(Vector2.One, -Theme.Margin - 260, -80);

    /// <summary>The members' list counts what was just given, so that is sent first.</summary>
    static void OpenMembers(RacePanelControllerV2 race)
    {
        race.header.SendWaiting();
        ServiceLocator.NavigationSystem.NavigateImmediate(RaceMembersScene.SceneName);
    }

    static Element Standings(RacePanelControllerV2 race) => PaperPanel(
        Picture("ui/plate-dark").Inset(16).With<Mask>().Containing(
            Fill(Theme.Paper),
            ScrollView(Axis.Vertical, 0).With<RecyclingList>().Out<RecyclingList>(list => race.standings = list),
            Window().Do(built => race.front = built.Transform)));

    static Element Clubs(RacePanelControllerV2 race) => Area(PaperPanel(Driven<SuggestedClubFiller>(clubs =>
    {
        (race.suggestedClubs, clubs.TellsOfNone) = (clubs, true);
        return clubs.RowList((typeof(Social.HeaderData), Social.HeaderViewCell.Build()), (typeof(Social.ClubData), ClubViewCell.Build()),
            (typeof(EmptyListData), EmptyListViewCell.Build()));
    }).Fill(36, 24, 36, 36))).WithHay(race);

    /// <summary>
    /// Stands them one below the other, or the list beside the others. What isn't shown leaves its room to its neighbour.
    /// </summary>
    sealed class Parts
    {
        public RectTransform Header = null!, Strip = null!, List = null!;

        public void Arrange(bool isWide, bool hasStrip)
        {
            // The line about hay makes the strip higher.
            var line = Strip.GetComponent<VerticalLayoutGroup>()!.Padding.Top;
            var (head, strip) = (isWide ? RaceHeaderLook.Height - line * 0.7f : RaceHeaderLook.Height, StripHeight + line);
            var below = head + Gap;
            if (isWide)
            {
                Put(Header, new(0, hasStrip ? 1 : 0), Vector2.UnitY, new(0, hasStrip ? -head : 0), new(ColumnWidth, 0));
                Put(Strip, Vector2.Zero, Vector2.UnitY, Vector2.Zero, new(ColumnWidth, -below));
                Put(List, Vector2.Zero, Vector2.One, new(ColumnWidth + 32, 0), Vector2.Zero);
                return;
            }

            Put(Header, Vector2.UnitY, Vector2.One, new(0, -head), Vector2.Zero);
            Put(Strip, Vector2.UnitY, Vector2.One, new(0, -below - strip), new(0, -below));
            Put(List, Vector2.Zero, Vector2.One, Vector2.Zero, new(0, hasStrip ? -below - strip - Gap : -below));
        }

        static void Put(RectTransform part, Vector2 from, Vector2 to, Vector2 least, Vector2 most)
        {
            part.AnchorMin = from;
            part.AnchorMax = to;
            part.OffsetMin = least;
            part.OffsetMax = most;
        }
    }
}
