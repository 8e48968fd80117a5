namespace Zivazo;

public delegate void BeforeLoad();

public delegate void AfterLoad();

public delegate void OnActiveSceneChanged(string oldSceneName, string newSceneName);

/// <summary>
/// Opens and closes screens by their names. One whose name ends in "popup" lies over the screen that is showing and replaces
/// only another popup; any other is a panel and replaces everything.
/// </summary>
public interface INavigationSystem
{
    event BeforeLoad? OnBeforeLoad;
    event AfterLoad? OnAfterLoad;

    /// <summary>Just before the new scene becomes the active one.</summary>
    event OnActiveSceneChanged? OnActiveSceneChanged;

    /// <summary>The top of the history; null when that is empty.</summary>
    string? PreviouSceneName { get; }

    /// <summary>No request waits and none is being carried out.</summary>
    bool IsNavigationQueueEmpty { get; }

    /// <summary>False while a screen is still coming or going.</summary>
    bool IsUserNavigationOpen { get; }

    /// <summary>False while a screen is still coming or going, and while a rule refuses.</summary>
    bool CanNavigateBack();

    /// <summary>Ends the start-up: loads the screens that stay for good, and shows the first one in place of the loading screen.</summary>
    void PreloadScenes(Action? onCompleteCallback, string firstSceneName);

    /// <summary>What the back key does. Dropped while the player may not navigate.</summary>
    void NavigateBackImmediate();

    /// <summary>
    /// Leaves the screen that is in front now, as soon as the player may navigate. Another one that has come meanwhile stays.
    /// </summary>
    void EnqueueNavigationBack();

    string NavigateBackTarget();

    /// <summary>Goes there after whatever was asked for earlier.</summary>
    void EnqueueNavigation(string sceneName, ISceneContext? sceneContext = null);

    /// <summary>For taps, which must not pile up: dropped while the player may not navigate.</summary>
    void NavigateImmediate(string sceneName, ISceneContext? sceneContext = null);

    bool IsNavigatingToPopup();

    /// <summary>While a rule answers false, nothing is opened.</summary>
    void SetNavigationRule(Func<bool> rule);

    /// <summary>While a rule answers false, there is no way back.</summary>
    void SetNavigationBackRule(Func<bool> rule);

    void RemoveNavigationRule(Func<bool> rule);

    void RemoveNavigationBackRule(Func<bool> rule);
}
