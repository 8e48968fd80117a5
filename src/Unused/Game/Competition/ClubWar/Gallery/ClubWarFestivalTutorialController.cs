using Harbinet.Home;

namespace Harbinet.ClubWarTower;

/// <summary>
/// Points at the player's own goals, at the last prize among them, and at the button to attack. It never begins by itself.
/// </summary>
public sealed class ClubWarFestivalTutorialController : TutorialController
{
    public ClubWarPersonalGoalsController clubWarPersonalGoalsController = null!;
    public ClubWarBottomController clubWarBottomController = null!;

    /// <summary>The player has read what that step says.</summary>
    public void OnCompletedStepAt(int index)
    {
        if (index == 0)
        {
            clubWarPersonalGoalsController.ShowContainer();
            var last = clubWarPersonalGoalsController.LastPrizeTransform;
            Log.Info($"LAST TRANSFORM {last?.SceneObject.Name}");
            SetRuntimeStep(runtimeSteps[0], last, last);
        }
        else if (index == 1)
        {
            clubWarPersonalGoalsController.ShowButton();
            clubWarBottomController.FakeShowAttackButton(true);
        }

        continueEvent.RaiseEvent(index);
    }

    public void OnTutorialFinished()
    {
        CloseBalloon();
        clubWarBottomController.FakeShowAttackButton(false);
        continueEvent.RaiseEvent(2);
        finishedEvent.RaiseEvent(true);
    }

    protected override bool ShouldInitialize() => false;
}
