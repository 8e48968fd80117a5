using Harbinet.NewHome;
using static Harbinet.NewHome.InfoBar;

namespace Zivazo;

/// <summary>
/// What drives a screen, and tells the navigation how the screen wants to be treated. It is enabled at each showing:
/// whoever overrides <see cref="OnEnable"/> or <see cref="OnDisable"/> calls the base.
/// </summary>
public abstract class BaseSceneController : Component
{
    public const string MissingBundleKey = "bundle_failed_warning";

    public BackBehaviour backBehaviour;

    /// <summary>What back does once <see cref="blockTime"/> is over.</summary>
    public BackBehaviour afterBlockBehaviour;

    public string redirectedScene = "HomePanel";
    public float blockTime = 2;
    public bool registerToNavigationHistory = true;

    /// <summary>Over the loading screen the way back is closed, except from a popup that asks for this.</summary>
    public bool canLeaveWhileLoading;

    /// <summary>What the top bar shows while the window is upright, and while it lies across.</summary>
    public InfoBarVisibility visibilityP = InfoBarVisibility.CompleteHide, visibilityL = InfoBarVisibility.CompleteHide;

    public bool enableNavigationFromBar;

    /// <summary>
    /// Upright, the screen's name stands below the top bar instead of beside the back button, and leaves room for all counters.
    /// </summary>
    public bool hasNameBelowBar;

    /// <summary>Leaves the top bar as the screen before has set it.</summary>
    public bool maintainPrevious;

    public SceneAnimationBehaviour? sceneAnimationBehaviour;

    /// <summary>The content packs that the screen needs; the player is warned when one could not be downloaded.</summary>
    public BundleGroup[] sceneBundles = [];

    /// <summary>Where toasts show over this screen; without one, at the top.</summary>
    public RectTransform? toastPosPortrait, toastPosLandscape;

    public OnlineStatus userStateToSet = OnlineStatus.Ready;

    /// <summary>What the screen was told last.</summary>
    protected ISceneContext? _baseContext;

    InfoBarVisibility ownVisibility;
    double _sceneTime;
    bool _isLeaving;
    DateTime? _end;

    /// <summary>It has been closed, and only waits until it may go.</summary>
    public bool IsClosing { get; private set; }

    public OnlineStatus UserOnlineStatus => userStateToSet;

    public RectTransform? ToastPositionPortrait => toastPosPortrait;

    public RectTransform? ToastPositionLandscape => toastPosLandscape;

    public bool RegisterToNavigationHistory => registerToNavigationHistory;

    public SceneAnimationBehaviour? SceneAnimationBehaviour => sceneAnimationBehaviour.OrNull();

    /// <summary>Called at each showing, and again when the screen is asked for while it shows.</summary>
    public virtual void SetContext(ISceneContext? context) => _baseContext = context;

    /// <summary>
    /// For a close button: does what the back key does. Pressed while the screen is still coming, it waits; pressed twice, it
    /// leaves only this screen.
    /// </summary>
    public void Close()
    {
        if (!IsClosing)
            CloseWhenOpen().Forget();
    }

    /// <summary>For a screen whose time is up. What lies over it is the player's to read and close first.</summary>
    public void LeaveOnceOnTop()
    {
        if (!_isLeaving)
            LeaveWhenOnTop().Forget();
        _isLeaving = true;
    }

    /// <summary>For a screen that holds until a date. A later call moves that.</summary>
    public void LeaveAt(DateTime end)
    {
        if (_end is null)
            LeaveWhenOver().Forget();
        _end = end;
    }

    /// <summary>Asked when the behaviour is <see cref="BackBehaviour.Custom"/>.</summary>
    public virtual BackButtonData GetBackCustomData() => GetBackData();

    public BackButtonData GetBackData() => new(
        backBehaviour != BackBehaviour.BlockedForTime ? backBehaviour
            : Time.Now < _sceneTime + blockTime ? BackBehaviour.Blocked : afterBlockBehaviour,
        redirectedScene);

    /// <summary>Ends when the screen has gone out of sight.</summary>
    public async Task OnSceneExitTask(string nextSceneName)
    {
        try
        {
            if (SceneAnimationBehaviour is { } animation)
                await animation.AnimationExitTask(nextSceneName);
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
        }
    }

    public void SetVisibility()
    {
        if (InfoBar.Instance is not { } bar)
            return;
        bar.HasNameBeside = !hasNameBelowBar;
        ownVisibility = OrientationManager.IsCurrentOrientationPortrait ? visibilityP : visibilityL;
        InfoBar.SetVisibility(ownVisibility);
        bar.enableNavigation = enableNavigationFromBar;
    }

    protected override void OnEnable()
    {
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        OrientationManager.OrientationChanged += OnOrientationChanged;
        // A screen that trips over its context must still show, so that the player can leave it.
        ExceptionHandler.Guard(() => ScenesOmnibus.RegisterSceneController(this));
        if (!maintainPrevious)
            SetVisibility();
        ShowBundleToastIfNecessary();
        _sceneTime = Time.Now;
        sceneAnimationBehaviour = SceneAnimationBehaviour ?? FindSceneAnimator();
        SceneAnimationBehaviour?.AnimationEnter();
        // The only scene that is loaded is the active one without any change.
        if (SceneManager.ActiveScene == SceneObject.Scene)
            SetStatus();
    }

    protected override void OnDisable()
    {
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
        OrientationManager.OrientationChanged -= OnOrientationChanged;
        ScenesOmnibus.UnregisterSceneController(this);
    }

    protected virtual void OnActiveSceneChanged(Scene? oldScene, Scene newScene)
    {
        if (IsDestroyed || newScene != SceneObject.Scene)
            return;
        if (!maintainPrevious)
            SetVisibility();
        SetStatus();
    }

    protected virtual void ShowBundleToastIfNecessary()
    {
        if (sceneBundles.Length > 0 && ServiceLocator.AssetBundleManager.BundleDownloaders.OfType<IBundleDownloader>()
                .Any(pack => pack.HasFailed && sceneBundles.Contains(pack.Group)))
            ToastManager.ShowLocalized(MissingBundleKey, ToastType.Error, 6);
    }

    SceneAnimationBehaviour? FindSceneAnimator() =>
        SceneObject.Scene.Roots.Select(static root => root.GetComponent<SceneAnimationBehaviour>())
            .FirstOrDefault(static found => found is not null);

    void OnOrientationChanged(object? sender, OrientationChangedEventArgs change)
    {
        // The panel below a popup leaves the bar to the popup, and coins that fly need the counters to which they do.
        var inFront = ScenesOmnibus.GetSceneController(SceneManager.ActiveScene);
        if (!maintainPrevious && (inFront == this || inFront is not { maintainPrevious: false })
            && InfoBar.CurrentVisibility == ownVisibility)
            SetVisibility();
    }

    void SetStatus() => ServiceLocator.Features.SetStatus(userStateToSet);

    async Task LeaveWhenOver()
    {
        await Frames.Next(this);
        await Frames.Until(() => ServiceLocator.NowProvider.UtcNow >= _end, this);
        LeaveOnceOnTop();
    }

    async Task LeaveWhenOnTop()
    {
        var navigation = ServiceLocator.NavigationSystem;
        while (this.IsPresent())
        {
            await Frames.Until(() =>
                SceneManager.ActiveScene == SceneObject.Scene && navigation.IsUserNavigationOpen && navigation.CanNavigateBack(), this);
            navigation.NavigateBackImmediate();
            // The screen may still have something to show or to ask.
            await Frames.Delay(0.5, this);
        }
    }

    async Task CloseWhenOpen()
    {
        var navigation = ServiceLocator.NavigationSystem;
        IsClosing = true;
        await Frames.Until(() => navigation.IsUserNavigationOpen, this);
        if (SceneManager.ActiveScene == SceneObject.Scene)
            ExceptionHandler.Guard(navigation.NavigateBackImmediate);
        // It goes with the next frame, and can be clicked until then.
        await Frames.Next(this);
        IsClosing = false;
    }
}
