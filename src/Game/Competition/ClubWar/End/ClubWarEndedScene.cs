using Harbinet.Players;

namespace Harbinet.ClubWarTower;

/// <summary>
/// The result on paper: the clubs on their stage, and below it what became of each tower. The fox stands above it, or at its left.
/// </summary>
[Scene(ClubWarTowerEndedController.SceneName)]
class ClubWarEndedScene : PopupScene<ClubWarTowerEndedController>
{
    static readonly Vector2 Middle = new(0.5f), Top = new(0.5f, 1);
    static readonly string[] Sides = ["west", "south", "east", "north"];

    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new(1240, 900), 50, 280) : new(new(1008, 1390), 350);

    protected override Element Content(ClubWarTowerEndedController popup) => Area(
        Area(Sunburst.Build(1100).At(Middle).Do(rays => popup.rays = rays)).Size(0, 0).In(new(0.5f, 1, 0, 130), new(0, 0.5f, -290, 100)),
        ClubWarTowerFoxController.Build(Area(Text("", 24)).Size(0, 0).Hidden(), 0.92f).Size(420, 500).Out<ClubWarTowerFoxController>(fox =>
                (popup.clubWarTowerFoxController, fox.foxHidePosition) = (fox, new Vector2(0, -420)))
            .In(new(0.5f, 1, 0, 175), new(0, 0.5f, -290, 40, 1.2f)),
        PaperPanel(
            Titles(popup).At(Top, 0, 4),
            Column(0,
                Text("", 36, weight: FontWeight.ExtraBold).Layout(height: 46)
                    .Out<TextLabel>(text => popup.notEnoughContributionTitleText = text),
                Text("", 30, Theme.Muted).Layout(height: 42).Out<TextLabel>(text => popup.notEnoughContributionText = text)
            ).Either(static it => it.Top(100, 82, 44), static it => it.Top(88, 70, 44)),
            Stage("teal", Clubs(popup)).Either(static it => it.Top(350, 190, 38), static it => it.Top(300, 158, 38)),
            Area([.. Sides.Select((side, index) => Tower(popup, side, index))])
                .Either(static it => it.Top(390, 560, 38), static it => it.Top(220, 478, 38)),
            SunButton("", popup.OnFinalButtonPressed, size: Theme.MainButtonText).Named("take the chest")
                .Out<Button>(button => popup.finalButton = button)
                .Out<TextLabel>(text => popup.redeemButtonText = text)
                .Either(static it => it.Bottom(126, 50, 60), static it => it.Bottom(120, 48, 360))),
        Prize(popup));

    /// <summary>One of them is shown; only a victory is coral.</summary>
    static Element Titles(ClubWarTowerEndedController popup) => Area(
        Title("cw_end_victory", isVictory: true).Do(built => popup.victoryTitle = built),
        Title("cw_end_draw", isVictory: false).Do(built => popup.drawTitle = built),
        Title("cw_end_defeat", isVictory: false).Do(built => popup.defeatTitle = built),
        Title("cw_end_not_participated", isVictory: false).Do(built => popup.notPartecipateTitle = built)).Size(0, 0);

    static Element Title(string key, bool isVictory) => Ribbon(key.GetLocalization(), !isVictory, 58).Size(700, 134).At(Middle).Named(key);

    static Element Clubs(ClubWarTowerEndedController popup) => Area(
        Club(-1, icon => popup.yourClubIcon = icon),
        Club(1, icon => popup.otherClubIcon = icon),
        PlayerParts.ComputerPill().At(new Vector2(0.82f, 0), 0, 32).Do(built => popup.computerSign = built),
        Area(
            Banner("us", -76, text => popup.yourClubFinalScore = text),
            Banner("them", 76, text => popup.otherClubFinalScore = text)
        ).Size(0, 0).At(Middle, 0, 20).Do(built => popup.banners = built));

    static Element Club(int side, Action<ClubWarIconFiller> take) => Area(
        Sunburst.Build(360).At(Middle).Hidden().Named("rays"),
        ClubWarIconFiller.Build(170).At(Middle).Out(take),
        WhiteText("", 36).Size(296, 50).At(Middle, 0, -114).Named("name")
    ).Size(0, 0).At(new Vector2(side < 0 ? 0.18f : 0.82f, 0.5f), 0, 44).Do(static built =>
    {
        var icon = built.GetComponentInChildren<ClubWarIconFiller>(includeInactive: true)!;
        (icon.rays, icon.clubName) = (built.Find("rays"), built.Find("name")!.GetComponent<TextLabel>());
    });

    static Element Banner(string side, float x, Action<TextLabel> take) =>
        Picture($"war/banner-{side}").Size(144, 180).At(Middle, x).Containing(
            WhiteText("", 80).Size(120, 100).At(new Vector2(0.5f, 0.55f)).Out(take));

    static Element Tower(ClubWarTowerEndedController popup, string side, int index) => Well(
        Icon(index == 3 ? "war/tower-great" : "war/tower", 148).At(new Vector2(0, 0), 74, 18, new Vector2(0.5f, 0)),
        Text($"{side}_card".GetLocalization(), 34, weight: FontWeight.ExtraBold).Top(46, 18)
            .Do(static text => text.RectTransform!.OffsetMin += new Vector2(130, 0)),
        Text((index == 3 ? "cw_end_two_points" : "cw_end_one_point").GetLocalization(), Theme.BodyText, Theme.Muted).Top(36, 64)
            .Do(static text => text.RectTransform!.OffsetMin += new Vector2(130, 0)),
        Driven<ClubWarFinalScoreContainer>(scores => TowerScorePair.Build().Scaled(0.62f).At(Middle).Out<TowerScorePair>(pair =>
                (scores.scores, scores.scoreTransform) = (pair, pair.RectTransform)))
            .Size(160, 66).In(new(1, 0, -164, 50), new(1, 0, -92, 50)).Do(built =>
            {
                var scores = built.GetComponent<ClubWarFinalScoreContainer>()!;
                scores.scoreCanvasGroup = built.AddComponent<CanvasGroup>();
                popup.clubWarFinalScoreContainers.Add(scores);
            })).Either(it => it.Cell(index, 2, 2, Theme.ButtonGap), it => it.Cell(index, 4, 1, Theme.ButtonGap));

    /// <summary>The player's share in the chest.</summary>
    static Element Prize(ClubWarTowerEndedController popup) => DarkPlate(
            Icon("chests/ruby", 160).At(new Vector2(0, 0.5f), 100, 10),
            WhiteText("cw_end_chest".GetLocalization(), 28, FontWeight.Bold, color: Theme.Mist).Fill(180, 0, 16, 0).Top(40, 20)
                .Do(static text => text.RectTransform!.OffsetMin += new Vector2(170, 0)),
            Column(4).Fill(190, 14, 20, 60).Do(built => popup.prizeLines = built.Transform))
        .Size(560, 210).In(new(0.5f, 0, 0, 302), new(0, 0.5f, -290, -330)).Do(built => popup.prizePlate = built);
}
