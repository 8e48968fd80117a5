using Zivazo.CurrencyAnimation;

namespace Harbinet.ClubWarTower;

/// <summary>
/// The tower in its valley, the slider for the swords, and what they would change. Across, the valley stands at the left.
/// </summary>
[Scene(AttackTowerSceneController.SceneName)]
sealed class AttackTowerScene : PopupScene<AttackTowerSceneController>
{
    const int NorthTower = 3;

    static readonly Vector2 Middle = new(0.5f);

    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new(1500, 800), 230) : PopupShape.OfHeight(1420, 330);

    static bool IsNorth =>
        ScenesOmnibus.GetSceneContext(AttackTowerSceneController.SceneName) is AttackTowerSceneContext { TowerIndex: NorthTower };

    protected override Element Content(AttackTowerSceneController popup) => Area(
        Fox(popup),
        PopupPanel(" ", popup.Close, false,
            Text("", 32, Theme.Muted).Top(48, 98, 60).Out<TextLabel>(text => popup.descriptionText = text),
            TimerPill(480, "club_war_tower_timer_war_will_end").At(new Vector2(0.5f, 1), 0, -182).Do(built =>
                (popup.timerContainer, popup.timerController) = (built, built.GetComponent<TimerController>()!)),
            Valley(popup).Either(upright: static it => it.Fill(38, 626, 38, 230), wide: static it => it.Fill(38, 48, 826, 224)),
            Area(
                Well(Amount(popup)).Either(static it => it.Top(236), static it => it.Top(212)),
                Area(
                    Swords(popup).Fill(right: 536).Either(static it => it.Fill(right: 556), static it => it.Fill(right: 508)),
                    Picture("ui/well-chosen").Containing(After(popup))
                        .Either(static it => it.Fill(left: 356), static it => it.Fill(left: 268))
                ).Either(static it => it.Top(166, 252), static it => it.Top(156, 226)),
                SunButton("", size: Theme.MainButtonText).Bottom(118).Named("throw").OnlyByClick()
                    .Out<Button>(button => popup.attackButton = button).Out<TextLabel>(text => popup.buttonText = text)
            ).Either(upright: static it => it.Bottom(552, 48, 38), wide: static it => it.Fill(702, 48, 38, 224)))
        .Do(built => popup.titleText = built.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!));

    /// <summary>He stands behind the panel, and looks over its edge.</summary>
    static Element Fox(AttackTowerSceneController popup) => ClubWarTowerFoxController.Build(
            ClubWarTowerFoxController.SpeechBalloon(isBesideHim: true).Shaped(static (balloon, _) =>
            {
                (balloon.AnchorMin, balloon.AnchorMax, balloon.Pivot) = (new Vector2(1, 0.5f), new Vector2(1, 0.5f), new Vector2(0, 0.5f));
                balloon.AnchoredPosition = new Vector2(-10, 60);
            }), 0.9f)
        .Size(360, 400).Shaped(static (fox, isWide) =>
        {
            fox.AnchorMin = fox.AnchorMax = new Vector2(0.5f, 1);
            fox.AnchoredPosition = isWide ? new Vector2(0, 66) : new Vector2(0, 100);
            fox.LocalScale = new Vector3(isWide ? 0.7f : 1);
        }).Out<ClubWarTowerFoxController>(fox =>
            (popup.foxController, fox.foxHidePosition, fox.balloonWidth) = (fox, new Vector2(0, -260), 330));

    static Element Valley(AttackTowerSceneController popup) => Area(
        FramedPicture("war/field-landscape"),
        Area(
            Area([.. Enumerable.Range(0, 5).Select(index => Icon("war/sword", 170).Turned(-90 + (index - 2) * -5)
                .At(Middle, -300 + index % 2 * 116, (2 - index) * 84).Do(sword => popup.thrownSwords = [.. popup.thrownSwords, sword]))]),
            (IsNorth ? TowerLook.North().Scaled(0.76f) : TowerLook.Normal<ClubWarTower>())
                .At(Middle, 0, IsNorth ? -180 : -166).Out<ClubWarTower>(tower => popup.tower = tower),
            Pill("dark", WhiteText("", 30, color: Theme.Mist).Out<TextLabel>(text => popup.cardinalText = text))
                .Size(180, 52).At(Middle, 272, -200)
        ).Size(0, 0).At(Middle).Shaped(static (scene, isWide) => scene.LocalScale = new Vector3(isWide ? 0.84f : 1)));

    static Element Amount(AttackTowerSceneController popup) => Area(
        RoundButton("teal", "glyphs/minus", popup.RemoveOneSword, 92).At(new Vector2(0, 0), 84, 74).Named("fewer")
            .Out<Button>(button => popup.leftButton = button),
        RoundButton("teal", "glyphs/plus", popup.AddOneSword, 92).At(new Vector2(1, 0), -84, 74).Named("more")
            .Out<Button>(button => popup.rightButton = button),
        SlideBar(0, static _ => { }).Bottom(61, 44, 158).Named("swords").Out<Slider>(slider => popup.slider = slider)
    ).Do(_ => popup.slider.HandleRect!.Build(Balloon("down", hot: true, Row(8,
            Icon("icons/war-sword", 54), Text("", 46, weight: FontWeight.ExtraBold).Out<TextLabel>(text => popup.balloonText = text)))
        .Size(190, 88).At(new Vector2(0.5f, 1), 0, 62)));

    static Element Swords(AttackTowerSceneController popup) => Well(
        Text("cw_your_swords".GetLocalization(), Theme.BodyText, Theme.Muted).Top(44, 14, 10),
        Row(12,
            Icon("icons/war-sword", 62),
            Text("", 48, weight: FontWeight.ExtraBold).With<CurrencyPoint>(point =>
            {
                popup.swordsCurrencyPoint = point;
                point.rewardId = "currency.clubWarSword";
                point.text = point.GetComponent<TextLabel>();
            }),
            RoundButton("teal", "glyphs/plus", size: 58).Layout(58, 62).Named("buy swords")
                .Out<Button>(button => popup.buySwordsButton = button)
        ).Fill(8, 8, 8, 56)).Do(built => popup.swordsContainer = built);

    static Element After(AttackTowerSceneController popup) => Area(
        Text("cw_after_attack".GetLocalization(), Theme.BodyText, Theme.Muted).Top(44, 14, 10),
        TowerScorePair.Build().At(new Vector2(0, 0), 40, 14, Vector2.Zero).Scaled(0.76f)
            .Out<TowerScorePair>(scores => popup.nextScore = scores),
        Text("", 30, Theme.Gain, FontWeight.ExtraBold, TextAlignment.MiddleLeft, wrap: true).Fill(272, 14, 12, 56)
            .Out<TextLabel>(text => popup.outcomeText = text));
}
