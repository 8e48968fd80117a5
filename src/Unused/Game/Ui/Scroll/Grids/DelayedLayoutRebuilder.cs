using System.Collections;

namespace Zivazo;

/// <summary>Hides a container that was just filled for one frame, so that it is first seen with its content in place.</summary>
public sealed class DelayedLayoutRebuilder : Component
{
    public bool rebuildOnEnable = true;

    /// <summary>Hides the container.</summary>
    public CanvasGroup? cGroup;

    public void RebuildDelayed()
    {
        if (SceneObject.ActiveInHierarchy)
            StartRoutine(Rebuild());
    }

    public IEnumerator Rebuild(Action? rebuilt = null)
    {
        SetAlpha(0);
        try
        {
            yield return null;
            LayoutRebuilder.ForceRebuildImmediate(RectTransform);
        }
        finally
        {
            // Also when the screen is closed within the frame, or it would stay empty.
            SetAlpha(1);
        }

        rebuilt?.Invoke();
    }

    protected override void OnEnable()
    {
        if (rebuildOnEnable)
            StartRoutine(Rebuild());
    }

    void SetAlpha(float alpha)
    {
        if (cGroup.IsPresent())
            cGroup.Alpha = alpha;
    }
}
