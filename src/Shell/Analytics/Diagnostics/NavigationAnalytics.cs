using Harbinet.Analytics.Events;

namespace Harbinet.NewHome;

/// <summary>Reports every panel and popup that comes to the front.</summary>
public sealed class NavigationAnalytics : Component
{
    public static void OnNavigateTo(string sceneName) => ServiceLocator.Analytics.SendEvent(NavigationOpenelement.GetWith(sceneName));

    protected override void OnEnable() => SceneManager.ActiveSceneChanged += OnActiveSceneChanged;

    protected override void OnDisable() => SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;

    static void OnActiveSceneChanged(Scene? former, Scene active)
    {
        if (active.IsPopup() || active.Name.EndsWith("panel", StringComparison.OrdinalIgnoreCase))
            OnNavigateTo(active.Name);
    }
}
