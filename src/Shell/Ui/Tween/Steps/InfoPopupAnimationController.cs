using System.Collections;

namespace Zivazo;

/// <summary>The pace of an explanation in steps.</summary>
public sealed record InfoPopupAnimationParameters(float FirstStepDelay, float InterStepDelay, AnimationCurve StepCurve)
{
    static InfoPopupAnimationParameters? shared;

    /// <summary>The game's own, from assets/settings/InfoPopupAnimationParameters.json.</summary>
    public static InfoPopupAnimationParameters Default => shared ??= SettingsAsset.Load<InfoPopupAnimationParameters>();
}

/// <summary>
/// Shows the steps of an explanation one after the other. A click shows the present step at once and goes on to the next;
/// after the last one it closes the popup.
/// </summary>
public sealed class InfoPopupAnimationController : Component
{
    public TextLabel? infoPopupTitle;
    public InfoPopupAnimationParameters infoPopupAnimationParameters = InfoPopupAnimationParameters.Default;

    bool navigateBack;
    int step;
    Routine? stepWaitingRoutine;

    public List<InfoPopupStep> InfoPopupSteps { get; } = [];

    public int MaxSteps => InfoPopupSteps.Count;

    public INavigationSystem NavigationSystem => ServiceLocator.NavigationSystem;

    public void Initialize()
    {
        foreach (var each in InfoPopupSteps)
            each.Hide();
        stepWaitingRoutine = StartRoutine(WaitForFirstStep());
    }

    public void ShowStep(int stepIndex)
    {
        if (step >= MaxSteps)
            return;
        Play(SoundId.infoPopup);
        InfoPopupSteps[stepIndex].ShowStep();
        stepWaitingRoutine = StartRoutine(WaitForNextStep());
    }

    public void OnClick()
    {
        KillCurrentTween(step);
        stepWaitingRoutine?.Stop();
        step++;
        if (step < MaxSteps)
        {
            ShowStep(step);
            return;
        }

        if (navigateBack)
            return;
        navigateBack = true;
        Play(SoundId.closePopup);
        NavigationSystem.EnqueueNavigationBack();
    }

    /// <summary>Brings a step to its end.</summary>
    public void KillCurrentTween(int index)
    {
        if (index < MaxSteps)
            InfoPopupSteps[index].ForceShowStep();
    }

    IEnumerator WaitForFirstStep()
    {
        yield return new WaitForSeconds(infoPopupAnimationParameters.FirstStepDelay);
        ShowStep(step);
    }

    IEnumerator WaitForNextStep()
    {
        yield return new WaitForSeconds(infoPopupAnimationParameters.InterStepDelay);
        step++;
        if (step <= MaxSteps)
            ShowStep(step);
    }

    static void Play(SoundId sound) => FXController.Instance?.PlaySound(sound);
}
