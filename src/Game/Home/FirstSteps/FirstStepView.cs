using System.Collections;

namespace Harbinet.FTUE;

/// <summary>Stands on a screen whose opening completes one of the first steps.</summary>
public sealed class FirstStepView : Component
{
    /// <summary>One of <see cref="FirstStepIds"/>.</summary>
    public string step = "";

    protected override void OnEnable() => StartRoutine(Report());

    /// <summary>A screen that is loaded ahead of time is hidden again within its first frame, and nobody has seen it.</summary>
    IEnumerator Report()
    {
        yield return null;
        ServiceLocator.ftueManager?.ReportIfInProgress(step);
    }
}
