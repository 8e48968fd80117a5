using Harbinet.Club;
using Harbinet.Players;

namespace Harbinet.Events;

/// <summary>The horse above the ribbon, the leagues as steps, and what they mean. Wide, horse and gains stand at the left.</summary>
[Scene(RaceLostPopup.SceneName)]
sealed class RaceLeagueScene : PopupScene<RaceLostPopup>
{
    const float Aside = 440;

    LeagueLadder? shown;

    protected override PopupShape? Shape =>
        ScreenShape.IsLandscape ? new(new(1400, 900)) : PopupShape.OfHeight(shown is { HasGains: true } ? 1300 : 1180, 400);

    protected override void SetUp(RaceLostPopup popup) =>
        (popup.backBehaviour, popup.backgroundBackButton, popup.divisionPrefix) = (Harbinet.App.BackBehaviour.Custom, false, "");

    protected override Element Content(RaceLostPopup popup) => Driven<LeagueLadder>(ladder =>
    {
        popup.mainAnimator = shown = ladder;
        return Area(
            Sunburst.Build(1300).Do(built => ladder.rays = built).In(new(0.5f, 1, 0, 120), new(0, 0.5f, 230, 60)),
            PaperPanel(),
            Area(
                HorseTemplateController.Build().Scaled(1.12f).At(new Vector2(0.5f, 0))
                    .Out<HorseTemplateController>(horse => ladder.horse = horse)
            ).Size(10, 10).In(new(0.5f, 1, 0, 62), new(0, 0.5f, 250, -90, 0.92f)),
            Picture("ui/ribbon-coral").Size(700, 140).At(new Vector2(0.5f, 1), 0, 4).Named("title")
                .Out<Image>(image => ladder.ribbon = image).Containing(
                    WhiteText("", 56).Fill(110, 24, 110, 0).Out<TextLabel>(label => popup.congratulationsText = label)),
            Area(
                Result(popup, ladder).Fill(bottom: 140),
                SunButton("continue".GetLocalization(), popup.NavigateBack).Named("continue")
                    .Bottom(126).Out<Button>(button => popup.backButtonImage = button)
            ).Either(static it => it.Fill(40, 48, 40, 90), static it => it.Fill(Aside + 40, 44, 44, 84)),
            Area(Gain(ladder, 0), Gain(ladder, 1)).Size(0, 110)
                .Either(static it => it.Bottom(104, 196, 40), static it => it.LeftColumn(Aside).Do(static built =>
                {
                    var rect = built.RectTransform!;
                    (rect.AnchorMax, rect.OffsetMin, rect.OffsetMax) = (Vector2.Zero, new Vector2(44, 60), new Vector2(Aside, 164));
                })),
            Area().Size(10, 10).At(new Vector2(0.5f, 0.7f)).With<Confetti>().Out<Confetti>(it => ladder.confetti = it));
    });

    static Element Result(RaceLostPopup popup, LeagueLadder ladder) => Area(
        Area(
            Text("", 34, align: TextAlignment.CapitalCenter).Verbatim().Top(44).Out<TextLabel>(label => popup.yourClubName = label),
            Text("", 28, Theme.Muted).Top(40, 44).Out<TextLabel>(label => ladder.placeText = label)).Top(88),
        Area(Stage("teal", Podium(popup, ladder).In(new(0.5f, 0.5f, 0, -44), new(0.5f, 0.5f, 0, -54, 0.7f))))
            .With<CanvasGroup>(group => popup.containerCanvasGroup = group)
            .Either(static it => it.Top(620, 100), static it => it.Fill(0, 130, 0, 96)),
        Area(
            Text("", 42, weight: FontWeight.ExtraBold).Top(60).Out<TextLabel>(label => popup.explanationText = label),
            Text("", 28, Theme.Muted, wrap: true).Fill(top: 62).Out<TextLabel>(label => popup.hintText = label))
            .Either(static it => it.Top(130, 734), static it => it.Bottom(122, 2)));

    static Element Podium(RaceLostPopup popup, LeagueLadder ladder) => Area(
        Picture("race/podium").Fill(),
        Area([.. Enumerable.Range(0, 2).Select(_ => OtherClubs(popup, ladder))]),
        Area(
            Picture("ui/glow").Size(420, 420).At(new Vector2(0.5f)).Do(built => ladder.flash = built),
            Crest(crest => popup.yourClubPrevious = ladder.before = crest, image => popup.clubIconArrowPrevious = image),
            Crest(crest => popup.yourClubAfter = ladder.after = crest, image => popup.clubIconArrowAfter = image)
        ).Size(0, 0).At(new Vector2(0, 1)).Do(built => ladder.crests = built.RectTransform!)).Size(800, 420);

    /// <summary>Stands on its foot.</summary>
    static Element Crest(Action<ClubIconFiller> take, Action<Image> takeArrow) => ClubIconFiller.Build(210, isCalm: true)
        .At(Vector2.Zero, 0, 92).Out(take).Containing(Icon("race/arrow", 54).At(new Vector2(1, 0.5f), 14).Out(takeArrow));

    static Element OtherClubs(RaceLostPopup popup, LeagueLadder ladder) => Area(
            Other(-46), Other(46),
            OpponentViewCell.ComputerPill().At(Vector2.Zero, 0, 122))
        .Size(0, 0).At(new Vector2(0, 1)).Do(built =>
        {
            ladder.others = [.. ladder.others, built.RectTransform!];
            popup.otherClubs = [.. popup.otherClubs, .. built.GetComponentsInChildren<ClubIconFiller>(includeInactive: true)];
        });

    static Element Other(float aside) => ClubIconFiller.Build(104, isCalm: true).At(Vector2.Zero, aside, 44);

    static Element Gain(LeagueLadder ladder, int place) => Well(
            Text("", 48, weight: FontWeight.ExtraBold).Inset(12).Out<TextLabel>(label => ladder.gains = [.. ladder.gains, label]))
        .Part(Axis.Horizontal, place, 2, Theme.ButtonGap).Do(built => ladder.wells = [.. ladder.wells, built]);
}
