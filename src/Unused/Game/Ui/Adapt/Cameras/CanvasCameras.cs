namespace Zivazo;

/// <summary>Lets the main camera that lives across scenes show a canvas, once.</summary>
public sealed class AttachGameCameraToCanvas : Component
{
    /// <summary>The one on the same object when it is left out.</summary>
    public Canvas? canvas;

    protected override void OnStart()
    {
        canvas = canvas.OrNull() ?? GetComponent<Canvas>();
        if (canvas is not null && CameraMain.Instance?.Camera is { } camera)
            canvas.WorldCamera = camera;
    }
}

/// <summary>Lets the camera that is tagged as the main one show a canvas.</summary>
public sealed class CanvasCameraFinder : Component
{
    /// <inheritdoc cref="AttachGameCameraToCanvas.canvas"/>
    public Canvas? canvas;

    protected override void OnWakeUp()
    {
        canvas = canvas.OrNull() ?? GetComponent<Canvas>();
        if (canvas is not null)
            canvas.WorldCamera = Camera.Main;
    }
}

/// <summary>For what only scenes without the main camera need.</summary>
public sealed class DestroyIfMainCamera : Component
{
    protected override void OnWakeUp()
    {
        if (CameraMain.Instance is not null)
            Destroy(SceneObject);
    }
}

/// <summary>The camera that shows panels.</summary>
public sealed class PanelCamera : IZSingleton<PanelCamera>;

/// <summary>Draws the camera on its object into a texture that every shader can read by its name.</summary>
public sealed class Camera2RendererTexture : Component
{
    /// <summary>How often width and height are halved.</summary>
    public int downResFactor;

    public string globalTextureName = "";

    Camera? _camera;

    protected override void OnEnable()
    {
        _camera = GetComponent<Camera>();
        if (_camera is null)
            return;
        var texture = new RenderTexture(
            Math.Max(1, _camera.PixelWidth >> downResFactor), Math.Max(1, _camera.PixelHeight >> downResFactor));
        _camera.TargetTexture = texture;
        Material.SetGlobalTexture(globalTextureName, texture);
    }

    protected override void OnDisable()
    {
        if (_camera.OrNull()?.TargetTexture is not { } texture)
            return;
        _camera!.TargetTexture = null;
        Material.SetGlobalTexture(globalTextureName, null);
        Destroy(texture);
    }
}
