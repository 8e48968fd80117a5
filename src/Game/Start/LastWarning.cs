using Harbinet.Home;

namespace Harbinet.App;

/// <summary>
/// A warning with which this run of the game is over. The game goes on below it, and whatever opens a screen there would take it away.
/// </summary>
sealed class LastWarning : Component
{
    WarningPopupDataContext? warning;

    /// <summary>The first one stays.</summary>
    public void Show(WarningPopupDataContext last)
    {
        if (warning is not null)
            return;
        warning = last;
        Warn();
    }

    protected override void OnUpdate()
    {
        if (warning is null)
            return;
        // What is still being looked for would begin, and be paid for, with nobody here.
        ServiceLocator.MatchmakingController.Cancel();
        if (ServiceLocator.NavigationSystem.IsNavigationQueueEmpty
            && ScenesOmnibus.GetSceneContext(SceneManager.ActiveScene.Name) != warning)
            Warn();
    }

    void Warn() => ServiceLocator.NavigationSystem.EnqueueNavigation(WarningPopupScene.SceneName, warning);
}
