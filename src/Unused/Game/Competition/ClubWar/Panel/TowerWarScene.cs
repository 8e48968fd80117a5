using Harbinet.Events;
using static Harbinet.NewHome.InfoBar;

namespace Harbinet.ClubWarTower;

/// <summary>The older war: a tower is chosen first, then attacked with a battle at a table. Only the gallery leads here.</summary>
[Scene(SceneName)]
class TowerWarScene : PanelScene<ClubWarPanelController>
{
    public const string SceneName = OlderWarScenes.Panel, ShadowSceneName = OlderWarScenes.ShadowPanel;

    const float FootHeight = 196;

    protected override void SetUp(ClubWarPanelController panel)
    {
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.CompleteShowWithBackButton;
        (panel.disableBackground, panel.sceneBundles) = (true, [BundleGroup.ClubsIcons]);
        panel.clubWarDataGetter = ServiceLocator.TowerClubWarDataGetter;
        panel.clubWarPopupAuthorityRunner = panel.SceneObject.AddComponent<ClubWarPopupAuthorityRunner>();
        panel.SceneObject.AddComponent<ClubWarPersonalGoalsConcludedAuthority>(static rule => rule.priority = 4);
        panel.SceneObject.AddComponent<ClubWarEndedAuthority>(static rule => rule.priority = 3);
        panel.SceneObject.AddComponent<ClubWarTutorialAuthority>(static rule => rule.priority = 2);
        panel.SceneObject.AddComponent<ClubWarShieldPopupOpenAuthority>(static rule => rule.priority = 1);
    }

    protected override Element Content(ClubWarPanelController panel) => Area(
        // Beside the towers.
        Area().Fill().Blocking().Pressable(panel.DeselectTowers).AsGround().OnlyByClick().Named("valley"),
        WarField.Build(towers => panel.clubWarTowerController = towers),
        WarLook.Header<ClubWarLogoController>(
            header => panel.clubWarLogoController = header, timer => panel.clubWarTowerTimerController = timer),
        RoundButton("cream", "glyphs/info",
            static () => ServiceLocator.NavigationSystem.EnqueueNavigation(ClubWarTowerTutorialController.NameOfSkin), 96)
            .In(new(0, 1, 84, -470), new(0, 1, 620, -230)).Named("lesson").Do(built => panel.tutorialButton = built),
        Bar(bar => panel.clubWarBottomController = bar),
        WarLook.Shields(shields => panel.clubWarShieldsButtonController = shields),
        Goals(goals => panel.clubWarPersonalGoalsController = goals),
        ClubWarAttackSuccessController.Build(show => panel.clubWarAttackSuccessController = show),
        WarLook.Fox(fox => panel.clubWarTowerFoxController = fox),
        ClubWarAttackOptionsController.Build()
            .Out<ClubWarAttackOptionsController>(options => panel.clubWarAttackOptionsController = options),
        ClubWarFixedAttackOptionsController.Build()
            .Out<ClubWarFixedAttackOptionsController>(options => panel.fixedClubWarAttackOptionsController = options)
    ).Do(built => panel.contentCanvasGroup = panel.clubWarCanvasGroup = built.AddComponent<CanvasGroup>());

    public static Element Bar(Action<ClubWarBottomController> take) => Driven<ClubWarBottomController>(bar => Area(
            WarLook.Scores(bar),
            SunButton("", bar.OnAttackButtonClicked, size: 36).Named("attack").Out<TextLabel>(text => bar.attackText = text)
                .Out<Button>(button => bar.attackButton = button).Containing(
                    Text("", 40, Theme.OnSun, FontWeight.ExtraBold).Fill(20, 8, 20, 8).Hidden()
                        .Out<TextLabel>(text => bar.gatherText = text),
                    Picture("ui/button-sun-disabled").Fill()
                        .Containing(Text("tcw_tutorial_attack".GetLocalization(), 42, Theme.Muted, FontWeight.ExtraBold).Fill(20, 8, 20, 8))
                        .Do(built => bar.attackButtonOverlay = built))
                .Do(built => bar.attackTransform = built.RectTransform).Shaped(PutAtFoot)))
        .Out(take);

    /// <summary>A tab at the window's edge opens them over the foot of the window.</summary>
    public static Element Goals(Action<ClubWarPersonalGoalsController> take) => Driven<ClubWarPersonalGoalsController>(goals => Area(
            WarLook.SideButton("chests/gift-medium", "cw_goals".GetLocalization(), 2, goals.OpenGoalsPanel, tab =>
            {
                tab.Name = "goals";
                (goals.openContainerRect, goals.gift) = (tab.RectTransform, tab.Find("gift-medium")!.Transform);
            }).In(new(1, 1, -98, -520), new(0, 0, 630, 92)).Shaped((_, _) => goals.openContainerHidePosition = WarLook.WayOut),
            RoundButton("cream", "chests/ruby", goals.OpenWarPrizeBalloon, 96)
                .In(new(0, 1, 84, -590), new(0, 1, 620, -350)).Named("war prize").Do(built => goals.mainChest = built.RectTransform),
            WarPrize(goals).In(new(0, 1, 152, -590), new(0, 1, 688, -350)),
            Area(
                Picture("ui/plate-dark").Fill().Blocking(),
                Area(WarLook.Track(goals).Fill(60, 0, 60, 20)).Fill(14, 14, 110, 0).Scaled(0.8f),
                RoundButton("coral", "glyphs/close", goals.HideGoalsPanel, 84).At(new Vector2(1, 0.5f), -66).Named("close goals")
                    .Out<Button>(button => goals.closeButton = button)
            ).Shaped(PutAtFoot).Hidden()
                .Do(built => (goals.mainContainerRect, goals.panelCanvasGroup) = (built.RectTransform!, built.AddComponent<CanvasGroup>())))
        .Do(built => goals.canvasTransform = built.RectTransform)).Out(take);

    /// <summary>What the club gets if it wins, beside the chest that was pressed.</summary>
    static Element WarPrize(ClubWarPersonalGoalsController goals) => Balloon("left", hot: false,
            Row(0, [.. Enumerable.Range(0, 3)
                .Select(_ => PersonalGoalCurrency.Build().Out<PersonalGoalCurrency>(goals.personalGoalCurrencies.Add))])
                .Fill(10, -34, 10, 10))
        .Size(240, 110).Hidden()
        .Do(built => (goals.balloonTransform, built.RectTransform!.Pivot) = (built.RectTransform, new Vector2(0, 0.5f)));

    static void PutAtFoot(RectTransform what, bool isWide)
    {
        what.AnchorMin = what.AnchorMax = new Vector2(isWide ? 0.65f : 0.5f, 0);
        (what.SizeDelta, what.AnchoredPosition) = (new Vector2(1000, isWide ? 150 : FootHeight - 30), new Vector2(0, isWide ? 95 : 115));
    }
}

/// <summary>The same war by night, with daggers.</summary>
[Scene(TowerWarScene.ShadowSceneName)]
sealed class ShadowWarScene : TowerWarScene;

[Scene(ClubWarTowerNotInClubController.ShadowSceneName)]
sealed class ShadowWarNotInClubScene : NotInClubScene<ClubWarTowerNotInClubController>;

[Scene(ClubWarTowerEndedController.ShadowSceneName)]
sealed class ShadowWarEndedScene : ClubWarEndedScene;

[Scene(ClubWarScoresPopupController.ShadowSceneName)]
sealed class ShadowWarScoresScene : ClubWarScoresScene
{
    protected override string Name => ClubWarScoresPopupController.ShadowSceneName;
}
