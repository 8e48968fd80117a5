namespace Harbinet.App;

public enum NavigationMode
{
    Forward = 0,
    Backward = 1,
}

/// <summary>A screen that is loaded once at the start, and only hidden while others show.</summary>
public readonly record struct PreloadedSceneData(string sceneName, bool activeAlways = false)
{
    public bool HasValue => !string.IsNullOrEmpty(sceneName);
}

/// <summary>Takes the requests to go somewhere or back, and carries them out one after the other.</summary>
public partial class NavigationSystem : Component, INavigationSystem
{
    sealed record Request(string SceneName, ISceneContext? Context);

    /// <summary>The bottom of every history.</summary>
    public string defaultSceneName = "HomePanel";

    public string[] resetHistoryScenes = [];

    /// <summary>While the game loads, the way back is open only on the way to one of these.</summary>
    public string[] beforeOpenAppEndAllowedScenes = [];

    public PreloadedSceneData[] preloadedScenes = [];

    /// <summary>Seconds after a screen has come in which the player can't leave it.</summary>
    public float restTime = 0.1f;

    readonly Stack<string> NavigationHistory = [];
    readonly Queue<string> _navigationQueue = [];

    /// <summary>Openings of a popup that was already on its way with something else to say. Each waits until that one is closed.</summary>
    readonly List<Request> _heldBack = [];

    Func<bool>? _canNavigateFunc;
    Func<bool>? _canNavigateBackFunc;
    bool _isReady = true;
    bool _isScenePreloaded;
    bool _isWaking;
    string _targetSceneName = "";
    double _nextUserNavigationTime;

    public event BeforeLoad? OnBeforeLoad;
    public event AfterLoad? OnAfterLoad;
    public event OnActiveSceneChanged? OnActiveSceneChanged;

    public string? PreviouSceneName => NavigationHistory.TryPeek(out var top) ? top : null;

    public bool IsNavigationQueueEmpty => _isReady && _navigationQueue.Count == 0;

    /// <summary>The first screen has taken the loading screen's place.</summary>
    public bool IsScenePreloaded => _isScenePreloaded;

    public bool IsUserNavigationOpen => _isReady && Time.Now >= _nextUserNavigationTime;

    /// <summary>A dialog within the screen takes the key first, and nobody gets it under an overlay that blocks the screen.</summary>
    public static bool IsBackKeyFree => !Popup.HasBackKey && !BlackOverlayLoadingComponent.IsHeld && !ConnectionLostComponent.IsShown;

    public static IReadOnlyList<Scene> GetLoadedScenes() => SceneManager.Scenes;

    public static BaseSceneController? GetActiveSceneController() => ScenesOmnibus.GetSceneController(SceneManager.ActiveScene);

    public static bool IsSceneValid(string? sceneName) => !string.IsNullOrEmpty(sceneName) && SceneManager.IsRegistered(sceneName);

    public bool IsNavigatingToPopup() => _targetSceneName.IsPopupName();

    public string NavigateBackTarget() => NavigationHistory.ElementAtOrDefault(1) ?? defaultSceneName;

    public void ResetHistory()
    {
        while (NavigationHistory.Count > 0)
            Forget();
    }

    public void SetNavigationRule(Func<bool> rule) => _canNavigateFunc += rule;

    public void SetNavigationBackRule(Func<bool> rule) => _canNavigateBackFunc += rule;

    public void RemoveNavigationRule(Func<bool> rule) => _canNavigateFunc -= rule;

    public void RemoveNavigationBackRule(Func<bool> rule) => _canNavigateBackFunc -= rule;

    public bool CanNavigate() => _isReady && Allow(_canNavigateFunc);

    public bool CanNavigateBack() => _isReady && Allow(_canNavigateBackFunc);

    public void EnqueueNavigation(string sceneName, ISceneContext? sceneContext = null)
    {
        Log.Info("[NavigationSystem] EnqueueNavigation, scene: " + sceneName);
        sceneName = ServiceLocator.Features.Config.sceneExperimentOverride.GetOverriddenScene(sceneName);
        if (!Check(sceneName))
            return;
        if (WouldHideAnother(sceneName, sceneContext))
        {
            _heldBack.Add(new(sceneName, sceneContext));
            return;
        }

        // The same screen with something else to say.
        if (NavigationHistory.Contains(sceneName) && ScenesOmnibus.GetSceneContext(sceneName) != sceneContext)
            TellLeft(sceneName);
        ScenesOmnibus.SetSceneContext(sceneName, sceneContext);
        _navigationQueue.Enqueue(sceneName);
        if (!_isReady)
            return;
        if (CanNavigate())
            DoNextNavigationOperation(NavigationMode.Forward).Forget();
        else
            _navigationQueue.Clear();
    }

    public void NavigateImmediate(string sceneName, ISceneContext? sceneContext = null)
    {
        Log.Info("[NavigationSystem] NavigateImmediate, scene: " + sceneName);
        if (Check(sceneName) && IsUserNavigationOpen)
            EnqueueNavigation(sceneName, sceneContext);
    }

    public void EnqueueNavigationBack()
    {
        Log.Info("[NavigationSystem] EnqueueNavigationBack");
        GoBackWhenOpen().Forget();

        async Task GoBackWhenOpen()
        {
            // A screen that asks while it wakes up is in front with the next frame.
            if (_isWaking)
                await Frames.Next(this);
            var left = SceneManager.ActiveScene;
            await Frames.Until(() => IsUserNavigationOpen, this);
            // Another screen may have come by then, which nobody wants to leave.
            if (SceneManager.ActiveScene == left)
                NavigateBackImmediate();
        }
    }

    public void NavigateBackImmediate()
    {
        Log.Info("[NavigationSystem] NavigateBackImmediate");
        if (!CanNavigateBack() || !IsUserNavigationOpen)
            return;
        var screen = GetActiveSceneController();
        var back = screen?.GetBackData() ?? new(BackBehaviour.Default);
        if (back.BackBehaviour == BackBehaviour.Custom)
            back = screen!.GetBackCustomData();
        switch (back.BackBehaviour)
        {
            case BackBehaviour.Default:
                GoBack();
                break;
            case BackBehaviour.Blocked:
                break;
            case BackBehaviour.Redirect:
                EnqueueNavigation(string.IsNullOrEmpty(back.RedirectedScene) ? defaultSceneName : back.RedirectedScene, back.SceneContext);
                break;
            case BackBehaviour.Custom:
                ExceptionHandler.HandleException(new ArgumentException("Back behaviour custom data not specified"), screen!.SceneObject);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(BackBehaviour), back.BackBehaviour, "This says nothing of where back leads.");
        }
    }

    protected override void OnEnable() => EventSystem.BackPressed += TakeBackKey;

    protected override void OnDisable() => EventSystem.BackPressed -= TakeBackKey;

    static bool Allow(Func<bool>? rules) =>
        rules is null || Array.TrueForAll(rules.GetInvocationList(), static rule => ((Func<bool>)rule)());

    static bool Check(string sceneName)
    {
        if (IsSceneValid(sceneName))
            return true;
        ExceptionHandler.HandleException(new ArgumentException("Attempting to navigate to invalid scene: " + sceneName));
        return false;
    }

    void TakeBackKey()
    {
        if (IsBackKeyFree && !OpenMenu.CloseLast())
            NavigateBackImmediate();
    }

    void GoBack()
    {
        // The screen's own answer to the key may have set off elsewhere.
        if (!_isReady)
            return;
        if (_isScenePreloaded || (_navigationQueue.TryPeek(out var next) && beforeOpenAppEndAllowedScenes.Contains(next)))
            DoNextNavigationOperation(NavigationMode.Backward).Forget();
        else if (SceneManager.ActiveScene.IsPopup() && GetActiveSceneController() is { canLeaveWhileLoading: true })
            LeaveForLoadingScreen().Forget();
    }

    bool WouldHideAnother(string sceneName, ISceneContext? context) =>
        sceneName.IsPopupName()
        && (_targetSceneName == sceneName || _navigationQueue.Contains(sceneName))
        && !Equals(ScenesOmnibus.GetSceneContext(sceneName), context);

    /// <summary>Lets the first request through whose popup has been closed.</summary>
    void ReleaseHeldBack()
    {
        var index = _heldBack.FindIndex(held => !NavigationHistory.Contains(held.SceneName) && SceneManager.Find(held.SceneName) is null);
        if (index < 0)
            return;
        var (sceneName, context) = _heldBack[index];
        _heldBack.RemoveAt(index);
        ScenesOmnibus.SetSceneContext(sceneName, context);
        _navigationQueue.Enqueue(sceneName);
    }
}
