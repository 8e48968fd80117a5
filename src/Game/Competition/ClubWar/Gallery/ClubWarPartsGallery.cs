using System.Numerics;
using Harbinet.App;
using Harbinet.Club;
using Harbinet.ClubWars;
using Harbinet.ClubWarTower.V2;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.TowerClubWar.Server;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.NewHome.UserInfoBarComponent;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.ClubWarTower;

/// <summary>Pieces of the war that no screen has: goals with a bar each, and three baskets between which eggs fly.</summary>
[Scene("Gallery.ClubWarParts")]
sealed class ClubWarPartsGallery : ScreenScene
{
    static readonly Vector2 Middle = new(0.5f);

    /// <summary>Places in a basket, from its middle.</summary>
    static readonly Vector2[] Places = [new(-66, 58), new(0, 50), new(66, 58), new(-34, 96), new(34, 96)];

    static readonly int[] Steps = [5, 10, 20];

    protected override Element Content() => Area(Backdrop("table/room"), Goals().In(new(0.5f, 0.5f, 0, 600), new(0.5f, 0.5f, -470, 120)), Eggs(),
        SunButton("Club members only", static () => ServiceLocator.NavigationSystem.NavigateImmediate(
                ClubSubscriptionScene.Name, new GenericClubSubscriptionSceneContext(GenericClubSubscriptionPresets.ClubWar)))
            .Size(860, 120).In(new(0.5f, 0.5f, 0, 330), new(0.5f, 0.5f, -470, -160)).Named("members only"),
        TealButton("Festival lesson", static () => ServiceLocator.NavigationSystem.NavigateImmediate(ClubWarFestivalScene.Name))
            .Size(860, 120).In(new(0.5f, 0.5f, 0, 190), new(0.5f, 0.5f, -470, -300)).Named("festival lesson"));

    static Element Goals()
    {
        List<ClubWarPersonalGoalSlider> goals = [];
        return WideRow(0, [.. Steps.Select(_ => ClubWarPersonalGoalSlider.Build().Out<ClubWarPersonalGoalSlider>(goals.Add))]).Size(900, 220)
            .Containing(TealButton("+4", () =>
            {
                var score = (int)goals.Sum(static goal => goal.slider.Value - goal.slider.MinValue) + 4;
                goals.ForEach(goal => goal.FillSliderSpecific(Math.Max(score, (int)goal.slider.MinValue)));
            }).OutsideLayout().Size(160, 90).At(new Vector2(0.5f, 0), 0, -60).Named("more"))
            .Do(_ =>
            {
                foreach (var (index, goal) in goals.Index())
                    goal.InitSlider(index == 0 ? 0 : Steps[index - 1], Steps[index], 0, index, index == Steps.Length - 1,
                        new TowerClubWarPersonalGoalStep(Steps[index], [new() { id = "currency.coins", amount = 100 }], ""),
                        static (goal, score) => Log.Info($"Goal {goal.Index} was reached with {score}"),
                        static goal => goal.Status = Events.PersonalGoalsSliderStatus.Redeemed);
            });
    }

    static Element Eggs() => Driven<EggAnimatorManager>(static eggs => Area(
            Basket("main", 7, basket => eggs.mainEggContainer = basket).At(Middle, 0, 110),
            Basket("mine", 1, basket => eggs.myEggContainer = basket).At(Middle, -280, -110),
            Basket("theirs", 3, basket => eggs.theirEggContainer = basket).At(Middle, 280, -110),
            Area().Size(0, 0).At(Middle).Do(built => eggs.centerTarget = built.Transform),
            WideRow(Theme.ButtonGap,
                TealButton("Win eggs", eggs.AnimateObtainedEggTest).Named("win eggs"),
                CoralButton("Steal eggs", eggs.AnimateStealedEggTest).Named("steal eggs")).Size(860, 120).At(Middle, 0, -340),
            Area(
                Picture("ui/rays").Size(900, 900).At(Middle).Do(built => eggs.rotatingRaysTransform = built.Transform),
                WhiteText("", 60).Size(860, 80).At(Middle, 0, 60).Out<TextLabel>(text => eggs.recapActionText = text),
                WhiteText("", 110, color: Theme.Sun).Size(860, 130).At(Middle, 0, -50).Out<TextLabel>(text => eggs.obtainedAmountText = text)
            ).Hidden().Do(built => eggs.overlayContainerCanvasGroup = built.AddComponent<CanvasGroup>())))
        .Size(900, 800).In(new(0.5f, 0.5f, 0, -310), new(0.5f, 0.5f, 470, 0));

    static Element Basket(string id, int count, Action<EggsContainer> take) => Driven<EggsContainer>(basket =>
    {
        (basket._containerId, basket.eggInitialize) = (id, count);
        basket.eggSpriteConfig = new() { dataList = [.. Enumerable.Range(1, 3).Select(static egg => Sprites.Get($"war/egg-{egg}"))] };
        return Area(
            Area([.. Places.Select(place => Area().Size(70, 90).At(Middle, place.X, place.Y)
                .With<Image>(image => (basket._eggSockets, image.PreserveAspect, image.RaycastTarget) = ([.. basket._eggSockets, image], true, false)))]),
            Icon("war/basket", 220).At(Middle));
    }).Size(260, 240).Do(static built => built.GetComponent<EggsContainer>()!.InitDebug()).Out(take);
}

/// <summary>For players without a club.</summary>
[Scene(Name)]
sealed class ClubSubscriptionScene : PanelScene<GenericClubSubscriptionSceneController>
{
    public const string Name = "Gallery.ClubSubscriptionPanel";

    protected override void SetUp(GenericClubSubscriptionSceneController panel)
    {
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.OnlyBackButton;
        panel.SceneObject.AddComponent<ClubWarSubscriptionPreset>(static war =>
            (war._tabTitleKey, war._infoSceneName, war._onSubscriptionSceneDestinationName) =
                ("fun_section_war_title", TowerClubWarShieldsInfoScene.SceneName, ClubWarPanelControllerV2.SceneName));
        panel.loadBundleScene = panel.SceneObject.AddComponent<LoadBundleSceneButton>(static button => button.PreloadSceneOnEnable = false);
    }

    protected override Element Content(GenericClubSubscriptionSceneController panel) => Area(
        WhiteText("", 64).Size(900, 90).At(new Vector2(0.5f, 1), 0, -260).Out<TextLabel>(text => panel.tabTitleTextP = text)
            .Shaped(static (text, isWide) => text.SceneObject.SetActive(!isWide)),
        WhiteText("", 56).Size(900, 80).At(new Vector2(0.5f, 1), 0, -120).Out<TextLabel>(text => panel.tabTitleTextL = text)
            .Shaped(static (text, isWide) => text.SceneObject.SetActive(isWide)),
        PaperPanel(
            Text("club_war_tower_not_in_club".GetLocalization(), 44, weight: FontWeight.ExtraBold, wrap: true).Fill(60, 190, 60, 60),
            SunButton("cw_find_club".GetLocalization(), ClubWarTowerNotInClubController.FindClub, "glyphs/club").Named("find a club").Bottom(120, 48, 60),
            RoundButton("cream", "glyphs/info", panel.OnInfoPressed, 90).At(Vector2.One, -70, -70).Named("about it")
        ).Size(900, 560).At(new Vector2(0.5f)));
}

/// <summary>The lesson about goals and attacks, over a war that never runs.</summary>
[Scene(Name)]
sealed class ClubWarFestivalScene : ScreenScene
{
    public const string Name = "Gallery.ClubWarFestival";

    protected override Element Content() => parent =>
    {
        ClubWarBottomController bar = null!;
        ClubWarPersonalGoalsController goals = null!;
        ClubWarFestivalTutorialController lesson = null!;
        var built = Area(
            Backdrop("table/home"),
            TowerWarScene.Bar(it => bar = it),
            TowerWarScene.Goals(it => goals = it),
            TutorialController.Build<ClubWarFestivalTutorialController>(it => lesson = it))(parent);
        var club = new TowerClubWarClubData("Lantern Aces", 0, 0, new ClubLogoData());
        var war = new TutorialDataModel(club, club);
        bar.Init(war, static () => { });
        goals.Init(war);
        (lesson.clubWarPersonalGoalsController, lesson.clubWarBottomController, lesson.tutorialPPKey) = (goals, bar, "ClubWarFestivalLesson");
        lesson.baseSteps = [new(Step(0, "tcw_festival_goals", goals.openContainerRect), goals.openContainerRect), new(Step(2, "tcw_festival_attack", bar.attackTransform), bar.attackTransform)];
        lesson.runtimeSteps = [new(Step(1, "tcw_festival_prize", null), "", "")];
        lesson.SceneObject.SetActive(true);
        // It listens from the next frame on.
        Tweens.Call(0.5, lesson.initializedEvent.RaiseEvent).SetTarget(lesson);
        return built;

        BaseStep Step(int index, string key, RectTransform? anchor)
        {
            var pressed = new SceneEvent();
            pressed.AddListener(() =>
            {
                if (index < 2)
                    lesson.OnCompletedStepAt(index);
                else
                    lesson.OnTutorialFinished();
            });
            return new(index, new BalloonStepParams(key, anchor, BalloonSystem.Orientation.Down, "confirm", pressed));
        }
    };
}
