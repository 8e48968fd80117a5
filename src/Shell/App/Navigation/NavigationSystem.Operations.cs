namespace Harbinet.App;

// What was showing goes in the same frame in which the next screen comes, so the window is never empty.
public partial class NavigationSystem
{
    public void PreloadScenes(Action? onCompleteCallback, string firstSceneName) => Preload(onCompleteCallback, firstSceneName).Forget();

    public static void ActivateScene(Scene scene, bool active)
    {
        foreach (var root in scene.Roots.ToArray())
            root.SetActive(active);
    }

    async Task Preload(Action? onCompleteCallback, string firstSceneName)
    {
        // What is asked for meanwhile, also by the screens that wake up, follows the first screen.
        await Frames.Until(() => _isReady && !IsDestroyed, this);
        _isReady = false;
        try
        {
            foreach (var (name, activeAlways) in preloadedScenes)
                if (!name.IsPopupName() && name != firstSceneName && SceneManager.Find(name) is null)
                    SceneManager.Load(name, additive: true, shown: activeAlways);
            NavigationHistory.Clear();
            // A warning over the loading screen has not been answered yet.
            if (SceneManager.ActiveScene.IsPopup())
                _navigationQueue.Enqueue(SceneManager.ActiveScene.Name);
            foreach (var scene in SceneManager.Scenes.Where(scene => !IsPreloaded(scene.Name)).ToArray())
                await DoUnLoadScene(scene, "", NavigationMode.Forward);
            SceneManager.ActiveScene = DoLoadScene(firstSceneName, NavigationMode.Forward);
            _isScenePreloaded = true;
        }
        finally
        {
            _isReady = true;
        }

        onCompleteCallback?.Invoke();
        if (_isReady && _navigationQueue.Count > 0)
            await DoNextNavigationOperation(NavigationMode.Forward);
        await Frames.Until(() => IsUserNavigationOpen, this);
        Log.Info("The first screen can be used.");
    }

    async Task DoNextNavigationOperation(NavigationMode mode)
    {
        _isReady = false;
        do
        {
            Log.Info($"[NavigationSystem] DoNextNavigationOperation {mode}");
            _targetSceneName = mode == NavigationMode.Forward ? _navigationQueue.Dequeue() : TakeBackTarget();
            try
            {
                await GoTo(_targetSceneName, mode);
            }
            catch (Exception error)
            {
                ExceptionHandler.HandleException(error);
                ShowDefaultIfNothingShows();
            }

            _targetSceneName = "";
            mode = NavigationMode.Forward;
            if (_navigationQueue.Count == 0)
                ReleaseHeldBack();
        }
        while (_navigationQueue.Count > 0 && !IsDestroyed);

        _isReady = true;
        Log.Info("[NavigationSystem] Navigation Concluded");
    }

    /// <summary>Closes a popup to which no screen belongs yet. An earlier popup shows again.</summary>
    async Task LeaveForLoadingScreen()
    {
        if (NavigateBackTarget().IsPopupName())
        {
            await DoNextNavigationOperation(NavigationMode.Backward);
            return;
        }

        _isReady = false;
        await Frames.Next(this);
        await DoUnLoadScene(SceneManager.ActiveScene, "", NavigationMode.Backward);
        ResetHistory();
        SceneManager.ActiveScene = SceneManager.Scenes.First(static scene => !scene.IsPopup());
        _isReady = true;
        if (_navigationQueue.Count > 0)
            await DoNextNavigationOperation(NavigationMode.Forward);
    }

    string TakeBackTarget()
    {
        if (NavigationHistory.Count < 2)
        {
            ResetHistory();
            return defaultSceneName;
        }

        if (RegistersInHistory(SceneManager.ActiveScene))
            Forget();
        return NavigationHistory.Peek();
    }

    async Task GoTo(string target, NavigationMode mode)
    {
        Scene? shown = SceneManager.ActiveScene;
        var oldSceneName = shown.Name;
        if (oldSceneName == target)
            return;

        // Whoever asked may be in the middle of waking up, or of a call from the screen that is about to go.
        await Frames.Next(this);
        if (shown.IsPopup())
        {
            await DoUnLoadScene(shown, target, target.IsPopupName() ? NavigationMode.Forward : NavigationMode.Backward);
            // Popups that were left for others belong to the panel below; back must not bring them over another one.
            while (!target.IsPopupName() && PreviouSceneName.IsPopupName())
                Forget();
            shown = SceneManager.Find(PreviouSceneName ?? defaultSceneName);
        }

        var isBelow = shown?.Name == target && IsShown(shown);
        if (!isBelow && !target.IsPopupName())
            await DoUnloadAll(target);
        OnBeforeLoad?.Invoke();
        var next = isBelow ? shown! : DoLoadScene(target, mode);
        OnAfterLoad?.Invoke();
        Log.Info($"[NavigationSystem] SetActiveScene from: {shown?.Name} to: {next.Name}");
        OnActiveSceneChanged?.Invoke(oldSceneName, next.Name);
        // Nobody goes on writing on a screen that is covered. One that shows again may have chosen its field by now.
        if (!isBelow && EventSystem.Selected?.Scene == SceneManager.ActiveScene)
            EventSystem.SetSelected(null);
        SceneManager.ActiveScene = next;
    }

    Scene DoLoadScene(string sceneName, NavigationMode mode)
    {
        var scene = WakeUp(sceneName);
        if (resetHistoryScenes.Contains(sceneName))
            ResetHistory();
        if (mode == NavigationMode.Forward && RegistersInHistory(scene))
            Remember(sceneName);
        var enterTime = ScenesOmnibus.GetSceneController(scene)?.SceneAnimationBehaviour?.EnterTime ?? 0;
        _nextUserNavigationTime = Time.Now + restTime + enterTime;
        return scene;
    }

    Scene WakeUp(string sceneName)
    {
        _isWaking = true;
        try
        {
            var scene = SceneManager.Find(sceneName) ?? SceneManager.Load(sceneName, additive: true);
            if (IsPreloaded(sceneName))
                ActivateScene(scene, true);
            return scene;
        }
        finally
        {
            _isWaking = false;
        }
    }

    async Task DoUnLoadScene(Scene scene, string nextSceneName, NavigationMode mode)
    {
        if (!scene.IsLoaded)
            return;
        if (ScenesOmnibus.GetSceneController(scene) is { } screen)
            await screen.OnSceneExitTask(nextSceneName);
        // A restart meanwhile ends the operation here.
        await Frames.Until(() => !IsDestroyed, this);
        if (!RegistersInHistory(scene))
            Leave(scene.Name);
        else if (mode == NavigationMode.Backward && PreviouSceneName == scene.Name)
            Forget();
        if (Array.Find(preloadedScenes, kept => kept.sceneName == scene.Name) is { HasValue: true } preloaded)
            ActivateScene(scene, preloaded.activeAlways);
        else
            SceneManager.Unload(scene);
    }

    async Task DoUnloadAll(string nextSceneName)
    {
        foreach (var scene in SceneManager.Scenes.ToArray())
            await DoUnLoadScene(scene, nextSceneName, NavigationMode.Forward);
    }

    void Forget() => Leave(NavigationHistory.Pop());

    /// <summary>
    /// No way leads back to the screen any more. If it is asked for again already, its context is that of the next showing, which hasn't
    /// ended.
    /// </summary>
    void Leave(string sceneName)
    {
        if (_navigationQueue.Contains(sceneName))
            ScenesOmnibus.DropDraft(sceneName);
        else
            TellLeft(sceneName);
    }

    static void TellLeft(string sceneName)
    {
        ScenesOmnibus.DropDraft(sceneName);
        ExceptionHandler.Guard(() => (ScenesOmnibus.GetSceneContext(sceneName) as IEndingContext)?.OnLeft());
    }

    void Remember(string sceneName)
    {
        if (NavigationHistory.Contains(sceneName))
        {
            while (NavigationHistory.Peek() != sceneName)
                Forget();
            return;
        }

        if (NavigationHistory.Count == 0 && sceneName != defaultSceneName)
            NavigationHistory.Push(defaultSceneName);
        NavigationHistory.Push(sceneName);
    }

    /// <summary>A screen that could not be built must not leave the player before an empty window.</summary>
    void ShowDefaultIfNothingShows()
    {
        if (_isScenePreloaded && _targetSceneName != defaultSceneName && _navigationQueue.Count == 0 && !SceneManager.Scenes.Any(IsShown))
            _navigationQueue.Enqueue(defaultSceneName);
    }

    bool IsPreloaded(string sceneName) => Array.Exists(preloadedScenes, kept => kept.sceneName == sceneName);

    static bool IsShown(Scene scene) => scene.Roots.Any(static root => root.ActiveSelf);

    static bool RegistersInHistory(Scene scene) => ScenesOmnibus.GetSceneController(scene)?.RegisterToNavigationHistory ?? true;
}
