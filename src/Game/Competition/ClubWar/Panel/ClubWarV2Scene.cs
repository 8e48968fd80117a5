using Harbinet.Home;
using Harbinet.MiniGames;
using Zivazo.CurrencyAnimation;
using static Harbinet.NewHome.InfoBar;

namespace Harbinet.ClubWarTower;

/// <summary>The valley over the whole window, the clubs above it, and the player's goals at its foot.</summary>
[Scene(ClubWarPanelControllerV2.SceneName)]
sealed class ClubWarV2Scene : PanelScene<ClubWarPanelControllerV2>
{
    protected override void SetUp(ClubWarPanelControllerV2 panel)
    {
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.OnlyBackButton;
        (panel.disableBackground, panel.sceneBundles) = (true, [BundleGroup.ClubsIcons]);
        panel.swordBuyControllers =
            [.. Enumerable.Range(1, 3).Select(static pack => HeapPurchasableController.Build($"war/swords-{pack}", "cw_swords"))];
        panel.getMorePurchaseTemplate = Icon("war/fox-happy", 360).In(new(0.5f, 0, 0, 10), new(0.5f, 0, 0, -54, 1.4f));
        panel.infoPopupSteps = [.. new[] { "win", "attack", "chest" }.Select(static step => InfoSteps.Illustrated($"war/step-{step}"))];
        panel.clubWarPopupAuthorityRunner = panel.SceneObject.AddComponent<ClubWarPopupAuthorityRunner>();
        panel.SceneObject.AddComponent<ClubWarEndedAuthority>(static rule => rule.priority = 2);
        panel.SceneObject.AddComponent<ClubWarTutorialAuthority>(static rule => rule.priority = 1);
    }

    protected override Element Content(ClubWarPanelControllerV2 panel) => Area(
        Area(
            WarField.Build(towers => panel.clubWarTowerController = towers),
            WarLook.Header<ClubWarLogoController>(
                header => panel.clubWarLogoController = header, timer => panel.clubWarTowerTimerController = timer),
            Goals(panel),
            WarLook.Shields(shields => panel.clubWarShieldsButtonController = shields),
            // Of the older bar, only the way to the scores is left.
            Driven<ClubWarBottomController>(WarLook.Scores).Out<ClubWarBottomController>(bar => panel.clubWarBottomController = bar),
            ClubWarAttackSuccessController.Build(show => panel.clubWarAttackSuccessController = show),
            WarLook.Fox(fox => panel.clubWarTowerFoxController = fox)
        ).Do(built => panel.contentCanvasGroup = built.AddComponent<CanvasGroup>()),
        Area(TopRow(panel)).Do(built => panel.topRow = built.AddComponent<CanvasGroup>())
    ).Do(built => panel.clubWarCanvasGroup = built.AddComponent<CanvasGroup>());

    static Element[] TopRow(ClubWarPanelControllerV2 panel) =>
    [
        ScreenTitle("club_war_panel_2_title".GetLocalization()),
        RoundButton("cream", "glyphs/info", panel.ShowInfoPopup, 96).At(Vector2.One, -84, -82).Named("about the war")
            .Do(built => panel.tutorialButton = built),
        Picture("ui/pill-dark").Size(230, 68).At(Vector2.One, -276, -80).Named("swords").Containing(
            WhiteText("0", 36, FontWeight.Bold).Fill(62, 0, 66, 0).With<CurrencyPoint>(point =>
            {
                panel.swords = point;
                point.rewardId = "currency.clubWarSword";
                point.text = point.GetComponent<TextLabel>();
            }),
            Icon("icons/war-sword", 92).At(new Vector2(0, 0.5f), 20),
            RoundButton("teal", "glyphs/plus", panel.BuySwords, 56).At(new Vector2(1, 0.5f), -34).Named("more swords")
                .Out<Button>(button => panel.purchaseSwordButton = button)
        ).Do(built => panel.swordContainer = built),
    ];

    static Element Goals(ClubWarPanelControllerV2 panel) => Driven<ClubWarPersonalGoalsControllerV2>(goals => Area(
            Picture("ui/plate-dark").Fill().Blocking(),
            Strip(goals),
            ClubWarChestController.Build(112, 150, 42, 24).At(new Vector2(1, 0.5f), -112, 2).Named("chest")
                .Pressable(goals.OpenWarPrizeBalloon).AsGround().OnlyByClick()
                .Out<ClubWarChestController>(chest => (goals.chestController, goals.mainChest) = (chest, chest.RectTransform))
        ).Do(built => (goals.mainContainerRect, goals.panelCanvasGroup) = (built.RectTransform!, built.AddComponent<CanvasGroup>())))
        .Shaped(static (strip, isWide) =>
        {
            (strip.AnchorMin, strip.AnchorMax) = isWide ? (Vector2.Zero, new Vector2(1, 0)) : (new Vector2(0.5f, 0), new Vector2(0.5f, 0));
            (strip.OffsetMin, strip.OffsetMax) =
                isWide ? (new Vector2(574, 14), new Vector2(-36, 190)) : (new Vector2(-504, 21), new Vector2(504, 217));
        }).Do(built => panel.clubWarPersonalGoalsController = built.GetComponent<ClubWarPersonalGoalsControllerV2>()!);

    /// <summary>Drawn smaller than it measures itself, by as much as lets a wide window show all of it.</summary>
    static Element Strip(ClubWarPersonalGoalsControllerV2 goals) => Area(ScrollView(Axis.Horizontal, 0, WarLook.Track(goals))
        .Out<ScrollRect>(scroll =>
        {
            goals.scroll = scroll;
            scroll.Content!.GetComponent<HorizontalLayoutGroup>()!.Padding = new Padding(30, 130, 0, 0);
        })
        .Shaped((strip, isWide) =>
        {
            var scale = isWide ? 0.53f : 0.7f;
            (strip.AnchorMin, strip.AnchorMax, strip.Pivot) = (Vector2.Zero, new Vector2(1 / scale), Vector2.Zero);
            (strip.OffsetMin, strip.OffsetMax, strip.LocalScale) = (Vector2.Zero, Vector2.Zero, new Vector3(scale, scale, 1));
            goals.FitTrack();
        })).Fill(17, 14, 220, 14);
}
