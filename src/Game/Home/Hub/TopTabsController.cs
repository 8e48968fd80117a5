using System.Collections;

namespace Harbinet.Home;

/// <summary>Slides the side buttons below it in, one after the other, whenever the home is entered.</summary>
public sealed class TopTabsController : Component
{
    public float waitTime = 0.08f;

    /// <summary>How far out the buttons wait; to the left when it is negative.</summary>
    public float hidePosition;

    /// <summary>The buttons are in: one that comes later slides in without waiting.</summary>
    public bool AreIn { get; private set; }

    protected override void OnEnable()
    {
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        // In a window that is nearly square the way out is longer.
        var way = hidePosition + MathF.Sign(hidePosition) * ScreenShape.SpareWidthUpright / 2;
        foreach (var button in GetComponentsInChildren<SideButton>(includeInactive: true))
            button.hidePosition = way;
        StartRoutine(ShowButtons());
    }

    protected override void OnDisable()
    {
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
        AreIn = false;
    }

    void OnActiveSceneChanged(Scene? before, Scene now)
    {
        if (now.Name == HomePanelController.SceneName)
            StartRoutine(ShowButtons());
    }

    IEnumerator ShowButtons()
    {
        yield return new WaitForSeconds(0.4);
        AreIn = true;
        foreach (var button in GetComponentsInChildren<SideButton>())
        {
            if (button.IsPresent())
                button.Show();
            yield return new WaitForSeconds(waitTime);
        }
    }
}
