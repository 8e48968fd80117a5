using Harbinet.Club;
using Harbinet.ClubWars;
using Harbinet.ClubWarTower.V2;
using Harbinet.Events;
using Harbinet.Home;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>Pieces of the war that no screen has: goals with a bar each, and a lesson about goals and attacks.</summary>
[Scene("Gallery.ClubWarParts")]
sealed class ClubWarPartsGallery : ScreenScene
{
    static readonly int[] Steps = [5, 10, 20];

    protected override Element Content() => Area(
        Backdrop("table/room"),
        Goals().At(new Vector2(0.5f), 0, 160),
        ClubWarMemberViewCell.Build().Size(860, ChristmasReindeerMemberViewCell.Height).At(new Vector2(0.5f), 0, -330)
            .Out<ClubWarMemberViewCell>(static row => row.SetData(new(
                new() { UserId = "ines", Username = "Ines Lacroix", AvatarId = "bun" }, 12, isOwner: true, top3: true, "", "", ""))),
        TealButton("Festival lesson", static () => ServiceLocator.NavigationSystem.NavigateImmediate(ClubWarFestivalScene.Name))
            .Size(860, 120).At(new Vector2(0.5f), 0, -160).Named("festival lesson"));

    static Element Goals()
    {
        List<ClubWarPersonalGoalSlider> goals = [];
        return WideRow(0, [.. Steps.Select(_ => ClubWarPersonalGoalSlider.Build().Out<ClubWarPersonalGoalSlider>(goals.Add))])
            .Size(900, 220).Containing(TealButton("+4", () =>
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
        (lesson.clubWarPersonalGoalsController, lesson.clubWarBottomController, lesson.tutorialPPKey) =
            (goals, bar, "ClubWarFestivalLesson");
        lesson.baseSteps =
        [
            new(Step(0, "tcw_festival_goals", goals.openContainerRect), goals.openContainerRect),
            new(Step(2, "tcw_festival_attack", bar.attackTransform), bar.attackTransform),
        ];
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
            return new(index, new BalloonStepParams(key, anchor, BalloonSystem.Orientation.Down, "got_it", pressed));
        }
    };
}
