using Harbinet.Players;

namespace Harbinet.ClubWarTower;

/// <summary>The parts around the valley, which both generations of the war's panel share.</summary>
static class WarLook
{
    static readonly Vector2 Top = new(0.5f, 1);

    /// <summary>The two clubs. Across, their plate stands in a column at the left.</summary>
    public static Element Header<T>(Action<T> take, Action<ClubWarTowerTimerController> takeTimer) where T : ClubWarLogoController, new() =>
        Driven<T>(header => Area(
                Area(
                    Picture("ui/plate-dark").Fill(),
                    Crest(icon => header.yourClub = icon).In(new(0, 1, 163, -80), new(0, 1, 126, -84)),
                    Crest(icon => header.otherClub = icon).In(new(1, 1, -163, -80), new(1, 1, -126, -84)),
                    ClubWarIconFiller.BuildUnknown(130).In(new(1, 1, -163, -80), new(1, 1, -126, -84))
                        .Out<ClubWarIconFiller>(icon => header.otherClubNotFound = icon),
                    WhiteText("VS", 40, color: Theme.Sun).Size(100, 60).At(Top, 0, -84)
                        .Shaped(static (text, isWide) => text.SceneObject.SetActive(isWide)),
                    Name(text => header.yourClubName = text).In(new(0, 1, 163, -160), new(0, 1, 126, -166)),
                    Name(text => header.otherClubName = text).In(new(1, 1, -163, -160), new(1, 1, -126, -166)),
                    Pill("dark", WhiteText("cw_your_club".GetLocalization(), Theme.LabelText, FontWeight.Bold, color: Theme.Mist))
                        .Size(170, 46).At(new Vector2(0, 1), 126, -208).Shaped(static (pill, isWide) => pill.SceneObject.SetActive(isWide)),
                    PlayerParts.ComputerPill().In(new(1, 1, -150, -208), new(1, 1, -126, -208)).Do(built => header.computerSign = built),
                    Banner("us", text => header.yourClubScore = text).In(new(0.5f, 1, -76, -72), new(0.5f, 1, -62, -311))
                        .Do(built => header.yourBandiera = built.RectTransform!),
                    Banner("them", text => header.otherClubScore = text).In(new(0.5f, 1, 76, -72), new(0.5f, 1, 62, -311))
                        .Do(built => header.otherBandiera = built.RectTransform!),
                    ClubWarTowerTimerController.Build(takeTimer).Size(488, 54).In(new(0.5f, 1, 0, -208, 0.92f), new(0.5f, 1, 0, -418))
                ).Do(built => header.containerTransform = built.RectTransform!))
            .Do(built => header.containerCanvas = built))
            .Shaped(static (header, isWide) =>
            {
                (header.AnchorMin, header.AnchorMax, header.Pivot) =
                    isWide ? (new(0, 1), new(0, 1), new(0, 1)) : (new Vector2(0.5f, 1), new Vector2(0.5f, 1), Top);
                (header.SizeDelta, header.AnchoredPosition) =
                    isWide ? (new Vector2(504, 452), new Vector2(36, -160)) : (new Vector2(1008, 196), new Vector2(0, -184));
                header.GetComponent<T>()!.MeetAgain();
            }).Out(take);

    /// <summary>The fox in the lower left corner, and his balloon at his right or above him.</summary>
    public static Element Fox(Action<ClubWarTowerFoxController> take) => ClubWarTowerFoxController.Build(
            ClubWarTowerFoxController.SpeechBalloon().Shaped(static (balloon, isWide) =>
            {
                (balloon.AnchorMin, balloon.AnchorMax) = (Vector2.Zero, Vector2.Zero);
                balloon.Pivot = isWide ? new Vector2(0, 0) : Vector2.Zero;
                balloon.AnchoredPosition = isWide ? new Vector2(-20, 330) : new Vector2(248, -2);
                balloon.GetComponentInParent<ClubWarTowerFoxController>(includeInactive: true)?.WidenBalloon(isWide ? 520 : 620);
            }), 0.61f)
        .Shaped(static (fox, isWide) =>
        {
            fox.AnchorMin = fox.AnchorMax = fox.Pivot = Vector2.Zero;
            (fox.SizeDelta, fox.AnchoredPosition) = (new Vector2(256, 320), isWide ? new Vector2(56, 14) : new Vector2(18, 222));
        }).Out(take);

    /// <summary>How far a side button slides to be out of the window.</summary>
    public static float WayOut => ScreenShape.IsLandscape ? -640 : 320;

    /// <summary>
    /// A round button with a word below it. Upright, the buttons stand above each other at the right; across, beside the fox.
    /// </summary>
    /// <param name="row">Counted from below.</param>
    /// <param name="take">Gets the button itself, which can slide away from its place.</param>
    public static Element SideButton(string icon, string text, int row, Action pressed, Action<SceneObject> take) => Area(
            Area(Area(
                    Area(Around("ui/shadow-round", 0.6f, 0.7f), Picture("ui/round-cream").Fill()).Size(108, 115).At(Top, 0, -58),
                    Icon(icon, 74).At(Top, 0, -54),
                    Picture("ui/pill-dark").Size(146, 44).At(new Vector2(0.5f, 0), 0, 20)
                        .Containing(WhiteText(text, 25, FontWeight.Bold).Fill(10, 4, 10, 0))
                ).Named("Face").Blocking()).Pressable(pressed, hitsItself: false).Do(take).Shaped(StayAway))
        .Size(140, 146).In(new(1, 0, -98, 302 + row * 166), new(0, 0, 470 + row / 2 * 160, 92 + row % 2 * 160));

    /// <summary>What has slid out of the window in one shape would stand in the middle of the valley in the other.</summary>
    static void StayAway(RectTransform button, bool isWide)
    {
        if (button.AnchoredPosition.X != 0)
            button.AnchoredPosition = button.AnchoredPosition with { X = WayOut };
    }

    public static Element Shields(Action<ClubWarShieldsButtonController> take) => Driven<ClubWarShieldsButtonController>(static shields =>
        SideButton("icons/war-shield", "cw_shields".GetLocalization(), 1, shields.NavigateToShieldsPopup, button =>
        {
            button.Name = "shields";
            (shields.buttonTransform, shields.shieldIcon) = (button.RectTransform!, button.Find("war-shield")!.Transform);
        })).Out(take);

    public static Element Scores(ClubWarBottomController bar) =>
        SideButton("icons/trophy", "cw_scores".GetLocalization(), 0, bar.OnScoresClicked, button =>
        {
            button.Name = "scores";
            (bar.scoresTransform, bar.scoresButton) = (button.RectTransform!, button.GetComponent<Button>()!);
        });

    /// <summary>The slider of the player's goals, with their prizes above it.</summary>
    public static Element Track(ClubWarPersonalGoalsController goals)
    {
        SceneObject fill = null!, score = null!;
        return Area(
                Picture("ui/progress-track-dark").Bottom(26, 44).Containing(
                    Area(Picture("ui/progress-mint").Fill().Do(built => fill = built)).Inset(4)),
                Area().Bottom(0, 57).Named("prizes").Do(built => goals.prizeContainer = built.RectTransform!),
                Area(Area(
                        Picture("ui/balloon").Size(160, 84).At(new Vector2(0.5f), 84).Containing(Row(6,
                            Icon("icons/war-sword", 46),
                            Text("0", 38, weight: FontWeight.ExtraBold).Out<TextLabel>(text => goals.balloonScoreText = text))
                            .Fill(8, 10, 8, 4))
                    ).Size(0, 0).Do(built => score = goals.scoreBalloon = built)).Bottom(0, 57))
            .Layout(height: 230).With<Slider>(slider =>
            {
                goals.slider = slider;
                slider.FillRect = fill.RectTransform;
                slider.HandleRect = score.RectTransform;
                slider.Interactable = false;
                slider.Transition = SelectableTransition.None;
            });
    }

    static Element Crest(Action<ClubWarIconFiller> take) => ClubWarIconFiller.Build(140).Out(take);

    static Element Name(Action<TextLabel> take) => WhiteText("", 31).Size(270, 44).Shaped(static (name, isWide) =>
        name.SizeDelta = name.SizeDelta with { X = isWide ? 236 : 300 }).Out(take);

    static Element Banner(string side, Action<TextLabel> take) => Picture($"war/banner-{side}").Size(139, 174).Containing(
        WhiteText("0", 76).Size(110, 90).At(new Vector2(0.5f, 0.55f)).Out(take))
        .Shaped(static (banner, isWide) => banner.SizeDelta = isWide ? new Vector2(118, 148) : new Vector2(139, 174));
}
