using System.Collections;

namespace Harbinet.Restaurant;

/// <summary>Lends the guide over a tower the tower's own objects.</summary>
public sealed class FoodPalaceTutorialContext : ISceneContext
{
    public SceneObject baseFloor = null!, tutorialFloor = null!;
    public Button toStep3 = null!, toStep4 = null!, toStep5 = null!, toEnd = null!;
    public ScrollRect scrollRect = null!;
    public Action? OnEndTutorial;
}

/// <summary>Explains a tower in place: the floors stand out of the dark, and the player presses their own buttons.</summary>
public sealed class FoodPalaceTutorialSuperController : PopupSceneController
{
    public SceneObject step1 = null!, step2 = null!, step3 = null!, step4 = null!, step5 = null!, step6 = null!, step7 = null!;
    public SceneObject hand = null!;
    public ObjectEnhancer enhancer = null!;

    FoodPalaceTutorialContext? tower;

    static Floor? FirstFloor => ServiceLocator.FoodPalaceManager.GetFloor(0);

    public override void SetContext(ISceneContext? sceneContext)
    {
        base.SetContext(sceneContext);
        tower = sceneContext as FoodPalaceTutorialContext;
        if (tower is null)
            ServiceLocator.NavigationSystem.NavigateBackImmediate();
        else
            tower.scrollRect.Enabled = false;
    }

    public void Step1Ended()
    {
        Swap(step1, step2);
        enhancer.Enhance(tower!.baseFloor);
        enhancer.Enhance(tower.tutorialFloor);
        Await(tower.toStep3, Step2Ended);
    }

    public void Step2Ended()
    {
        tower!.toStep3.OnClick.RemoveListener(Step2Ended);
        Swap(step2, step3);
        Await(tower.toStep4, Step3Ended);
        StartRoutine(SwapAfter(FirstFloor?.buildTime ?? 0, step3, step4));
    }

    public void Step3Ended()
    {
        tower!.toStep4.OnClick.RemoveListener(Step3Ended);
        Swap(step4, step5);
        Await(tower.toStep5, Step35Ended);
    }

    public void Step35Ended()
    {
        tower!.toStep5.OnClick.RemoveListener(Step35Ended);
        Swap(step5, step6);
        Await(tower.toEnd, Step4Ended);
        StartRoutine(SwapAfter(FirstFloor?.currentRecipe?.duration ?? 0, step6, step7));
    }

    public void Step4Ended()
    {
        tower!.toEnd.OnClick.RemoveListener(Step4Ended);
        Destroy(hand);
        tower.scrollRect.Enabled = true;
        tower.OnEndTutorial?.Invoke();
        ServiceLocator.NavigationSystem.NavigateBackImmediate();
    }

    /// <summary>A popup that goes early must not leave the tower stuck.</summary>
    protected override void OnDisable()
    {
        base.OnDisable();
        if (tower?.scrollRect is { IsDestroyed: false } scroll)
            scroll.Enabled = true;
    }

    static void Swap(SceneObject gone, SceneObject come)
    {
        gone.SetActive(false);
        come.SetActive(true);
    }

    static IEnumerator SwapAfter(double seconds, SceneObject gone, SceneObject come)
    {
        yield return new WaitForSeconds(seconds);
        Swap(gone, come);
    }

    void Await(Button button, Action press)
    {
        button.OnClick.AddListener(press);
        button.Interactable = true;
        hand.Transform.SetParent(button.Transform, worldPositionStays: false);
        hand.SetActive(true);
    }
}
