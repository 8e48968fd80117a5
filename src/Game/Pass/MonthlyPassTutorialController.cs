using BalloonSystem;

namespace Zivazo;

/// <summary>
/// The tour of the pass. It spans two visits: the first ends with the first chest, and the balloons after it come when the player is back
/// from opening that.
/// </summary>
public sealed class MonthlyPassTutorialController : Component
{
    public MonthlyPassSceneController monthlyPassSceneController = null!;
    public RectTransform step1Transform = null!;

    bool step1Completed, step3Completed, isSettled, isInterrupted;

    /// <summary>One of its balloons shows, or is about to.</summary>
    public bool IsRunning { get; private set; }

    static MonthlyPassDataGetter Pass => ServiceLocator.MonthlyPassDataGetter;

    List<MonthlyPassStep> Steps => monthlyPassSceneController.MonthlyPassSteps;

    /// <summary>The next step that time will open; the player's own when all are open.</summary>
    MonthlyPassStep? Next => Steps.Find(static step => step.MonthlyPassStepClientData.Is(MonthlyPassStepStatus.Locked))
        ?? monthlyPassSceneController.CurrentStep;

    public void InitializeTutorial()
    {
        if (IsRunning || Steps.Count == 0)
            return;
        IsRunning = true;
        (step1Completed, step3Completed) = (false, false);
        (Steps[0].FreeChest.IsRedeemed ? ShowTheLadder() : LeadToTheFirstChest()).Forget();
    }

    public void CloseTutorial()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        BalloonManager.Hide();
    }

    public void CompleteStep1() => step1Completed = true;

    public void CompleteStep3() => step3Completed = true;

    public static void ShowBalloon(BalloonParams balloon) => BalloonManager.Show(balloon);

    protected override void OnEnable() => ServiceLocator.NavigationSystem.OnActiveSceneChanged += OnActiveSceneChanged;

    protected override void OnDisable() => ServiceLocator.NavigationSystem.OnActiveSceneChanged -= OnActiveSceneChanged;

    /// <summary>What lies over the pass takes the balloon away. One that was still to come waits by itself.</summary>
    void OnActiveSceneChanged(string from, string to)
    {
        if (from == SceneObject.Scene.Name)
        {
            isInterrupted = IsRunning && isSettled;
            if (isInterrupted)
                CloseTutorial();
        }
        else if (to == SceneObject.Scene.Name && isInterrupted)
            InitializeTutorial();
    }

    async Task LeadToTheFirstChest()
    {
        await Settle(Steps[0]);
        Tell(step1Transform, "pass_tutorial_step_1", ClosureType.FromConfirmButton, CompleteStep1, null);
        await Frames.Until(() => step1Completed || !IsRunning, this);
        if (IsRunning)
            // Taking the chest closes it.
            Tell(Steps[0].FreeChest.RectTransform, "pass_tutorial_step_2", ClosureType.FromCode, null, Steps[0].FreeChest.RectTransform);
    }

    async Task ShowTheLadder()
    {
        if (monthlyPassSceneController.NextStepDivisor is { } divisor && Next is { } next)
        {
            await Settle(next);
            Tell(divisor, "pass_tutorial_step_3", ClosureType.FromConfirmButton, CompleteStep3, null);
            await Frames.Until(() => step3Completed || !IsRunning, this);
        }

        if (!IsRunning || Next is not { } last)
            return;
        await Settle(last);
        Tell(last.FreeChest.RectTransform, "pass_tutorial_step_4", ClosureType.FromAnyInput, null, null);
        Pass.SetTutorialDone();
        IsRunning = false;
    }

    /// <summary>
    /// The ladder has its places only after a frame, and the screen must have come. A popup that the player opened first is let be.
    /// </summary>
    async Task Settle(MonthlyPassStep step)
    {
        isSettled = false;
        await Frames.Until(IsInFront, this);
        await Frames.Delay(0.1, this);
        monthlyPassSceneController.CenterOnCurrentStep(0, step.StepRect);
        await Frames.Delay(0.1, this);
        await Frames.Until(IsInFront, this);
        isSettled = true;
    }

    bool IsInFront() => ServiceLocator.NavigationSystem.IsUserNavigationOpen && SceneManager.ActiveScene == SceneObject.Scene;

    static void Tell(RectTransform target, string key, ClosureType closure, Action? closed, RectTransform? lit) =>
        ShowBalloon(new BalloonParams(target, key.GetLocalization(), balloonWidth: 620, enhanceTarget: lit)
        {
            TextSize = TextSize.Normal, ClosureType = closure, CloseCallback = closed,
            ButtonLocalizationKey = "got_it", Orientation = Orientation.Up,
            // It points at the middle, and what it speaks of must stay in sight.
            FindSide = balloon => balloon.Offset = new Vector2(0, target.Height / 2),
        });
}
