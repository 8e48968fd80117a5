using Harbinet.Scripts.SpriteRendererUI;

namespace Zivazo;

/// <summary>
/// Lets the right camera show the canvas of a scene: the popups' camera in popup scenes, the main one elsewhere. Only
/// the canvases of the active scene take the pointer.
/// </summary>
public class AttachMainCameraToCanvas : Component
{
    /// <summary>Gets the same camera.</summary>
    public CameraRect? cameraRect;

    /// <summary>The canvas takes the pointer while its scene is the active one.</summary>
    public bool disableRaycast = true;

    Canvas? _canvas;
    GraphicRaycaster? _raycaster;

    public virtual bool isPopup => SceneObject.Scene.IsPopup();

    /// <summary>The camera for this scene; none before there is one.</summary>
    public Camera? Camera => isPopup ? PopupCamera.Instance.OrNull()?.Camera : CameraMain.Instance?.Camera;

    public void AttachCamera()
    {
        if (_canvas.IsPresent())
            _canvas.WorldCamera = Camera;
        if (cameraRect.IsPresent())
            cameraRect.camera = Camera;
    }

    protected override void OnEnable()
    {
        _canvas = GetComponent<Canvas>();
        AttachCamera();
        if (!disableRaycast)
            return;
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        OnActiveSceneChanged(null, SceneObject.Scene);
    }

    protected override void OnDisable() => SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;

    void OnActiveSceneChanged(Scene? former, Scene active)
    {
        _raycaster = _raycaster.OrNull() ?? GetComponent<GraphicRaycaster>();
        if (_raycaster is not null)
            _raycaster.Enabled = active == SceneObject.Scene;
    }
}
