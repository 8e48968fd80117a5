namespace Zivazo;

/// <summary>How much of the world the camera sees on a screen like this one.</summary>
[Serializable]
public sealed class OrthograpicSizeAdapt
{
    public Vector2 resolution = new(1080, 1920);
    public float orthograpicSize = 5;

    public Vector2 Resolution => resolution;

    public float OrthograpicSize => orthograpicSize;

    public float AspectRatio => resolution.X / resolution.Y;
}

/// <summary>The main camera, which lives across scenes: a second one goes as soon as it comes.</summary>
public sealed class CameraMain : Component
{
    /// <summary>Clears the borders of a screen whose safe area is smaller.</summary>
    public Element? clearCameraTemplate;
    public SceneObject? background;
    public OrthograpicSizeAdapt defaultorthograpicGameSize = new();
    public List<OrthograpicSizeAdapt> orthograpicGameSizes = [];

    static CameraMain? instance;
    Camera? myCamera;

    public static CameraMain? Instance => instance.OrNull();

    /// <summary>The name of the shape that the camera shows; without a camera, the usual one for the way the screen stands.</summary>
    public static string aspectRatio => Instance?.Camera is { } camera
        ? AspectRatio.ConvertToAspectRatio((float)camera.PixelWidth / camera.PixelHeight)
        : OrientationManager.IsCurrentOrientationPortrait ? "9:16" : "16:9";

    public Camera? Camera => myCamera.OrNull();

    /// <summary>The size for the present screen; whoever asks sets it.</summary>
    public float AdaptOrthographicSize() =>
        NearestResolution.Find(defaultorthograpicGameSize, orthograpicGameSizes, static size => size.AspectRatio).OrthograpicSize;

    public void SetBackgroundActive(bool active) => background.SetActiveIfNot(active);

    protected override void OnWakeUp()
    {
        if (Instance is not null)
        {
            Destroy(SceneObject);
            return;
        }

        instance = this;
        myCamera = GetComponent<Camera>();
    }

    protected override void OnStart()
    {
        var missing = new Vector2(Screen.Width, Screen.Height) - Screen.SafeArea.Size;
        if (Instance == this && (MathF.Abs(missing.X) > 0.1f || MathF.Abs(missing.Y) > 0.1f))
            clearCameraTemplate?.Invoke(Transform);
    }
}
