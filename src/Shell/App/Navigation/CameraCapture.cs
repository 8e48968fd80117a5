namespace Harbinet.App;

public enum CameraMode
{
    Panel = 0,

    /// <summary>A blurred picture stands in for the panel.</summary>
    Popup = 1,
}

/// <summary>Tells that the blurred picture comes or goes: the mode, the picture, and whether it darkens by degrees.</summary>
public sealed class CameraModeEvent
{
    /// <summary>The loading screen.</summary>
    public const string StartScene = "Main";

    readonly SceneEvent<CameraMode, RenderTexture?, bool> baseEvent = new();

    /// <summary>What was raised last.</summary>
    public CameraMode RaisedMode { get; private set; }

    /// <summary>The loading screen keeps its own camera, whatever lies over it.</summary>
    public CameraMode CurrentCameraMode => SceneManager.Find(StartScene) is null ? RaisedMode : CameraMode.Panel;

    public void Initialize() => RaisedMode = CameraMode.Panel;

    public void Subscribe(Action<CameraMode, RenderTexture?, bool> callback) => baseEvent.AddListener(callback);

    public void UnSubscribe(Action<CameraMode, RenderTexture?, bool> callback) => baseEvent.RemoveListener(callback);

    public void RaiseEvent(CameraMode mode, RenderTexture? picture, bool withAnimation)
    {
        RaisedMode = mode;
        baseEvent.Invoke(mode, picture, withAnimation);
    }
}

/// <summary>Takes the blurred picture when the first popup opens, and again when the window changes behind one.</summary>
public sealed class CameraCapture : Component
{
    public CameraModeEvent cameraModeEvent = null!;

    /// <summary>Frames until the picture is taken; 0 when none is due.</summary>
    int _capture;

    bool _withAnimation;

    protected override void OnEnable()
    {
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        Screen.Resized += OnResized;
    }

    protected override void OnDisable()
    {
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
        Screen.Resized -= OnResized;
    }

    protected override void OnLateUpdate()
    {
        if (_capture == 0 || --_capture > 0 || !SceneManager.ActiveScene.IsPopup())
            return;
        Canvas.ForceUpdate();
        cameraModeEvent.RaiseEvent(CameraMode.Popup, BlurredScreen.Snapshot(SharedParts.PopupLayer), _withAnimation);
    }

    void OnActiveSceneChanged(Scene? former, Scene active)
    {
        // From one popup to the next the picture stays.
        if (active.IsPopup() && cameraModeEvent.RaisedMode == CameraMode.Panel)
            (_capture, _withAnimation) = (1, true);
    }

    void OnResized()
    {
        // The panel first finds its places in the changed window.
        if (cameraModeEvent.RaisedMode == CameraMode.Popup)
            (_capture, _withAnimation) = (3, false);
    }
}
