using Harbinet.MVVM;

namespace Harbinet.Home;

/// <summary>Opens a scene when the button on its object is pressed; if asked to, also by itself until the player has been there.</summary>
public class LoadSceneButton : Component
{
    protected const string FirstTimePrefix = "isFirstTime_";

    public string sceneName = "";
    public bool _autoNavigateIfFirstTime;

    /// <summary>Opening by itself waits for its turn.</summary>
    public bool _enqueueForAutonavigation;

    /// <summary>The context for as long as <see cref="Context"/> was never given one.</summary>
    public JsonEditor _contextData;

    public Button? _button;

    bool useScriptContext;
    ISceneContext? context;

    public string SceneName { get => sceneName; set => sceneName = value; }

    public bool AutoNavigateIfFirstTime { get => _autoNavigateIfFirstTime; set => _autoNavigateIfFirstTime = value; }

    public bool UseContext { get; set; }

    public ISceneContext? Context
    {
        get => context;
        set
        {
            context = value;
            useScriptContext |= value is not null;
        }
    }

    protected ISceneContext? ChosenContext =>
        useScriptContext ? context : _contextData.HasData() ? _contextData.GetData<ISceneContext>() : null;

    string FirstTimeKey => $"{FirstTimePrefix}{ServiceLocator.RuzuraDeze?.UserId}_{sceneName}";

    public virtual void LoadScene() => LoadSceneInternal(immediate: true);

    public void EnqueueLoadScene() => LoadSceneInternal(immediate: false);

    public bool HasAutoNavigation() => _autoNavigateIfFirstTime && !HasNavigatedFirstTime();

    public bool HasNavigatedFirstTime() => Preferences.GetInt(FirstTimeKey) == 1;

    protected override void OnEnable()
    {
        ListenWhileEnabled((_button ??= GetComponent<Button>())?.OnClick, LoadScene);
        if (!HasAutoNavigation())
            return;
        if (_enqueueForAutonavigation)
            EnqueueLoadScene();
        else
            LoadScene();
    }

    protected virtual void LoadSceneInternal(bool immediate)
    {
        Log.Info($"[Navigation] Requested navigation to: {sceneName}");
        if (string.IsNullOrEmpty(sceneName))
            return;
        MarkNavigated();
        if (immediate)
            ServiceLocator.NavigationSystem.NavigateImmediate(sceneName, ChosenContext);
        else
            ServiceLocator.NavigationSystem.EnqueueNavigation(sceneName, ChosenContext);
    }

    protected void MarkNavigated() => Preferences.SetInt(FirstTimeKey, 1);
}
