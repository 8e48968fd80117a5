namespace Harbinet.Competition;

/// <summary>How the past week went: the result, the list on request, then the grade that follows.</summary>
[Scene(ChampionshipConcludedPopupSceneController.SceneName)]
sealed class ChampionshipConcludedScene : PopupScene<ChampionshipConcludedPopupSceneController>
{
    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new(1240, 900)) : new(new(1008, 1400));

    protected override void SetUp(ChampionshipConcludedPopupSceneController popup) =>
        (popup.backBehaviour, popup.backgroundBackButton) = (Harbinet.App.BackBehaviour.Custom, false);

    protected override Element Content(ChampionshipConcludedPopupSceneController popup) => Area(
        Result(view => popup.championshipFinalResulContainer = view).Hidden(),
        Recap(view => popup.championshipRecapLeaderboardPopup = view).Hidden(),
        GradeChange(view => popup.championshipGradeAnimationPopup = view).Hidden());

    static Element Result(Action<ChampionshipFinalResulContainer> take) => Driven<ChampionshipFinalResulContainer>(view =>
    {
        take(view);
        return Area(
            Sunburst.Build(1700).At(new Vector2(0.5f)).Out<Sunburst>(rays => view.rays = rays),
            ResultPaper(view),
            Area().With<Confetti>().Out<Confetti>(confetti => view.confetti = confetti)
        ).Size(920, ChampionshipFinalResulContainer.WITH_PRIZE_SIZE).At(new Vector2(0.5f)).Out<RectTransform>(paper => view.paper = paper);
    });

    static Element ResultPaper(ChampionshipFinalResulContainer view) => PopupPanel("championship_over".GetLocalization(), null, false,
            Icon("championship/logo", 230).At(new Vector2(0.5f, 1), 0, -196).Do(built => view.championshipLogo = built.Transform),
            Text("championship_not_played".GetLocalization(), 38, Theme.Muted, wrap: true).Size(700, 110).At(new Vector2(0.5f, 1), 0, -596)
                .Do(built => view.notParticipated = built),
            WideRow(16,
                Figure("championship_place", text => view.rankText = text).Do(built => view.rankGroup = built),
                Figure("championship_points", text => view.scoreText = text).Do(built => view.scoreGroup = built),
                Well(
                    Text("championship_next_grade".GetLocalization(), Theme.LabelText, Theme.Muted).Top(40, 14),
                    Icon("ranks/grade-novice", 110).At(new Vector2(0.5f), -14, -20).Out<Image>(image => view.nextGrade = image),
                    Icon("championship/arrow-up", 44).At(new Vector2(0.5f), 74, -20).Out<Image>(image => view.arrow = image))
            ).Size(800, 190).At(new Vector2(0.5f, 1), 0, -432),
            Picture("ui/well-chosen").Size(560, 76).At(new Vector2(0.5f, 1), 0, -600).Containing(
                    Text("", 38, weight: FontWeight.ExtraBold).Fill(30, 0, 30, 0).Out<TextLabel>(text => view.prizeText = text))
                .Do(built => view.prizeRibbon = built.RectTransform!),
            Area(
                CreamButton("championship_list".GetLocalization(), view.OnLeaderboardClicked, "glyphs/trophy").Named("list")
                    .Part(Axis.Horizontal, 0, 2, 16).Do(built => view.leaderboardButton = built),
                SunButton("continue".GetLocalization(), view.OnContinueClicked).Named("continue").Part(Axis.Horizontal, 1, 2, 16)
                    .Do(built => view.continueButton = built.RectTransform!)
            ).Bottom(126, 48, 48));

    static Element Figure(string key, Action<TextLabel> take) => Well(
        Text(key.GetLocalization(), Theme.LabelText, Theme.Muted).Top(40, 14),
        Text("", 60, weight: FontWeight.ExtraBold).Fill(26, 14, 26, 50).Out(take));

    static Element Recap(Action<ChampionshipRecapLeaderboardPopup> take) => Driven<ChampionshipRecapLeaderboardPopup>(view =>
    {
        take(view);
        return PopupPanel("championship_list".GetLocalization(), null, false,
            Picture("ui/pill-dark").Size(300, 56).At(new Vector2(0.5f, 1), 0, -104).Containing(
                    WhiteText("", 30, color: Theme.Sun).Out<TextLabel>(text => view.dateInterval = text))
                .Do(built => view.dateIntervalContainer = built),
            ChampionshipLeaderboardScroll.Build(list => view.leaderboardScroll = list).Fill(38, 196, 26, 150),
            SunButton("continue".GetLocalization(), view.OnContinueClicked).Named("continue").Bottom(126, 48, 160));
    });

    static Element GradeChange(Action<ChampionshipGradeAnimationPopup> take) => Driven<ChampionshipGradeAnimationPopup>(view =>
    {
        take(view);
        return Area(
            Sunburst.Build(1100).At(new Vector2(0.5f), 0, 60).Do(built => view.rays = built),
            Area(
                Trumpet(-1).Do(built => view.leftTrumpet = built), Trumpet(1).Do(built => view.rightTrumpet = built),
                Icon("ranks/grade-novice", 360).Out<Image>(image => view.previousShield = image),
                Icon("ranks/grade-novice", 360).Out<Image>(image => view.newShield = image)
            ).Size(0, 0).At(new Vector2(0.5f), 0, 60),
            Picture("ui/ribbon-coral").Size(760, 150).At(new Vector2(0.5f), 0, 350).Containing(
                    WhiteText("", 52).Fill(120, 40, 120, 18).Out<TextLabel>(text => view.ribbonText = text))
                .Out<Image>(image => view.ribbon = image),
            WhiteText("", 44).Size(940, 70).At(new Vector2(0.5f), 0, -210).Out<TextLabel>(text => view.subtitle = text),
            SunButton("continue".GetLocalization(), view.OnContinueButtonPressed)
                .Named("continue").Size(640, 126).At(new Vector2(0.5f), 0, -350)
                .Do(built => (view.continueButton, view.continueText) =
                    (built.GetComponent<Button>()!, built.GetComponentInChildren<TextLabel>(includeInactive: true)!)));
    });

    static Element Trumpet(float side) => Picture("championship/trumpet").Size(320, 240).At(new Vector2(0.5f), side * 420, -40)
        .Do(built => built.Transform.LocalScale = new Vector3(-side, 1, 1)).Hidden();
}
